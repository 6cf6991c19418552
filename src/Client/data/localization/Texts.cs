namespace Client;

/// <summary>The texts as everybody writes them: by the key alone.</summary>
public static class Texts
{
    /// <summary>The text of a key with the arguments in its places; empty when there is no such text.</summary>
    public static string Text(string? key, params object?[] args) => LanguageManager.Instance.getLanStr(key, args);
}
