using System.Numerics;
using Engine;

namespace Renderer.Tests;

public sealed class PlacePictures
{
    public static TheoryData<string> Places =>
        [.. ArtBook.Shared.Scenes.Where(s => s.Value.Use == "field").Select(s => s.Key)];

    [Theory]
    [MemberData(nameof(Places))]
    public void Screenshot_of_battlefields(string name) => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().Quality = SceneQuality.Of(2);
        var land = new Node(name, world: world);
        Scenery.Build(land, name, 1);
        land.Child("view").Active = true;
        for (var i = 1; i <= 5; i++)
        {
            Figure.Build(land.Child($"left/{i}"), FigureFactory.Hero("", i + 20));
            Figure.Build(land.Child($"right/{i}"), FigureFactory.Monster("", i));
        }
        var shot = Stage.Draw(renderer, world);
        shot.Save("place-" + name);
        Assert.NotEqual(shot.At(667, 740), shot.At(667, 10));
    });

    [Fact]
    public void Buildings() => Stage.Run(renderer =>
    {
        using var world = new World();
        world.Service<RenderScene>().DefaultAtmosphere = Atmospheres.Get("city");
        Blocks.Eye(world, new(-22, 27, -22), new(0.4f, 0, 0.4f));
        Blocks.Show(world, Blocks.Floor(40, Engine.Color.Parse("93b856")), default, "Wox/scene/ground");
        string[] kits =
        [
            "workshop", "infirmary", "mill", "training", "mirror", "barge", "generator", "distillery", "quarry", "snacks",
            "wishpool", "pool", "fountain", "arcade.bird", "arcade.fall", "broken", "stall", "statue", "turret", "roadblock", "tree.fruit", "chest", "flowerbed", "bench",
        ];
        for (var i = 0; i < kits.Length; i++)
        {
            var (right, near) = ((i % 6 - 2.5f) * 4.4f, (i / 6 - 1.6f) * 4.6f);
            var node = new Node(kits[i], world: world)
            {
                LocalPosition = new Vector3(right - near, 0, -right - near) * 0.82f,
                LocalAngles = new(0, 200, 0),
            };
            Prop.BuildBuilding(node, kits[i], 0);
        }
        var shot = Stage.Draw(renderer, world);
        shot.Save("buildings");
        Assert.NotEqual(shot.At(667, 375), shot.At(5, 5));
    });
}
