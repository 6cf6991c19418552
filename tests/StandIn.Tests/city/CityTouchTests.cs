using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class CityTouchTests : ClientFixture
{
    const int House = 508, Lamp = 504, Field = 901, Lamphouse = 101, Barge = 109, Neighbour = 9001;

    static BuildingCityManager Town => BuildingCityManager.Instance;

    public CityTouchTests() =>
        SpinUntil(() => Town.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    [Fact]
    public void Click_selects_a_building_and_a_click_beside_it_clears_the_selection()
    {
        var house = Find(House);
        Tap(PixelOf(house));
        Assert.True(Town.GetIsTouhChooseBuilding(NodeOf(house)));
        World.Run(30);
        Tap(PixelOf(house) + new Vector2(0, 180));
        Assert.False(Town.GetIsTouhChooseBuilding(NodeOf(house)));
    }

    /// <summary>The colliders of the Barge and the Lamphouse overlap on the screen, so a click can hit both.</summary>
    [Theory]
    [InlineData(Barge)]
    [InlineData(Lamphouse)]
    public void Click_selects_the_visible_building(int type)
    {
        var building = Find(type);
        Tap(PixelOf(building));
        Assert.True(Town.GetIsTouhChooseBuilding(NodeOf(building)));
    }

    [Fact]
    public void Back_key_deselects_a_building_and_leads_home_from_another_town()
    {
        GameStart.isInitComplete = true;
        Tap(PixelOf(Find(House)));
        GoBack();
        Assert.False(Town.GetIsTouhChooseBuilding(NodeOf(Find(House))));
        BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(Neighbour);
        SpinUntil(() => !Town.P_IsInSelfBuildingScene && IsCityLoaded, "the neighbour's town did not load");
        GoBack();
        SpinUntil(() => Town.P_IsInSelfBuildingScene && IsCityLoaded, "the player did not return to the city");
        Assert.False(IsQuitDialogOpen);
        GoBack();
        SpinUntil(() => IsQuitDialogOpen, "the question whether to leave the game did not appear");
    }

    /// <summary>The player asks to visit another town, but is already returning home when the server's response arrives.</summary>
    [Fact]
    public void Late_visit_response_while_the_own_town_loads_ends_the_loading_screen()
    {
        VisitNeighbour();
        var isLate = false;
        // The late response must arrive before the town's models have loaded. All models load within a single frame, so the test checks in every
        // frame whether the loading has begun.
        var answer = Global.schedulerMgr.register((_, _) =>
        {
            if (isLate || !Town.P_IsInSelfBuildingScene || Town.P_IsInBuildingScene || Town.GetAllBuildings().Count == 0) return;
            isLate = true;
            Town.DoVisitOtherBuildings();
        }, 0, notpause: true);
        WorldManager.Instance.showMainCity(false, BackCityFrom.NORMAL);
        SpinUntil(() => isLate, "the player's own town did not start loading");
        Global.schedulerMgr.unregister(answer);
        SpinUntil(static () => !Town.P_IsInSelfBuildingScene && IsCityLoaded && !LoadingManager.Instance.isInSceneLoading() && !LoadingManager.Instance.GetIsShowLoadingTransfer(), "the loading screen stays");
    }

    [Fact]
    public void Task_link_in_another_town_leads_home_to_the_building()
    {
        const int toGenerator = 10100801, generator = 801;
        VisitNeighbour();
        TaskManager.Instance.openOtherWnd(toGenerator, []);
        SpinUntil(static () => Town.IsAtHome && IsCityLoaded && Town.GetIsTouhChooseBuilding(NodeOf(Find(generator))), "the generator was not selected");
    }

    [Fact]
    public void Editor_asks_only_about_unsaved_changes()
    {
        Town.CheckAndDoGoEditor();
        Tap(PixelOf(Find(House)));
        Assert.False(Town.GetIsHadUnSureEditor());
        Drag(PixelOf(Find(House)), PixelOf(Find(House)) + new Vector2(60, 60));
        Assert.True(Town.GetIsHadUnSureEditor());
        Town.OnQuitLastEditor(false);
        Tap(PixelOf(Find(Lamphouse)));
        Assert.False(Town.GetIsHadUnSureEditor());
    }

    [Fact]
    public void Dragged_building_is_moved_if_the_server_agrees()
    {
        var house = Find(House);
        var (before, data) = (house.GetBuildingData().p_start_coordinate, house.GetBuildingData());
        Town.CheckAndDoGoEditor();
        Tap(PixelOf(house));
        var there = BuildingCityManager.GetBuildingRoundArea(house.GetRealTilePos(), new(1, 1), 6).First(tile => house.GetIsCanPlaceAt(BuildingCityManager.GetTitleCoordinateToVectorPos(tile)));
        Drag(PixelOf(house), PixelOf(Town.GetBuildingTilePosToWorldPos(BuildingCityManager.GetTitleCoordinateToVectorPos(there), data.P_size) + new Vector3(0.5f, 0, 0.5f)));
        Assert.Equal((there, before), (BuildingCityManager.GetTitleVectorToCoordinatePos(house.GetEditorCurTilePos()), data.p_start_coordinate));
        SpinUntil(() => house.GetCreateSureArea() is not null, "the confirm button did not appear");
        new Hand(World).Click(house.GetCreateSureArea()!.Node);
        SpinUntil(() => data.p_start_coordinate == there, "the building was not moved");
        Assert.Equal(there, Servers.Host.Server.Run(game => game.Role(RoleId).State<Town>().Buildings.Find(each => each.Id == data.p_id)!.Tile));
        Assert.Equal(Town.GetBuildingWorldPos(data), house.GetCurPosition());
    }

    [Fact]
    public void Gate_roof_is_hidden_while_the_camera_looks_at_it()
    {
        var roof = SceneManager.Instance.m_root!.Find("Combine/xin/bieshiu/CS_xinyyingdi_bieshupengzi01")!.Get<MeshView>()!;
        var eye = CameraManager.Instance.GetWorldCamera()!;
        Look(roof.Node.Position);
        Assert.False(roof.Enabled);
        Look(roof.Node.Position + new Vector3(15, 0, 15));
        Assert.True(roof.Enabled);

        void Look(Vector3 target)
        {
            var ray = eye.View.RayThrough(eye.View.Size / 2);
            eye.Node.Position = target - ray.Direction * (eye.Node.Position.Y / -ray.Direction.Y);
            World.Step();
        }
    }

    [Theory]
    [InlineData(House)]
    [InlineData(Field)]
    public void New_building_is_not_placed_on_a_path(int type)
    {
        var corner = Town.GetNewBuildingPos(type, out _);
        var ways = World.RootNodes.SelectMany(static node => node.GetAll<TownPaths>()).Single();
        SpinUntil(() => ways.IsOnPath(new(3, -11)), "there is no path through the gate");
        var tiles = Enumerable.Range(0, 12).Select(tile => Town.GetBuildingTilePosToWorldPos(corner + new Vector2Int(tile % 4, tile / 4), new(1, 1)));
        Assert.DoesNotContain(tiles, tile => ways.IsOnPath(new(tile.X, tile.Z)));
    }

    [Fact]
    public void New_building_is_placed_and_added_to_the_town()
    {
        Change(role => role.Give(310001, 50));
        var lamps = Town.GetAllBuildings().Count(each => each.GetBuildingData().p_type == Lamp);
        Town.CheckAndDoGoEditor();
        Town.CreateNewBuilding(Lamp, 0);
        SpinUntil(() => Town.GetCreateNewBuilding()?.GetCreateSureArea() is not null, "the confirm button did not appear");
        World.Run(30);
        new Hand(World).Click(Town.GetCreateNewBuilding()!.GetCreateSureArea()!.Node);
        SpinUntil(() => Town.GetAllBuildings().Count(each => each.GetBuildingData().p_type == Lamp) == lamps + 1, "the lamp was not built");
        // Players usually build several lamps in a row, so the editor immediately offers another one next to the first.
        Assert.Equal(Lamp, Town.GetCreateNewBuilding()?.GetBuildingData().p_type);
        Town.ChangeIsInBuildingEditor(false);
        Assert.Equal((null, false), (Town.GetCreateNewBuilding(), Town.GetIsInBuildingEditor()));
    }

    [Fact]
    public void Selected_obstacle_is_cleared()
    {
        Town.CheckAndDoGoEditor();
        SpinUntil(() => EditorWindow is not null, "the town editor did not open");
        Click("bottomleft/buildingchoosenode/tabnode/tab3/chooseBtn");
        var bush = Town.GetAllBuildings().First(each => each.GetIsObstacleBuilding()).GetBuildingData();
        Town.OnEditorChooseBuilding(bush);
        Click("bottomright/pos/costnode/actionnode/sureBtn");
        SpinUntil(bush.GetIsRemoving, "the clearing of the obstacle did not start");
        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Town.GetBuilding(bush.p_id) is null, "the obstacle did not disappear");
        Town.CheckAndDoQuitEditor();
        World.Step();
        Assert.Null(EditorWindow);
    }

    /// <summary>Floor 0 is the meadow, the only floor that costs nothing.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Painting_a_floor_does_not_move_the_camera(int floor)
    {
        BuildingManager.Instance.UpdateFloors(topographic_grid_proto.Instance._table.ToDictionary(static row => row.Number, static _ => (byte)1));
        Town.CheckAndDoGoEditor();
        SpinUntil(() => EditorWindow is not null, "the town editor did not open");
        Click("bottomleft/buildingchoosenode/constructnode/constructtab/tab4/chooseBtn");
        Assert.True(IsCameraDragged());
        new Hand(World).Click(EditorWindow!.GetAll<BuildingEditorConstructCell>().First(cell => floor.Equals(cell.GetDataId())).GetGuideArea().Node);
        Assert.False(IsCameraDragged());
        Assert.Equal((true, floor == 0), (EditorWindow!.Find("bottomright/pos/costnode")!.Active, EditorWindow.Find("bottomright/pos/costnode/cost/nocostresnode")!.Active));
        Click("topmiddle/middlepos/mode/floor/cancelBtn");
        Assert.True(IsCameraDragged());

        bool IsCameraDragged()
        {
            World.Run(30);
            var eye = CameraManager.Instance.GetWorldCamera()!;
            var (before, middle) = (eye.Node.Position, eye.View.Size / 2);
            Drag(middle, middle + new Vector2(60, 0));
            return eye.Node.Position != before;
        }
    }

    static bool IsCityLoaded => !LoadingManager.Instance.ActiveTypes.Any() && UICenterManager.Instance.p_mainWnd is not null;

    void VisitNeighbour()
    {
        BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(Neighbour);
        SpinUntil(static () => !Town.P_IsInSelfBuildingScene && IsCityLoaded, "the neighbour's town did not load");
    }

    static bool IsQuitDialogOpen => PopWindowManager.Instance.isOpen(WndNameDefine.TOP_DIALOG);

    void GoBack()
    {
        World.Run(30);
        GameStart.Instance.ShowBackAction();
    }

    Node? EditorWindow => World.RootNodes.FirstOrDefault(node => node.Name == "BuildingEditorUI");

    void Click(string path) => new Hand(World).Click(EditorWindow!.Find(path)!);

    static Building Find(int type) => Town.GetAllBuildings().First(each => each.GetBuildingData().p_type == type);

    static Node NodeOf(Building building) =>
        Town.GetBuildingParent()!.GetAll<BoxCollider>(includeInactive: true).Select(box => box.Node).First(building.GetIsSelfGo);

    static Vector2 PixelOf(Building building) => PixelOf(building.GetCurPosition() + new Vector3(0, 0.5f, 0));
    static Vector2 PixelOf(Vector3 position) => CameraManager.Instance.GetWorldCamera()!.View.ToScreen(position).AsVector2();

    void Tap(Vector2 pixel) => Drag(pixel, pixel);

    void Drag(Vector2 from, Vector2 to)
    {
        World.Ui.Input.ReportPress(from);
        World.Step();
        World.Ui.Input.ReportMove(to);
        World.Step();
        World.Ui.Input.ReportRelease(to);
        World.Step();
    }
}
