using System.Numerics;
using Engine;

namespace Client.Tests.City;

public sealed class TownMeadowTests : CityFixture
{
    const int Workshop = 104;

    [Fact]
    public void No_plants_grow_below_buildings_or_on_floors()
    {
        LoadTable(new building_proto(), Samples.TableText([new building_protoItem { id = $"{Workshop}", own_type = 2, size = [8, 8], initlevel = [1], ownarea = [1] }]));
        SetBuildings(Building(1, Workshop, at: 5005));
        BuildingCityManager.Instance.ShowBuildings(true, null, null);
        var plants = new Node("town").Add<TownMeadow>();
        World.Run(30);
        var before = Middle();
        Assert.Equal(0, PlantsAround(before));

        SetBuildings(Building(1, Workshop, at: 14012));
        BuildingCityManager.Instance.ShowBuildings(true, null, null);
        World.Run(30);
        Assert.Equal(0, PlantsAround(Middle()));
        Assert.NotEqual(0, PlantsAround(before));

        foreach (var x in Enumerable.Range(1, 20))
            foreach (var y in Enumerable.Range(1, 20)) Buildings.GetFloorDatas()[x * 1000 + y] = 1;
        World.Run(30);
        Assert.Equal(0, PlantsAround(before));

        static Vector3 Middle() => BuildingCityManager.Instance.GetBuildingWorldPos(BuildingCityManager.Instance.GetBuildingDatas()[0]);
        int PlantsAround(Vector3 position) =>
            plants.Node.GetAll<MeshView>()[0].Mesh!.Vertices.Count(corner => MathF.Abs(corner.Position.X - position.X) < 3 && MathF.Abs(corner.Position.Z - position.Z) < 3);
    }
}
