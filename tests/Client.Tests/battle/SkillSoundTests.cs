using Client.Tests.Entity;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public sealed class SkillSoundTests : FigureFixture
{
    /// <param name="order">The sounds in the order in which they start, without footsteps.</param>
    [Theory]
    [InlineData(50101, 2, "swing light hit_slime")]
    [InlineData(50101, 3, "gather swing_great light hit_slime")]
    [InlineData(40701, 3, "gather swing_great touch_fire hit_slime fire")]
    [InlineData(50701, 1, "shot_cannon touch_fire hit_slime")]
    [InlineData(50201, 2, "gather taunt")]
    [InlineData(50201, 3, "gather shield")]
    [InlineData(50801, 2, "gather heal throw")]
    [InlineData(40601, 3, "gather buff")]
    public void Skill_sound_is_followed_by_the_hit_sound_when_health_drops(int hero, int beads, string order)
    {
        var row = servant_hero_proto.Instance.Find($"{hero}")!;
        Stand([Fighter(1, false, [row.skill_1], (ATTR_PROTOID, hero), (ATTR_CLOTH_DISPLAYID, row.resId)), Hero(2)], Monster(1, (ATTR_CLOTH_DISPLAYID, 106)));
        World.Run(3);
        var (caster, foe) = (Core.getCreatureById(1)!, Core.getCreatureById(101)!);
        Core.pushJoinCommand(new BattleActionCommand(caster, caster.getSkill(hero * 100 + beads).p_skillProto, null));
        var (health, hurt) = (foe.p_data.getValueInt64(ATTR_HP), -1);
        Dictionary<string, int> sounds = [];
        for (var frame = 0; frame < 100; frame++)
        {
            Step(Core);
            World.Step();
            if (hurt < 0 && foe.p_data.getValueInt64(ATTR_HP) < health) hurt = frame;
            foreach (var sound in World.Service<SoundStage>().Sources.Where(static source => source is { IsPlaying: true, Time: < 0.05 }))
                sounds.TryAdd(sound.Clip!.Name, frame);
        }
        Assert.Equal(order, string.Join(' ', sounds.Keys.Where(static name => !name.StartsWith("step", StringComparison.Ordinal))));
        if (hurt >= 0) Assert.InRange(sounds["hit_slime"] - hurt, 0, 1);
    }
}
