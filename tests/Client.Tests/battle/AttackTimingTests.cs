using Client.Tests.Entity;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>Tests that the animation and the visual effects of a skill are synchronised with its hit.</summary>
public sealed class AttackTimingTests : FigureFixture
{
    /// <summary>The time from the start of a swing until the weapon hits.</summary>
    const float HitDelaySeconds = 0.39f;

    BattleBaseController Cast(int hero, int beads)
    {
        var row = servant_hero_proto.Instance.Find($"{hero}")!;
        Stand([Fighter(1, false, [row.skill_1], (ATTR_PROTOID, hero), (ATTR_CLOTH_DISPLAYID, row.resId)), Hero(2)], Monster(1));
        World.Run(3);
        var caster = Core.getCreatureById(1)!;
        Core.pushJoinCommand(new BattleActionCommand(caster, caster.getSkill(hero * 100 + beads).p_skillProto, null));
        return caster;
    }

    void RunUntil(Func<bool> isDone)
    {
        for (var frame = 0; frame < 100 && !isDone(); frame++)
        {
            Step(Core);
            World.Step();
        }
        Assert.True(isDone());
    }

    [Theory]
    [InlineData(50101, 1)]
    [InlineData(50101, 2)]
    [InlineData(50101, 3)]
    public void Attacker_pauses_at_the_moment_of_contact(int hero, int beads)
    {
        var caster = Cast(hero, beads);
        var (foe, animator) = (Core.getCreatureById(101)!.p_data, caster.p_creature!.p_Model!.p_mainanimator!);
        var health = foe.getValueInt64(ATTR_HP);
        RunUntil(() => foe.getValueInt64(ATTR_HP) < health);
        Assert.InRange(animator.Current.NormalizedTime * animator.LengthOf(caster.p_creature.getCurSetAction()!), HitDelaySeconds - 0.001f, HitDelaySeconds + 0.04f);
    }

    /// <summary>Effects must be loaded before the hit. An effect that is only requested in the frame of the hit appears too late.</summary>
    [Theory]
    [InlineData(50501, 3)]
    [InlineData(50701, 2)]
    public void Hit_effect_appears_in_the_frame_of_the_hit(int hero, int beads)
    {
        Cast(hero, beads);
        var foe = Core.getCreatureById(101)!;
        var health = foe.p_data.getValueInt64(ATTR_HP);
        Assets.IsHoldingBack = true;
        HashSet<object> before = [];
        RunUntil(() =>
        {
            if (foe.p_data.getValueInt64(ATTR_HP) < health) return true;
            before = [.. World.Service<RenderScene>().Effects];
            Assets.Deliver();
            return false;
        });
        Assert.Contains(World.Service<RenderScene>().Effects,
            effect => !before.Contains(effect) && System.Numerics.Vector3.Distance(effect.Node.Position, foe.p_creature!.getLocation()) < 2);
    }

    [Fact]
    public void Transferred_bead_flies_to_the_ally()
    {
        var hetty = Cast(41001, 2);
        Node? bead = null;
        RunUntil(() => (bead = World.Service<RenderScene>().Effects.Select(static effect => effect.Node.Parent)
            .FirstOrDefault(static node => node?.Name == EffectDefine.UIEFFECT_CODE_LASER_POINT)) is not null);
        Assert.InRange(System.Numerics.Vector3.Distance(bead!.Position, hetty.p_creature!.getLocation()), 0, 1.5f);
        World.Run(12);
        Assert.InRange(System.Numerics.Vector3.Distance(bead.Position, Core.getCreatureById(2)!.p_creature!.getLocation()), 0, 1.5f);
    }
}
