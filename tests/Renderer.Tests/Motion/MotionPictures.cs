using System.Numerics;
using Engine;
using Pictures;

namespace Renderer.Tests;

/// <summary>Poses and effects for the eye.</summary>
public sealed class MotionPictures
{
    static readonly Engine.Color Slab = new(168, 138, 118);

    [Fact]
    public void Poses() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<Surroundings>().Mood = Moods.Get("stage");
        Blocks.Eye(world, new(0, 4f, 15f), new(0, 2.9f, 0));
        Blocks.Show(world, Blocks.Floor(30, Slab), default, "Wox/scene/ground");
        (string Hero, string State, float Seconds)[] rows =
        [
            ("vanguard", "idle_battle", 0), ("vanguard", "idle_battle", 0.8f), ("vanguard", "win", 0.18f), ("vanguard", "win", 0.42f), ("vanguard", "win", 0.66f), ("vanguard", "win", 0.9f),
            ("vanguard", "skill_1", 0.24f), ("vanguard", "skill_1", 0.32f), ("vanguard", "skill_1", 0.46f), ("ember", "skill_1", 0.3f), ("ember", "skill_1", 0.42f), ("ember", "skill_1", 0.66f),
            ("vanguard", "run", 0), ("vanguard", "run", 0.14f), ("vanguard", "hurt", 0.07f), ("vanguard", "hurt", 0.2f), ("vanguard", "dead", 0.46f), ("vanguard", "dead", 1),
        ];
        for (var i = 0; i < rows.Length; i++)
        {
            var place = new Node(rows[i].Hero, world: world) { LocalPosition = new Vector3(5.4f - i % 6 * 2.16f, 4.3f - i / 6 * 2.2f, 0) };
            Figure.Build(place, Cast.Hero(rows[i].Hero, 0));
            if (i / 6 == 1 || i / 6 == 2) place.LocalAngles = new Vector3(0, -50, 0);
            var animator = place.Get<Animator>()!;
            animator.States = StateSets.Get("battle");
            animator.PlayAt(rows[i].State, rows[i].Seconds);
            animator.Step(0);
            animator.Enabled = false;
        }
        Stage.Draw(renderer, world).Save("motion-poses");
    });

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.4f)]
    public void Effects(float seconds) => Stage.Run(renderer =>
    {
        using var world = new World();
        Blocks.Eye(world, new(0, 10, -17), new(0, 0.6f, 1f));
        Blocks.Show(world, Blocks.Floor(40, Slab), default, "Wox/scene/ground");
        var elements = EffectRecipes.Elements.Keys.ToArray();
        var kinds = EffectRecipes.Kinds.Keys.ToArray();
        for (var i = 0; i < kinds.Length; i++)
        {
            var place = new Node(kinds[i], world: world) { LocalPosition = new Vector3(-6.4f + i % 5 * 3.3f, 0, 5.5f - i / 5 * 4.4f) };
            if (kinds[i] is "hit" or "slash" or "bolt" or "beam") place.LocalPosition += new Vector3(0, 0.9f, 0);
            if (kinds[i] is "slash") place.LocalAngles = new Vector3(0, 60, 0);
            EffectGenerator.Build(place, kinds[i], elements[i % elements.Length]);
        }
        world.Run((int)(seconds * Clock.FramesPerSecond));
        Stage.Draw(renderer, world).Save($"motion-effects-{seconds * 1000:0}");
    });

    [Fact]
    public void Effects_of_the_interface() => PictureTest.Draw("motion-interface", world =>
    {
        var root = new Node("ui", world: world);
        root.Add<UIPanel>();
        string[] names =
        [
            "UI_dianji", "UI_manjiekapai_Purple", "UI_manjiekapai_Gold", "UI_kezhaomu_Green", "UI_xyx_hudun",
            "UI_huodekapai_blue", "UI_qiandaojiangli", "UI_duanweitisheng", "UI_zuigaoduanwei_once", "UI_guajichuji_Red",
        ];
        for (var i = 0; i < names.Length; i++)
        {
            var card = new Node("card", root) { LocalPosition = new(-480 + i % 5 * 240, 180 - i / 5 * 360, 0) }.Add<UISprite>();
            card.SpriteName = "plate_window";
            card.SetSize(195, 320);
            var effect = new Node(names[i], card.Node);
            NodeGenerators.Find("effect")!(effect, new GenArgs(new Dictionary<string, string> { ["name"] = names[i] }));
            foreach (var view in effect.GetAll<EffectView>()) card.DrawAfter(view, clipped: false);
        }
        root.SetLayerBelow(Layer.UI);
        world.Run(45);
        foreach (var system in root.GetAll<ParticleSystem>())
        {
            if (!system.Effect!.Loop) system.Restart();
        }
        world.Run(5);
    });
}
