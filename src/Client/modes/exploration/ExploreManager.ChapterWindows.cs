namespace Client;

// Windows for choosing a level and a team.
public sealed partial class ExploreManager
{
    static void RegisterChapterWindows()
    {
        regist<ExploreChapterWnd>(WndNameDefine.EXPLORE_CAHPTER_WND);
        regist<ExploreLevelInfoWnd>(WndNameDefine.EXPLORE_LEVELINFO_WND);
        regist<ExplorePrepareWnd>(WndNameDefine.EXPLORE_PREPARE_WND);
        regist<ExploreLuckStarInfoWnd>(WndNameDefine.EXPLORE_LUCKSTARINFO_WND);
        regist<ExploreSweepWnd>(WndNameDefine.EXPLORE_SWEEP_WND);
        regist<ChallengeEntranceWnd>(WndNameDefine.CHALLENGE_ENTRANCE_WND);
    }

    /// <summary>Whether the player has chosen a hero of this type in the team window.</summary>
    public bool GetIsPrepareChooseHeroProto(int protoId) =>
        (PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_PREPARE_WND) as ExplorePrepareWnd)?.GetIsChooseHeroProtoId(protoId) == true;
}
