using static Client.ExploreDefine;

namespace Client;

/// <summary>The way into a mode: a place with its name, what stands against it, and how long it is open.</summary>
public sealed partial class ChallengeEntranceCell : QorBaseCell
{
    const float times = 0.1f, LineGap = 6;
    const int LargeTime = 24, OutlineAlpha = 40;

    [Node("bg")] UISprite m_bg;
    [Node("bg/namebgsp")] Node m_namebgSp;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/timeLb")] UILabel m_timeLb;
    [Node("bg/startpos")] Node m_normaltimepos;
    [Node("bg/onlytimepos")] Node m_onlytimepos;
    [Node("bg/locknode")] Node m_lockform;
    [Node("bg/tips")] Node m_tipform;

    readonly Pulse m_second = new();
    int m_challengetype;

    public override object GetData() => m_challengetype;

    public override object GetDataId() => m_challengetype;

    public override void SetData(object data)
    {
        m_challengetype = (int)data;
        // Lessons point at it.
        Node.Name = $"entrance_{m_challengetype}";
        StandStill();
        InitUI();
    }

    /// <summary>The rows come in one after the other.</summary>
    public override void OnCellPosFinish(int showindex) => FadeIn(m_bg, showindex * times);

    public void UpdateTipShow() => m_tipform.Active = ExploreManager.Instance.GetChallengeEntranceTipShowByType(m_challengetype);

    public void UpdateLockState() => m_lockform.Active = GetIsLocked();

    public bool GetIsLocked() => Function is not 0 and var function && !FunctionOpenManager.Instance.getFuncIsopen(function);

    /// <summary>What has to be open for the mode; 0 for those that open by themselves.</summary>
    int Function => (CHALLENGE_TYPE)m_challengetype switch
    {
        CHALLENGE_TYPE.SALLY => FunctionOpenDefine.FUNC_SALLY,
        CHALLENGE_TYPE.ADVENTURE => FunctionOpenDefine.FUNC_ADVENTURE,
        CHALLENGE_TYPE.MIRROR => FunctionOpenDefine.FUNC_MIRROR,
        CHALLENGE_TYPE.GROUP => FunctionOpenDefine.FUNC_GROUP_CHALLENGE,
        CHALLENGE_TYPE.EXPEDITION => FunctionOpenDefine.FUNC_EXPEDITION,
        _ => 0,
    };

    /// <summary>The second tap of a hasty finger is meant for the button that has opened the window.</summary>
    const float Haste = 0.35f;

    double madeAt;

    protected override void onCreated()
    {
        base.onCreated();
        madeAt = World.Clock.Time;
        m_bg.Node.Add<QorDragScrollView>();
        m_bg.Node.OnClick(OnClickCell);
        FollowOwned(UpdateLockState);
    }

    protected override void OnUpdate()
    {
        if (m_second.Beats(World.Clock.Delta)) UpdateTime();
    }

    void InitUI()
    {
        if (challenge_type_proto.Instance.FindById(m_challengetype) is not { } row) return;
        var (icon, name, des) = Look(row);
        m_bg.SpriteName = icon;
        (m_nameLb.Text, m_desLb.Text) = (Text(name), Text(des));
        UpdatePlatformShow();
        UpdateTime();
        m_timeLb.Node.Active = row.type != (int)CHALLENGE_BIG_TYPE.NORMAL;
        var place = m_timeLb.Node.LocalPosition;
        m_desLb.Node.LocalPosition = m_timeLb.Node.Active ? place with { Y = place.Y - m_timeLb.Height - LineGap, Z = 0 } : place;
        UpdateTipShow();
        UpdateLockState();
    }

    /// <summary>What comes and goes may look different each time.</summary>
    (string Icon, string Name, string Text) Look(challenge_type_protoItem row) => (CHALLENGE_TYPE)m_challengetype switch
    {
        CHALLENGE_TYPE.FLEXIBLE when activity_proto.Instance.FindById(FlexibleManager.Instance.GetActId()) is { } act => (act.icon, act.name_key, act.des_key),
        CHALLENGE_TYPE.LIMIT when LimitAdventureManager.Instance.GetIsInActivity() && limit_explore_proto.Instance.FindById(LimitAdventureManager.Instance.GetEntranceId()) is { } entrance =>
            (entrance.icon, entrance.name, entrance.des),
        _ => (row.icon, row.name, row.des),
    };

    public void UpdateTime() => m_timeLb.Text = (CHALLENGE_TYPE)m_challengetype switch
    {
        CHALLENGE_TYPE.LIMIT => Time("CHALLENGE_LOOP_CLOSE_LEFT_TIME", LimitAdventureManager.Instance.GetActLeftTime()),
        CHALLENGE_TYPE.FLEXIBLE => Time("CHALLENGE_LOOP_CLOSE_LEFT_TIME", FlexibleManager.Instance.GetActLeftTime()),
        CHALLENGE_TYPE.GROUP when GroupChallengeManager.Instance.GetIsInActivity() => Time("CHALLENGE_LOOP_CLOSE_LEFT_TIME", GroupChallengeManager.Instance.GetActivityLeftTime()),
        CHALLENGE_TYPE.GROUP => Time("CHALLENGE_LOOP_OPEN_LEFT_TIME", GroupChallengeManager.Instance.GetActivieyOpenLeftTime()),
        _ => "",
    };

    /// <summary>Of what has no end yet, nothing is said.</summary>
    static string Time(string key, int seconds) => seconds > 0 ? Text(key, ServerDataTimeManager.Instance.getOverDayInfoTime(seconds)) : "";

    /// <summary>One publisher's pictures have their names painted on.</summary>
    public void UpdatePlatformShow()
    {
        var isPainted = PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Marl;
        m_desLb.Node.Active = m_namebgSp.Active = m_nameLb.Node.Active = !isPainted;
        m_timeLb.Node.LocalPosition = (isPainted ? m_onlytimepos : m_normaltimepos).LocalPosition;
        if (isPainted) (m_timeLb.FontSize, m_timeLb.OutlineColor) = (LargeTime, new Color(0, 0, 0, OutlineAlpha));
    }

    void OnClickCell()
    {
        if (World.Clock.Time - madeAt < Haste) return;
        if (GetIsLocked())
        {
            FunctionOpenManager.Instance.FlyupOpenTip(Function);
            return;
        }
        // It may have ended a moment ago.
        if (!ChallengeEntranceWnd.GetIsShowOpen(m_challengetype))
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("CHALLENGE_IS_OVER_STR");
            return;
        }
        switch ((CHALLENGE_TYPE)m_challengetype)
        {
            case CHALLENGE_TYPE.SALLY: PopWindowManager.Instance.OpenOrTell(WndNameDefine.SALLY_WND); break;
            case CHALLENGE_TYPE.ADVENTURE: ExploreManager.Instance.OnGotoChallenge(m_challengetype, 0); break;
            case CHALLENGE_TYPE.MIRROR: MirrorManager.Instance.OpenMirrorListWnd(); break;
            case CHALLENGE_TYPE.GROUP: GroupChallengeManager.Instance.OnGoEnterGroupChallenge(false, 0); break;
            case CHALLENGE_TYPE.EXPEDITION: ExpeditionManager.Instance.OnGoEnterExpedition(false, 0); break;
            case CHALLENGE_TYPE.FLEXIBLE: PopWindowManager.Instance.OpenOrTell(WndNameDefine.FLEXIBLE_ENTERSECTION_WND); break;
            case CHALLENGE_TYPE.LIMIT: PopWindowManager.Instance.OpenOrTell(WndNameDefine.LIMIT_ADVENTURE_WND); break;
        }
    }
}
