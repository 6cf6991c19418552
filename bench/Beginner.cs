using Client;
using static Shared.BattleDefine;

namespace Bench;

/// <summary>Plays like a beginner: uses one bead at a time, always the rightmost usable one, and never connects beads.</summary>
static class Beginner
{
    /// <returns>The battle, and the number of beads that were used.</returns>
    public static (BattleCore Core, int Moves) Fight(BattleData data)
    {
        data.p_currentdefendwave = 1;
        data.addSkillCommandSeqs([], [], []);
        var core = new BattleCore(data, BattleType.MAIN_QUEST);
        core.OnNextWave = () => BattleRun.NextWave(core);
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        core.OnTeamsReady();
        core.startWorld();
        var moves = 0;
        while (core.p_statu != BattleCore.BattleStatu.END)
        {
            if (core.GetIsCanChooseUnit && Tap(core)) moves++;
            core.onUpdate(FRAME_TIME);
        }
        return (core, moves);
    }

    static bool Tap(BattleCore core)
    {
        var team = core.getSelfTeamInfo();
        var units = team.GetAllActionUnits();
        for (var index = units.Count - 1; index >= 0; index--)
        {
            if (team.GetChooseIndexState(index, index) != BATTLE_ACTION_UNIT_USE_RESULT_NORMAL || core.getCreatureById(units[index].P_ControllerId) is not { } hero)
                continue;
            team.OnUIChooseUnit(index, index, false);
            core.onUpdate(FRAME_TIME);
            // Confirms the skill, as the battle screen does in the game.
            if (hero.GetRealCastSkillDataByUnitNums(1, out _) is { } skill) core.AddOneSelfCommandFromUIChoose(hero, skill.p_skillProto);
            return true;
        }
        return false;
    }
}
