using static Shared.BuildingDefine;

namespace Client;

// Shows the building's speech bubble and the remaining time of current work. There is only one bubble at a time.
public sealed partial class BuildingHeadUI
{
    [Node("toppos/tagnode/node")] Node m_tagnode;
    [Node("toppos/tagnode/node/finishnode")] Node m_finishnode;
    [Node("toppos/tagnode/node/collectnode")] Node m_collectnode;
    [Node("toppos/tagnode/node/collectnode/bgsp")] Node m_collectBtn;
    [Node("toppos/tagnode/node/collectnode/ressp")] UISprite m_collectresSp;
    [Node("toppos/tagnode/node/canlevelup")] Node m_canlevelUpnode;
    [Node("toppos/tagnode/node/canlevelup/tagsp")] Node m_canlevelGo;
    [Node("toppos/tagnode/node/faultnode")] Node m_faultnode;
    [Node("toppos/tagnode/node/faultnode/bgsp")] Node m_faultBtn;
    [Node("toppos/tagnode/node/factionnode")] Node m_funcnode;
    [Node("toppos/tagnode/node/factionnode/bgsp")] UISprite m_funcBtn;
    [Node("toppos/tagnode/node/factionnode/faultspsp")] UISprite m_funcSp;
    [Node("bottompos/unmovenode")] Node m_unmovenode;
    [Node("bottompos/unmovenode/timenode")] Node m_timenode;
    [Node("bottompos/unmovenode/timenode/bgsp")] UIWidget m_timeBgGo;
    [Node("bottompos/unmovenode/timenode/tagbgsp/tagsp")] UISprite m_tagSp;
    [Node("bottompos/unmovenode/timenode/timeLb")] UILabel m_timeLb;

    /// <summary>Whether the player has already clicked the speech bubble. Some speech bubbles only appear until they are clicked.</summary>
    bool m_hadcheckfunc;
    bool m_isrefreshTime;
    /// <summary>Whether the countdown of the current work has ended, and the client has asked the server for the result.</summary>
    bool isTimeUp;
    readonly IntervalTimer m_second = new();

    static bool IsAtHome => BuildingCityManager.Instance.P_IsInSelfBuildingScene;

    public UIWidget GetCountTimeGuideArea() => m_timeBgGo;
    public void OnTimeCountDown() => _initTime();

    public void UpdateTagUI()
    {
        var shown = GetTag();
        m_tagnode.Active = shown is not null;
        foreach (var tag in new[] { m_finishnode, m_collectnode, m_canlevelUpnode, m_faultnode, m_funcnode }) tag.Active = tag == shown;
        if (shown == m_collectnode) m_collectresSp.SpriteName = ItemUtil.getRespath(m_data.GetGainResId());
        HeadManager.Instance.Layout.Invalidate();
    }

    internal SignRank GetRank() => m_canlevelUpnode.Active ? SignRank.Offer : SignRank.Call;

    /// <summary>Returns the node of the most important speech bubble. Null if there is none.</summary>
    Node? GetTag()
    {
        if (IsAtHome && m_data.GetIsCanSentAcceptance()) return m_finishnode;
        if (IsAtHome && GetUrgentBubble() is { } urgent) return SetBubble(urgent);
        if (IsAtHome && m_data.CanLevelUpNow && (isChosen || BuildingManager.Instance.IsBestToLevelUp(m_data))) return m_canlevelUpnode;
        if (GetBubble() is { } call) return SetBubble(call);
        return IsAtHome && m_data.GetIsShowCollect() ? m_collectnode : null;
    }

    void BindTouches()
    {
        m_timeBgGo.Node.OnClick(() => BuildingManager.Instance.OpenSpeedUpWnd(m_data));
        m_canlevelGo.OnClick(OpenUpgrade);
        m_collectBtn.OnClick(() => BuildingUI.GatherFromAll(m_data));
        m_funcBtn.Node.OnClick(OnBubbleClick);
        m_finishnode.Child("bgsp").OnClick(() => BuildingManager.Instance.OpenSpeedUpWnd(m_data));
        m_faultBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.BUILDING_RES_REPAIR_WND, [m_data]));
    }

    void OpenUpgrade()
    {
        if (!m_data.GetIsNeedRestore()) PopWindowManager.Instance.open(WndNameDefine.BUILDING_LEVELUP_INFO_WND, [m_data]);
        else if (m_data.GetIsCountTime()) BuildingManager.Instance.OpenSpeedUpWnd(m_data);
        else PopWindowManager.Instance.open(WndNameDefine.BUILDING_RESTORE_WND, [m_data]);
    }

    const int MaxRequests = 3;

    int requestsLeft, shownTime;

    protected override void OnUpdate()
    {
        // Checks the remaining time in every frame. At low frame rates, a timer that fires once per second would be late, and other parts of the
        // screen would show the finished work before this marker does.
        if (m_isrefreshTime)
        {
            if (m_data.GetLeftTime() != shownTime) _initTime();
        }
        else if (requestsLeft > 0 && m_second.Tick(World.Clock.Delta) && requestsLeft-- > 0 && isTimeUp) Global.httpClietnMgr.ForceHeartBeat();
    }

    void _initTime()
    {
        var wasUp = isTimeUp;
        var left = m_data.GetLeftTime();
        var counts = IsAtHome && m_data.GetIsCountTime();
        (m_isrefreshTime, isTimeUp) = (counts && left > 0, counts && left == 0);
        shownTime = left;
        m_timenode.Active = m_isrefreshTime;
        UpdateTagUI();
        if (m_isrefreshTime)
        {
            m_timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
            m_tagSp.SpriteName = GetTimeIcon();
        }
        else if (isTimeUp && !wasUp) OnTimeUp();
    }

    /// <summary>Asks the server for the result when the remaining time is over.</summary>
    void OnTimeUp()
    {
        if (m_data.GetIsUpGrading()) GuideManager.Instance.OnWorkDone(m_data);
        // Repeats the request several times, since the server may finish the work a moment after the client's countdown has ended.
        else requestsLeft = MaxRequests;
        Global.httpClietnMgr.ForceHeartBeat();
    }

    string GetTimeIcon() => (BuildingCountTimeType)m_data.GetCurCountTimeType() switch
    {
        BuildingCountTimeType.REMOVING => "jianzhu_chaichu",
        BuildingCountTimeType.UPGRADING => m_data.p_level > 0 ? "jianzhu_shengji" : "jianzhu_jianzhu",
        _ => "jianzhu_weixiu",
    };
}
