namespace Client;

/// <summary>Sells a resource for gold: stamina a few times a day, all other resources in fixed amounts.</summary>
[Template("MainUI/BuyResonWnd")]
public sealed partial class BuyResourceWnd : BaseWnd
{
    const string RestoreCellPath = "BuyPhysical/Cell0/", PurchaseCellPath = "BuyPhysical/Cell1/", GiftCellPath = "BuyPhysical/Cell2";
    const int SecondsInHour = 3600, LowerY = -75;

    [Argument] int resonType;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemCell;
    [Node("BuyPhysical")] Node m_physicialNode;
    [Node("BuyNormal")] Node m_resonNode;
    [Node("BuyNormal/emptyLb")] UILabel m_emptyLb;
    [Node("BuyNormal/Content/Node")] QorGridList m_grid;
    [Node(RestoreCellPath + "titleLb")] UILabel m_timetitleLb;
    [Node(RestoreCellPath + "desLb")] UILabel m_timesdesLb;
    [Node(PurchaseCellPath + "titleLb")] UILabel m_timeLb;
    [Node(PurchaseCellPath + "ItemNode/bg")] UISprite m_iconBgSp;
    [Node(PurchaseCellPath + "ItemNode/icon")] UISprite m_iconSp;
    [Node(PurchaseCellPath + "ItemNode/countLb")] UILabel m_countLb;
    [Node(PurchaseCellPath + "BuyBtn")] UISprite m_buyBtn;
    [Node(PurchaseCellPath + "BuyBtn/costnode")] Node m_btnMoneyGo;
    [Node(PurchaseCellPath + "BuyBtn/costnode/costLb")] PriceLabel m_goldpriceLb;
    [Node(GiftCellPath)] Node m_rewardNode;
    [Node(GiftCellPath + "/GotoBtn")] Node m_rewardBtn;
    [Node("ResPointNode")] Node m_middlegoldGo;

    UILabel m_middleTitleLb = null!;

    public override void SetFrame(Template frame) => m_middleTitleLb = AddNamedFrame(frame, "").Child("shownode/titlenode/titleLb").Get<UILabel>()!;

    protected override void init() => m_middlegoldGo.GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.GOLD, true, false, false);

    protected override void onInitLoadCompleted() => m_grid.InitWith<BuyResourceCell>(cell => cell.SetItemCell(m_itemCell));

    protected override void registEvent()
    {
        m_buyBtn.Node.OnClick(() => BuyResonManager.Instance.BuyNext(resonType));
        m_rewardBtn.OnClick(ClickReward);
    }

    protected override void initWnd()
    {
        m_middleTitleLb.Text = Text("BUY_ADDRESON_STR", ItemUtil.getItemName(resonType));
        var isStamina = resonType == ResourceTypeDefine.PHYSICAL;
        (m_physicialNode.Active, m_resonNode.Active) = (isStamina, !isStamina);
        if (isStamina) RefreshOnChange(UpdatephySical, Event.PHYSICAL_BOUGHT_TIMES, Event.MOVEPOINT_BOUGHT_TIMES);
        else UpdateNormal();
    }

    void UpdateNormal()
    {
        var rows = BuyResonManager.Instance.getCellByType(resonType);
        m_emptyLb.Node.Active = rows.Length == 0;
        m_grid.SetData(rows);
    }

    void UpdatephySical()
    {
        if (resonType != ResourceTypeDefine.PHYSICAL) return;
        var rate = BuildingManager.Instance.GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.FUEL_OUTPUT);
        m_timetitleLb.Text = Text("PHYCSICAL_ADDNUM_STR", rate);
        m_timesdesLb.Text = TimeUntilFull(rate);
        ItemUtil.setItemBgSp(m_iconBgSp, resonType);
        m_iconSp.SpriteName = ItemUtil.getIconPath(resonType);
        m_timeLb.Text = Text("BUY_PHYSICALTIMES_STR") + BuyResonManager.Instance.getBuyphySicalTimes(resonType).ToString(CultureInfo.InvariantCulture);
        var next = BuyResonManager.Instance.NextPurchaseOf(resonType);
        m_btnMoneyGo.Active = next is not null;
        m_buyBtn.SpriteName = next is null ? "anniu_1" : "anniu_2";
        if (next is var (price, amount))
        {
            m_goldpriceLb.Show(ResourceTypeDefine.GOLD, price);
            m_countLb.Text = NumberTexts.Of(amount);
        }
        m_rewardNode.Active = BuyResonManager.AreMealsServed();
        m_physicialNode.LocalPosition = new(0, m_rewardNode.Active ? 0 : LowerY, 0);
    }

    /// <summary>Returns a text with the time until stamina is full. Empty if stamina is not restored over time.</summary>
    /// <param name="rate">The stamina that is restored per hour.</param>
    static string TimeUntilFull(int rate)
    {
        var missing = ItemUtil.GetResMaxLimit(ResourceTypeDefine.PHYSICAL) - MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PHYSICAL);
        if (missing <= 0) return Text("MAXPHYSICALTIMEDES_STR");
        return rate <= 0 ? "" : Text("PLYSICALMAXTIME_STR", ServerDataTimeManager.Instance.getDateTimeStr((int)Math.Round((double)(missing * SecondsInHour) / rate)));
    }

    void ClickReward()
    {
        CloseWnd(true);
        PopWindowManager.Instance.open(WndNameDefine.GAIN_PHYSICAL_NAME, []);
    }
}

[Template("MainUI/BuyResonWnd", "BuyNormal/Cell")]
public sealed partial class BuyResourceCell : NewQorBaseCell<resource_supply_protoItem>
{
    [Node("BuyBtn")] Node m_buyBtn;
    [Node("BuyBtn/btnLb")] UILabel m_BtnLb;
    [Node("BuyBtn/costnode/costLb")] PriceLabel m_goldpriceLb;
    [Node("DesLb")] UILabel m_desLb;
    [Node("ItemNode")] Node m_itemcellPos;

    Template m_itemCell = null!;
    BaseItemCell? m_cell;

    /// <summary>Sets the template for items. Must be called before the first row is shown.</summary>
    public void SetItemCell(Template template) => m_itemCell = template;

    protected override void registEvent() => m_buyBtn.OnClick(OnClickCell);

    protected override void initCell()
    {
        m_cell ??= m_itemCell.Create(m_itemcellPos).Add<BaseItemCell>();
        m_cell.SetData(ItemRow.Item(m_data.type, m_data.count));
        m_desLb.Text = Text(ItemUtil.getBuyResKey(m_data.type), m_data.count, ItemUtil.getItemName(m_data.type));
        m_BtnLb.Text = Text("COMMON_BUY_STR");
        m_goldpriceLb.Show(ResourceTypeDefine.GOLD, m_data.price);
    }

    void OnClickCell()
    {
        var id = m_data.Number;
        BuyResonManager.Instance.Confirm(m_data.type, m_data.price, m_data.count, () => BuyResonManager.Instance.send_res_supply_buy_c2s(id));
    }
}
