namespace Client;

/// <summary>The shop's panel where players buy packs of gold with money.</summary>
[Template("Mall/ChargePanel")]
public sealed partial class ChargePanel : BaseWnd
{
    const int FirstPackX = 141, SourceHeight = 100;

    [Asset("Mall/ChargeCell")] Template m_rechargeGo;
    [Node("sayNode/sayLb")] UILabel sayLb;
    [Node("clipNode/Node")] Node m_list;
    [Node] Node earnNode;
    [Node("earnNode/way")] Node wayCell;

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
        wayCell.Active = false;
        foreach (var (i, source) in ItemSources.Of(ItemRow.Item(ResourceTypeDefine.GOLD, 1)).Index())
        {
            var cell = wayCell.Clone(earnNode);
            (cell.Active, cell.LocalPosition) = (true, new Vector3(0, -i * SourceHeight, 0));
            cell.Child("Label").Get<UILabel>()!.Text = TaskManager.Instance.DestinationName(source);
            cell.OnClick(() => TaskManager.Instance.openOtherWnd(source, []));
        }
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
