using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The system's language and region, such as "fr-CA". Empty if they are unknown.</summary>
public static class DeviceLocale
{
    const int MaxNameLength = 85;

    public static string Name { get; set; } = Read();

    public static void Reset() => Name = Read();

    static string Read()
    {
        if (OperatingSystem.IsWindows()) return ReadWindows();
        var name = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => value is { Length: > 0 }) ?? "";
        name = name.Split('.', '@')[0].Replace('_', '-');
        return name is "C" or "POSIX" ? "" : name;
    }

    static string ReadWindows()
    {
        var name = new char[MaxNameLength];
        // Asks for the language of Windows itself. Dates and numbers can be set to the format of another language.
        var length = LCIDToLocaleName(GetUserDefaultUILanguage(), name, name.Length, 0);
        return length > 0 ? new string(name, 0, length - 1) : "";
    }

    [DllImport("kernel32.dll")]
    static extern ushort GetUserDefaultUILanguage();

    [DllImport("kernel32.dll", CharSet = CharSet.Unicode)]
    static extern int LCIDToLocaleName(uint language, [Out] char[] name, int length, uint options);
}
