using System.Numerics;

namespace Client.Tests.City;

public sealed class LandTests : CityFixture
{
    static BuildingCityManager City => BuildingCityManager.Instance;

    [Fact]
    public void Tile_indexes_and_positions_are_converted_both_ways()
    {
        Assert.Equal((new Vector2Int(5, 3), 1001), (BuildingCityManager.GetTitleCoordinateToVectorPos(5003), BuildingCityManager.GetTitleVectorToCoordinatePos(new(1, 1))));
        Assert.Equal(new Vector2Int(2, 4), City.GetWorldPosToTitlePos(new Vector3(2, 7, 3.5f)));
        Assert.Equal((new Vector2Int(1, 140), new Vector2Int(10, 20)), (City.GetWorldPosToTitlePos(new Vector3(-3, 0, 900)), City.GetBuildingWorldToTitlePos(new Vector3(10.2f, 0, 20.7f), new(2, 3))));
        Assert.Equal(new Vector3(10, 0, 20.5f), City.GetBuildingTilePosToWorldPos(new(10, 20), new(2, 3)));
    }

    [Theory]
    [InlineData(1, 1, false, "1002 2001 2002")]
    [InlineData(5, 5, true, "4005 5004 5006 6005")]
    public void Area_around_a_building_ends_at_the_edge_of_the_map(int x, int y, bool isEdge, string expected) =>
        Assert.Equal(expected, string.Join(' ', (isEdge ? BuildingCityManager.GetBuildingRoundEdgeArea(new(x, y), new(1, 1), 1) : BuildingCityManager.GetBuildingRoundArea(new(x, y), new(1, 1), 1))));

    /// <summary>
    /// Tries to place a hut of two by two tiles: on free land, across the border between two areas, at the end of the land, and on top of another
    /// hut.
    /// </summary>
    [Theory]
    [InlineData(8, 8, true)]
    [InlineData(8, 10, false)]
    [InlineData(8, 11, true)]
    [InlineData(20, 8, false)]
    [InlineData(4, 4, false)]
    [InlineData(3, 3, true)]
    public void Building_fits_only_on_free_land_of_one_type(int x, int y, bool fits)
    {
        City.GetAllBuildings().Add(new Standing(new BuildingVo(Building(1, Hut))));
        Assert.Equal(fits, new Standing(new BuildingVo(Hut, 0, 1)).GetIsCanPlaceAt(new(x, y)));
        Assert.True(City.GetIsCanPlaceAt(1, new(4, 4)));
    }

    /// <summary>
    /// A building of three by three tiles already covers the default position for new buildings. A new building must therefore get the nearest free
    /// position that is not on the border between two areas.
    /// </summary>
    [Theory]
    [InlineData(5, 5, 3, 7)]
    [InlineData(5, 8, 3, 9)]
    public void New_building_is_placed_in_the_nearest_free_area(int x, int y, int toX, int toY)
    {
        LoadTable(new building_proto(), Samples.TableText([Type(Hut, 2, x, y), Type(Yard, 3, x, y)]));
        City.GetAllBuildings().Add(new Standing(new BuildingVo(Building(1, Yard, at: x * 1000 + y))));
        Assert.Equal(new Vector2Int(toX, toY), City.GetNewBuildingPos(Hut, out _));

        static building_protoItem Type(int type, int size, int x, int y) =>
            new() { id = $"{type}", own_type = 2, size = [size, size], ownarea = [1, 2], bornpos = x * 1000 + y };
    }

    sealed class Standing(BuildingVo data) : Building(data)
    {
        public override Vector2Int GetEditorCurDirSize() => m_data.P_size;
        public override Vector2Int GetEditorCurTilePos() => GetRealTilePos();
    }
}
