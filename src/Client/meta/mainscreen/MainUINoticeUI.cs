using static Client.Event;

namespace Client;

/// <summary>
/// Notices for the player, stacked above each other. Clicking a notice opens its window. When a notice is removed, the others stay in
/// their places, so that the player does not click the wrong one. The next notice takes the free place.
/// </summary>
[Template("MainUI/MainUI", "shownode/selfnode/BottomLeft/bottomleftpos/notice")]
public sealed partial class MainUINoticeUI : WoxComponent
{
    const float Width = 246, Height = 54;
    /// <summary>A fourth notice would cover the caption of the "Visitors" button.</summary>
    const int NoticesPerColumn = 3;

    [Node] Node emailtip;
    [Node] Node guildhelptip;
    [Node] Node cardtip;
    [Node] Node tasktip;
    [Node] Node grouptip;
    [Node("grouptip/timeLb")] UILabel groupTimeLb;

    /// <summary>The visible notices, from bottom to top. Null where a notice was removed.</summary>
    readonly List<Node?> m_showTips = [];
    bool m_isinit;

    public void InitUI()
    {
        if (m_isinit) return;
        m_isinit = true;
        SetUp(emailtip, static () => MailManager.Instance.GetNeedNoticeShow(), OpenMail, MAIL_NOTICE_CHANGE);
        SetUp(guildhelptip, static () => GuildManager.Instance.GetNeedNoticeShow(), OpenGuild, GUILD_HELP_NOTICE);
        SetUp(tasktip, static () => TaskManager.Instance.haveHeroTaskComplete(), static () => Open(WndNameDefine.STAGETASK_WND, (int)TASK_TYPE.HEROTASK),
            TASK_ADD, TASK_UPDATE, TASK_DELETE, HEROTASK_ADD, HEROTASK_DELETE, HEROTASK_UPDATE);
        SetUp(cardtip, static () => ChargeManager.Instance.getMonthCardType() == MonthCardType.CANREWARD, static () => Open(WndNameDefine.MALL_WND, (int)OPENMALLTYPE.MONTHCARD), MONTHCARD);
        SetUp(grouptip, static () => GroupChallengeManager.Instance.GetNeedNoticeShow(), static () => Open(WndNameDefine.GROUP_SELFINFO_WND), GROUP_STAGE_UPDATE, GROUP_CHALLENGE_REINIT);
        grouptip.Add<SecondTimer>().Elapsed = ShowGroupTime;
    }

    void SetUp(Node tip, Func<bool> isWanted, Action open, params Event[] changes)
    {
        tip.Active = false;
        tip.OnClick(open);
        Subscribe(() => Refresh(tip, isWanted()), changes);
        Refresh(tip, isWanted());
    }

    void Refresh(Node tip, bool isWanted)
    {
        if (isWanted == m_showTips.Contains(tip)) return;
        tip.Active = isWanted;
        if (!Node.ActiveInHierarchy) CloseGaps();
        var index = m_showTips.IndexOf(isWanted ? null : tip);
        if (index < 0) m_showTips.Add(tip);
        else m_showTips[index] = isWanted ? tip : null;
        ArrangeNotices();
    }

    protected override void onEnabled()
    {
        CloseGaps();
        ArrangeNotices();
    }

    /// <summary>Shows the time left in the current stage of Undertown, because the player can only win its rewards until it ends.</summary>
    void ShowGroupTime() => groupTimeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(GroupChallengeManager.Instance.GetStageLeftTime());

    void CloseGaps() => m_showTips.RemoveAll(static each => each is null);

    void ArrangeNotices()
    {
        for (var i = 0; i < m_showTips.Count; i++)
            m_showTips[i]?.LocalPosition = new Vector3(Width * (i / NoticesPerColumn), Height * (i % NoticesPerColumn), 0);
    }

    static void OpenMail()
    {
        MailManager.Instance.SetNoticeHadNew(false);
        Open(WndNameDefine.MAIL_WND_NAME, MailManager.Instance.getNewMalType());
    }

    static void OpenGuild()
    {
        GuildManager.Instance.SetNoticeHadNew(false);
        GuildManager.Instance.DoOpenGuild();
    }

    static void Open(string window, params object?[] list) => PopWindowManager.Instance.OpenOrNotify(window, list);
}
