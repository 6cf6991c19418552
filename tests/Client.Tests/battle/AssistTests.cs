using static Shared.AttrKeyDefine;
using static Shared.TaskDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Loan heroes are heroes whom the player can borrow for a fight. Each loan hero has goals, such as a number of monsters to defeat. Tests whether
/// battles correctly count the progress towards these goals.
/// </summary>
public class AssistTests : BattleFixture
{
    const int Poison = 121, Mark = 101;

    static quest_protoItem Goal(TaskType type, int goal, params int[] wanted) =>
        new() { id = $"{(int)type}", desType = (int)type, maxval = goal, param = [.. wanted] };

    static hero_bdata Enemy(int position) => Monster(position, (ATTR_PROTOID, 101_001));

    /// <summary>Starts a battle against two waves that the team always wins. The loan hero has two skills.</summary>
    static BattleCore Fight(long health, params quest_protoItem[] goals)
    {
        var data = Data([Fighter(1, false, [AttackSkill, 5010103], (ATTR_HERO_TYPE, CreatureDefine.HEROTYPE_ASSIST), (ATTR_HP, health), (ATTR_HPMAX, 100_000), (ATTR_ATTACK, 4000)),
            Hero(2, (ATTR_HP, 50_000), (ATTR_HPMAX, 50_000))],
            [Enemy(1)], [Enemy(1), Enemy(2)]);
        return BeginAuto(data, new BattleCore(data, BattleType.ADVENTURE_ASSIST) { AssistTasks = goals });
    }

    static BattleBaseController End(BattleCore core)
    {
        for (var step = 0; step < 100_000 && core.p_statu != BattleCore.BattleStatu.END; step++) Step(core);
        Assert.Equal(BattleCore.AttackStatu.FACTION_ATTACK, core.WinFaction);
        return core.GetAssistantController()!;
    }

    [Fact]
    public void Three_completed_helper_goals_count_as_four_and_are_reported()
    {
        var helper = End(Fight(90_000, Goal(TaskType.KILL_MONSTER, 1), Goal(TaskType.BATTLEEND_HP_MORE, 1, 100), Goal(TaskType.ASSIST_SKILL_KIND_COUNT, 1, AttackSkill, 5010103)));
        Assert.Equal(4, helper.GetAssistantFinNum());
        Assert.InRange(helper.GetAssistantTaskValue(80007), 1, 2);
        Assert.Equal([80007, 80005], helper.GetSendAssisQuests().Where((_, index) => index % 2 == 0));
    }

    [Fact]
    public void Goal_without_a_skill_counts_any_skill() =>
        Assert.InRange(End(Fight(90_000, Goal(TaskType.ASSIST_SKILL_KIND_COUNT, 1))).GetAssistantTaskValue((int)TaskType.ASSIST_SKILL_KIND_COUNT), 1, 2);

    [Fact]
    public void Skill_goals_count_once_per_round_of_the_last_wave()
    {
        var core = Fight(90_000, Goal(TaskType.ASSIST_USE_SKILL_IN_BOSS_WAVE, 9), Goal(TaskType.ASSIST_USE_SKILL_IN_LAST_ROUND, 1), Goal(TaskType.BATTLEEND_HP_MORE, 1, 950));
        var helper = End(core);
        Assert.InRange(helper.GetAssistantTaskValue((int)TaskType.ASSIST_USE_SKILL_IN_BOSS_WAVE), 1, 2 * core.p_currentWaveroundNum);
        Assert.InRange(helper.GetAssistantTaskValue((int)TaskType.ASSIST_USE_SKILL_IN_LAST_ROUND), 0, 2);
        Assert.Equal(0, helper.GetAssistantTaskValue((int)TaskType.BATTLEEND_HP_MORE));
    }

    [Fact]
    public void Buff_goals_count_removals_attacks_and_deaths_of_carriers()
    {
        var core = Fight(90_000, Goal(TaskType.ASSIST_CONSUME_BUFF_LEVEL_BY_ID, 2, Mark), Goal(TaskType.ASSIST_ATTACK_TARGET_WITH_BUFF_TIMES, 1, Poison),
            Goal(TaskType.ASSIST_KILL_MONSTER_BY_BUFF_TIMES, 1, Poison), Goal(TaskType.ASSIST_WIN_WITH_BUFF, 1, Mark));
        var helper = core.GetAssistantController()!;
        AddBuff(Mark, helper, helper);
        helper.p_buffMgr.removeBuffLevel(Mark, 1);
        Assert.Equal(1, helper.GetAssistantTaskValue((int)TaskType.ASSIST_CONSUME_BUFF_LEVEL_BY_ID));

        var enemy = core.getCreatureById(101)!;
        AddBuff(Poison, enemy, helper);
        core.pushJoinCommand(new BattleActionCommand(helper, helper.getNormalSkillData(), enemy));
        Step(core, 10);
        Assert.Equal(1, helper.GetAssistantTaskValue((int)TaskType.ASSIST_ATTACK_TARGET_WITH_BUFF_TIMES));
        enemy.procHpChange(BattleDefine.HP_EFFECT_TYPE_KILL, 99_999, core.getCreatureById(2), true, true, null);
        Step(core, 100);
        Assert.Equal(1, helper.GetAssistantTaskValue((int)TaskType.ASSIST_KILL_MONSTER_BY_BUFF_TIMES));
        End(core);
        Assert.Equal(0, helper.GetAssistantTaskValue((int)TaskType.ASSIST_WIN_WITH_BUFF));
    }

    [Theory]
    [InlineData(TaskType.KILL_BOSS, 0, true)]
    [InlineData(TaskType.ACTION_TIMES, 1, false)]
    [InlineData(TaskType.ASSIST_USE_SKILL_IN_LAST_ROUND, 0, false)]
    public void Goals_of_a_missing_helper_count_as_zero(TaskType type, int goal, bool isMet) =>
        Assert.Equal(isMet, Begin(Data([Hero(1)], [Enemy(1)])).GetAssistTaskFin(Goal(type, goal)));

    static void AddBuff(int buff, BattleBaseController carrier, BattleBaseController caster)
    {
        var data = new SkillBuffData();
        data.initSkillBuffData(buff, 1);
        carrier.p_buffMgr.addBuff(new BattleBaseControllerBuff(carrier, caster, data, true, null), caster, false);
    }
}
