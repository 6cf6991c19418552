namespace Client;

/// <summary>The words of the tutorial's rows.</summary>
public static class GuideDefine
{
    /// <summary>What a building reports when its work ends, with its type.</summary>
    public const string GUIDE_WAIT_ACTION_BC = "BC_";

    /// <summary>What happens in the game and may begin a lesson.</summary>
    public enum GuideTriggerType
    {
        LevelEvent = 1,
        JoinScene = 2,
        OpenWnd = 3,
        NewFuncOpen = 4,
        BattleNewRoundStart = 5,
        GetNewItem = 6,
        /// <summary>A scripted scene wants it.</summary>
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
}
