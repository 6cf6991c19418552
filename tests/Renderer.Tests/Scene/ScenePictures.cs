using System.Numerics;
using Engine;

namespace Renderer.Tests;

/// <summary>Scenes for the eye; the pictures land in artifacts/pictures.</summary>
public sealed class ScenePictures
{
    [Fact]
    public void Three_heroes_on_lit_ground() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<Surroundings>().Mood = Moods.Get("stage");
        world.Service<Surroundings>().Quality = SceneQuality.Of(3);
        Blocks.Eye(world, new(0, 1.3f, -7), new(0, 0.8f, 0));
        Blocks.Show(world, Blocks.Floor(20, Engine.Color.Parse("E0B07A")), default, "Wox/scene/ground");
        string[] names = ["vanguard", "bulwark", "ember"];
        for (var i = 0; i < names.Length; i++)
        {
            var node = new Node(names[i], world: world) { LocalPosition = new((i - 1) * 1.8f, 0, 0), LocalAngles = new(0, 180, 0) };
            Figure.Build(node, Cast.Hero(names[i], 0));
        }
        var shot = Stage.Draw(renderer, world);
        shot.Save("heroes");
        Assert.NotEqual(shot.At(667, 300), shot.At(20, 20));
    });
}
