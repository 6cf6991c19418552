namespace Client;

/// <summary>
/// A cell for a group of heroes in the guest list. Its button depends on the group's state: not invited yet, invited, bought, or missed.
/// </summary>
[Template("Recruit/RecruitWnd", "RightNode/BtnNode/Cell0")]
public sealed partial class RecruitBtnCell : NewQorBaseCell<pre_recruit_button>
{
    const string ActiveButtonSprite = "anniu_2", InactiveButtonSprite = "anniu_1";

    [Node("timeLb")] UILabel m_timeLb;
    [Node("Btn")] UISprite m_clickSp;
    [Node("Btn/Label")] UILabel m_btnLb;

    int m_type;

    RecruitState State => (RecruitState)(m_data?.status ?? 0);

    /// <param name="type">The type of the guest list's page that contains this cell.</param>
    public void setBtuuontype(int type) => m_type = type;

    protected override void registEvent()
    {
        m_clickSp.Node.OnClick(ClickItem);
        Subscribe(Event.RECRUIT_BTNUPDATE, UpdateStateFunc);
        Subscribe(Event.RECRUIT_SUCCESS, (kind, index) =>
        {
            // Hidden cells ignore the event, since they still contain the groups of the previous page.
            if (Node.ActiveInHierarchy && IsMine(kind, index)) OpenBuyWnd(true);
        });
        EverySecond(() =>
        {
            if (State == RecruitState.Buy) ShowTime();
        });
    }

    protected override void initCell()
    {
        var isMissed = State == RecruitState.Random && RecruitManager.Instance.IsButtomActive();
        m_timeLb.Node.Active = State == RecruitState.Buy;
        if (State == RecruitState.Buy) ShowTime();
        (m_clickSp.SpriteName, var text) = State switch
        {
            RecruitState.Random when !isMissed => (ActiveButtonSprite, "RECRUIT_BTN_STR"),
            RecruitState.Buy => (ActiveButtonSprite, "FRAME_LOOK_STR"),
            RecruitState.Owner => (InactiveButtonSprite, "RECRUIT_OWNER_STR"),
            _ => (InactiveButtonSprite, IsEarly ? "RECRUIT_EARLY_STR" : "RECRUIT_LOST_STR"),
        };
        m_btnLb.Text = Text(text);
    }

    void ClickItem()
    {
        switch (State)
        {
            case RecruitState.Random when !RecruitManager.Instance.IsButtomActive():
                RecruitManager.Instance.send_pre_recruit_rand_c2s((byte)m_type, m_data.index);
                break;
            case RecruitState.Buy:
                OpenBuyWnd(false);
                break;
            case RecruitState.Owner:
                Notify("RECRUIT_TIPS_OWNER");
                break;
            case RecruitState.Random or RecruitState.Overdue:
                Notify(IsEarly ? "RECRUIT_TIPS_EARLY" : "RECRUIT_TIPS_HISTORY");
                break;
        }
    }

    /// <summary>
    /// Whether the player must wait for the next event to invite this group of heroes. Only valid between events, when getLeftTime returns the time
    /// until the next event.
    /// </summary>
    bool IsEarly => State == RecruitState.Random && RecruitManager.Instance.getLeftTime() > 0;

    bool IsMine(int type, int index) => type == m_type && index == m_data?.index;

    void UpdateStateFunc(byte type, pre_recruit_button button)
    {
        if (!IsMine(type, button.index)) return;
        m_data = button;
        initCell();
    }

    void OpenBuyWnd(bool first) => PopWindowManager.Instance.open(WndNameDefine.RECRUITREWARD_WND,
        [m_type, m_data.index, State == RecruitState.Overdue, m_data.hero_protoids.ToList(), (Func<string>)getLeftTime, first]);

    string getLeftTime() => m_data is null ? "" : ServerDataTimeManager.Instance.getDateTimeMinShowStr(RecruitManager.Instance.getBtnLeftTime(m_data));

    void ShowTime() => m_timeLb.Text = Text("RECRUIT_LEFTTIME_STR", getLeftTime());
}
