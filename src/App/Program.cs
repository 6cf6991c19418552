using Engine;
using StandIn;

namespace App;

static class Program
{
    static int Main(string[] args)
    {
        Console.SetError(new SafeConsoleWriter(Console.Error));
        AppOptions options;
        try
        {
            options = AppOptions.Parse(args);
        }
        catch (FormatException e)
        {
            PublishedBuild.ReportError(e.Message);
            return 2;
        }

        if (options.Help)
        {
            Console.WriteLine(AppOptions.Usage);
            return 0;
        }
        if (options.Check) return DataCheck.Run(options.Sources);
        if (options.Texts is { } query) return TranslationCommands.Print(options.Sources, query);
        if (options.Translate is { } written) return TranslationCommands.Take(options.Sources, written);
        if (options.StandIn is { } folder) return StandInProcess.Run(folder, options.Package, new Client.BattleSource(), options.Attached, options.Days);

        // Registers the game's signal handlers before the servers start. Otherwise, servers in this process would handle the signals themselves.
        using var signals = new ExitSignals();
        return new GameHost(options, signals).Run();
    }
}
