using static Shared.GuideDefine.GuideAreaType;
using static Shared.GuideDefine;
using static Client.WndNameDefine;

namespace Client;

/// <summary>The target of a step, with its centre in the interface's coordinates.</summary>
/// <param name="Widget">Null for targets in the scene or with coordinates from the table.</param>
/// <param name="IsTracked">Whether the player must click this widget to continue.</param>
public readonly record struct GuideTarget(Vector3 Center, Vector2 Size, UIWidget? Widget = null, bool IsTracked = false)
{
    /// <summary>The width and height, in pixels, of targets that have no size of their own on the screen.</summary>
    public const int DEFAULTWIDTH = 90;

    /// <summary>Used instead of a hero's number for the hero that the player chose at the start.</summary>
    const string OwnHeroKey = "own";

    const string MainScreen = "MainUILayer/MainUI/", BattleScreen = "MainUILayer/Battle";

    const int EnemyTeam = BattleDefine.BATTLE_TEAM_DEFENCE_INDEX;

    static BuildingCityManager City => BuildingCityManager.Instance;

    /// <summary>Returns the step's target, or null if it is not in view.</summary>
    /// <param name="space">The node of the overlay. Coordinates from the table are relative to it.</param>
    public static GuideTarget? CalcClickLocAndSize(guide_show_configItem step, Node space)
    {
        var kind = (GuideAreaType)step.pos_type;
        return kind switch
        {
            FROMDATA => new(space.ToWorld(new(step.areapos[0], step.areapos[1], 0)), new(step.areawh[0], step.areawh[1])),
            GuideAreaType.BATTLE_UI => BeadArea(step.widgit_path),
            BUILDING_POS => !PopWindowManager.Instance.IsSceneCovered && BuildingManager.Instance.GetCanUseBuilding(Number(step)) is { } building
                ? FromScenePosition(City.GetBuildingWorldPos(building)) : null,
            BATTLE_TARGET_POS => EnemyPosition(Number(step)) is { } position ? FromScenePosition(position) : null,
            _ when !Enum.IsDefined(kind) => new(space.ToWorld(Vector3.Zero), Vector2.Zero),
            _ => CalcClickLocAndSizeByWidget(WidgetOf(kind, step), kind is FROMWIGIT or PACKET_HERO or HERO_PROTO_POS or PACKET_ITEM or MIRROR_INDEX or BUILDINGLEVELUP_SPEED
                or EXPLORE_PREPARE_ICON or PACKET_TAG or PACKET_ROBOT),
        };
    }

    public GuideTarget? Now() => Widget is null ? this : CalcClickLocAndSizeByWidget(Widget, IsTracked);

    static GuideTarget? CalcClickLocAndSizeByWidget(UIWidget? widget, bool isTracked)
    {
        if (!widget.Exists() || !widget.Node.ActiveInHierarchy || widget.Node.Parent is not { } parent) return null;
        return new(parent.ToWorld(GuideUtils.GetSpriteCenterLoc(widget)), new Vector2(widget.Width, widget.Height) * widget.Node.WorldScale.AsVector2(), widget, isTracked);
    }

    /// <summary>The window that contains each type of target.</summary>
    static readonly Dictionary<GuideAreaType, string> windows = new()
    {
        [STAGE_TASK] = STAGETASK_WND, [STAGE_TASK_TAG] = STAGETASK_WND, [STAGE_TASK_CELL] = STAGETASK_WND, [PACKET_HERO] = HEROLIST_WND, [HERO_PROTO_POS] = HEROLIST_WND,
        [BUILDING_CREATE_MATERIAL_POS] = BUILDING_LEVELUP_INFO_WND, [BUILDINGLEVELUP_SPEED] = BUILDLEVELUP_WND, [CURE_INDEX] = CUREROOM_WND, [CURE_INDEX_SPEEDUP] = CUREROOM_WND,
        [CURE_HERO_FOOD] = TREAT_WND, [EQUIPMAKE_INDEX] = BUILDLIST_WND, [SALLY_BTN_POS] = SALLY_WND, [HERO_EQUIP_POS] = ITEM_ROBOT_WND, [ROBOT_POS] = ITEM_ROBOT_WND,
        [MIRROR_INDEX] = MIRROR_WND, [TRAINING_HERO] = HEROLEVELUP_WND, [EXPLORE_SITE_POS] = EXPLORE_ENTERSECTION_WND, [EXPLORE_STUFF_POS] = EXPLORE_STUFFACTION_WND,
        [EXPLORE_PREPARE_ICON] = EXPLORE_PREPARE_WND, [PACKET_ITEM] = ITEM_WND, [PACKET_TAG] = ITEM_WND, [PACKET_ROBOT] = ITEM_WND, [AMULET_CHOOSE] = AMULET_CHOOSE_WND,
    };

    /// <summary>The window that contains the step's target. Empty for the town, the main screen and battles.</summary>
    public static string WindowOf(guide_show_configItem step) =>
        (GuideAreaType)step.pos_type == FROMWIGIT && step.widgit_path.Split('/') is ["WndLayer", var window, ..] ? window : windows.GetValueOrDefault((GuideAreaType)step.pos_type, "");

    static UIWidget? WidgetOf(GuideAreaType kind, guide_show_configItem step)
    {
        if (kind == FROMWIGIT) return GetSpriteByPath(step.widgit_path);
        var number = Number(step);
        var window = windows.TryGetValue(kind, out var name) ? PopWindowManager.Instance.getWndByname(name) : null;
        return kind switch
        {
            STAGE_TASK => (window as StageTaskWnd)?.GetGuideArea(number),
            STAGE_TASK_TAG => (window as StageTaskWnd)?.GetTagArea(number),
            STAGE_TASK_CELL => (window as StageTaskWnd)?.GetBranchGuideArea(number),
            PACKET_HERO => (window as HeroListWnd)?.GetGuideArea(number),
            HERO_PROTO_POS => (window as HeroListWnd)?.GetGuideAreaByProtoId(number),
            BUILDING_CREATE => City.GetGuideArea(number),
            BUILDING_CREATE_SURE => City.GetCreateNewBuilding()?.GetCreateSureArea(),
            BUILDING_SPEEDUP => BuildingManager.Instance.GetCanUseBuilding(number) is { } building ? City.GetBuilding(building.p_id)?.GetCountTimeGuideArea() : null,
            BUILDING_CREATE_MATERIAL_POS => (window as BuildingCostWnd)?.GetGuideArea(number),
            BUILDINGLEVELUP_SPEED => (window as BuildLevelUpWnd)?.GetBatchUseArea(),
            CURE_INDEX => (window as CureRoomWnd)?.GetGuideArea(number),
            CURE_INDEX_SPEEDUP => (window as CureRoomWnd)?.GetSpeedUpGuideArea(number),
            CURE_HERO_FOOD => (window as TreatWnd)?.GetGuildArea(number),
            EQUIPMAKE_INDEX or SALLY_BTN_POS or HERO_EQUIP_POS => (window as IGuideWindow)?.GetGuideArea(number),
            ROBOT_POS => (window as IGuideWindow)?.GetGuideAreaByProto(number),
            MIRROR_INDEX or TRAINING_HERO => (window as IGuideWindow)?.GetGuildArea(),
            EQUIP_FROM_POS => TipsManager.Instance.GetItemTips()?.GetGuideArea(number),
            EXPLORE_SITE_POS => (window as ExploreEnterSectionWnd)?.GetGuideArea(number),
            EXPLORE_STUFF_POS => (window as ExploreStuffActionWnd)?.GetGuideArea(number),
            EXPLORE_PREPARE_ICON => (window as ExplorePrepareWnd)?.GetGuildArea(step.widgit_path == OwnHeroKey ? OwnHero.Proto : number),
            PACKET_ITEM => (window as ItemWnd)?.GetGuideAreaByProtoId(number),
            PACKET_TAG => (window as ItemWnd)?.GetTagArea(number),
            PACKET_ROBOT => (window as ItemWnd)?.GetGuideAreaByRobotProtoId(number),
            AMULET_CHOOSE => (window as AmuletChooseWnd)?.GetGuildArea(number),
            MAIN_UI_ACTIVITY => UICenterManager.Instance.GetMainUIActivityGuildArea(number),
            _ => null,
        };
    }

    /// <summary>
    /// Finds a widget by the names of its nodes, starting at the interface's root. Nodes that were created from a template with this name match, too.
    /// If the widget is in a list, the list scrolls to it.
    /// </summary>
    static UIWidget? GetSpriteByPath(string path)
    {
        var node = UIManager.Instance.uiRoot is { } root ? FindNode(root, path.Split('/')) : null;
        if (node?.GetInParents<QorBaseCell>() is { } cell) cell.Node.GetInParents<QorGridList>()?.Reveal(cell.index);
        return node?.Get<UIWidget>();
    }

    /// <summary>Finds a node by its path of names. Prefers visible nodes if several match.</summary>
    static Node? FindNode(Node above, ReadOnlySpan<string> names)
    {
        if (names.Length == 0) return above;
        Node? hidden = null;
        foreach (var child in above.Children)
        {
            if (child.Name != names[0] && child.Name != names[0] + "(Clone)" || FindNode(child, names[1..]) is not { } found) continue;
            if (found.ActiveInHierarchy) return found;
            hidden ??= found;
        }
        return hidden;
    }

    /// <summary>Whether the step only explains its target, and this target is not visible.</summary>
    public static bool IsOutOfSight(guide_show_configItem step) =>
        step is { pos_type: (int)FROMWIGIT, trigger_event: (int)GuideTriggerEvent.WITH_SMALLDIALOG } && GetSpriteByPath(step.widgit_path) is not { Node.ActiveInHierarchy: true };

    /// <summary>
    /// Whether the step explains a part of the battle screen, but the team fights automatically. Such a step is not shown: the player does not need
    /// the explanation now, and the speech bubble would cover the skills.
    /// </summary>
    public static bool IsSkippedInAutoBattle(guide_show_configItem step) =>
        step.widgit_path.StartsWith(BattleScreen, StringComparison.Ordinal) && BattleManager.Instance.p_BattleCore is { GetIsNeedAutoChooseAction: true };

    /// <summary>
    /// Whether something covers the step's target, so that the step has to wait. The popup with rewards covers every target. Other windows only cover
    /// targets in the town and on the main screen.
    /// </summary>
    public static bool IsCovered(guide_show_configItem step) =>
        PopWindowManager.Instance.isOpen(BOX_REWARD_SUCCESS_WND) || ((GuideAreaType)step.pos_type == BUILDING_POS || step.widgit_path.StartsWith(MainScreen, StringComparison.Ordinal))
            && (PopWindowManager.Instance.IsSceneCovered || TipsManager.Instance.GetIsHadTip() || City.GetIsInBuildingEditor());

    /// <summary>Whether the step asks the player to use beads or to choose an enemy.</summary>
    public static bool NeedsBattleAction(guide_show_configItem step) =>
        (GuideAreaType)step.pos_type is GuideAreaType.BATTLE_UI or GuideAreaType.BATTLE_TARGET_POS;

    /// <summary>
    /// Whether the step has to wait for the player's turn in a battle. If the team fights automatically, explanations of the battle screen do not wait.
    /// </summary>
    public static bool WaitsForTurn(guide_show_configItem step) => NeedsBattleAction(step)
        || step.widgit_path.StartsWith(BattleScreen, StringComparison.Ordinal) && BattleManager.Instance.p_BattleCore is { GetIsNeedAutoChooseAction: false };

    /// <summary>Whether the team is still carrying out its last command. Lessons about the battle wait for it.</summary>
    public static bool IsTeamBusy => BattleManager.Instance.p_BattleCore is { IsWaitingForChoice: false };

    /// <summary>
    /// Returns the screen area of a row of adjacent beads (the pieces on the battle board). The path contains the numbers of the first and the last
    /// bead, such as "2,4".
    /// </summary>
    static GuideTarget? BeadArea(string path)
    {
        int[] run = [.. path.Split(',').Select(static part => int.Parse(part, CultureInfo.InvariantCulture))];
        return UICenterManager.Instance.getBattleUnitWidget(run[0], run[1]) is [var x, var y, var width, var height] ? new(new(x, y, 0), new(width, height)) : null;
    }

    /// <param name="location">The enemy's position. 0 for any enemy except the current target.</param>
    static Vector3? EnemyPosition(int location)
    {
        var battle = BattleManager.Instance.p_BattleCore;
        var foe = location > 0 ? battle?.getCreatureByLocation(EnemyTeam, location) : battle?.getTeamAllController(EnemyTeam).Find(foe => !foe.isDeadHp && foe != battle.GetChooseTarget());
        return foe is { isDeadHp: false, p_creature.p_Model.p_DmgPos: { } point } ? point.Position : null;
    }

    static GuideTarget FromScenePosition(Vector3 position) => new(GameUtils.ChangePosFormWorldToUI(position), new(DEFAULTWIDTH));

    static int Number(guide_show_configItem step) => int.TryParse(step.widgit_path, CultureInfo.InvariantCulture, out var number) ? number : 0;
}

/// <summary>
/// A window that contains targets for lessons. Each window only implements the methods that it needs. GetGuideArea finds a target by its index
/// (counted from 1), and GetGuideAreaByProto by its row ID. GetGuildArea returns the target of a window that has only one.
/// </summary>
public interface IGuideWindow
{
    UIWidget? GetGuideArea(int index) => null;
    UIWidget? GetGuideAreaByProto(int protoId) => null;
    UIWidget? GetGuildArea() => null;
}
