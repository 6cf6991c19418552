namespace Client;

/// <summary>The mascot on the main screen. A click raises the hero's trust. A long press lets the player choose another hero.</summary>
[Template("MainUI/MainTalk")]
public sealed partial class MainUIMascot : WoxComponent
{
    const int LineCount = 16;
    const string NoHeroIcon = "bead_AccountPlus_petrol";

    [Node("face/faceBtn")] UISprite face;

    /// <summary>Explains what the empty area is for. Shown while the player has no mascot.</summary>
    [Node("face/nobodyLb")] Node nobody;
    [Node] Node favnode;
    [Node("favnode/favBtn")] Node heart;

    MainUITalkUI talk = null!;
    int lineIndex = GameUtils.getRandom(LineCount - 1);
    /// <summary>The greeting waits until nothing covers the main screen.</summary>
    bool isGreetingDue;

    static BaseData? Hero => BoardGirlManager.Instance.getBoardGirlData();

    public void InitUI()
    {
        talk = Node.Add<MainUITalkUI>();
        talk.InitUI();
        heart.OnClick(static () => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.FAVOR_WND, Hero));
        face.Node.OnClick(OnTap);
        face.Node.Add<QorLongPressEvent>().p_pressAction = static _ => BoardGirlManager.Instance.Choose();
        Subscribe(Event.BOARD_GIRL_UPDATE, () =>
        {
            Show();
            Greet();
        });
        Subscribe(Event.BOARD_GIRL_FAVOR, gained => Say(Text("MASCOT_PLEASED_STR", gained)));
    }

    /// <summary>
    /// Shows the mascot. If the player has none, shows an explanation instead, but only once tasks are unlocked, since new players have enough to
    /// look at.
    /// </summary>
    public void Show()
    {
        Node.Active = Hero is not null || FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK);
        (favnode.Active, nobody.Active) = (Hero is not null, Hero is null);
        face.SpriteName = Hero is { } hero ? HeroUtil.Row(hero)?.headicon ?? NoHeroIcon : NoHeroIcon;
    }

    protected override void OnUpdate()
    {
        if (!isGreetingDue || !HomeNewsManager.IsPlayerFree || HomeNewsManager.Instance.IsAnnouncementDue) return;
        isGreetingDue = false;
        if (Hero is not null) Say(Text($"MASCOT_LINE_{lineIndex++ % LineCount + 1}_STR"));
    }

    /// <summary>Requests the next greeting. It appears as soon as nothing covers the main screen.</summary>
    public void Greet() => isGreetingDue = true;

    void Say(string words) => talk.showTalk(words, null);

    void OnTap()
    {
        if (Hero is null) BoardGirlManager.Instance.Choose();
        else BoardGirlManager.Instance.send_board_girl_touch_c2s();
    }
}

/// <summary>A speech bubble that slides in from above and disappears after a while.</summary>
[Template("MainUI/MainTalk")]
public sealed partial class MainUITalkUI : WoxComponent
{
    // The seconds by which the animation advances per frame, however long the frame takes.
    const float TimeStep = (float)Clock.SecondsPerFrame;
    const float m_playtalkstaytime = 2.5f, m_playintime = 0.2f, m_startposY = 170;

    [Node("favnode/favBtn")] Node favBtn;
    [Node("talkpanel")] Node talkpanel;
    [Node("talkpanel/talknode")] Node talknode;
    [Node("talkpanel/talknode/talkbgsp/talkLb")] UILabel talkLb;

    bool m_isinit;
    bool m_isplaytalking;
    float m_playtalktime;
    Action? m_endcallfunc;

    public void InitUI()
    {
        if (m_isinit) return;
        m_isinit = true;
        favBtn.OnClick(static () => FlyWordManager.Instance.showNotOpen());
    }

    /// <param name="endcall">Called once, when the text disappears or is replaced.</param>
    public void showTalk(string talkstr, Action? endcall)
    {
        var replaced = m_isplaytalking ? m_endcallfunc : null;
        m_endcallfunc = null;
        replaced?.Invoke();
        m_isplaytalking = true;
        m_playtalktime = 0;
        m_endcallfunc = endcall;
        talkpanel.Active = true;
        talkLb.Text = talkstr;
        SetHeight(m_startposY);
    }

    protected override void OnUpdate()
    {
        if (!m_isplaytalking) return;
        m_playtalktime += TimeStep;
        if (m_playtalktime > m_playtalkstaytime + m_playintime)
        {
            End();
            return;
        }
        SetHeight(EaseFuntion.QuadEaseOut(m_playtalktime, m_startposY, -m_startposY, m_playintime));
    }

    void SetHeight(float height) => talknode.LocalPosition = new Vector3(talknode.LocalPosition.X, height, 0);

    void End()
    {
        m_isplaytalking = false;
        talkpanel.Active = false;
        CallOnce(ref m_endcallfunc);
    }
}
