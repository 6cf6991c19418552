using Client.Tests.Entity;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public sealed class AttackSoundTests : FigureFixture
{
    [Theory]
    [InlineData(40301, 115, "stroke_spear", "hit_metal")]
    [InlineData(50101, 106, "swing", "hit_slime")]
    [InlineData(30101, 109, "shot_bow", "hit_bone")]
    [InlineData(20201, 104, "stroke_fist", "hit")]
    public void Weapon_sound_is_followed_by_the_sound_of_the_target(int hero, int monster, string stroke, string hit)
    {
        var row = servant_hero_proto.Instance.Find($"{hero}")!;
        Stand([Fighter(1, false, [row.skill_1], (ATTR_PROTOID, hero), (ATTR_CLOTH_DISPLAYID, row.resId))], Monster(1, (ATTR_CLOTH_DISPLAYID, monster)));
        World.Run(3);
        var caster = Core.getCreatureById(1)!;
        Core.pushJoinCommand(new BattleActionCommand(caster, caster.getNormalSkillData(), Core.getCreatureById(101)));
        List<string> sounds = [];
        for (var frame = 0; frame < 150; frame++)
        {
            Step(Core);
            World.Step();
            sounds.AddRange(World.Service<SoundStage>().Sources.Where(static source => source is { IsPlaying: true, Time: < 0.05 }).Select(static source => source.Clip!.Name));
        }
        Assert.Contains(stroke, sounds);
        Assert.Contains(hit, sounds);
        Assert.True(sounds.IndexOf(stroke) < sounds.IndexOf(hit));
    }
}
