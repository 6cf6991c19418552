using System.Globalization;

namespace Client;

// Achievements come one after the other, in one popup.
public sealed partial class TipsManager
{
    readonly TipSlot<AchieveTips> m_achieveTips = new("Tips/AchieveTips", ui => ui.popWndLayer);
    readonly List<int> m_achievelist = [];
    /// <summary>Seconds until it is tried again.</summary>
    const float Later = 1;
    bool isPostponed;
    /// <summary>The last try found nothing in the way. What opens at home by itself does so before the next one.</summary>
    bool hasSettled;

    /// <summary>A battle and its result have the screen for themselves, and so have the way home, what the player receives and who joins him.</summary>
    internal static bool IsBadMoment => BattleManager.Instance.IsInbattleScene || LoadingManager.Instance.isInSceneLoading() || FlyTipsWord.IsMiddleTaken
        || ItemManager.Instance.AreRewardsAhead || AreGuestsShown;

    static bool AreGuestsShown => PopWindowManager.Instance.isOpen(WndNameDefine.BAR_SINGLEDRAW_WND) || PopWindowManager.Instance.isOpen(WndNameDefine.BAR_FIVEDRAW_WND);

    /// <summary>What opens at home by itself would lose its title. A full window has room beside it.</summary>
    static bool IsAnythingOffered => PopWindowManager.Instance is { IsSceneCovered: true } windows && !windows.ishaveFullWnd();

    /// <summary>What draws bring is told when their show has ended: it calls <see cref="OpenAchieveTips"/>.</summary>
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
        var isBad = IsBadMoment || hasWaited && IsAnythingOffered;
        if (isBad || hasWaited && !hasSettled)
        {
            // The one before may still be there.
            m_achieveTips.Close();
            hasSettled = !isBad;
            Postpone();
            return;
        }
        if (m_achieveTips.IsOpen) m_achieveTips.Refill(ShowNext);
        else m_achieveTips.Open(ShowNext);

        void ShowNext(AchieveTips panel)
        {
            var next = m_achievelist[0];
            m_achievelist.RemoveAt(0);
            panel.setData(next);
        }
    }

    /// <summary>Something else has come while the banner was there: it has its time after that.</summary>
    internal void PutOffAchieveTip(int taskid)
    {
        m_achievelist.Insert(0, taskid);
        m_achieveTips.Close();
        hasSettled = false;
        Postpone();
    }

    void Postpone()
    {
        if (isPostponed) return;
        isPostponed = true;
        GameStart.Instance.DelayCall(Later, () =>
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
