using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>Tests the skills that a team learns between the waves of an adventure.</summary>
public class LearningTests : BattleFixture
{
    const int Level = 7, TeamAttackSkill = 5001;

    public LearningTests() =>
        LoadRows(instance_explore_level_proto.Instance, new instance_explore_level_protoItem { id = $"{Level}", teamskills = [TeamAttackSkill, 5002, 5003, 5004] });

    static BattleData Adventure()
    {
        var data = Data([Hero(1, (ATTR_HP, 90000), (ATTR_HPMAX, 90000))], [Monster(1)], [Monster(1)], [Monster(1)]);
        data.p_s_extra_args.Add(Level);
        return data;
    }

    [Theory]
    [InlineData(BattleType.INSTANCE_EXPLORE, 1150)]
    [InlineData(BattleType.MAIN_QUEST, 1000)]
    public void Automatic_team_learns_the_first_skill_and_so_does_the_replay(BattleType type, int attack)
    {
        var data = Adventure();
        var fought = BattleRun.Fight(data, type);
        Assert.Equal(attack, fought.Core.getCreatureById(1)!.p_data.getValueInt32(ATTR_ATTACK));
        Assert.Equal(type == BattleType.MAIN_QUEST ? [] : [TeamAttackSkill, 5002], data.GetTeamSkillChooseIndexs());
        Assert.Equal(fought.checksum, BattleRun.Replay(data, type).checksum);
    }

    [Fact]
    public void Player_chooses_among_three_new_team_skills_or_declines()
    {
        var data = Adventure();
        List<List<int>> offers = [];
        BattleCore core = null!;
        core = new BattleCore(data, BattleType.INSTANCE_EXPLORE)
        {
            OnChooseSkill = (offered, goOn) =>
            {
                offers.Add(offered);
                if (offers.Count == 1) core.AddChooseSkillId(offered[0]);
                goOn();
            },
        };
        BeginAuto(data, core);
        for (var step = 0; step < 100_000 && core.p_statu != BattleCore.BattleStatu.END; step++) Step(core);

        Assert.Equal([3, 3], offers.Select(offer => offer.Count));
        Assert.DoesNotContain(offers[0][0], offers[1]);
        Assert.Equal([offers[0][0], 0], data.GetTeamSkillChooseIndexs());
    }

    /// <summary>
    /// The skill "Ready, Steady" gives shields at the start of each wave. A team that learns it between two waves must have the shields in the next
    /// wave.
    /// </summary>
    [Fact]
    public void Shields_of_a_new_lesson_protect_the_team_in_the_next_wave()
    {
        const int readySteady = 5017, shield = 114;
        LoadRows(instance_explore_level_proto.Instance, new instance_explore_level_protoItem { id = $"{Level}", teamskills = [readySteady] });
        var data = Adventure();
        var core = BeginAuto(data, new BattleCore(data, BattleType.INSTANCE_EXPLORE));
        for (var step = 0; step < 100_000 && data.p_currentdefendwave < 2; step++) Step(core);
        Step(core, 2);
        Assert.True(core.getCreatureById(1)!.p_buffMgr.getHadBuff(shield));
    }

    /// <summary>
    /// Both heroes have a skill that increases the whole team's attack by 15%, and the team has learnt the same skill, too. While both heroes are
    /// alive, the attack is therefore 45% higher.
    /// </summary>
    [Fact]
    public void Revived_hero_has_the_teams_bonuses_and_own_ones()
    {
        int[] skills = [AttackSkill, TeamAttackSkill];
        var data = Data([Fighter(1, false, skills), Fighter(2, false, skills)], [Monster(1, (ATTR_HP, 1))], [Monster(1, (ATTR_HP, 900_000), (ATTR_HPMAX, 900_000))]);
        data.p_s_extra_args.Add(Level);
        var core = BeginAuto(data, new BattleCore(data, BattleType.INSTANCE_EXPLORE));
        for (var step = 0; step < 100_000 && data.p_currentdefendwave < 2; step++) Step(core);
        Assert.Equal([1450, 1450], Attacks());
        core.getCreatureById(2)!.ChangeHp(-1_000_000, true);
        var fallen = core.getCreatureById(2);
        for (var step = 0; step < 1000 && !fallen!.isDead; step++) Step(core);
        Assert.Equal(1300, Attacks()[0]);
        core.ReviveDynamicController(1, 2, 500);
        for (var step = 0; step < 1000 && core.getCreatureById(2) == fallen; step++) Step(core);
        Assert.Equal([1450, 1450], Attacks());

        int[] Attacks() => [.. core.getTeamAllControllerWithDead(1).Select(static hero => hero.p_data.getValueInt32(ATTR_ATTACK))];
    }
}
