namespace Client;

/// <summary>Imported everywhere, since all features show short messages.</summary>
static class ShortMessages
{
    /// <summary>Shows the player the text of a key for a moment, with the arguments inserted. Shows nothing if there is no such text.</summary>
    public static void Notify(string? key, params object?[] args) => FlyWordManager.Instance.showSystemTips(Text(key, args));
}
