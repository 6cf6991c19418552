namespace Client;

// Shows the banners of achievements one after the other.
public sealed partial class TipsManager
{
    readonly TipSlot<AchieveTips> m_achieveTips = new("Tips/AchieveTips", ui => ui.popWndLayer);
    readonly List<int> m_achievelist = [];
    /// <summary>The time between two attempts to show a banner, in seconds.</summary>
    const float RetryInterval = 1;
    bool isPostponed;
    /// <summary>
    /// Whether the banner could have been shown at the last check. A postponed banner only appears after two such checks in a row, since other
    /// windows may open automatically when the player returns to the town.
    /// </summary>
    bool couldShowBanner;

    /// <summary>
    /// Whether the banner has to wait: the player is in a battle or sees its result, a scene is loading, or rewards or new heroes are being shown.
    /// </summary>
    internal static bool IsBannerBlocked => BattleManager.Instance.IsInbattleScene || LoadingManager.Instance.isInSceneLoading() || FlyTipsWord.MustWait
        || ItemManager.Instance.IsRewardPopupPending || AreDrawnHeroesShown;

    static bool AreDrawnHeroesShown =>
        PopWindowManager.Instance.isOpen(WndNameDefine.BAR_SINGLEDRAW_WND) || PopWindowManager.Instance.isOpen(WndNameDefine.BAR_FIVEDRAW_WND);

    /// <summary>
    /// Whether a popup is open whose title the banner would cover. Full-screen windows do not count, since they leave space for the banner.
    /// </summary>
    static bool IsPopupOpen => PopWindowManager.Instance is { IsSceneCovered: true } windows && !windows.ishaveFullWnd();

    /// <summary>
    /// Queues the banner of an achievement. Banners for recruiting only appear after the recruiting animation, which calls
    /// <see cref="OpenAchieveTips"/> when it ends.
    /// </summary>
    public void DirectOpenAchieveTip(int taskid, bool nowopen)
    {
        if (quest_proto.Instance.Find(taskid.ToString(CultureInfo.InvariantCulture)) is not { } quest)
        {
            LoggerHelper.Error($"there is no achievement {taskid}");
            return;
        }
        m_achievelist.Add(taskid);
        if (quest.achievetype is < 10 or > 19) OpenAchieveTips();
    }

    public void OpenAchieveTips() => OpenAchieveTips(hasWaited: isPostponed);

    void OpenAchieveTips(bool hasWaited)
    {
        if (m_achievelist.Count == 0) return;
        var isBad = IsBannerBlocked || hasWaited && IsPopupOpen;
        if (isBad || hasWaited && !couldShowBanner)
        {
            // Closes the previous banner, which may still be open.
            m_achieveTips.Close();
            couldShowBanner = !isBad;
            Postpone();
            return;
        }
        if (m_achieveTips.IsOpen) m_achieveTips.OpenOrUpdate(ShowNext);
        else m_achieveTips.Open(ShowNext);

        void ShowNext(AchieveTips panel)
        {
            var next = m_achievelist[0];
            m_achievelist.RemoveAt(0);
            panel.setData(next);
        }
    }

    /// <summary>Shows an achievement's banner again later, because something else has interrupted it.</summary>
    internal void PostponeAchieveTip(int taskid)
    {
        m_achievelist.Insert(0, taskid);
        m_achieveTips.Close();
        couldShowBanner = false;
        Postpone();
    }

    void Postpone()
    {
        if (isPostponed) return;
        isPostponed = true;
        GameStart.Instance.DelayCall(RetryInterval, () =>
        {
            isPostponed = false;
            OpenAchieveTips(hasWaited: true);
        });
    }

    public void DirectCloseAchieveTip()
    {
        if (m_achieveTips.IsOpen && m_achievelist.Count > 0) OpenAchieveTips();
        else m_achieveTips.Close();
    }
}
