namespace Client;

// The windows on the way to a level.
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

    /// <summary>The team that is being chosen has such a hero.</summary>
    public bool GetIsPrepareChooseHeroProto(int protoId) =>
        (PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_PREPARE_WND) as ExplorePrepareWnd)?.GetIsChooseHeroProtoId(protoId) == true;
}
