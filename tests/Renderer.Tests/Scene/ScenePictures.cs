using System.Numerics;
using Engine;

namespace Renderer.Tests;

public sealed class ScenePictures
{
    static readonly Vector2[] positions = [new(1.9f, -1.4f), new(3.2f, 2.2f), new(3.2f, -3), new(5, 0.4f), new(5.1f, 3.8f)];

    [Fact]
    public void Screenshot_of_three_heroes_on_lit_ground() => Show("heroes", "stage", world =>
    {
        Blocks.Eye(world, new(0, 1.3f, -7), new(0, 0.8f, 0));
        Blocks.Show(world, Blocks.Floor(20, Engine.Color.Parse("E0B07A")), default, "Wox/scene/ground");
        string[] names = ["vanguard", "bulwark", "ember"];
        for (var i = 0; i < names.Length; i++) Stand(world, FigureFactory.Hero(names[i], 0), new((i - 1) * 1.8f, 0), 180);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Screenshot_of_a_spell_in_battle(int level) => Show($"battle-{level}", "battle", world =>
    {
        Blocks.Eye(world, new(-0.7f, 4.6f, -13.6f), new(0.05f, 1.8f, 1));
        Scenery.Build(new Node("land", world: world), "battle", 0);
        string[] heroes = ["vanguard", "bulwark", "shade", "ember", "medic"];
        string[] monsters = ["thornboar", "shambler", "stumpcap", "gloomcrow", "bloater"];
        for (var i = 0; i < positions.Length; i++)
        {
            Stand(world, FigureFactory.Hero(heroes[i], 0), positions[i] * new Vector2(-1, 1), 124);
            Stand(world, FigureFactory.Monster(monsters[i], 0), positions[i], 236);
        }
        Play(world, "ember", "skill_1");
        EffectGenerator.Build(new Node("cast", world: world) { LocalPosition = new(-5, 0.03f, 0.4f) }, "cast", "fire");
        world.Run(6);
        Play(world, "shambler", "hurt");
        EffectGenerator.Build(new Node("blast", world: world) { LocalPosition = new(4.2f, 0.03f, 3.4f) }, "blast", "fire");
        world.Run(13);
    }, level);

    [Fact]
    public void Screenshot_of_flashing_fading_and_glowing_figures() => Show("materials", "battle", world =>
    {
        Blocks.Eye(world, new(0, 2.2f, -9), new(0, 0.8f, 0));
        Blocks.Show(world, Blocks.Floor(20, Engine.Color.Parse("93B856")), default, "Wox/scene/ground");
        (string Shader, string Property, Vector4 Value)[] looks =
        [
            ("Wox/character/common", "_Color", Vector4.One), ("Wox/character/common", "_RimColor", Vector4.One),
            ("Wox/character/hurt", "_TinyColor", new(1, 0, 0, 1)), ("Wox/character/fade", "_HideWidth", new(0.7f)),
            ("Wox/character/character_ghost", "_TintColor", new(0.5f, 0.8f, 1, 0.5f)),
        ];
        for (var i = 0; i < looks.Length; i++)
        {
            var material = new Engine.Material(looks[i].Shader);
            material.Set(looks[i].Property, looks[i].Value);
            Stand(world, FigureFactory.Hero("lancer", 0), new(i * 1.7f - 3.4f, 0), 170).Body!.Material = material;
        }
    });

    [Fact]
    public void Screenshot_of_the_city() => Show("city", "city", world =>
    {
        Blocks.Eye(world, new(-25, 30, -25), new(0.6f, 0, 0.6f));
        Scenery.Build(new Node("land", world: world), "town", 0);
        (string Name, float X, float Z)[] people =
            [("dancer", -4.5f, 0), ("ember", -1, -4), ("medic", 4, -4), ("vanguard", 2, -6), ("bulwark", 3, -10), ("brawler", 8, -2.5f)];
        foreach (var (name, x, z) in people) Stand(world, FigureFactory.Hero(name, 0), new(x, z), 225);
    });

    static Figure Stand(World world, FigureModel model, Vector2 position, float yaw) => Figure.Build(
        new Node(model.Name, world: world) { LocalPosition = new(position.X, 0, position.Y), LocalAngles = new(0, yaw, 0) }, model);

    static void Play(World world, string name, string state)
    {
        var animator = world.Find(name)!.Get<Animator>()!;
        animator.States = StateSets.Get("battle");
        animator.Play(state);
    }

    static void Show(string name, string mood, Action<World> fill, int level = 3) => Stage.Run(renderer =>
    {
        using var world = new World();
        var scene = world.Service<RenderScene>();
        (scene.DefaultAtmosphere, scene.Quality) = (Atmospheres.Get(mood), SceneQuality.Of(level));
        fill(world);
        var shot = Stage.Draw(renderer, world);
        shot.Save("scene-" + name);
        Assert.NotEqual(shot.At(667, 400), shot.At(20, 20));
    });
}
