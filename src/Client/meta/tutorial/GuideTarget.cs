using System.Globalization;
using System.Numerics;
using static Client.GuideDefine;
using static Client.GuideDefine.GuideAreaType;
using static Client.WndNameDefine;

namespace Client;

/// <summary>What a step points at, by its middle in the world of the interface.</summary>
/// <param name="Widget">Whose place it is; none for a place in the scene or in the row.</param>
/// <param name="IsTracked">The player's way on is a tap on this very widget.</param>
public readonly record struct GuideTarget(Vector3 Middle, Vector2 Size, UIWidget? Widget = null, bool IsTracked = false)
{
    /// <summary>The size of what has none on the screen.</summary>
    public const int DEFAULTWIDTH = 90;

    /// <summary>In place of a hero's number: the captain's own.</summary>
    const string Own = "own";

    const string MainScreen = "MainUILayer/MainUI/";

    const int Foes = BattleDefine.BATTLE_TEAM_DEFENCE_INDEX;

    static BuildingCityManager City => BuildingCityManager.Instance;

    /// <summary>Nothing while it is not in view.</summary>
    /// <param name="space">The overlay, for places that the row tells.</param>
    public static GuideTarget? CalcClickLocAndSize(guide_show_configItem step, Node space)
    {
        var kind = (GuideAreaType)step.pos_type;
        return kind switch
        {
            FROMDATA => new(space.ToWorld(new(step.areapos[0], step.areapos[1], 0)), new(step.areawh[0], step.areawh[1])),
            GuideAreaType.BATTLE_UI => Units(step.widgit_path),
            BUILDING_POS => !PopWindowManager.Instance.IsSceneCovered && BuildingManager.Instance.GetCanUseBuilding(Number(step)) is { } building ? InScene(City.GetBuildingWorldPos(building)) : null,
            BATTLE_TARGET_POS => Foe(Number(step)) is { } place ? InScene(place) : null,
            _ when !Enum.IsDefined(kind) => new(space.ToWorld(Vector3.Zero), Vector2.Zero),
            _ => CalcClickLocAndSizeByWidget(WidgetOf(kind, step), kind is FROMWIGIT or PACKET_HERO or HERO_PROTO_POS or PACKET_ITEM or MIRROR_INDEX or BUILDINGLEVELUP_SPEED
                or EXPLORE_PREPARE_ICON or PACKET_TAG or PACKET_ROBOT),
        };
    }

    /// <summary>The same target, where it is now.</summary>
    public GuideTarget? Now() => Widget is null ? this : CalcClickLocAndSizeByWidget(Widget, IsTracked);

    static GuideTarget? CalcClickLocAndSizeByWidget(UIWidget? widget, bool isTracked)
    {
        if (!widget.Exists() || !widget.Node.ActiveInHierarchy || widget.Node.Parent is not { } parent) return null;
        return new(parent.ToWorld(GuideUtils.GetSpriteCenterLoc(widget)), new Vector2(widget.Width, widget.Height) * widget.Node.WorldScale.AsVector2(), widget, isTracked);
    }

    static UIWidget? WidgetOf(GuideAreaType kind, guide_show_configItem step)
    {
        if (kind == FROMWIGIT) return GetSpriteByPath(step.widgit_path);
        var number = Number(step);
        return kind switch
        {
            STAGE_TASK => Shown<StageTaskWnd>(STAGETASK_WND)?.GetGuideArea(number),
            STAGE_TASK_TAG => Shown<StageTaskWnd>(STAGETASK_WND)?.GetTagArea(number),
            STAGE_TASK_CELL => Shown<StageTaskWnd>(STAGETASK_WND)?.GetBranchGuideArea(number),
            PACKET_HERO => Shown<HeroListWnd>(HEROLIST_WND)?.GetGuideArea(number),
            HERO_PROTO_POS => Shown<HeroListWnd>(HEROLIST_WND)?.GetGuideAreaByProtoId(number),
            BUILDING_CREATE => City.GetGuideArea(number),
            BUILDING_CREATE_SURE => City.GetCreateNewBuilding()?.GetCreateSureArea(),
            BUILDING_SPEEDUP => BuildingManager.Instance.GetCanUseBuilding(number) is { } building ? City.GetBuilding(building.p_id)?.GetCountTimeGuideArea() : null,
            BUILDING_CREATE_MATERIAL_POS => Shown<BuildingCostWnd>(BUILDING_LEVELUP_INFO_WND)?.GetGuideArea(number),
            BUILDINGLEVELUP_SPEED => Shown<BuildLevelUpWnd>(BUILDLEVELUP_WND)?.GetBatchUseArea(),
            CURE_INDEX => Shown<CureRoomWnd>(CUREROOM_WND)?.GetGuideArea(number),
            CURE_INDEX_SPEEDUP => Shown<CureRoomWnd>(CUREROOM_WND)?.GetSpeedUpGuideArea(number),
            CURE_HERO_FOOD => Shown<TreatWnd>(TREAT_WND)?.GetGuildArea(number),
            EQUIPMAKE_INDEX => Shown<IGuideWindow>(BUILDLIST_WND)?.GetGuideArea(number),
            SALLY_BTN_POS => Shown<IGuideWindow>(SALLY_WND)?.GetGuideArea(number),
            HERO_EQUIP_POS => Shown<IGuideWindow>(ITEM_ROBOT_WND)?.GetGuideArea(number),
            ROBOT_POS => Shown<IGuideWindow>(ITEM_ROBOT_WND)?.GetGuideAreaByProto(number),
            MIRROR_INDEX => Shown<IGuideWindow>(MIRROR_WND)?.GetGuildArea(),
            TRAINING_HERO => Shown<IGuideWindow>(HEROLEVELUP_WND)?.GetGuildArea(),
            EQUIP_FROM_POS => TipsManager.Instance.GetItemTips()?.GetGuideArea(number),
            EXPLORE_SITE_POS => Shown<ExploreEnterSectionWnd>(EXPLORE_ENTERSECTION_WND)?.GetGuideArea(number),
            EXPLORE_STUFF_POS => Shown<ExploreStuffActionWnd>(EXPLORE_STUFFACTION_WND)?.GetGuideArea(number),
            EXPLORE_PREPARE_ICON => Shown<ExplorePrepareWnd>(EXPLORE_PREPARE_WND)?.GetGuildArea(step.widgit_path == Own ? OwnHero.Proto : number),
            PACKET_ITEM => Shown<ItemWnd>(ITEM_WND)?.GetGuideAreaByProtoId(number),
            PACKET_TAG => Shown<ItemWnd>(ITEM_WND)?.GetTagArea(number),
            PACKET_ROBOT => Shown<ItemWnd>(ITEM_WND)?.GetGuideAreaByRobotProtoId(number),
            AMULET_CHOOSE => Shown<AmuletChooseWnd>(AMULET_CHOOSE_WND)?.GetGuildArea(number),
            MAIN_UI_ACTIVITY => UICenterManager.Instance.GetMainUIActivityGuildArea(number),
            _ => null,
        };
    }

    /// <summary>Nodes by their names from the root of the interface. What code has made from a template may be called so, too. An item of a list is brought into view.</summary>
    static UIWidget? GetSpriteByPath(string path)
    {
        var node = UIManager.Instance.uiRoot;
        foreach (var name in path.Split('/')) node = node?.Find(name) ?? node?.Find(name + "(Clone)");
        if (node?.GetAbove<QorBaseCell>() is { } cell) cell.Node.GetAbove<QorGridList>()?.Reveal(cell.index);
        return node?.Get<UIWidget>();
    }

    /// <summary>The step points at the town or its screen, and something else lies over them: it waits until they are free. What the player has just received lies over everything.</summary>
    public static bool IsCovered(guide_show_configItem step) =>
        PopWindowManager.Instance.isOpen(BOX_REWARD_SUCCESS_WND) || ((GuideAreaType)step.pos_type == BUILDING_POS || step.widgit_path.StartsWith(MainScreen, StringComparison.Ordinal)) && (PopWindowManager.Instance.IsSceneCovered || TipsManager.Instance.GetIsHadTip());

    /// <summary>The team still does what it was told: a lesson about beads waits until it can do the next thing.</summary>
    public static bool IsTeamBusy =>
        BattleManager.Instance.p_BattleCore is { } battle && (!battle.GetIsCanChooseUnit || !battle.GetIsCanDoTeamActionImmetily || battle.getSelfTeamInfo().GetIsHadCommands());

    /// <summary>A run of units in the row of the battle: from, to.</summary>
    static GuideTarget? Units(string path)
    {
        int[] run = [.. path.Split(',').Select(static part => int.Parse(part, CultureInfo.InvariantCulture))];
        return UICenterManager.Instance.getBattleUnitWidget(run[0], run[1]) is [var x, var y, var width, var height] ? new(new(x, y, 0), new(width, height)) : null;
    }

    /// <param name="location">0 for any who is not struck at anyway.</param>
    static Vector3? Foe(int location)
    {
        var battle = BattleManager.Instance.p_BattleCore;
        var foe = location > 0 ? battle?.getCreatureByLocation(Foes, location) : battle?.getTeamAllController(Foes).Find(foe => !foe.isDeadHp && foe != battle.GetChooseTarget());
        return foe is { isDeadHp: false, p_creature.p_Model.p_DmgPos: { } place } ? place.Position : null;
    }

    static GuideTarget InScene(Vector3 place) => new(GameUtils.ChangePosFormWorldToUI(place), new(DEFAULTWIDTH));

    static T? Shown<T>(string window) where T : class => PopWindowManager.Instance.getWndByname(window) as T;

    static int Number(guide_show_configItem step) => int.TryParse(step.widgit_path, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
