using Client;

namespace App;

/// <summary>Prints what is wrong with the data tables.</summary>
static class DataCheck
{
    public static int Run(string sources)
    {
        var faults = TableCheck.Run(Path.GetFullPath(sources.Length > 0 ? sources : "."), out var untranslated);
        foreach (var fault in faults) Console.Error.WriteLine(fault);
        Console.WriteLine(faults.Count == 0 ? "All data tables are sound." : $"{faults.Count} faults in the data tables.");
        if (untranslated > 0) Console.WriteLine($"{untranslated} texts lack a language.");
        return faults.Count == 0 ? 0 : 1;
    }
}
