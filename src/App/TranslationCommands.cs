namespace App;

/// <summary>Prints texts for translators, and reads their translations.</summary>
static class TranslationCommands
{
    public static int Print(string sources, string language) => RunExchange(sources, language, static exchange =>
    {
        foreach (var line in exchange.Open()) Console.WriteLine(line);
        return 0;
    });

    public static int Take(string sources, string language) => RunExchange(sources, language, static exchange =>
    {
        var faults = exchange.Take(ReadInputLines());
        foreach (var fault in faults) Console.Error.WriteLine(fault);
        return faults.Count == 0 ? 0 : 1;
    });

    static int RunExchange(string sources, string language, Func<TextExchange, int> use)
    {
        try
        {
            return use(new TextExchange(sources, language));
        }
        catch (ArgumentException fault)
        {
            Console.Error.WriteLine(fault.Message);
            return 2;
        }
    }

    static IEnumerable<string> ReadInputLines()
    {
        while (Console.ReadLine() is { } line) yield return line;
    }
}
