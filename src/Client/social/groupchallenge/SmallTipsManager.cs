namespace Client;

/// <summary>
/// Shows small notices in the corner of the screen, one at a time and the newest first. All notices wait during tutorials, battles and loading
/// screens.
/// </summary>
public sealed class SmallTipsManager : BaseManager<SmallTipsManager>
{
    public enum SmallTipsType { INVITE = 1, GROUP_START_TIP = 2 }

    readonly List<SmallTipsData> m_tipsdatas = [];
    readonly ReleasableTemplate template = new("SmallTips/SmallTips");
    SmallTipUI? m_smallTip;

    public SmallTipsManager()
    {
        Subscriptions.Add(Event.GROUP_INVITED_ADD, role =>
        {
            if (Groups.GetInviteData(role) is { } invite) DoOpenInviteTip(invite);
        });
        Subscriptions.Add(Event.GROUP_INVITED_UPDATE, role =>
        {
            if (Groups.GetInviteData(role) is { } invite) DoUpdateInviteTip(invite);
        });
        Subscriptions.Add(Event.GROUP_INVITED_DELETE, role => RemoveWhere(notice => notice.Inviter == role));
        Subscriptions.Add(Event.GROUP_INVITED_DELETE_ALL, () => RemoveWhere(static notice => notice.Type == SmallTipsType.INVITE));
    }

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    /// <summary>
    /// Shows the notices for invitations that the player already had at login. Called when the player enters the town for the first time in a
    /// session.
    /// </summary>
    public void ShowSmallTipsOnFirstJoinGame()
    {
        foreach (var invite in Groups.GetInviteList().Where(static invite => invite.GetIsNeedShowWindowTag()).ToArray()) DoOpenInviteTip(invite);
    }

    /// <summary>Closes the visible notice until the new scene is open.</summary>
    public void OnChangeSceneStart()
    {
        if (m_smallTip?.GetData() is { } shown) m_tipsdatas.Add(shown);
        DirectCloseSmallTips(ischangescene: true);
    }

    /// <summary>Shows the newest notice that was held back during the change of scene.</summary>
    public void OnChangeSceneFin()
    {
        if (m_smallTip is null && TakeNext() is { } notice) DirectOpenSmallTips(notice, isfromclose: false);
    }

    public void DoOpenStartGroupTip() => DirectOpenSmallTips(new SmallTipsData(SmallTipsType.GROUP_START_TIP, null), isfromclose: false);
    public void DoOpenInviteTip(GCInviteVo invite) => DirectOpenSmallTips(new SmallTipsData(SmallTipsType.INVITE, invite), isfromclose: false);

    public void DoUpdateInviteTip(GCInviteVo invite)
    {
        if (!invite.GetIsNeedShowWindowTag()) return;
        if (m_tipsdatas.Find(notice => notice.Inviter == invite.p_role.roleid) is { } waiting) m_tipsdatas.Remove(waiting);
        DoOpenInviteTip(invite);
    }

    /// <summary>Whether notices can be shown. They are held back during tutorials, battles and loading screens.</summary>
    public bool GetIsNeedShowTip() =>
        !GuideManager.Instance.IsTeaching && !BattleManager.Instance.IsInbattleScene && !LoadingManager.Instance.isInSceneLoading();

    /// <param name="isfromclose">Whether the previous notice has been closed. If not, it is shown again after the new notice.</param>
    public void DirectOpenSmallTips(SmallTipsData data, bool isfromclose)
    {
        m_tipsdatas.Add(data);
        if (!GetIsNeedShowTip()) return;
        if (!template.IsReady)
        {
            template.Load(OnChangeSceneFin);
            return;
        }
        if (m_smallTip is { } shown && !isfromclose && shown.GetData() is { } before && (before.Inviter == 0 || before.Inviter != data.Inviter))
            m_tipsdatas.Insert(m_tipsdatas.Count - 1, before);
        m_smallTip ??= template.Create(UIManager.Instance.tipsLayer).Add<SmallTipUI>();
        m_smallTip.SetData(TakeNext()!);
    }

    /// <summary>Closes the visible notice. Shows the next one, unless the scene is changing or the player must not be disturbed.</summary>
    public void DirectCloseSmallTips(bool ischangescene)
    {
        m_tipsdatas.RemoveAll(static notice => notice.GetIsOverTime());
        if (!ischangescene && GetIsNeedShowTip() && template.IsReady && TakeNext() is { } next)
        {
            DirectOpenSmallTips(next, isfromclose: true);
            return;
        }
        if (m_smallTip.Exists()) m_smallTip.Node.Destroy();
        m_smallTip = null;
        template.Release();
    }

    /// <summary>Removes notices that are no longer valid, even the visible one.</summary>
    void RemoveWhere(Predicate<SmallTipsData> isGone)
    {
        m_tipsdatas.RemoveAll(isGone);
        if (m_smallTip?.GetData() is { } shown && isGone(shown)) DirectCloseSmallTips(ischangescene: false);
    }

    /// <summary>
    /// Takes the newest notice. The notice that the player's own group is starting comes before all invitations, since it is only valid for seconds.
    /// </summary>
    SmallTipsData? TakeNext()
    {
        var next = m_tipsdatas.FindLast(static notice => notice.Type == SmallTipsType.GROUP_START_TIP) ?? m_tipsdatas.LastOrDefault();
        if (next is not null) m_tipsdatas.Remove(next);
        return next;
    }
}

/// <param name="invite">The invitation. Null if the notice announces the start of the player's own group.</param>
public sealed class SmallTipsData(SmallTipsManager.SmallTipsType type, GCInviteVo? invite)
{
    /// <summary>The number of seconds after which an invitation disappears. It is still in Undertown's list.</summary>
    const double MaxVisibleTime = 20;

    public SmallTipsManager.SmallTipsType Type => type;
    public int p_type => (int)type;
    public GCInviteVo? p_data => invite;

    /// <summary>The ID of the inviting player. 0 if the notice is not an invitation.</summary>
    public long Inviter => invite?.p_role.roleid ?? 0;

    public int GetLeftTime() => invite is not null ? invite.GetLeftTime()
        : GroupChallengeManager.Instance.GetGroupChallengeStage() == (int)GroupChallengeDefine.Stage.LOADING ? GroupChallengeManager.Instance.GetStageLeftTime() : 0;

    /// <summary>For how many seconds the player has seen the notice.</summary>
    public double VisibleTime { get; set; }

    public bool GetIsOverTime() => GetLeftTime() == 0 || (invite is not null && VisibleTime >= MaxVisibleTime);
}
