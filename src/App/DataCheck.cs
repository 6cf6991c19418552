using Client;

namespace App;

static class DataCheck
{
    public static int Run(string sources)
    {
        var check = new TableCheck(sources);
        foreach (var fault in check.Errors) Console.Error.WriteLine(fault);
        Console.WriteLine(check.Errors.Count == 0 ? "All data tables are valid." : $"Faults in the data tables: {check.Errors.Count}");
        foreach (var note in check.Notes.Concat(check.FindEmptyColumns(GameAssemblies.All))) Console.WriteLine(note);
        var missing = string.Join(", ", check.TextsToTranslate.Where(static each => each.Value > 0).Select(static each => $"{each.Key} {each.Value}"));
        if (missing.Length > 0) Console.WriteLine($"Texts to translate: {missing}.");
        return check.Errors.Count == 0 ? 0 : 1;
    }
}
