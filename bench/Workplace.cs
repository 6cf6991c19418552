using System.Runtime.CompilerServices;

namespace Bench;

/// <summary>One data folder for the whole process, as the game has: what asks for its folders first keeps them, and all comparisons share that.</summary>
static class Workplace
{
    [ModuleInitializer]
    public static void Open()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        Engine.App.DataFolder = folder;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
    }
}
