namespace Client;

[Template("Charge/ActiveChargeWnd")]
public sealed partial class ActiveChargeWnd : BaseWnd
{
    const int FirstCellX = 75, CellStep = 140, CellY = -72, ListHeight = 200, OwnedMarkY = -146;

    [Argument] ActiveChargeVo m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_cellGo;
    [Node("TitleLb")] UILabel m_titleLb;
    [Node("RoleText")] UITexture loadtext;
    [Node("TimeNode/desLb")] UILabel m_timeLb;
    [Node("DesType1Node")] Node m_des1Node;
    [Node("DesType1Node/{des1Lb,des2Lb,des3Lb}")] UILabel[] m_des1Lbs;
    [Node("DesType2Node")] Node m_des2Node;
    [Node("DesType2Node/des1Lb")] UILabel m_des2Lb1;
    [Node("RewardList/BuyBtn")] Node m_SubmitBtn;
    [Node("RewardList/BuyBtn/GoldBut")] Node m_GoldBtn;
    [Node("RewardList/BuyBtn/GoldBut/valueLb")] PriceLabel m_goldLb;
    [Node("RewardList/BuyBtn/MoneyBtn")] Node m_MoneyBtn;
    [Node("RewardList/BuyBtn/MoneyBtn/Label")] UILabel m_moneyLb;
    [Node("PreviewBtn")] Node m_previewBtn;
    [Node("RewardList/Reward/Node/content")] QorGridList m_contentgrid;
    [Node("RewardList/Reward/ownLb")] Node m_ownLb;

    readonly List<Node> rewards = [];
    readonly List<(UILabel Label, int Proto)> ownedLabels = [];

    protected override void init() => m_contentgrid.init();

    protected override void registEvent()
    {
        m_SubmitBtn.OnClick(ClickCharge);
        m_previewBtn.OnClick(MallManager.Instance.showLegal1);
        RefreshOnChange(ShowOwnedCounts);
        EverySecond(ShowTime);
    }

    /// <summary>Updates all parts of the window, since it may have shown a different gift offer before.</summary>
    protected override void initWnd()
    {
        if (m_data.Row is not { } row) return;
        m_titleLb.Text = Text(row.title);
        ShowDescription(row.deslist);
        loadtext.Node.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getCodeLoadMat(row.icon), null);
        ShowPrice();
        ShowRewards(row);
        m_previewBtn.Active = PlatformManager.Instance.CurPlatform.ChannelType == PlatformChannelType.Brindle;
        ShowTime();
    }

    void ShowDescription(List<string> lines)
    {
        (m_des1Node.Active, m_des2Node.Active) = (lines.Count == m_des1Lbs.Length, lines.Count == 1);
        if (m_des2Node.Active) m_des2Lb1.Text = Text(lines[0]);
        if (m_des1Node.Active) foreach (var (i, label) in m_des1Lbs.Index()) label.Text = Text(lines[i]);
    }

    void ShowPrice()
    {
        var product = ChargeManager.Instance.getChargeProto(m_data.p_chargeid);
        var gold = product?.marlusegoldnum ?? 0;
        (m_GoldBtn.Active, m_MoneyBtn.Active) = (gold > 0, gold < 1);
        m_goldLb.ShowProduct(gold);
        m_moneyLb.Text = ChargeManager.Instance.getDefaultPrice(product);
    }

    void ShowRewards(trigger_gift_protoItem row)
    {
        rewards.ForEach(static old => old.Destroy());
        rewards.Clear();
        ownedLabels.Clear();
        foreach (var (i, item) in row.rewards.Zip(row.rewards_count, ItemRow.Item).Index())
        {
            var cell = m_cellGo.Create(m_contentgrid.Node);
            cell.LocalPosition = new(FirstCellX + CellStep * i, CellY, 0);
            cell.Add<BaseItemCell>().SetData(item);
            cell.Add<QorDragScrollView>();
            var label = m_ownLb.Clone(m_contentgrid.Node);
            (label.Active, label.LocalPosition) = (true, new(FirstCellX + CellStep * i, OwnedMarkY, 0));
            ownedLabels.Add((label.Get<UILabel>()!, item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
            rewards.AddRange([cell, label]);
        }
        m_contentgrid.setContainerSize(CellStep * row.rewards.Count, ListHeight);
        ShowOwnedCounts();
    }

    void ShowOwnedCounts()
    {
        foreach (var (label, proto) in ownedLabels) label.Text = Text("SNACK_OWNED_STR", ItemUtil.getItemNum(proto));
    }

    void ShowTime() => m_timeLb.Text = Text("ACTIVE_LEVELTIME_STR", ServerDataTimeManager.Instance.getDateTimeStr(m_data.getlefttime()));

    void ClickCharge()
    {
        var id = m_data.p_chargeid;
        if (m_data.getlefttime() > 0)
        {
            ChargeManager.Instance.ConfirmAndCharge(id, m_titleLb.Text, 1, _ => ActiveChargeManager.Instance.send_trigger_gift_buy_c2s(id));
            return;
        }
        // Closes the window first, because notices are not shown while it is open.
        CloseWnd(true);
        Notify("MALL_ISTIMEOUT_STR");
    }
}
