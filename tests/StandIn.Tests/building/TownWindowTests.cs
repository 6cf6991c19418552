using Client;
using Engine;

namespace StandIn.Tests;

public sealed class TownWindowTests : ClientFixture
{
    const int Tower = 402, Generator = 801, Power = 9, Steel = 310002;

    static BuildingCityManager Town => BuildingCityManager.Instance;
    static PopWindowManager Windows => PopWindowManager.Instance;

    public TownWindowTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(() => Town.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    [Fact]
    public void Every_button_of_every_building_responds()
    {
        Change(role =>
        {
            foreach (var type in role.Game.Table<building_proto>()._table.Where(row => row.isshow == 1).Select(row => row.Number))
            {
                if (!role.Town.Buildings.Exists(building => building.Type == type))
                    role.Send(new building_add_building_s2c(role.ToWire(role.Place(role.Town, type, 1))));
            }
        });
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Town.GetCanUseBuilding(1302) is not null, "the new buildings did not appear");
        var silent = new List<string>();
        foreach (var type in Town.GetAllBuildings().Where(building => building.GetHadChooseAction()).Select(building => building.GetBuildingData().p_type).Distinct().ToArray())
        {
            var buttons = SelectBuilding(type).Select(button => button.Name).ToArray();
            Assert.Equal("infoBtn", buttons[0]);
            silent.AddRange(buttons.Where(name => !HasEffect(type, name)).Select(name => $"{type} {name}"));
        }
        Assert.Equal([], silent);
    }

    /// <summary>Tests the buttons with the camera at its initial position.</summary>
    [Fact]
    public void Main_screen_covers_no_button_of_a_selected_building()
    {
        var (camera, touch) = (CameraManager.Instance.GetWorldCamera()!.Node.Position, UICenterManager.Instance.p_mainWnd!.Node.GetAll<BuildingUITouch>().Single());
        var covered = new List<string>();
        foreach (var type in Town.GetAllBuildings().Where(static building => building.GetHadChooseAction() && !building.GetBuildingData().GetIsNeedRestore())
            .Select(static building => building.GetBuildingData().p_type).Distinct().ToArray())
        {
            Town.SetOnNoChooseBuilding();
            touch.setCameraFromOut(camera, default);
            var buttons = SelectBuilding(type);
            covered.AddRange(buttons.Where(button => World.Ui.Touch.Pick(Hand.Middle(button)) != button).Select(button => $"{type} {button.Name}"));
            // No marker of another building may appear between the buttons, since it would look like one of them.
            var all = buttons.Select(static button => UiRectangle.Around(button)).Aggregate(static (all, next) => all.Union(next));
            covered.AddRange(UIManager.Instance.mainUIHeadLayer!.GetAll<BuildingHeadUI>()
                .Where(sign => sign.GetTopForm() is { ActiveInHierarchy: true } part && UiRectangle.Around(part) is { IsEmpty: false } area && all.Contains(area.Center))
                .Select(sign => $"{type} {sign.Node.Name}"));
        }
        Assert.Equal([], covered);
    }

    /// <summary>In this close-up, the building is taller than the space between the upper and the lower bar of the main screen.</summary>
    [Fact]
    public void Buttons_of_a_tall_building_stay_visible_in_a_close_up()
    {
        const int Lamphouse = 101;
        CameraManager.Instance.GetWorldCamera()!.FieldOfView = 20;
        var lowest = SelectBuilding(Lamphouse).Min(static button => button.LocalPosition.Y - button.Get<UISprite>()!.Height / 2);
        UiRectangle above = new(-667, 318, 667, 375), below = new(-667, -375, 667, -232);
        var position = UICenterManager.Instance.p_mainWnd!.Node.GetAll<BuildingUI>().Single().FindFreePosition(new(0, -100), [above, below]);
        Assert.InRange(position.Y + lowest, below.Top, 0);
    }

    [Fact]
    public void Mouse_wheel_zooms_in_when_turned_up_and_out_when_turned_down()
    {
        var camera = CameraManager.Instance.GetWorldCamera()!;
        var start = camera.FieldOfView;
        World.Ui.Input.ReportMove(camera.View.Size / 2, InputState.MouseId);
        TurnWheel(1);
        Assert.InRange(camera.FieldOfView, 1, start - 0.5f);
        TurnWheel(-1);
        Assert.Equal(start, camera.FieldOfView, 0.01f);

        void TurnWheel(float notches)
        {
            World.Ui.Input.ReportWheel(notches);
            World.Step();
        }
    }

    [Fact]
    public void Resources_are_collected_from_the_selected_generator_if_there_is_room()
    {
        Change(static role =>
        {
            role.Send(new building_add_building_s2c(role.ToWire(role.Place(role.Town, Generator, 1))));
            Fill(role);
            role.Give(ResourceTypeDefine.ELECTOR, 1_000_000);
        });
        SpinUntil(() => All().Length == 2 && All().All(static building => building.p_stocks[0].count == 50), "the two generators are not full");
        Press(Generator, "gainBtn");
        var room = $"{NumberTexts.Of(ItemUtil.getItemNum(ResourceTypeDefine.ELECTOR))}/{NumberTexts.Of(ItemUtil.GetResMaxLimit(ResourceTypeDefine.ELECTOR))}";
        Assert.Equal($"Power {room}: no room for more. Spend some, or raise the level of: Lamphouse", FlyWordManager.Instance.SystemTips.Last());
        // Does not ask the player to upgrade a building that has its highest level.
        Change(static role =>
        {
            var lamphouse = role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.MAIN_BASE)!;
            while (role.LevelRow(lamphouse.Type, lamphouse.Level + 1) is not null) lamphouse.Level++;
            role.SendBuilding(lamphouse, withEffects: true);
        });
        SpinUntil(static () => BuildingManager.Instance.GetAllBuildings().Exists(static building => building.p_type == (int)BuildingDefine.BuildingType.MAIN_BASE && building.GetIsArriveMaxLevel()),
            "the Lamphouse was not upgraded");
        Press(Generator, "gainBtn");
        Assert.Equal("You cannot carry any more of this.", FlyWordManager.Instance.SystemTips.Last());
        Change(static role => role.Pay(ResourceTypeDefine.ELECTOR, role.Count(ResourceTypeDefine.ELECTOR)));
        SpinUntil(static () => ItemUtil.getItemNum(ResourceTypeDefine.ELECTOR) == 0, "the player's Power was not used up");
        Press(Generator, "gainBtn");
        SpinUntil(() => All().Any(static building => building.p_stocks[0].count == 0), "no stock was collected");
        World.Run(30);
        Assert.Equal([0, 50], All().Select(static building => building.p_stocks[0].count).Order());
        Assert.Equal([], Errors);

        static BuildingVo[] All() => [.. BuildingManager.Instance.GetAllBuildings().Where(static building => building.p_type == Generator)];

        static void Fill(Role role)
        {
            TownBuilding[] buildings = [.. role.Town.Buildings.Where(static building => building.Type == Generator)];
            foreach (var building in buildings) building.Stock = 50;
            role.Send(new building_update_stock_s2c([.. buildings.Select(role.StockOf)], (byte)BuildingDefine.BuildingStockUpdateType.AUTO));
        }
    }

    [Fact]
    public void Guards_make_their_tower_stronger()
    {
        Press(Tower, "infoBtn");
        var before = Vo(Tower).getEffectValue((int)BuildingDefine.BuildingEffectType.DURABLE);
        var page = WaitForWindow(WndNameDefine.BUILDING_INFO_WND);
        new Hand(World).Click(page.Child("leftbottom/changeBtn"));
        var window = WaitForWindow(WndNameDefine.BUILDING_GARRISON_WND);
        foreach (var cell in window.GetAll<BuildingGarrisonChooseCell>().Take(2)) new Hand(World).Click(cell.Node.Child("choosenode"));
        new Hand(World).Click(window.Child("rightbottom/challengeBtn"));
        SpinUntil(() => Vo(Tower).p_garrison.Count == 2 && !Windows.isOpen(WndNameDefine.BUILDING_GARRISON_WND), "the guards were not posted");
        Assert.True(page.Child("leftmiddle/garrison").Active && page.Child("leftmiddle/heroinfo/rightrowSp").Active);
        Assert.InRange(Vo(Tower).p_endurance, before + 1, before * 2);
        Assert.Equal(Vo(Tower).p_endurance, Vo(Tower).getEffectValue((int)BuildingDefine.BuildingEffectType.DURABLE));
        var guard = Vo(Tower).p_garrison[0];
        Assert.Equal(HeroDefine.HeroStatu.Room, HeroListManager.Instance.GetHeroStatu(guard, null));

        // A hero who is posted at a second tower leaves the first one.
        var second = 0;
        Change(role =>
        {
            var built = role.Place(role.Town, Tower, 1);
            role.Send(new building_add_building_s2c(role.ToWire(built)));
            second = built.Id;
        });
        BuildingManager.Instance.send_building_garrison_c2s(second, [guard]);
        SpinUntil(() => BuildingManager.Instance.GetBuildingVo(second)?.p_garrison.Count == 1, "the hero did not move to the second building");
        Assert.DoesNotContain(guard, Vo(Tower).p_garrison);
    }

    [Fact]
    public void Repair_costs_the_shown_price()
    {
        Change(role =>
        {
            var generator = role.Town.Buildings.Find(building => building.Type == Generator)!;
            generator.Endurance -= 450;
            role.Send(new building_update_endurance_s2c(generator.Id, generator.Endurance));
        });
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Vo(Generator).GetIsNeedRepair(), "the generator does not need a repair");
        var (power, steel) = (ItemUtil.getItemNum(Power), ItemUtil.getItemNum(Steel));
        Press(Generator, "repairBtn");
        new Hand(World).Click(WaitForWindow(WndNameDefine.BUILDING_RES_REPAIR_WND).Child("shownode/buildinginfo/rightinfo/RepairBtn"));
        SpinUntil(() => !Vo(Generator).GetIsNeedRepair() && !Windows.isHaveOpenWnd(), "the generator was not repaired");
        Assert.Equal((power - 45, steel - 3), (ItemUtil.getItemNum(Power), ItemUtil.getItemNum(Steel)));
    }

    [Fact]
    public void Instant_upgrade_asks_for_confirmation_even_if_it_is_cheap()
    {
        const int cheap = 50;
        Change(static role =>
        {
            var generator = role.Town.Buildings.Find(static each => each.Type == Generator)!;
            (generator.Level, role.Town.Buildings.Find(static each => each.Type == 101)!.Level) = (1, 4);
            foreach (var building in role.Town.Buildings) role.SendBuilding(building, withEffects: true);
            foreach (var cost in role.LevelRow(Generator, 2)!.cost_res) role.Give(cost.list[0], cost.list[1]);
            role.Give(ResourceTypeDefine.GOLD, cheap);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(static () => Vo(Generator) is { p_level: 1 } generator && generator.GetCanLevelUpWithMainBaseLevel() && generator.GetCanLevelUpWithResCondition(), "the generator cannot be upgraded");
        Assert.InRange(BuildingManager.GetCostGoldByLeftTime(Vo(Generator).GetUpGradeTotalTime()), 1, cheap);
        Windows.open(WndNameDefine.BUILDING_LEVELUP_INFO_WND, [Vo(Generator)]);
        new Hand(World).Click(WaitForWindow(WndNameDefine.BUILDING_LEVELUP_INFO_WND).Child("shownode/buildinginfo/rightinfo/immelevelUpBtn"));
        SpinUntil(static () => DialogManager.Instance.CommonDialog is { Node.ActiveInHierarchy: true }, "the confirmation did not open");
        World.Run(30);
        Assert.Equal(1, Vo(Generator).p_level);
        new Hand(World).Click(DialogManager.Instance.CommonDialog!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        SpinUntil(static () => Vo(Generator).p_level == 2, "the generator was not upgraded");
    }

    /// <summary>Upgrading the Lamphouse to level 5 takes 3,283 seconds. Each hourglass saves 300 seconds, so 11 are needed.</summary>
    [Fact]
    public void Upgrade_uses_as_many_hourglasses_as_needed()
    {
        const int lamphouse = 101, hourglass = 1001;
        Change(role =>
        {
            var building = role.Town.Buildings.Find(static each => each.Type == lamphouse)!;
            building.Level = 4;
            role.Refresh(building);
            role.SendBuilding(building, withEffects: true);
            foreach (var cost in role.LevelRow(lamphouse, 5)!.cost_res) role.Give(cost.list[0], cost.list[1]);
            role.Give(hourglass, 20);
        });
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Vo(lamphouse).p_level == 4, "the Lamphouse did not reach level 4");
        var owned = ItemUtil.getItemNum(hourglass);
        BuildingManager.Instance.send_building_upgrade_c2s(Vo(lamphouse).p_id, 0);
        SpinUntil(() => Vo(lamphouse).GetIsUpGrading() && !LoadingManager.Instance.ActiveTypes.Any(), "the upgrade did not start");
        Windows.hideAll();
        Assert.Equal(3283, Vo(lamphouse).GetCurCountTotalTime());
        BuildingManager.Instance.OpenSpeedUpWnd(Vo(lamphouse));
        var ways = WaitForWindow(WndNameDefine.BUILDLEVELUP_WND).GetAll<BuildLevelUpCell>().Where(static cell => cell.Node.ActiveInHierarchy).ToArray();
        Assert.Equal("33", ways.First(static levelUpCell => levelUpCell.Type == BuildLevelType.Money).Node.Child("bg/UseBtn/costnode/costLb").Get<UILabel>()!.Text);
        new Hand(World).Click(ways.First(static levelUpCell => levelUpCell.Type == BuildLevelType.Item).Node.Child("bg/BatchBtn"));
        SpinUntil(TipsManager.Instance.GetIsHadTip, "the hourglass tooltip did not open");
        World.Run(10);
        new Hand(World).Click(TipsManager.Instance.GetItemTips()!.Node.Child("bg/useBtn"));
        SpinUntil(() => Vo(lamphouse).GetLeftTime() == 0 && !Windows.isHaveOpenWnd(), "the hourglasses did not finish the upgrade");
        Assert.Equal(owned - 11, ItemUtil.getItemNum(hourglass));
    }

    static BuildingVo Vo(int type) => BuildingManager.Instance.GetCanUseBuilding(type)!;

    List<Node> SelectBuilding(int type)
    {
        Town.SetOnNoChooseBuilding();
        Town.onClickBuilding(Town.GetAllBuildings().First(building => building.GetBuildingData().p_type == type));
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd!.Node.GetAll<BuildingUI>().Any(), "the building's buttons did not appear");
        World.Run(20);
        return [.. UICenterManager.Instance.p_mainWnd!.Node.GetAll<BuildingUI>()
            .Single().Node.Child("actionnode").Children.Where(child => child.Active && child.Name.EndsWith("Btn", StringComparison.Ordinal))];
    }

    void Press(int type, string button) => new Hand(World).Click(SelectBuilding(type).First(each => each.Name == button));

    Node WaitForWindow(string window)
    {
        SpinUntil(() => Windows.IsFullyOpen(window), window + " does not open");
        World.Run(30);
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), "the screen stays locked");
        return Windows.getWndByname(window)!.Node;
    }

    /// <summary>Whether a click on the button opens a window or shows a message.</summary>
    bool HasEffect(int type, string button)
    {
        var tipCount = FlyWordManager.Instance.SystemTips.Count;
        Press(type, button);
        for (var frame = 0; frame < 60 && !HasAnswered(); frame++)
        {
            World.Step();
            WaitForWebCalls();
        }
        var hasAnswered = HasAnswered();
        // Waits for a late response, which could otherwise open its window while the next building is tested.
        World.Run(10);
        WaitForWebCalls();
        World.Run(10);
        Windows.hideAll();
        World.Run(10);
        return hasAnswered;

        bool HasAnswered() => Windows.isHaveOpenWnd() || FlyWordManager.Instance.SystemTips.Count > tipCount;
    }
}
