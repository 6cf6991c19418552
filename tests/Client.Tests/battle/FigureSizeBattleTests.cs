using System.Numerics;
using Client.Tests.Entity;
using Engine;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public sealed class FigureSizeBattleTests : FigureFixture
{
    /// <summary>Starts a battle between a hero and a monster with the given model, and returns the monster.</summary>
    BattleBaseController StartBattleAgainst(int kind)
    {
        Stand([Hero(1)], Fighter(1, true, [kind * 100 + 1], (ATTR_PROTOID, kind * 1000 + 12), (ATTR_CLOTH_DISPLAYID, kind)));
        World.Run(3);
        return Core.getCreatureById(101)!;
    }

    /// <summary>The attack must visibly reach the hero, but the monster must not stand inside the hero.</summary>
    [Theory]
    [InlineData(102)] // A monster that attacks with its arms.
    [InlineData(105)] // A monster that attacks with its wings.
    [InlineData(108)] // A monster that attacks with its coils.
    [InlineData(114)] // A monster with a small body.
    [InlineData(154)] // A monster that attacks with its tusks.
    [InlineData(155)] // A queen with a long reach.
    [InlineData(159)] // A monster that attacks with a hammer.
    public void Monster_attack_touches_its_target(int kind)
    {
        var monster = StartBattleAgainst(kind);
        var hero = Core.getCreatureById(1)!;
        Core.pushJoinCommand(new BattleActionCommand(monster, monster.getSkill(kind * 100 + 1).p_skillProto, null));
        for (var frame = 0; frame < 100 && hero.p_data.getCurHp() == hero.p_data.getValueInt64(ATTR_HPMAX); frame++)
        {
            Step(Core);
            World.Step();
        }
        var model = monster.p_creature!.p_Model!;
        var pose = new Mesh("blow");
        model.p_mainModel!.getBodyRender()!.Bake(pose, model.p_HeroNode!.Position, model.p_HeroNode.Rotation);
        var front = pose.Vertices.Where(static corner => corner.Position.Y is > 0.1f and < 1.7f).Max(static corner => corner.Position.Z);
        var distance = Vector3.Distance(monster.p_creature.getLocation() with { Y = 0 }, hero.p_creature!.getLocation() with { Y = 0 });
        Assert.InRange(distance - front, 0, 0.4f);
    }

    [Theory]
    [InlineData(106)]
    [InlineData(112)]
    [InlineData(151)]
    public void Shield_covers_the_whole_figure(int kind)
    {
        var figure = StartBattleAgainst(kind).p_creature!;
        var shield = EffectManager.Instance.createEffectByModel(EffectRows.IdOf("warded", "frost"), figure.p_Model!)!;
        shield.setWearer(figure.p_Model!);
        shield.play(scale: figure.getModelFxScale(), ignoreinnerscale: true);
        World.Run(5);
        var batch = new EffectBatch();
        foreach (var dome in World.Service<RenderScene>().Effects.OfType<ParticleSystem>().Where(static effect => effect.Layer?.Layer == LayerKind.Dome))
            dome.Draw(batch);
        var top = batch.Sparks.Vertices.Take(batch.Sparks.VertexCount).Max(static corner => corner.Position.Y);
        Assert.InRange(top / figure.p_Model!.p_height, 1.05f, 1.25f);
    }

    /// <summary>The light on the ground marks the fighter whose turn it is, so it must follow the monster.</summary>
    [Fact]
    public void Turn_marker_follows_a_lunge()
    {
        var monster = StartBattleAgainst(154);
        var model = monster.p_creature!.p_Model!;
        Core.playActionEffect(monster.p_creature);
        World.Step();
        var sign = model.p_ModelNode!.Children[^1];
        Core.pushJoinCommand(new BattleActionCommand(monster, monster.getSkill(15401).p_skillProto, null));
        for (var frame = 0; frame < 100 && model.p_mainanimator!.ClipOffset.Z < 0.3f; frame++)
        {
            Step(Core);
            World.Step();
        }
        var figure = model.p_mainanimator!;
        Assert.True(figure.ClipOffset.Z >= 0.3f);
        Assert.Equal(0, Vector3.Distance(figure.Node.ToWorld(figure.ClipOffset with { Y = 0 }), sign.Position), 0.1f);
    }

    /// <summary>
    /// A number above a figure must follow the figure's movements. For example, a monster that drains health may already be walking when the number
    /// appears.
    /// </summary>
    [Fact]
    public void Number_follows_a_walking_figure()
    {
        var figure = StartBattleAgainst(112).p_creature!;
        var word = new FlyBattleWordCellData(FlyBattleWordCellData.NewBattleFlyType.Damage, [3, 5], 101);
        word.setOwner(figure.p_Model!);
        Assert.False(word.Follow());
        figure.setPosition(figure.getLocation() + Vector3.UnitX / 2, false);
        Assert.True(word.Follow());
        // After a figure has jumped to a distant position, a damage number no longer follows the figure, not even over a short distance.
        figure.setPosition(figure.getLocation() + Vector3.UnitX * 5, false);
        Assert.False(word.Follow());
        figure.setPosition(figure.getLocation() + Vector3.UnitX / 2, false);
        Assert.False(word.Follow());
    }
}
