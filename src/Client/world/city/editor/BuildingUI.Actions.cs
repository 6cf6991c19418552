using static Shared.BuildingDefine;

namespace Client;

public sealed partial class BuildingUI
{
    void BindButtons()
    {
        Bind("infoBtn", "MainUI_BUILDING_INFO_STR", OpenInfo);
        Bind("repairBtn", "BUILDING_REPAIR_BTN_STR", () => Open(WndNameDefine.BUILDING_RES_REPAIR_WND, m_choosingBuildingData));
        Bind("gainBtn", "MainUI_BUILDING_GAIN_STR", Gather);
        Bind("dormitoryBtn", "MainUI_BUILDING_DORMITORY_STR", () => Open(WndNameDefine.HEROLIST_WND));
        Bind("trainBtn", "MainUI_BUILDING_TRAIN_STR", () => Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.BREAK));
        Bind("breakthroughBtn", "MainUI_BUILDING_BREAKTHROUGH_STR", () => Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.AWAKE));
        Bind("UpdateSpecialBtn", "HERO_RELEARN_STR", OpenRelearning);
        Bind("treatSelfBtn", "MainUI_BUILDING_TREATMENT_STR", OpenTreatment);
        Bind("treatmentBtn", "TREAT_CURE_TITLE_STR", () => Open(WndNameDefine.CUREROOM_WND, m_choosingBuildingData?.p_id));
        Bind("makeBtn", "MainUI_BUILDING_MAKE_STR", () => Open(WndNameDefine.BUILDLIST_WND, m_choosingBuildingData?.p_id));
        Bind("mirrorBtn", "MainUI_BUILDING_MIRROR_STR", () => MirrorManager.Instance.OpenMirrorListWnd());
        Bind("gatherBtn", "MainUI_BUILDING_CREW_STR", () => AutoBenefitManager.Instance.OpenRiverWindow());
        Bind("farmBtn", "MainUI_BUILDING_FARM_STR", () => Open(WndNameDefine.FARMLAND_WND, m_choosingBuildingData));
        Bind("foodBtn", "MainUI_FOOD_STR", () => Open(WndNameDefine.SNACKBAR_WND));
        Bind("foodshopBtn", "MainUI_FOODSHOW_STR", () => Open(WndNameDefine.COMMON_SHOP_WND, MallType.FoodShop));
        Bind("wishBtn", "WISHPOOL_BTN_STR", () => Open(WndNameDefine.WISH_POOL_WND, IsAtHome));
        Bind("fruitBtn", "MainUI_BUILDING_FRUIT_GAIN_STR", PickFruit);
        Bind("playgameBtn", "MainUI_BUILDING_GAME_STR", Play);
    }

    void Bind(string name, string text, Action click)
    {
        var button = Button(name);
        button.OnClick(click);
        Write(button, text);
        button.Active = false;
        if (name is not ("repairBtn" or "mirrorBtn")) button.Add<QorPlayAnimtion>();
    }

    /// <summary>Some icons depend on the resource that the building produces.</summary>
    void UpdateIcons(BuildingVo data)
    {
        Icon(Button("infoBtn")).Node.Active = data.GetCanLevelUpWithMainBaseLevel();
        if (GetBuildingResTypeFormBuildingType(data.p_type) is > 0 and var resource) Icon(Button("gainBtn")).SpriteName = ItemUtil.getRespath(resource);
        var fruit = Button("fruitBtn");
        Icon(fruit).SpriteName = IsAtHome ? "zjm_shouqu" : "zjm_touqu";
        Write(fruit, IsAtHome ? "MainUI_BUILDING_FRUIT_GAIN_STR" : "MainUI_BUILDING_FRUIT_STEAL_STR");
    }

    void OpenInfo()
    {
        BuildingCityManager.Instance.SetFocusChoosingBuilding();
        if (m_choosingBuildingData is not { } data) return;
        var window = data.GetCanGarrison() ? WndNameDefine.BUILDING_INFO_WND : WndNameDefine.BUILDING_SPECIAL_INFO_WND;
        Open(data.GetIsResBuilding() ? WndNameDefine.BUILDING_RES_WND : window, data);
    }

    void Gather()
    {
        if (m_choosingBuildingData is not { } data) return;
        if (ItemUtil.GetResIsFull(data.GetGainResId()))
        {
            FlyWordManager.Instance.ShowResFullTips(data.GetGainResId());
            NotifyError("BUIDLING_CLOOECT_FULL_TIP_STR");
        }
        else if (HasRoomFor(data.GetGainResId()))
            Send(data, data.p_stocks.Exists(static stock => stock.count >= 1), () => BuildingManager.Instance.send_building_gather_stock_c2s(data.p_id));
    }

    /// <summary>Collects the resources of all buildings of the same type. Called after a click on the speech bubble above one of them.</summary>
    internal static void GatherFromAll(BuildingVo data)
    {
        if (!HasRoomFor(data.GetGainResId())) return;
        Send(data, BuildingManager.Instance.GetAllBuildings().Exists(other => other.p_type == data.p_type && other.p_stocks.Exists(static stock => stock.count >= 1)),
            () => BuildingManager.Instance.send_building_gather_all_stock_c2s(data.p_type));
    }

    static void Send(BuildingVo data, bool isThereAny, Action gather)
    {
        if (isThereAny)
        {
            gather();
            return;
        }
        var wait = Text("COMMON_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(data.GetLeftCollectFullTime()));
        FlyWordManager.Instance.showSystemTipsErrorStr($"{Text("BUIDLING_CLOOECT_NULL_TIP_STR")} {wait}");
    }

    /// <summary>
    /// Whether the town's storage has space for a resource. If not, tells the player how full it is and which building enlarges it, if that
    /// building can still grow.
    /// </summary>
    static bool HasRoomFor(int resource)
    {
        if (ItemUtil.GetResMaxLimit(resource) is not (> 0 and var max) || ItemUtil.getItemNum(resource) is var amount && amount < max) return true;
        FlyWordManager.Instance.ShowResFullTips(resource);
        var store = (int)(resource == ResourceTypeDefine.ESSENCE ? BuildingType.TRAINING : BuildingType.MAIN_BASE);
        if (BuildingManager.Instance.GetAllBuildings().Exists(building => building.p_type == store && building.GetIsArriveMaxLevel()))
            NotifyError("BUIDLING_CLOOECT_FULL_TIP_STR");
        else
            FlyWordManager.Instance.showSystemTipsErrorStr(
                Text("BUILDING_STORE_HELP_STR", ItemUtil.getItemName(resource), Text($"BUILDING_{store}_NAME"), NumberTexts.Of(amount), NumberTexts.Of(max)));
        return false;
    }

    static void OpenRelearning()
    {
        if (HeroListManager.Instance.getAllHeroUpdateSpecial().Count > 0) Open(WndNameDefine.HEROLEVELUP_WND, OpenHeroUpType.UPDATESPECIAL);
        else Notify("CANNOTCHOOSESPECIAL_STR");
    }

    internal static void OpenTreatment()
    {
        if (TreatManager.Instance.HaveTreatHero()) TreatManager.Instance.OpenTreatWnd();
        else TreatManager.Instance.ShowNoPatients();
    }

    internal static void PickFruit()
    {
        if (IsAtHome) FruitTreeManager.Instance.send_fruit_tree_collect_c2s();
        else FruitTreeManager.Instance.send_fruit_tree_steal_c2s(BuildingInfoManager.Instance.GetVisitRoleId());
    }

    void Play()
    {
        if (m_choosingBuildingData?.p_type == (int)BuildingType.FLAPPYBIRD) Open(WndNameDefine.FLAPPYBIRD_WND);
        else if (m_choosingBuildingData?.p_type == (int)BuildingType.FALLMAN) Open(WndNameDefine.FALLMAN_WND);
    }

    static void Open(string window, params object?[] list) => PopWindowManager.Instance.OpenOrNotify(window, list);
    static void Write(Node button, string text) => button.Find("btnLb")!.Get<UILabel>()!.Text = Text(text);
    static UISprite Icon(Node button) => button.Find("iconsp")!.Get<UISprite>()!;
}
