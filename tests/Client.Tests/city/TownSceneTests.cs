namespace Client.Tests.City;

public sealed class TownSceneTests : CityFixture
{
    static BuildingCityManager Town => BuildingCityManager.Instance;

    static string ShownBuildings =>
        string.Join(' ', Town.GetAllBuildings().Select(each => $"{each.GetBuildingData().p_id}@{each.GetBuildingData().p_start_coordinate}").Order());

    [Fact]
    public void Town_appears_once_all_models_are_loaded_and_disappears_with_its_scene()
    {
        SetBuildings(Building(1, Lamphouse), Building(2, Hut, at: 9005));
        var (progress, finished) = (new List<int>(), 0);
        Town.ShowBuildings(true, () => finished++, progress.Add);
        Assert.False(Town.P_IsInBuildingScene);
        World.Run(20);
        Assert.Equal((1, 100, true), (finished, progress[^1], Town.P_IsInBuildingScene));
        Assert.All(Town.GetAllBuildings(), each => Assert.True(each.IsFinishedLoad));

        Town.onLeaveMainCity();
        SetBuildings(Building(1, Lamphouse));
        Assert.Equal(("", false), (ShownBuildings, Town.P_IsInBuildingScene));
    }

    [Fact]
    public void Leaving_the_town_while_it_loads_leaves_no_buildings()
    {
        SetBuildings(Building(1, Lamphouse));
        var finished = 0;
        Town.ShowBuildings(true, () => finished++, null);
        Town.onLeaveMainCity();
        World.Run(20);
        Assert.Equal((0, ""), (finished, ShownBuildings));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Town_follows_the_servers_messages()
    {
        SetBuildings(Building(1, Lamphouse), Building(2, Hut, at: 9005));
        Show();
        Buildings.recv_building_add_building_s2c(new building_add_building_s2c(Building(3, Mill, at: 12005)));
        Assert.Equal("1@5005 2@9005 3@12005", ShownBuildings);
        Buildings.recv_building_delete_building_s2c(new building_delete_building_s2c([2], (byte)BuildingDefine.BuildingRemoveType.REMOVE));
        Assert.Equal("1@5005 3@12005", ShownBuildings);
        // After a reconnection, the server sends all buildings again.
        Buildings.recv_building_reinit_s2c(new building_reinit_s2c([Building(1, Lamphouse, at: 6006), Building(4, Hut, at: 9005)], [], [], [], []));
        Assert.Equal("1@6006 4@9005", ShownBuildings);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void New_building_appears_once_if_the_response_follows_a_reconnection()
    {
        SetBuildings(Building(1, Lamphouse));
        Show();
        Town.CreateNewBuilding(Mill, 0);
        World.Run(20);
        var ordered = Town.GetCreateNewBuilding()!;
        var at = BuildingCityManager.GetTitleVectorToCoordinatePos(ordered.GetEditorCurTilePos());
        Buildings.recv_building_reinit_s2c(new building_reinit_s2c([Building(1, Lamphouse), Building(2, Mill, at: at)], [], [], [], []));
        Assert.Equal(ordered, Assert.Single(Town.GetAllBuildings(), each => each.GetBuildingData().p_id == 2));
        Assert.Null(Town.GetCreateNewBuilding());
    }

    void Show()
    {
        var finished = false;
        Town.ShowBuildings(true, () => finished = true, null);
        World.Run(20);
        Assert.True(finished);
    }
}
