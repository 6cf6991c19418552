using System.Diagnostics;
using System.Text.Json;
using Client;

namespace Bench;

/// <summary>
/// "battles --seed N --count M" runs random automatic battles and prints a line of JSON for each, so that two runs can be compared. The speed is
/// printed at the end.
/// </summary>
static class Battles
{
    public static int Run(int seed, int count)
    {
        LoadTables();
        var random = new Random(seed);
        var (steps, turns) = (0L, 0L);
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < count; i++)
        {
            var battle = random.Next();
            var outcome = BattleRun.Fight(Lineups.Draw(new Random(battle)), BattleType.MAIN_QUEST);
            steps += outcome.steps;
            outcome.Core.teamMembersForeach(fighter => turns += fighter.GetActionTimes());
            Console.WriteLine(JsonSerializer.Serialize(new { seed = battle, winner = (int)outcome.winner, outcome.rounds, outcome.steps, outcome.checksum }));
        }
        Console.Error.WriteLine($"{count} battles, {turns / clock.Elapsed.TotalSeconds:0} turns and {steps / clock.Elapsed.TotalSeconds:0} steps a second");
        return 0;
    }

    public static void LoadTables()
    {
        var top = Environment.CurrentDirectory;
        while (!File.Exists(Path.Combine(top, "Client.slnx")))
            top = Path.GetDirectoryName(top) ?? throw new DirectoryNotFoundException("run this command inside the source folder");
        GameLanguageInternal.Instance.forceSetLan(ELanguage.EN);
        GameInterface.sceneAssetMgr = new MemoryAssets([.. new TablePacker(top).Pack().Select(table => (table.Path, new TextAsset(table.Path, table.Text)))]);
        Global.gameProtoMgr = new GameProtoManager();
        Global.gameProtoMgr.initAllTables(() => { }, null);
    }
}
