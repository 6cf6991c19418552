using Client;

namespace App;

static class DataCheck
{
    public static int Run(string sources)
    {
        var faults = TableCheck.Run(sources, out var open, out var notes, out var unfilled);
        foreach (var fault in faults) Console.Error.WriteLine(fault);
        Console.WriteLine(faults.Count == 0 ? "All data tables are valid." : $"{faults.Count} faults in the data tables.");
        foreach (var note in notes.Concat(unfilled)) Console.WriteLine(note);
        var missing = string.Join(", ", open.Where(static each => each.Value > 0).Select(static each => $"{each.Key} {each.Value}"));
        if (missing.Length > 0) Console.WriteLine($"Texts to translate: {missing}.");
        return faults.Count == 0 ? 0 : 1;
    }
}
