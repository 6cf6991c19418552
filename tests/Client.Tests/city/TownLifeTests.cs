using System.Numerics;
using Engine;

namespace Client.Tests.City;

/// <summary>Tests the people who walk about in town.</summary>
public sealed class TownLifeTests : CityFixture
{
    [Fact]
    public void People_never_walk_through_buildings()
    {
        LoadTable(new topographic_grid_proto(), Samples.TableText([.. from x in Enumerable.Range(62, 20) from y in Enumerable.Range(62, 20) select new topographic_grid_protoItem
            { id = $"{x * 1000 + y}", valid = 1, own_area = 1, own_area_height = 1, init_floor = 3 }]));
        SetBuildings([.. Enumerable.Range(0, 6).Select(i => Building(i + 1, i == 0 ? Lamphouse : Hut, at: (64 + 3 * i) * 1000 + 66 + 4 * (i % 3)))]);
        BuildingCityManager.Instance.ShowBuildings(true, null, null);
        World.Run(20);
        var life = new Node("town").Add<TownLife>();
        var people = life.Node.GetAll<TownWalker>();
        var walked = new float[people.Count];
        Vector3[] before = [];
        for (var frame = 0; frame < 2000; frame++)
        {
            World.Step();
            Vector3[] positions = [.. people.Select(static each => each.Node.Position)];
            if (frame > 1000)
            {
                for (var i = 0; i < positions.Length; i++) walked[i] += Vector3.Distance(before[i], positions[i]);
                Assert.All(positions, static position => Assert.True(BuildingCityManager.Instance.IsWalkable(position)));
                Vector3[] resting = [.. positions.Where((position, i) => position == before[i])];
                for (var i = 1; i < resting.Length; i++)
                    Assert.All(resting[..i], other => Assert.True(Vector3.Distance(resting[i], other) > 1, "Two people rest in the same place."));
            }
            before = positions;
        }
        Assert.All(walked, static distance => Assert.InRange(distance, 2, 30));
        Assert.Equal([], Errors);
    }
}
