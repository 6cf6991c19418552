/*
 * Draws the card of one game mode and opens the mode on a click. The appearance comes from the
 * mode's row in challenge_type_proto unless its ModeEntrance overrides it, while the lock, the
 * badge, the remaining time and the action come from the ModeEntrance. initCell draws the whole
 * card. Afterwards the parts are refreshed separately: the time by a timer, the lock through
 * RefreshOnChange and the badge by ChallengeEntranceWnd.
 */
using static Shared.ExploreDefine;

namespace Client;

/// <summary>A mode in the list of challenges: its image, name, description, lock and remaining time.</summary>
public sealed partial class ChallengeEntranceCell : NewQorBaseCell<int>
{
    const float times = 0.1f, LineGap = 6;
    const int LargeFontSize = 24, OutlineAlpha = 40, TwoLines = 60;

    [Node("bg")] UISprite m_bg;
    [Node("bg/namebgsp")] Node m_namebgSp;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/timeLb")] UILabel m_timeLb;
    [Node("bg/startpos")] Node m_normaltimepos;
    [Node("bg/onlytimepos")] Node m_onlytimepos;
    [Node("bg/locknode")] Node m_lockform;
    [Node("bg/locknode/whenLb")] UILabel whenLb;
    [Node("bg/tips")] Node m_tipform;

    readonly IntervalTimer m_secondTimer = new();

    int m_challengetype => m_data;

    protected override void initCell()
    {
        // Tutorials find the node by this name.
        Node.Name = $"entrance_{m_challengetype}";
        FinishAppearing();
        InitUI();
    }

    /// <summary>
    /// The value grows by 0.1 with each position, so the card at index 3 gets 0.3. This staggers
    /// the cards as they fade in.
    /// </summary>
    public override void OnCellPosFinish(int showindex) => FadeIn(m_bg, showindex * times);

    public void UpdateTipShow() => m_tipform.Active = ExploreManager.Instance.GetChallengeEntranceTipShowByType(m_challengetype);

    public void UpdateLockState()
    {
        m_lockform.Active = GetIsLocked();
        if (m_lockform.Active) whenLb.Text = FunctionOpenManager.Instance.UnlockLevelText(Entrance.Function);
    }

    /// <summary>
    /// Function 0 means that the mode needs no unlocking, so FunctionOpenManager is not asked.
    /// </summary>
    public bool GetIsLocked() => Entrance.Function is not 0 and var function && !FunctionOpenManager.Instance.getFuncIsopen(function);

    /// <summary>
    /// Looked up again at each use, so a replaced registration takes effect at once. A mode without
    /// a registration gets an entrance that is never locked and does nothing when opened.
    /// </summary>
    ModeEntrance Entrance => ExploreManager.Instance.EntranceOf(m_challengetype);

    protected override void registEvent()
    {
        m_bg.Node.Add<QorDragScrollView>();
        m_bg.Node.OnClick(OnClickCell);
        RefreshOnChange(UpdateLockState);
    }

    protected override void OnUpdate()
    {
        if (m_secondTimer.Tick(World.Clock.Delta)) UpdateTime();
    }

    void InitUI()
    {
        if (challenge_type_proto.Instance.FindById(m_challengetype) is not { } row) return;
        // Look replaces the icon, name and description together. If it returns null, all three
        // come from the table row.
        var (icon, name, des) = Entrance.Look() ?? (row.icon, row.name, row.des);
        m_bg.SpriteName = icon;
        (m_nameLb.Text, m_desLb.Text) = (Text(name), Text(des));
        // Must run before the position is read below, because it moves the time label to the place
        // that suits the platform.
        UpdatePlatformShow();
        UpdateTime();
        // Modes of the NORMAL type show no time, which leaves its place free for the description.
        m_timeLb.Node.Active = row.type != (int)CHALLENGE_BIG_TYPE.NORMAL;
        var position = m_timeLb.Node.LocalPosition;
        m_desLb.Height = m_timeLb.Node.Active ? m_timeLb.Height : TwoLines;
        // With a time label, the description goes below it: for a label at Y = 0 with a height of
        // 24, it is placed at 0 - 24 - 6 = -30. Without one, it takes the label's own position and
        // the height of two lines.
        m_desLb.Node.LocalPosition = m_timeLb.Node.Active ? position with { Y = position.Y - m_timeLb.Height - LineGap, Z = 0 } : position;
        UpdateTipShow();
        UpdateLockState();
    }

    public void UpdateTime()
    {
        var (key, seconds) = Entrance.Time();
        // The text is cleared when no seconds are left, which is also the default of a mode that
        // supplies no time.
        m_timeLb.Text = seconds > 0 ? Text(key, ServerDataTimeManager.Instance.getOverDayInfoTime(seconds)) : "";
    }

    /// <summary>Hides the mode's name in the Marl edition, whose images already contain the name.</summary>
    public void UpdatePlatformShow()
    {
        var isPainted = PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Marl;
        m_desLb.Node.Active = m_namebgSp.Active = m_nameLb.Node.Active = !isPainted;
        m_timeLb.Node.LocalPosition = (isPainted ? m_onlytimepos : m_normaltimepos).LocalPosition;
        if (isPainted) (m_timeLb.FontSize, m_timeLb.OutlineColor) = (LargeFontSize, new Color(0, 0, 0, OutlineAlpha));
    }

    void OnClickCell()
    {
        // A locked mode only explains its unlock condition, whether or not it is available at the
        // moment.
        if (GetIsLocked())
        {
            FunctionOpenManager.Instance.FlyupOpenTip(Entrance.Function);
            return;
        }
        // Checks whether the mode is still available, since it may have ended a moment ago.
        if (ChallengeEntranceWnd.GetIsShowOpen(m_challengetype)) Entrance.Open();
        else Notify("CHALLENGE_IS_OVER_STR");
    }
}
