namespace Client;

/// <summary>Imported everywhere, since all features show short messages.</summary>
static class ShortMessages
{
    /// <summary>Shows the player the text of a key for a moment, with the arguments inserted. Shows nothing if there is no such text.</summary>
    public static void Notify(string? key, params object?[] args) => FlyWordManager.Instance.showSystemTips(Text(key, args));

    /// <summary>Tells the player why something is impossible. Also stops the current lesson, which may be waiting for it.</summary>
    public static void NotifyError(string? key, params object?[] args) => FlyWordManager.Instance.showSystemTipsErrorStr(Text(key, args));
}
