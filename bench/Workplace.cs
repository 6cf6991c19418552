using System.Runtime.CompilerServices;

namespace Bench;

/// <summary>The data folder for all benchmarks. They share it because the game's code only uses the first data folder that it gets.</summary>
static class BenchData
{
    static string root = "";

    /// <summary>
    /// Returns a benchmark's folder inside the data folder. Sets the data folder again first, since earlier benchmarks may have changed it.
    /// </summary>
    public static string Folder(string name)
    {
        Engine.App.DataFolder = root;
        return Directory.CreateDirectory(Path.Combine(root, "bench", name)).FullName;
    }

    [ModuleInitializer]
    public static void Open()
    {
        Engine.App.DataFolder = root = Directory.CreateTempSubdirectory("bench").FullName;
        Engine.Preferences.Load();
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(root, recursive: true);
    }
}
