using System.Diagnostics;
using System.Text.Json;
using Client;
using static Client.AttrKeyDefine;

namespace Bench;

/// <summary>
/// "battles --seed N --count M" fights random automatic battles and prints a line of JSON for each, so that two runs can be compared.
/// How fast it went is said at the end.
/// </summary>
static class Battles
{
    const int Thousand = 1000;

    public static int Run(int seed, int count)
    {
        LoadTables();
        var random = new Random(seed);
        var (steps, turns) = (0L, 0L);
        var clock = Stopwatch.StartNew();
        for (var i = 0; i < count; i++)
        {
            var battle = random.Next();
            var outcome = BattleRun.Fight(Make(new Random(battle)), BattleManager.BattleType.MAIN_QUEST);
            steps += outcome.steps;
            outcome.Core.teamMembersForeach(fighter => turns += fighter.GetActionTimes());
            Console.WriteLine(JsonSerializer.Serialize(new { seed = battle, winner = (int)outcome.winner, outcome.rounds, outcome.steps, outcome.checksum }));
        }
        Console.Error.WriteLine($"{count} battles, {turns / clock.Elapsed.TotalSeconds:0} turns and {steps / clock.Elapsed.TotalSeconds:0} steps a second");
        return 0;
    }

    public static BattleData Make(Random random)
    {
        var data = new BattleData();
        byte[] key = [(byte)random.Next(256), (byte)random.Next(256), (byte)random.Next(256)];
        team_bdata[] waves = [.. Enumerable.Range(0, random.Next(1, 4)).Select(wave => Team(random, 2, 0, random.Next(1, 6), 1000 * (wave + 2)))];
        data.initBattle(1, [Team(random, 1, 1, random.Next(1, 5), 1000)], waves, key, null, null, null, null, 0, 0, null);
        return data;
    }

    static team_bdata Team(Random random, int index, long role, int count, int firstId)
    {
        var rows = servant_hero_proto.Instance._table;
        var members = Enumerable.Range(1, Math.Min(count, index == 1 ? 4 : 5)).Select(place => Member(rows[random.Next(rows.Count)], random.Next(1, 41), firstId + place, place, role != 0));
        return Team(index, role, members);
    }

    public static team_bdata Team(int index, long role, IEnumerable<hero_bdata> members) => new(index, role, new display_role(), [.. members], [], 0);

    static hero_bdata Member(servant_hero_protoItem row, int level, int id, int place, bool isHero) =>
        Member(row, level, id, place, isHero ? CreatureDefine.TYPE_PLAYER : CreatureDefine.TYPE_MONSTER, [row.skill_1, row.skill_2, row.skill_3, .. row.specialids], Thousand);

    /// <param name="share">What break-throughs have made of attack, defence and health, in thousandths.</param>
    public static hero_bdata Member(servant_hero_protoItem row, int level, int id, int place, int type, int[] skills, int share)
    {
        var health = Grown(row.hp, row.addhp) * share / Thousand;
        return BattleMember.Of(id, place, skills, new Dictionary<int, long>
        {
            [ATTR_STATE] = 1, [ATTR_TYPE] = type, [ATTR_LEVEL] = level, [ATTR_PROTOID] = type == CreatureDefine.TYPE_PLAYER ? int.Parse(row.id) : 0, [ATTR_CLOTH_DISPLAYID] = row.resId,
            [ATTR_ATTACK] = Grown(row.power, row.addattack) * share / Thousand, [ATTR_DEFENSE] = Grown(row.defense, row.adddefence) * share / Thousand, [ATTR_HP] = health, [ATTR_HPMAX] = health,
            [ATTR_HIT] = Grown(row.hit, row.addhit), [ATTR_DODGE] = Grown(row.dodge, row.adddodge), [ATTR_CRITICAL] = Grown(row.critica, row.addcritica), [ATTR_DECRITICAL] = Grown(row.decritica, row.adddecritica),
            [ATTR_SPEED] = row.speed,
        });

        long Grown(int column, int growth) => column + (long)growth * (level - 1) / Thousand;
    }

    public static void LoadTables()
    {
        var top = Environment.CurrentDirectory;
        while (!File.Exists(Path.Combine(top, "Client.slnx"))) top = Path.GetDirectoryName(top) ?? throw new DirectoryNotFoundException("run it inside the sources");
        Engine.App.DataFolder = Directory.CreateTempSubdirectory("bench").FullName;
        GameLanguageInternal.Instance.forceSetLan(ELanguage.EN);
        GameInterface.sceneAssetMgr = new MemoryAssets([.. new TablePacker(top).Pack().Select(table => (table.Path, new TextAsset(table.Path, table.Text)))]);
        Global.gameProtoMgr = new GameProtoManager();
        Global.gameProtoMgr.initAllTables(() => { }, null);
    }
}
