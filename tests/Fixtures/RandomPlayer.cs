using static Shared.BattleDefine;

namespace Client.Tests.Battle;

/// <summary>Plays a battle like a player who makes random choices at random times, changes the target, and turns automatic play on and off.</summary>
static class RandomPlayer
{
    const int MaxSteps = 1_000_000;
    /// <summary>The maximum number of steps for which the player keeps the finger on the screen. Several turns can pass in this time.</summary>
    const int MaxHoldSteps = 300;

    public static (BattleCore.AttackStatu Winner, int Rounds, ulong Checksum) ResultOf(FoughtBattle outcome) => (outcome.winner, outcome.rounds, outcome.checksum);
    public static (BattleCore.AttackStatu Winner, int Rounds, ulong Checksum) ResultOf(BattleCore core) => (core.WinFaction, core.p_roundNum, core.Checksum);

    /// <param name="goalIds">The goals that a borrowed hero sets for the battle, as IDs of quest_proto rows.</param>
    public static BattleCore Play(BattleData data, BattleType type, Random dice, params int[] goalIds)
    {
        BattleCore core = null!;
        core = new BattleCore(data, type)
        {
            p_isBreakSchemeOpen = true, AssistTasks = [.. goalIds.Select(static hope => quest_proto.Instance.FindById(hope)!)],
            OnChooseSkill = (offered, done) =>
            {
                core.AddChooseSkillId(dice.Next(4) == 0 ? 0 : offered[dice.Next(offered.Count)]);
                done();
            },
        };
        core.OnNextWave = () => BattleFixture.NextWave(core);
        BattleFixture.Begin(data, core);
        var (team, isAuto, held) = (core.getSelfTeamInfo(), false, 0);
        Action? letGo = null;
        for (var step = 0; core.p_statu != BattleCore.BattleStatu.END; step++)
        {
            Assert.InRange(step, 0, MaxSteps);
            if (letGo is null) Touch();
            else if (--held < 0)
            {
                letGo();
                letGo = null;
            }
            BattleFixture.Step(core);
        }
        return core;

        void Touch()
        {
            switch (dice.Next(600))
            {
                case 0: core.setIsAuto(isAuto = !isAuto); break;
                case < 10 when core.GetIsCanChooseUnit: Hold(() => UseAmulet(team)); break;
                case < 20: core.SetTargetChooseController(core.getTeamAllController(BATTLE_TEAM_DEFENCE_INDEX).MinBy(_ => dice.Next())); break;
                case < 30 when core.GetIsCanChooseUnit && team.GetIsCanRestUnits(): team.OnResetUnits(); break;
                case < 120 when core.GetIsCanChooseUnit && !isAuto: Hold(Choice(core, team, dice)); break;
            }
        }

        // Delays some choices by several steps, as if the player kept the finger on the screen while the battle continues.
        void Hold(Action onLetGo) => (letGo, held) = (onLetGo, dice.Next(4) == 0 ? dice.Next(MaxHoldSteps) : 0);
    }

    static void UseAmulet(BattleTeamInfo team)
    {
        if (team.p_summoner.GetIsCanCastSummonerSkill()) team.AddTeamSkillCommand();
    }

    /// <summary>
    /// Chooses random neighbouring units, or the whole board if a breakthrough is ready. As on the battle screen, the choice is cancelled if the
    /// board changes while the finger is on it, or if the finger moves too far away.
    /// </summary>
    static Action Choice(BattleCore core, BattleTeamInfo team, Random dice)
    {
        var units = team.GetAllActionUnits();
        var from = dice.Next(units.Count);
        var to = Math.Min(units.Count - 1, from + dice.Next(SkillDefine.SKILL_MAX_UNITS));
        if (team.GetBreakThroughCondition()) (from, to) = (0, units.Count - 1);
        var (wave, isFarAway) = (core.p_battledata.p_currentdefendwave, dice.Next(20) == 0);
        BattleActionUnit[] seen = [.. units];
        return () =>
        {
            if (wave != core.p_battledata.p_currentdefendwave || !units.SequenceEqual(seen)) return;
            if (isFarAway || team.GetChooseIndexState(from, to) != BATTLE_ACTION_UNIT_USE_RESULT_NORMAL) core.SetSelfChooseSkillUnDo();
            else Choose(core, team, from, to);
        };
    }

    static void Choose(BattleCore core, BattleTeamInfo team, int from, int to)
    {
        var run = team.GetUnitsFromToIndex(from, to);
        var isTogether = team.GetIsSpecialActionUnit(run, out _);
        team.OnUIChooseUnit(from, to, false);
        if (isTogether) return;
        team.onUpdateChooseCommand(FRAME_TIME);
        // Confirms the hero's skill immediately, as the battle screen does.
        var hero = run.Select(unit => core.getCreatureById(unit.P_ControllerId)).First(static each => each is not null)!;
        if (hero.GetRealCastSkillDataByUnitNums(run.Count, out _) is { } skill) core.AddOneSelfCommandFromUIChoose(hero, skill.p_skillProto);
    }
}
