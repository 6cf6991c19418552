using System.Runtime.CompilerServices;
using Engine;

namespace Client.Tests;

/// <summary>The sources that this program was built from. Tests read the game's current templates from there.</summary>
static class SourceTree
{
    public static string Top { get; } = Find();

    [ModuleInitializer]
    internal static void Use() => App.SourceFolder = Top;

    /// <summary>Returns the text of each C# file of the client and of the code that it shares with the servers, with its path below their folders.</summary>
    public static IEnumerable<(string Name, string Text)> GameCode() =>
        from project in (string[])["src/Client", "src/Shared"]
        let top = Path.Combine(Top, project)
        from file in Directory.EnumerateFiles(top, "*.cs", SearchOption.AllDirectories)
        select (Path.GetRelativePath(top, file).Replace('\\', '/'), File.ReadAllText(file));

    static string Find()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Client.slnx")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("Client.slnx was not found; run the tests inside the source folder");
        return folder;
    }
}
