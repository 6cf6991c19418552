namespace Client;

/// <summary>
/// Asks for confirmation before heroes are healed immediately. Shows the total treatment time, the time that the player can skip free of charge, and
/// the price of the rest.
/// </summary>
public sealed partial class QuickCureWnd : BaseWnd
{
    const int Hour = 3600, Midnight = 24;
    const string FreeSecondsPerHourKey = CommonValueDefine.COMMON_FREECURETIME, FreeSecondsAtMidnightKey = CommonValueDefine.COMMON_FREECUREDAY;

    [Argument] List<BaseData> herolist = [];
    [Argument] Action? treatAction;
    [Node("GoldPosition")] Node m_goldPosition;
    [Node("FreeNode/freevalLb")] PriceLabel m_freevalLb;
    [Node("AllTime/alltimevalLb")] UILabel m_alltimevalLb;
    [Node("TipsLb")] UILabel m_tipsLb;
    [Node("BuyBtn")] Node m_buyBtn;
    [Node("BuyBtn/freeLb")] Node m_freeLb;
    [Node("BuyBtn/costnode")] Node m_costnode;
    [Node("BuyBtn/costnode/costLb")] PriceLabel m_costLb;

    int m_roomid, m_price, need;
    bool m_freetime;

    static TreatManager Infirmary => TreatManager.Instance;

    public override void SetFrame(Template frame) => AddFrame(frame, "QUICK_USE_STR");

    public override void completedOpen()
    {
        base.completedOpen();
        CloseWhenDone();
    }

    protected override void OnArguments() => m_roomid = Infirmary.getTreatRoomId();

    protected override void init() => m_goldPosition.GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.GOLD, true, false, false);

    protected override void registEvent()
    {
        m_buyBtn.OnClick(onClickBtn);
        Subscribe(Event.UPDATE_FREETIME, Refresh);
        EverySecond(Refresh);
    }

    protected override void initWnd()
    {
        UpdateTreatTime();
        UpdateFreeTips();
    }

    /// <summary>Updates the price every second, since treatments continue and the player may buy gold while the window is open.</summary>
    public override void Refresh()
    {
        UpdateTreatTime();
        UpdateFreeTips();
        CloseWhenDone();
    }

    void UpdateTreatTime()
    {
        var free = Infirmary.getFreeTime();
        need = Infirmary.getAllNeedCureTime(m_roomid, herolist);
        m_alltimevalLb.Text = TimeText(need);
        m_freevalLb.Show(() => free, need, TimeText(free));
        m_freetime = need <= free;
        m_price = Infirmary.PriceOf(need);
        m_costnode.Active = !m_freetime;
        m_freeLb.Active = m_freetime;
        m_costLb.Show(ResourceTypeDefine.GOLD, m_price);
    }

    void CloseWhenDone()
    {
        if (need < 1) Hide();
    }

    /// <summary>
    /// Shows when the player gets more free treatment time, and how much. The player gets some every hour, and more at midnight. If the treatment is
    /// free, a line above says so.
    /// </summary>
    void UpdateFreeTips()
    {
        var servers = ServerDataTimeManager.Instance;
        var sinceHour = servers.getCurrentSecond();
        if (sinceHour == 0) return;
        var grant = CommonValueOf(FreeSecondsPerHourKey) + (servers.getLeftTimeToFixTime(Midnight) < Hour ? CommonValueOf(FreeSecondsAtMidnightKey) : 0);
        var tip = Text("TREAT_FREETIPS_STR", TimeText(Hour - sinceHour), TimeText(grant));
        m_tipsLb.Text = m_freetime ? $"{HtmlUtils.getUIColorText(Text("TREAT_FREE_NOW_STR", TimeText(Infirmary.getFreeTime() - need)), ColorDefine.NEW_YELLOW_HTML)}\n{tip}" : tip;
    }

    static string TimeText(int seconds) => ServerDataTimeManager.Instance.getDateTimeStr(seconds);

    static int CommonValueOf(string row) => common_data_proto.Instance.Find(row)?.value.ElementAtOrDefault(0) ?? 0;

    void onClickBtn()
    {
        var cure = treatAction;
        DialogManager.Instance.AskBeforePaying(m_price, () => cure?.Invoke(), Text("QUICKCURE_TIPS_STR", m_price));
        CloseWnd(false);
    }
}
