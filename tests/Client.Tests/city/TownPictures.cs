using Engine;
using Client.Tests.Places;
using Client.Tests.Windows;

namespace Client.Tests.City;

public sealed class TownPictures : PlaceFixture
{
    [Fact]
    public void Screenshot_of_every_building_in_the_town() => Draw("town", () => ShowTown());

    [Fact]
    public void Screenshot_of_a_selected_building() => Draw("town-chosen", () =>
    {
        ShowTown();
        SelectBuilding(BuildingDefine.BuildingType.TREATMENT);
    });

    [Fact]
    public void Screenshot_of_a_building_in_the_editor() => Draw("town-editor", () =>
    {
        ShowTown();
        Town.CheckAndDoGoEditor();
        SelectBuilding(BuildingDefine.BuildingType.TREATMENT);
    });

    [Fact]
    public void Screenshot_of_clearing_obstacles() => Draw("town-clearing", () =>
    {
        ShowTown();
        Town.CheckAndDoGoEditor();
        World.Run(4);
        new Hand(World).Click(UIManager.Instance.mainUILayer!.Find("BuildingEditorUI/bottomleft/buildingchoosenode/tabnode/tab3/chooseBtn")!);
        foreach (var building in Town.GetAllBuildings().FindAll(each => each.GetIsObstacleBuilding())[..5]) Town.onClickBuilding(building);
        World.Run(10);
    });

    [Fact]
    public void Screenshot_of_the_second_page_with_notices_and_the_mascot() => Draw("town-more", () =>
    {
        ShowTown();
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101));
        BoardGirlManager.Instance.recv_board_girl_update_s2c(new board_girl_update_s2c(1));
        MailManager.Instance.recv_mail_arrived_s2c(new(Mail.SampleMails.Of(1)));
        ChargeManager.Instance.recv_card_init_s2c(new((byte)MonthCardType.CANREWARD, 9));
        var screen = UICenterManager.Instance.p_mainWnd!.Node.Child("shownode/selfnode");
        new Hand(World).Click(screen.Child("BottomRight/pos/changeBtn"));
        screen.Child("MiddleRight/middlerightpos").Active = true;
        World.Run(20);
    });

    [Fact]
    public void Screenshot_of_a_level_up() => Draw("town-level", () =>
    {
        ShowTown();
        TipsManager.Instance.DirecOpenRoleUplevelTips(9, 12);
        World.Run(20);
    });

    [Fact]
    public void Screenshot_of_building_signs() => Draw("town-calls", () =>
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101, hp: 5));
        ShowTown();
        BuildingManager.Instance.recv_building_update_countdown_s2c(new building_update_countdown_s2c(Vo(BuildingDefine.BuildingType.FACTORY).p_id, 1, 0, 0, 60));
        BuildingManager.Instance.recv_building_update_countdown_s2c(new building_update_countdown_s2c(Vo(BuildingDefine.BuildingType.SNACKBAR).p_id, 1,
            3000, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 3600));
        var generator = Vo(BuildingDefine.BuildingType.ELECTRICITY_PRODUCT).p_id;
        BuildingManager.Instance.recv_building_update_stock_s2c(new building_update_stock_s2c([new building_stock(generator, [new rw(9, 500, 0)], 0, 0)], 1));
        World.Run(10);

        static BuildingVo Vo(BuildingDefine.BuildingType type) => BuildingManager.Instance.GetCanUseBuilding((int)type)!;
    });

    [Fact]
    public void Screenshot_of_robot_construction_and_treatment() => Draw("town-work", () =>
    {
        ShowTown();
        BuildManager.Instance.recv_robot_init_s2c(new robot_init_s2c([new robot_maker(1, (byte)MakerType.Work, 5000, 0, 0, ServerDataTimeManager.Instance.getCurrentTimeStamp())], [], [], []));
        TreatManager.Instance.recv_cure_init_s2c(new cure_init_s2c([new cure_room(BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.TREATMENT)!.p_id, 1, 5, 4000)], 0));
        foreach (var building in Town.GetAllBuildings()) building.OnFuncUpdateChange();
        World.Run(60);
    });

    [Fact]
    public void Screenshot_of_floors_in_the_editor() => Draw("town-floors", () =>
    {
        ShowTown([.. from x in Enumerable.Range(66, 12) from y in Enumerable.Range(58, 9) select new ground_floor(x * 1000 + y, (byte)((x - 66) / 4 + 1))]);
        Town.CheckAndDoGoEditor();
        World.Run(4);
        new Hand(World).Click(UIManager.Instance.mainUILayer!.Find("BuildingEditorUI/bottomleft/buildingchoosenode/constructnode/constructtab/tab4/chooseBtn")!);
        Town.DoChooseFloorId(3);
        Town.SetIsInFloorMul(true);
        Town.OnPressOn(new(500, 400), true);
        Town.OnPressOn(new(620, 480), false);
        Town.onTouchEnd();
        Town.OnPressOn(new(700, 300), true);
        Town.OnPressOn(new(900, 380), false);
        World.Run(4);
    });

    [Fact]
    public void Screenshot_of_a_tower_and_its_guards() => Draw("tower", () =>
    {
        ShowTown();
        Heroes.Heroes.SetOwned([.. servant_hero_proto.Instance._table.Take(2).Select((row, i) => Heroes.Heroes.Of(i + 1, row.Number, 40, more: (AttrKeyDefine.ATTR_CLOTH_DISPLAYID, row.resId)))]);
        var tower = new BuildingVo(new(new building_base(9, 402, 70070, 1, 5, 0, 0, 1960, [1, 2], 0, 125, [], 0, 0, 0, 0, 0, 0), [new ik(1, 3), new ik(2, 1960)]));
        PopWindowManager.Instance.open(WndNameDefine.BUILDING_INFO_WND, [tower]);
        World.Run(40);
    });

    /// <summary>Higher than the maximum of any building, so that all buildings look undamaged.</summary>
    const int FullDurability = 1_000_000;

    static BuildingCityManager Town => BuildingCityManager.Instance;

    void ShowTown(params ground_floor[] floors)
    {
        Interface.Build();
        var id = 1000;
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c(
        [
            .. building_proto.Instance._table.Where(row => row.own_type != (int)BuildingDefine.BuildingMainOwnType.OBSTACLE).Select(row => Stand(++id, row, 1)),
            .. obstacle_proto.Instance._table.Select(row => Stand(row.Number, building_proto.Instance.Find($"{row.type}")!, 0, row.init_pos)),
        ], [], floors, [], []));
        Go(City);
        var stands = false;
        Town.ShowBuildings(true, () => UICenterManager.Instance.changeMainUI(1, () => stands = true), null);
        RunUntil(() => stands);
        Town.onJoinMainCity(false, false);
        World.Run(4);
    }

    void SelectBuilding(BuildingDefine.BuildingType type)
    {
        Town.onClickBuilding(Town.GetAllBuildings().First(each => each.GetBuildingData().p_type == (int)type));
        World.Run(30);
    }

    static building Stand(int id, building_protoItem row, int level, int at = 0) =>
        new(new building_base(id, row.Number, at == 0 ? row.init_pos : at, 1, level, 0, 0, FullDurability, [], 0, 0, [], 0, 0, 0, 0, 0, 0), []);
}
