using Engine;

namespace Client.Tests.City;

/// <summary>Roadblocks that stand side by side are linked, with the game's own rows.</summary>
public sealed class RoadBlockTests : GameFixture
{
    const int RoadBlock = 404;

    public RoadBlockTests() => LoadGameTables();

    [Fact]
    public void Neighbours_are_linked_until_one_of_them_goes()
    {
        BuildingManager.Instance.recv_building_init_s2c(new([At(1, 60060), At(2, 61060), At(3, 60061), At(4, 63063)], [], [], [], []));
        BuildingCityManager.Instance.ShowBuildings(true, null, null);
        World.Run(30);
        // To the one before it along x, and to the one behind it.
        Assert.Equal("1:1 2:1 3:0 4:0", Links());
        BuildingManager.Instance.recv_building_delete_building_s2c(new([1], (byte)BuildingDefine.BuildingRemoveType.REMOVE));
        World.Step();
        Assert.Equal("2:0 3:0 4:0", Links());
        Assert.Equal([], Errors);
    }

    static string Links() => string.Join(' ', BuildingCityManager.Instance.GetAllBuildings().Select(building =>
        $"{building.GetBuildingData().p_id}:{building.GetAllLinks().Count(link => link.ActiveInHierarchy)}"));

    static building At(int id, int tile) => new(new building_base(id, RoadBlock, tile, 1, 1, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), []);
}

static class RoadBlockLinks
{
    /// <summary>All that hangs on it besides its model and its ground.</summary>
    public static IEnumerable<Node> GetAllLinks(this Building building) => World.Current.TopNodes
        .Where(node => node.Name == "Building" && node.Position == building.GetCurPosition())
        .SelectMany(node => node.Children).Where(child => child.Name != "BuildingModel" && child.Get<BuildingBase>() is null);
}
