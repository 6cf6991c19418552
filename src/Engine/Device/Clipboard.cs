namespace Engine;

/// <summary>The system's clipboard. Without a window, a text that only this program sees.</summary>
public static class Clipboard
{
    static string own = "";

    /// <summary>Set by the window.</summary>
    public static (Func<string> Read, Action<string> Write)? System { get; set; }

    public static string Text
    {
        get => System is { } system ? system.Read() : own;
        set
        {
            if (System is { } system) system.Write(value);
            else own = value;
        }
    }
}
