namespace Shared;

public static class GuideDefine
{
    /// <summary>
    /// The prefix of the events that report the end of work on a building to the tutorial. The building's type follows, as in "BC_103".
    /// </summary>
    public const string GUIDE_WAIT_ACTION_BC = "BC_";

    /// <summary>The game events that can start a lesson.</summary>
    public enum GuideTriggerType
    {
        LevelEvent = 1,
        JoinScene = 2,
        OpenWnd = 3,
        NewFuncOpen = 4,
        BattleNewRoundStart = 5,
        GetNewItem = 6,
        /// <summary>A scripted scene starts the lesson.</summary>
        Scenario = 7,
        OpenMainWildLevel = 8,
        BattleMainWildEnd = 9,
        CloseWnd = 10,
        EnterGame = 11,
        BuingingLevelUp = 12,
        GetStageReward = 13,
        BattleNewWaveStart = 14,
        RoleLevelUp = 15,
    }

    /// <summary>The event that ends a step of the tutorial.</summary>
    public enum GuideTriggerEvent
    {
        NONE = 0,
        /// <summary>The player uses a button or another control in the game's windows.</summary>
        WITH_ACTION = 1,
        /// <summary>The step ends when its conversation ends.</summary>
        WITH_DIALOG = 2,
        /// <summary>The step ends when the player clicks after the last line in the speech bubble.</summary>
        WITH_SMALLDIALOG = 3,
        WITH_SMALLDIALOGWITHOUTPRE = 4,
        CHOOSE_BUILDING = 5,
        /// <summary>The player only has to wait for an event, such as the end of work on a building.</summary>
        WITH_ACTION_DONOTHING = 6,
    }

    public enum GuideChangeSceneType { STOP = 0, GOON = 1 }

    public enum GuideConditionType
    {
        Level = 1,
        DRAW_TIMES = 3,
        TASK_ISFIN = 4,
        STAGE_TASK_STATE = 5,
        BUILDING_LEVEL = 6,
        IsHadNeedCure = 7,
        IsHadModifyName = 8,
        IsHadFinDownRes = 9,
        CheckHeroNumsInBag = 13,
        CheckProtoNums = 14,
        CheckIsHadOpendFieldGuild = 20,
        CheckIsHadPlayGuideFight = 23,
        CheckNewGuideScenarioOver = 24,
        CheckIsHadGuide = 25,
        CheckNumInExploreBattle = 26,
        CheckNumInBattlePrepare = 27,
        IsHadNeedCureInExplore = 28,
        CheckSomeOneHadInBattle = 29,
        CheckIsInBarScore = 30,
        CheckIsBreachTaskState = 31,
        CheckIsStage = 32,
        CheckSelfTeamAliveNum = 33,
        CheckBreakPointsNum = 34,
        /// <summary>Whether the player has a remedy, and a hero lacks at least as much health as it restores.</summary>
        CheckIsHadUseForRemedy = 35,
        CheckChapterReward = 36,
    }

    /// <summary>The type of a tutorial step, which determines its action.</summary>
    public enum GuideShowType
    {
        TouchArea = 1,
        OpenWnd = 2,
        Scenario = 4,
        GotoMainCity = 5,
        ClientDecision = 6,
        ClearBuilding = 7,
        ChooseBuilding = 8,
        StopAutoBattle = 9,
    }

    /// <summary>The type of target that a step points at.</summary>
    public enum GuideAreaType
    {
        FROMWIGIT = 1,
        FROMDATA = 2,
        UNAREA = 3,
        BATTLE_UI = 4,
        BUILDING_POS = 5,
        STAGE_TASK = 6,
        PACKET_HERO = 7,
        BUILDING_CREATE = 8,
        BUILDING_CREATE_SURE = 9,
        BUILDING_SPEEDUP = 10,
        CURE_INDEX = 11,
        EQUIPMAKE_INDEX = 12,
        CURE_INDEX_SPEEDUP = 13,
        BATTLE_TARGET_POS = 15,
        BUILDING_CREATE_MATERIAL_POS = 16,
        SALLY_BTN_POS = 17,
        HERO_EQUIP_POS = 18,
        EQUIP_FROM_POS = 19,
        ROBOT_BG_POS = 20,
        EXPLORE_SITE_POS = 21,
        EXPLORE_STUFF_POS = 22,
        HERO_PROTO_POS = 23,
        ROBOT_POS = 24,
        PACKET_ITEM = 25,
        MIRROR_INDEX = 26,
        BUILDINGLEVELUP_SPEED = 27,
        STAGE_TASK_TAG = 28,
        EXPLORE_PREPARE_ICON = 29,
        STAGE_TASK_CELL = 30,
        PACKET_TAG = 31,
        PACKET_ROBOT = 32,
        AMULET_CHOOSE = 33,
        CURE_HERO_FOOD = 34,
        MAIN_UI_ACTIVITY = 35,
        TRAINING_HERO = 36,
    }

    public enum GuideShowAreaType { FIXAREA = 0, WIDGITAREA = 1, TABLEAREA = 2 }

    public enum GuideWordFingerType { ONLYFINGER = 1, FINGERANDCIRCLE = 2, FINGERSLIP = 3, ONLYCIRCLE = 4, ONLYWORD = 5 }

    public enum GuideWordFingerTurnType { NORMAL = 0, TURNX = 1 }

    public enum GuideMaskType { NULL = 0, CIRCLE = 1, QUART = 2 }

    public enum TalkOpenType { Normal = 0, Guide = 1, NoBlackBg = 2 }
}

/// <summary>
/// The way in which a tutorial step has ended. <see cref="GuideManager.End"/> uses it to choose the next step, and to decide whether to save the
/// progress.
/// </summary>
public enum GuideStepEnd
{
    /// <summary>The player has done what the tutorial step asks for.</summary>
    Done,
    /// <summary>The player has done something other than what the tutorial step asks for.</summary>
    Left,
    /// <summary>The step's target does not exist, so the lesson continues without this step.</summary>
    TargetMissing,
    Skipped,
}

/// <summary>
/// The state of a tutorial step. The game only checks whether it is Running. The other values show scripts why the step is waiting, or how it has
/// ended.
/// </summary>
public enum GuideStepState
{
    None = 0,
    Running = 1,
    ListenerIsNull = 2,
    Hide = 3,
    WidgetEnd = 4,
    DialogEnd = 5,
    OpenWnd = 6,
    Scenario = 7,
    ShowRect = 8,
    PreventEnd = 9,
    EmptyStep = 10,
    GuideFight = 11,
    PanelClosed = 12,
    Skip = 13,
}
