namespace Client;

public static class Texts
{
    /// <summary>Returns the text of a key with the arguments inserted. Empty if there is no such text.</summary>
    public static string Text(string? key, params object?[] args) => LanguageManager.Instance.getLanStr(key, args);
}
