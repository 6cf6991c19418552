using Engine;

namespace Client.Tests.City;

/// <summary>Tests the beams that connect neighbouring roadblocks.</summary>
public sealed class RoadblockTests : CityFixture
{
    static BuildingCityManager Town => BuildingCityManager.Instance;

    static IEnumerable<(float X, float Z, int Yaw)> Beams => World.Current.RootNodes.Where(static top => top.Name == "Building").SelectMany(static block => block.Children)
        .Where(static part => part.Active && part.Name.EndsWith("ModelObject", StringComparison.Ordinal))
        .Select(static beam => (MathF.Round(beam.Position.X, 2), MathF.Round(beam.Position.Z, 2), (int)MathF.Round(beam.WorldAngles.Y))).Order();

    [Fact]
    public void Beam_stays_between_its_roadblocks_when_they_are_turned()
    {
        Show(Building(1, Road, at: 5005), Building(2, Road, at: 6005), Building(3, Road, at: 5004));
        var beams = Beams.ToArray();
        Assert.Equal(2, beams.Length);
        for (byte direction = 2; direction <= 4; direction++)
        {
            foreach (var block in Town.GetAllBuildings()) block.ChangePosAndDir(block.GetBuildingData().p_start_coordinate, direction);
            Assert.Equal(beams, Beams);
        }
    }

    [Fact]
    public void Beam_disappears_when_the_neighbouring_roadblock_is_moved_away()
    {
        Show(Building(1, Road, at: 5005), Building(2, Road, at: 6005), Building(3, Hut, at: 12005));
        Assert.Single(Beams);
        Buildings.recv_building_move_s2c(new building_move_s2c(1, 15005, 1));
        Assert.Empty(Beams);
        Buildings.recv_building_move_s2c(new building_move_s2c(1, 5005, 1));
        Assert.Single(Beams);
        Buildings.recv_building_delete_building_s2c(new building_delete_building_s2c([1], (byte)BuildingDefine.BuildingRemoveType.REMOVE));
        Assert.Empty(Beams);
    }

    void Show(params building[] buildings)
    {
        SetBuildings(buildings);
        Town.ShowBuildings(true, null, null);
        World.Run(20);
    }
}
