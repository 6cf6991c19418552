using System.Runtime.CompilerServices;

namespace Bench;

/// <summary>One data folder for the whole process. The game's code keeps the first folder that it gets, so all benchmarks share this one.</summary>
static class Workplace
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
