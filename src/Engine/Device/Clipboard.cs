namespace Engine;

/// <summary>The text that other programs share with this one. Without a window it is a text of our own.</summary>
public static class Clipboard
{
    static string own = "";

    /// <summary>The window's way to the system's clipboard.</summary>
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
