namespace Client;

// The map and the windows above it.
public sealed partial class ExploreManager
{
    static void RegisterMapWindows()
    {
        regist<ExploreEnterSectionWnd>(WndNameDefine.EXPLORE_ENTERSECTION_WND);
        regist<ExploreTeamInfoWnd>(WndNameDefine.EXPLORE_TEAMINFO_WND);
        regist<ExploreCollectInfoWnd>(WndNameDefine.EXPLORE_COLLECTINFO_WND);
        regist<ExploreCampInfoWnd>(WndNameDefine.EXPLORE_CAMPINFO_WND);
        regist<ExploreStarMallWnd>(WndNameDefine.EXPLORE_STARMALL_WND);
        regist<ExploreStuffActionWnd>(WndNameDefine.EXPLORE_STUFFACTION_WND, static (window, _) => window.SetIsAddToOtherWnd(Map is not null, WndNameDefine.EXPLORE_ENTERSECTION_WND),
            static ui => Map?.GetOtherParentGo() ?? ui.wndLayer);
        regist<ExploreFavorWnd>(WndNameDefine.EXPLORE_FAVOR_WND);
        regist<ExploreTrophyWnd>(WndNameDefine.EXPLORE_TROPHY_WND);
        regist<ExploreFinWnd>(WndNameDefine.EXPLORE_FIN_WND);
    }

    static ExploreEnterSectionWnd? Map => m_entersectionwnd as ExploreEnterSectionWnd;
}
