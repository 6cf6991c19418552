using System.Runtime.CompilerServices;
using Engine;

namespace Client.Tests;

/// <summary>The sources that this program was built from. Tests read the game's current templates from there.</summary>
static class SourceTree
{
    public static string Top { get; } = Find();

    [ModuleInitializer]
    internal static void Use() => App.SourceFolder = Top;

    static string Find()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Client.slnx"))) folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("Client.slnx was not found; run the tests inside the source folder");
        return folder;
    }
}
