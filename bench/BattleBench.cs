using Client;

namespace Bench;

/// <summary>Measures only the battle logic, without graphics. Four heroes and five monsters wait for the player's move.</summary>
[Comparison("1,000 steps of a battle without any actions")]
public class BattleBench
{
    const int Steps = 1000;

    readonly BattleCore core;

    public BattleBench()
    {
        Battles.LoadTables();
        core = new BattleCore(Lineups.Draw(new Random(1)), BattleType.MAIN_QUEST);
        core.prepareBattle(core.p_battledata.p_attack[0], core.p_battledata.p_defense[0], core.p_battledata.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        Ours();
    }

    [Benchmark]
    public int Ours()
    {
        for (var i = 0; i < Steps; i++) core.onUpdate(BattleDefine.FRAME_TIME);
        return core.BattleTime;
    }
}
