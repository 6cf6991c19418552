namespace Engine;

/// <summary>The system's clipboard. Without a window, the text is only kept within this program.</summary>
public static class Clipboard
{
    static string own = "";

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
