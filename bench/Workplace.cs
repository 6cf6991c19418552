using System.Runtime.CompilerServices;

namespace Bench;

/// <summary>One data folder for the whole process, as the game has: what asks for its folders first keeps them, and all comparisons share that.</summary>
static class Workplace
{
    static string root = "";

    /// <summary>A folder of one comparison, where the game may read. Those before it may have left the game without a data folder.</summary>
    public static string Folder(string name)
    {
        Engine.App.DataFolder = root;
        return Directory.CreateDirectory(Path.Combine(root, "bench", name)).FullName;
    }

    [ModuleInitializer]
    public static void Open()
    {
        Engine.App.DataFolder = root = Directory.CreateTempSubdirectory("bench").FullName;
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(root, recursive: true);
    }
}
