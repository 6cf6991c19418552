using System.Numerics;
using Engine;

namespace Client.Tests.City;

public sealed class TownWaysTests : CityFixture
{
    const int Workshop = 104;

    [Fact]
    public void Path_leads_to_each_door_and_follows_a_moved_building()
    {
        LoadTable(new building_proto(), Samples.TableText([new building_protoItem { id = $"{Workshop}", own_type = 2, size = [4, 4], initlevel = [1], ownarea = [1] }]));
        SetBuildings(Building(1, Workshop, at: 62080));
        BuildingCityManager.Instance.ShowBuildings(true, null, null);
        var ways = new Node("town").Add<TownPaths>();
        World.Run(30);
        var before = Door();
        Assert.True(IsTrodden(before));

        SetBuildings(Building(1, Workshop, at: 82080));
        World.Run(30);
        Assert.True(IsTrodden(Door()));
        Assert.False(IsTrodden(before));

        static Vector3 Door() => BuildingCityManager.Instance.GetBuildingWorldPos(BuildingCityManager.Instance.GetBuildingDatas()[0]) - new Vector3(0, 0, 2);
        bool IsTrodden(Vector3 position) => ways.Node.GetAll<MeshView>()[0].Mesh!.Vertices.Any(corner => Vector3.Distance(corner.Position, position) < 1);
    }
}
