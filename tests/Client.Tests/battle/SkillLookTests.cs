using System.Numerics;
using Engine;

namespace Client.Tests.Battle;

public class SkillLookTests : GameFixture
{
    public SkillLookTests() => LoadGameTables();

    [Fact]
    public void Attacks_with_one_and_three_beads_look_different()
    {
        foreach (var hero in servant_hero_proto.Instance._table.Where(static hero => active_skill_proto.Instance.Find($"{hero.id}01") is not null))
        {
            string[] blows = [.. new[] { 1, 2, 3 }.Select(beads => $"{hero.id}0{beads}").Where(IsAttackSkill).Select(LastHitEffect)];
            Assert.Equal((hero.id, blows.Length), (hero.id, blows.Distinct().Count()));
        }
    }

    static bool IsAttackSkill(string skill) => active_skill_proto.Instance.Find(skill)!.type == SkillDefine.SKILL_TYPE_SKILL;

    static string LastHitEffect(string skill) =>
        active_skill_frame_proto.Instance.Find($"{skill}_{active_skill_proto.Instance.Find(skill)!.frameid_list[^1]}")!.hit_fx;

    [Fact]
    public void Stolen_drops_fly_to_the_thief()
    {
        var (victim, thief) = (new Node("victim") { LocalPosition = new Vector3(4, 0, 0) }, new Node("thief") { LocalPosition = new Vector3(-4, 1, 0) });
        for (var turn = 0; turn < 2; turn++)
        {
            // In the second turn, the effect is taken from the cache instead of being created. It must still start at the victim.
            var effect = EffectManager.Instance.createEffectByNode(5030102, victim, Vector3.Zero, true)!;
            effect.setTargetPos(thief);
            effect.play();
            var drops = UtilsGame.GetChild(effect.p_effect!, EffectDefine.UIEFFECT_CODE_LASER_POINT)!;
            Assert.Equal(4, drops.Position.X, 1);
            World.Run(12);
            Assert.InRange(drops.Position.X, -4.1f, -2.5f);
            World.Run(40);
        }
    }
}
