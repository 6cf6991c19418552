namespace Client;

/// <summary>The shop's panel where players buy packs of gold with money.</summary>
[Template("Mall/ChargePanel")]
public sealed partial class ChargePanel : BaseWnd
{
    const int FirstPackX = 141;

    [Asset("Mall/ChargeCell")] Template m_rechargeGo;
    [Node("sayNode/sayLb")] UILabel sayLb;
    [Node("clipNode/Node")] Node m_list;
    [Node] Node earnNode;
    [Node("earnNode/ways/content")] QorGridList ways;

    QorGridList m_grid = null!;

    protected override void registEvent()
    {
        earnNode.Active = !GoldPacks.AreForSale;
        if (!GoldPacks.AreForSale)
        {
            ShowSources();
            return;
        }
        m_grid = GoldPacks.Stock(m_list, CreateHiddenCell(m_rechargeGo), FirstPackX);
        Subscribe(Event.CHARGE_UPDATE, UpdateChargePanel);
    }

    /// <summary>Shows how to earn gold, in editions that do not sell it.</summary>
    void ShowSources()
    {
        ways.InitWith<GoldSourceCell>();
        ways.SetData([.. ItemSources.Of(ItemRow.Item(ResourceTypeDefine.GOLD, 1))]);
    }

    /// <summary>Requests the gold packs, if this edition sells any. The server's response fills the list.</summary>
    protected override void initWnd()
    {
        sayLb.Text = Text(GoldPacks.AreForSale ? "CHARGE_GREETING_STR" : "CHARGE_NOSALE_STR");
        if (!GoldPacks.AreForSale) return;
        ChargeManager.Instance.TestFirstCharge();
        ChargeManager.Instance.send_charge_recharge_wnd_c2s();
    }

    void UpdateChargePanel()
    {
        if (Node.ActiveInHierarchy) GoldPacks.Show(m_grid);
    }
}

/// <summary>A place where players earn gold, with the amounts that it pays.</summary>
[Template("Mall/ChargePanel", "earnNode/way")]
public sealed partial class GoldSourceCell : NewQorBaseCell<int>
{
    [Node] UISprite thingSp;
    [Node] UILabel nameLb;
    [Node] Node amount;
    [Node("amount/amountLb")] UILabel amountLb;

    protected override void registEvent() => Node.OnClick(() => TaskManager.Instance.openOtherWnd(m_data, []));

    protected override void initCell()
    {
        (thingSp.SpriteName, nameLb.Text) = ($"goldSource_{m_data}", TaskManager.Instance.DestinationName(m_data));
        var amounts = ItemSources.AmountsFrom(m_data, ResourceTypeDefine.GOLD);
        amount.Active = amounts is not null;
        if (amounts is var (min, max)) amountLb.Text = min == max ? NumberTexts.Of(min) : $"{NumberTexts.Of(min)}–{NumberTexts.Of(max)}";
    }
}
