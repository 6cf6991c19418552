using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Simulates a week in the city, moving the clock between actions. After each action, the client, the server and the scene must agree on the town.
/// </summary>
public sealed class TownWeekTests : ClientFixture
{
    const int Generator = 801, Mill = 802, Lamp = 504, Bench = 502, Tower = 402, Power = 9, Stone = 310001;
    const int Days = 7;

    static BuildingCityManager Town => BuildingCityManager.Instance;
    static BuildingManager Buildings => BuildingManager.Instance;

    public TownWeekTests() : base(Interface.Build) =>
        SpinUntil(() => Town.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    [Fact]
    public void Client_and_server_agree_on_the_town_after_every_action_of_a_week()
    {
        Change(role => role.Give(Stone, 100));
        var (level, count) = (TotalLevel(), Buildings.GetAllBuildings().Count);
        for (var day = 1; day <= Days; day++)
        {
            // Uses up the town's Power, since nothing can be collected while the storage is full.
            Change(role => role.Pay(Power, (int)role.Count(Power)));
            AdvanceClock(hours: 6);
            RunInSync<building_gather_all_stock_success_s2c>(() => Buildings.send_building_gather_all_stock_c2s(Generator));
            RunInSync<building_construct_s2c>(() => Construct(day == 2 ? Mill : day % 2 == 0 ? Bench : Lamp));
            RunInSync<building_move_s2c>(() => Move(The(Lamp)));
            if (day > 2) RunInSync<building_replace_s2c>(SwapLamps);
            if (day > 1) OpenBox();
            Pave(day);
            RunInSync<building_garrison_success_s2c>(() => Buildings.send_building_garrison_c2s(The(Tower).p_id,
                [.. HeroListManager.Instance.getAllHeroData().Take(day % 3).Select(hero => hero.getValueInt64(AttrKeyDefine.ATTR_ID))]));
            RunInSync<building_remove_s2c>(() => Buildings.send_building_remove_c2s(Buildings.GetAllBuildings().First(each => each.GetIsObstacleBuilding() && !each.GetIsRemoving()).p_id, 0));
            Change(role => role.Give(Power, 10_000));
            Upgrade(hurry: day % 3 == 0);
            AdvanceClock(hours: 15);
            foreach (var grown in Buildings.GetAllBuildings().FindAll(each => each.GetIsUpGrading()))
                RunInSync<building_acceptance_success_s2c>(() => Buildings.send_building_acceptance_c2s(grown.p_id));
            if (day == 4) Visit(9001);
            if (day == 5) RunInSync<building_destruct_success_s2c>(() => Buildings.send_building_destruct_c2s([The(Bench).p_id]));
        }
        // Each day, one building is upgraded, one is built, and one obstacle is cleared away. Obstacles count as buildings with level 0. In the whole
        // week, one building is torn down.
        Assert.Equal((level + Days + Days - 1, count + Days - Days - 1), (TotalLevel(), Buildings.GetAllBuildings().Count));
        Assert.Equal([], Errors);
    }

    /// <summary>Clicks and drags at random, uses the editor, and opens windows.</summary>
    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Random_touches_leave_the_town_intact(int seed)
    {
        Change(role => role.Give(Stone, 100));
        var (dice, hand, windows) = (new Random(seed), new Hand(World), PopWindowManager.Instance);
        for (var touch = 0; touch < 1500; touch++)
        {
            var at = new Vector2(dice.Next(-667, 667), dice.Next(-375, 375));
            switch (dice.Next(40))
            {
                case 0 when windows.GetIsCurCanBackCloseWnd(): windows.OnCurWndBackClose(); break;
                case 1 when !windows.isHaveOpenWnd(): Town.CheckAndDoGoEditor(); break;
                case 2: Town.CheckAndDoQuitEditor(); break;
                case 3: Servers.Clock.Ahead += TimeSpan.FromHours(1); break;
                case < 12: hand.Drag(at, new Vector2(dice.Next(-667, 667), dice.Next(-375, 375))); break;
                case < 25 when !windows.isHaveOpenWnd() && Town.P_IsInBuildingScene: Town.onClickBuilding(Town.GetAllBuildings()[dice.Next(Town.GetAllBuildings().Count)]); break;
                default: hand.Click(at); break;
            }
            // Closes the window that has the button for leaving the game, so that no random click hits this button.
            if (windows.isOpen(WndNameDefine.PLAYER_MSG_WND)) windows.hideAll();
            World.Run(dice.Next(5));
            // Waits while the game is loading, since the server responds in real time.
            Thread.Sleep(LoadingManager.Instance.ActiveTypes.Any() ? 10 : 1);
            Assert.True(Errors.Count == 0, $"{touch} {string.Join(' ', windows.OpenWindowNames)}: {string.Join("\n", Errors)}");
        }
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any() && !WebCall.HasActiveRequests, $"the screen stays locked by {string.Join(' ', LoadingManager.Instance.ActiveTypes)}");
        windows.hideAll();
        if (!Town.P_IsInSelfBuildingScene) return;
        Town.ChangeIsInBuildingEditor(false);
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Differences().Length == 0, "the town differs between the client and the servers");
        Assert.All(Town.GetAllBuildings().Where(building => building is BuildingWithModel), building => Assert.Equal(building.GetRealTilePos(), building.GetEditorCurTilePos()));
        // Some requests are rightly refused: after the test has moved the clock, the client does not notice immediately that a timer has expired.
        Assert.DoesNotContain(Servers.Lines, line => !line.Contains("refused") && !line.StartsWith("NOT FOUND", StringComparison.Ordinal));
    }

    void Visit(long neighbour)
    {
        BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(neighbour);
        SpinUntil(() => Town is { P_IsInBuildingScene: true, P_IsInSelfBuildingScene: false }, "the neighbour's city did not load");
        Assert.NotEmpty(Town.GetAllBuildings());
        Town.DoBackFromOtherBuildings();
        SpinUntil(() => Town is { P_IsInBuildingScene: true, P_IsInSelfBuildingScene: true }, "the player did not return to the city");
        Assert.Equal([], Differences());
    }

    static int TotalLevel() => Buildings.GetAllBuildings().Sum(each => each.p_level);

    static BuildingVo The(int type) => Buildings.GetCanUseBuilding(type)!;

    void Construct(int type)
    {
        var at = FreePlaceFor(type);
        Buildings.send_building_construct_c2s(at, type, 1, 0);
    }

    void Move(BuildingVo building) => Buildings.send_building_move_c2s(building.p_id, FreePlaceFor(building.p_type), 2);

    static void SwapLamps()
    {
        var lamps = Buildings.GetAllBuildings().FindAll(each => each.p_type == Lamp);
        Buildings.send_building_replace_c2s(lamps[0].p_id, lamps[1].p_start_coordinate, 3, lamps[1].p_id);
    }

    /// <summary>Opens the box that appears in the town every night.</summary>
    void OpenBox()
    {
        RunInSync<building_recv_grid_box_success_s2c>(() => Buildings.send_building_recv_grid_box_c2s(Buildings.GetAllGridBoxes()[0]));
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), "the box's reward did not appear");
        PopWindowManager.Instance.hideAll();
    }

    /// <summary>Lays a small area of floor in the middle of the screen, of a different type each day.</summary>
    void Pave(int day)
    {
        Town.CheckAndDoGoEditor();
        SpinUntil(() => Editor is not null, "the town editor did not open");
        World.Run(10);
        Click("bottomleft/buildingchoosenode/constructnode/constructtab/tab4/chooseBtn");
        Town.DoChooseFloorId(day % 3 + 1);
        Town.SetIsInFloorMul(true);
        var middle = CameraManager.Instance.GetWorldCamera()!.View.Size / 2;
        Town.OnPressOn(middle, true);
        Town.OnPressOn(middle + new System.Numerics.Vector2(60, 30), false);
        Town.onTouchEnd();
        RunInSync<building_flooring_success_s2c>(() => Click("bottomright/pos/costnode/actionnode/sureBtn"));
        Assert.NotEmpty(Buildings.GetFloorDatas());
        Town.ChangeIsInBuildingEditor(false);
    }

    Node? Editor => UIManager.Instance.uiRoot!.GetAll<BuildingEditorUI>().SingleOrDefault()?.Node;

    void Click(string path) => new Hand(World).Click(Editor!.Find(path)!);

    int FreePlaceFor(int type) =>
        Servers.Host.Server.Run(game => TownLand.FindFreePosition(game.Role(RoleId), game.Role(RoleId).Town, game.Role(RoleId).TypeRow(type)));

    void Upgrade(bool hurry)
    {
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Next() is not null, "no building can be upgraded");
        var building = Next()!;
        RunInSync<building_upgrade_s2c>(() => Buildings.send_building_upgrade_c2s(building.p_id, 0));
        if (hurry && building.GetIsUpGrading()) RunInSync<building_speedup_success_s2c>(() => Buildings.send_building_speedup_c2s(building.p_id));
    }

    static BuildingVo? Next() =>
        Buildings.GetAllBuildings().Where(each => !each.GetIsCountTime() && each.GetIsHaveFunc() && each.GetCanLevelUpWithAllCondition()).MinBy(each => each.p_level);

    /// <summary>The client receives the resulting changes with the server's next response.</summary>
    void AdvanceClock(int hours) => Servers.Clock.Ahead += TimeSpan.FromHours(hours);

    void RunInSync<T>(Action deed) where T : base_message, new()
    {
        Next<T>(deed);
        World.Run(3);
        Assert.Equal([], Differences());
    }

    protected override string State => $"{base.State}{string.Join("; ", Differences())}; ";

    /// <summary>
    /// Returns all differences between the town on the server, on the client and in the scene. Also returns models that are in the wrong position.
    /// </summary>
    string[] Differences()
    {
        var (buildings, ground) = Servers.Host.Server.Run(game =>
        {
            var role = game.Role(RoleId);
            return (role.Town.Buildings.Select(role.ToWire).ToArray(), Ground(role.Town.Paving, role.Town.BoxTiles));
        });
        string[] theirs = [.. buildings.Select(each => Describe(new BuildingVo(each)))], ours = [.. Buildings.GetAllBuildings().Select(Describe)];
        string[] seen = [.. Town.GetAllBuildings().Select(each => Describe(each.GetBuildingData()))];
        return
        [
            .. Compare(theirs, ours, "client"), .. Compare(theirs, seen, "scene"), .. Compare(ground, Ground(Buildings.GetFloorDatas(), Buildings.GetAllGridBoxes()), "client"),
            .. from each in Town.GetAllBuildings().OfType<BuildingWithModel>()
               where Vector3.Distance(each.GetCurPosition(), Town.GetBuildingWorldPos(each.GetBuildingData())) > 0.01f
               select "beside its place: " + Describe(each.GetBuildingData()),
        ];

        static string[] Ground(IEnumerable<KeyValuePair<int, byte>> floors, IEnumerable<int> boxes) =>
            [.. floors.Select(floor => $"{floor.Key}={floor.Value}"), .. boxes.Select(box => $"box {box}")];
        static IEnumerable<string> Compare(string[] theirs, string[] ours, string who) =>
            theirs.Except(ours).Select(each => $"not in the {who}: {each}").Concat(ours.Except(theirs).Select(each => $"only in the {who}: {each}"));
    }

    static string Describe(BuildingVo each) =>
        $"{each.p_id} {each.p_type} at {each.p_start_coordinate}/{each.p_direction}, level {each.p_level}, clock {each.p_countdown_type} of {each.p_upgrade_duration}, "
        + $"{each.p_endurance} strong, guards {string.Join(' ', each.p_garrison)} {each.p_garrison_efficiency}, "
        + $"stock {string.Join(' ', each.p_stocks.Select(stock => $"{stock.protoid}:{stock.count}"))} since {each.p_collect_start_timestamp}, "
        + $"gives {string.Join(' ', each.p_effectsDict.OrderBy(effect => effect.Key).Select(effect => $"{effect.Key}:{effect.Value}"))}";
}
