using static Client.BattleDefine;
using BattleType = Client.BattleManager.BattleType;

namespace Client.Tests.Battle;

/// <summary>Somebody who chooses whatever can be chosen, whenever he may, and changes his mind about targets and automatic play.</summary>
static class PlayedByHand
{
    const int MostSteps = 1_000_000;

    public static (BattleCore.AttackStatu Winner, int Rounds, ulong Checksum) WayOf(BattleOutcome outcome) => (outcome.winner, outcome.rounds, outcome.checksum);
    public static (BattleCore.AttackStatu Winner, int Rounds, ulong Checksum) WayOf(BattleCore core) => (core.WinFaction, core.p_roundNum, core.Checksum);

    /// <param name="hopes">Those of a lent hero: rows of quest_proto.</param>
    public static BattleCore Play(BattleData data, BattleType type, Random dice, params int[] hopes)
    {
        BattleCore core = null!;
        core = new BattleCore(data, type)
        {
            p_isBreakSchemeOpen = true, AssistTasks = [.. hopes.Select(static hope => quest_proto.Instance.FindById(hope)!)],
            OnChooseSkill = (offered, done) =>
            {
                core.AddChooseSkillId(dice.Next(4) == 0 ? 0 : offered[dice.Next(offered.Count)]);
                done();
            },
        };
        core.OnNextWave = () => BattleFixture.NextWave(data, core);
        BattleFixture.Begin(data, core);
        var (team, isAuto) = (core.getSelfTeamInfo(), false);
        for (var step = 0; core.p_statu != BattleCore.BattleStatu.END; step++)
        {
            Assert.InRange(step, 0, MostSteps);
            switch (dice.Next(600))
            {
                case 0: core.setIsAuto(isAuto = !isAuto); break;
                case < 10 when core.GetIsCanChooseUnit && team.p_summoner.GetIsCanCastSummonerSkill(): team.AddTeamSkillCommand(); break;
                case < 20: core.SetTargetChooseController(core.getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX).MinBy(_ => dice.Next())); break;
                case < 30 when core.GetIsCanChooseUnit && team.GetIsCanRestUnits(): team.OnResetUnits(); break;
                case < 120 when core.GetIsCanChooseUnit && !isAuto: Choose(core, team, dice); break;
            }
            BattleFixture.Step(core);
        }
        return core;
    }

    /// <summary>A run from anywhere, or the whole board once it is one.</summary>
    static void Choose(BattleCore core, BattleTeamInfo team, Random dice)
    {
        var units = team.GetAllActionUnits();
        var from = dice.Next(units.Count);
        var to = Math.Min(units.Count - 1, from + dice.Next(SkillDefine.SKILL_MAX_UNITS));
        if (team.GetBreakThroughCondition()) (from, to) = (0, units.Count - 1);
        if (team.GetChooseIndexState(from, to) != BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) return;
        var run = units.GetRange(from, to - from + 1);
        var isTogether = team.GetIsSpecialActionUnit(run, out _);
        team.OnUIChooseUnit(from, to, false);
        if (isTogether) return;
        team.onUpdateChooseCommand(FRAME_TIME);
        // The screen confirms the hero's skill at once.
        var hero = run.Select(unit => core.getCreatureById(unit.P_ControllerId)).First(static each => each is not null)!;
        if (hero.GetRealCastSkillDataByUnitNums(run.Count, out _) is { } skill) core.AddOneSelfCommandFromUIChoose(hero, skill.p_skillProto);
    }
}
