namespace Client;

// The panels on the main screen. Each one updates itself.
public sealed partial class MainUIWnd
{
    [Node("shownode/selfnode/TopLeft/topleftpos/guidenode")] Node guidenode;
    [Node("shownode/selfnode/TopLeft/topleftpos/ActiveChargeCon")] Node chargeNode;
    [Node("shownode/selfnode/TopLeft/topleftpos/zombietide")] Node zombietide;
    [Node("shownode/selfnode/TopRight/toprightpos")] Node topright;
    [Node("shownode/selfnode/TopRight/toprightpos/resnode")] Node resnode;
    [Node("shownode/selfnode/TopRight/toprightpos/activityContainer")] Node activityContainer;
    [Node("shownode/selfnode/TopRight/toprightpos/ActiveBtnGo")] Node activityBtn;
    [Node("shownode/selfnode/MiddleRight/middlerightpos")] Node shortcuts;
    [Node("shownode/selfnode/TopMiddle/talkpos")] Node talkpos;
    [Node("shownode/selfnode/BottomLeft/bottomleftpos/notice")] Node notice;
    [Node("shownode/selfnode/BottomLeft/bottomleftpos/MiniChat")] Node miniChat;

    static readonly Vector3 m_activityItemSize = new(102, 102, 0);

    ActiveListUI activities = null!;
    MainUIMascot mascot = null!;

    public UIWidget? GetTopActivityUI(int type) => activities.GetTopActivityUI(type);

    /// <summary>Lines up the visible activity buttons, starting from the right.</summary>
    [ForScripts] public void UpdateTopRightActivityBtnPos()
    {
        var place = 0;
        foreach (var button in activityContainer.Children.Where(static button => button.Active))
            button.LocalPosition = new Vector3(-m_activityItemSize.X * place++, 0, 0);
    }

    void AttachPanels()
    {
        guidenode.Add<MainUIGuideUI>().InitUI();
        chargeNode.Add<ActiveChargeCon>().setData([]);
        resnode.Add<MainUIResUI>().InitUI();
        activities = topright.Add<ActiveListUI>();
        activities.setData([activityBtn]);
        activityBtn.Active = false;
        notice.Add<MainUINoticeUI>().InitUI();
        shortcuts.Add<MainUIMiddleRightUI>().InitUI();
        mascot = talkpos.Add<MainUIMascot>();
        mascot.InitUI();
        var chat = miniChat.Add<ChatMiniPanel>();
        (chat.MaxShowNum, chat.p_omit) = (1, true);
        chat.init(ChatChannelType.WORLD);
    }

    void ShowPanels()
    {
        mascot.Show();
        FollowOwned(ShowGauge, Event.ZOMBIETIDE_DANGER_UPDATE);
    }

    /// <summary>Shows the gauge, but only while an attack is near.</summary>
    void ShowGauge()
    {
        zombietide.Active = ZombieTideManager.Instance.GetCurDanger() is not null;
        if (zombietide.Active) zombietide.GetOrAdd<MainUIZombieUI>().InitUI();
    }
}
