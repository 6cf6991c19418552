using static Client.AttrKeyDefine;
using BattleType = Client.BattleManager.BattleType;

namespace Client.Tests.Battle;

/// <summary>The skills that a team learns between the waves of an adventure.</summary>
public class LearningTests : BattleFixture
{
    const int Level = 7, Stronger = 5001;

    public LearningTests() => LoadRows(instance_explore_level_proto.Instance, new instance_explore_level_protoItem { id = $"{Level}", teamskills = [Stronger, 5002, 5003, 5004] });

    static BattleData Adventure()
    {
        var data = Data([Hero(1, (ATTR_HP, 90000), (ATTR_HPMAX, 90000))], [Monster(1)], [Monster(1)], [Monster(1)]);
        data.p_s_extra_args.Add(Level);
        return data;
    }

    [Theory]
    [InlineData(BattleType.INSTANCE_EXPLORE, 1150)]
    [InlineData(BattleType.MAIN_QUEST, 1000)]
    public void Unattended_the_first_is_learnt_and_the_replay_learns_the_same(BattleType type, int attack)
    {
        var data = Adventure();
        var fought = BattleRun.Fight(data, type);
        Assert.Equal(attack, fought.Core.getCreatureById(1)!.p_data.getValueInt32(ATTR_ATTACK));
        Assert.Equal(type == BattleType.MAIN_QUEST ? [] : [Stronger, 5002], data.GetTeamSkillChooseIndexs());
        Assert.Equal(fought.checksum, BattleRun.Replay(data, type).checksum);
    }

    [Fact]
    public void Player_is_offered_three_that_he_does_not_know_and_may_refuse()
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
        BeginAll(data, core);
        for (var step = 0; step < 100_000 && core.p_statu != BattleCore.BattleStatu.END; step++) Step(core);

        Assert.Equal([3, 3], offers.Select(offer => offer.Count));
        Assert.DoesNotContain(offers[0][0], offers[1]);
        Assert.Equal([offers[0][0], 0], data.GetTeamSkillChooseIndexs());
    }
}
