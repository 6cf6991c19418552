namespace Client;

/// <summary>The current gift offers on the main screen, with the time left for each.</summary>
[Template("MainUI/MainUI", "shownode/selfnode/TopLeft/topleftpos/ActiveChargeCon")]
public sealed partial class ActiveChargeCon : BaseWnd
{
    const int FirstCellX = 60, CellStep = 80, CellY = -40, ListWidthPerGift = 85, ListHeight = 200;

    [Node("cellGo")] Node m_cellGo;
    [Node("Node")] QorGridList m_grid;

    readonly List<ActiveChargeCell> AllClickBtns = [];

    protected override void init()
    {
        m_cellGo.Active = false;
        m_grid.init();
    }

    protected override void registEvent() => Subscribe(Event.ACHIEVECHARGE_UPDATE, UpdateUI);

    protected override void initWnd() => UpdateUI();

    protected override void onEnabled() => ActiveChargeManager.Instance.AddOpenChargeTips();

    void UpdateUI()
    {
        var gifts = ActiveChargeManager.Instance.getAllCharge();
        while (AllClickBtns.Count < gifts.Count) AllClickBtns.Add(MakeButton(AllClickBtns.Count));
        foreach (var (i, button) in AllClickBtns.Index())
        {
            button.Node.Active = i < gifts.Count;
            if (i < gifts.Count) button.setData(gifts[i]);
        }
        m_grid.setContainerSize(ListWidthPerGift * gifts.Count, ListHeight);
        Node.Active = gifts.Count > 0;
    }

    ActiveChargeCell MakeButton(int index)
    {
        var button = m_cellGo.Clone(m_grid.Node);
        button.LocalPosition = new(FirstCellX + CellStep * index, CellY, 0);
        return button.Add<ActiveChargeCell>();
    }
}

/// <summary>A button on the main screen that opens a gift offer.</summary>
[Template("MainUI/GiftCell")]
public sealed partial class ActiveChargeCell : WoxComponent
{
    [Node("iconsp")] UISprite m_iconsp;
    [Node("TimeLabel")] UILabel m_timeLb;
    [Node] Node tips;

    ActiveChargeVo? m_data;

    protected override void onCreated()
    {
        tips.Active = false;
        Node.GetOrAdd<QorDragScrollView>();
        Node.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.ACTIVECHARGE_WND, [m_data]));
        EverySecond(ShowTime);
    }

    public void setData(ActiveChargeVo gift)
    {
        m_data = gift;
        m_iconsp.SpriteName = gift.Row?.btnicon ?? "";
        ShowTime();
    }

    void ShowTime() => m_timeLb.Text = ServerDataTimeManager.Instance.GetDateTimeHourShowStr(m_data?.getlefttime() ?? 0);
}
