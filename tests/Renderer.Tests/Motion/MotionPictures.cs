using System.Numerics;
using Engine;
using Pictures;

namespace Renderer.Tests;

public sealed class MotionPictures
{
    static readonly Engine.Color FloorColor = new(168, 138, 118);

    [Fact]
    public void Screenshots_of_poses() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get("stage");
        Blocks.Eye(world, new(0, 4f, 15f), new(0, 2.9f, 0));
        Blocks.Show(world, Blocks.Floor(30, FloorColor), default, "Wox/scene/ground");
        (string Hero, string State, float Seconds)[] rows =
        [
            ("vanguard", "idle_battle", 0), ("vanguard", "idle_battle", 0.8f), ("vanguard", "win", 0.18f), ("vanguard", "win", 0.42f), ("vanguard", "win", 0.66f), ("vanguard", "win", 0.9f),
            ("vanguard", "skill_1", 0.24f), ("vanguard", "skill_1", 0.32f), ("vanguard", "skill_1", 0.46f), ("ember", "skill_1", 0.3f), ("ember", "skill_1", 0.42f), ("ember", "skill_1", 0.66f),
            ("vanguard", "run", 0), ("vanguard", "run", 0.14f), ("vanguard", "hurt", 0.07f), ("vanguard", "hurt", 0.2f), ("vanguard", "dead", 0.46f), ("vanguard", "dead", 1),
        ];
        for (var i = 0; i < rows.Length; i++)
        {
            var node = new Node(rows[i].Hero, world: world) { LocalPosition = new Vector3(5.4f - i % 6 * 2.16f, 4.3f - i / 6 * 2.2f, 0) };
            Figure.Build(node, FigureFactory.Hero(rows[i].Hero, 0));
            if (i / 6 == 1 || i / 6 == 2) node.LocalAngles = new Vector3(0, -50, 0);
            var animator = node.Get<Animator>()!;
            animator.States = StateSets.Get("battle");
            animator.PlayAt(rows[i].State, rows[i].Seconds);
            animator.Step(0);
            animator.Enabled = false;
        }
        Stage.Draw(renderer, world).Save("motion-poses");
    });

    /// <summary>Draws one row for each effect, from its start to its end.</summary>
    [Theory]
    [InlineData("spells", "hit_fire blast_fire slash_storm bolt_frost beam_tech cast_gloom heal_leaf", 0.07f)]
    [InlineData("ground", "shield_light rain_frost spikes_leaf poof_ash fanfare_light work_light turn_light", 0.14f)]
    [InlineData("signs-1", "brave_fire weak_ash guarded_frost cracked_ash quick_leaf slow_frost keen_storm", 0.3f)]
    [InlineData("signs-2", "nimble_leaf blurred_ash wilted_blood stunned_light dazed_gloom confused_storm warded_frost", 0.3f)]
    [InlineData("signs-3", "hidden_tech taunted_blood burning_fire frozen_frost broken_blood mending_leaf poisoned_gloom", 0.3f)]
    [InlineData("skills", "sweep_light whirl_leaf bonfire_fire barred_light plates_frost parried_light menace_blood passage_gloom", 0.1f)]
    [InlineData("targets", "aim_leaf aim_blood team_leaf team_blood any_leaf any_blood chosen_light", 0.3f)]
    public void Screenshots_of_effects(string sheet, string names, float every) => Stage.Run(renderer =>
    {
        const int columns = 6;
        var looks = names.Split(' ');
        using var strip = new SkiaSharp.SKBitmap(columns * Cell, looks.Length * Cell);
        using var canvas = new SkiaSharp.SKCanvas(strip);
        foreach (var (row, effectName) in looks.Index())
        {
            using var world = new World();
            Blocks.Eye(world, new(0, 3.1f, -5.4f), new(0, 1.05f, 0));
            Blocks.Show(world, Blocks.Floor(30, FloorColor), default, "Wox/scene/ground");
            Figure.Build(new Node("hero", world: world) { LocalAngles = new Vector3(0, 150, 0) }, FigureFactory.Hero("vanguard", 0));
            var node = new Node(effectName, world: world);
            if (effectName.Split('_')[0] is "hit" or "slash" or "bolt" or "beam") node.LocalPosition = new Vector3(0, 1, -0.5f);
            if (effectName.StartsWith("slash", StringComparison.Ordinal)) node.LocalAngles = new Vector3(0, 60, 0);
            if (effectName.StartsWith("beam", StringComparison.Ordinal)) node.LocalAngles = new Vector3(0, 70, 0);
            EffectGenerator.Build(node, effectName.Split('_')[0], effectName.Split('_')[1]);
            for (var column = 0; column < columns; column++)
            {
                world.Run(Math.Max(1, (int)MathF.Round(every * Clock.FramesPerSecond)));
                if (effectName.StartsWith("bolt", StringComparison.Ordinal)) node.LocalPosition += new Vector3(0.5f, 0, 0);
                using var taken = Stage.Draw(renderer, world).Picture();
                var side = taken.Height;
                canvas.DrawImage(taken, new SkiaSharp.SKRect((taken.Width - side) / 2f, 0, (taken.Width + side) / 2f, side), SkiaSharp.SKRect.Create(column * Cell, row * Cell, Cell, Cell),
                    new SkiaSharp.SKSamplingOptions(SkiaSharp.SKCubicResampler.Mitchell));
            }
        }
        using var file = File.Create(PictureTest.FileOf($"effects-{sheet}"));
        strip.Encode(file, SkiaSharp.SKEncodedImageFormat.Png, 90);
    });

    const int Cell = 200;

    [Fact]
    public void Screenshots_of_a_battle_with_many_effects() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().Quality = SceneQuality.Of(3);
        var land = new Node("land", world: world);
        Scenery.Build(land, "battle", 1);
        land.Child("view").Active = true;
        string[] own = ["cast_gloom", "brave_fire", "warded_frost", "mending_leaf", "turn_light"], others = ["blast_fire", "frozen_frost", "stunned_light", "hit_storm", "aim_blood"];
        for (var i = 1; i <= 5; i++)
        {
            Figure.Build(land.Child($"left/{i}"), FigureFactory.Hero("", i + 20));
            Figure.Build(land.Child($"right/{i}"), FigureFactory.Monster("", i));
            Show(land.Child($"left/{i}"), own[i - 1]);
            Show(land.Child($"right/{i}"), others[i - 1]);
        }
        world.Run(24);
        // Restarts the effects that end automatically, so that they are visible.
        foreach (var brief in land.GetAll<ParticleSystem>().Where(particles => particles.Effect is { Loop: false })) brief.Restart();
        world.Run(4);
        Stage.Draw(renderer, world).Save("effects-battle");

        void Show(Node parent, string effectName) => EffectGenerator.Build(new Node(effectName, parent) { LocalPosition = new Vector3(0, effectName.StartsWith("hit", StringComparison.Ordinal) ? 1 : 0, 0) },
            effectName.Split('_')[0], effectName.Split('_')[1]);
    });

    [Fact]
    public void Screenshot_of_interface_effects() => PictureTest.Draw("motion-interface", world =>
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
        root.SetLayerRecursively(Layer.UI);
        world.Run(45);
        foreach (var system in root.GetAll<ParticleSystem>())
        {
            if (!system.Effect!.Loop) system.Restart();
        }
        world.Run(5);
    });
}
