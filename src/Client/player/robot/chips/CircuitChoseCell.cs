/*
 * Wraps a BaseCircuitCell and adds a mark for chosen chips. In the base class, a tap only reports
 * the chip, and the owner sets the mark through chosestate. BasecircuitLevelUpCell instead takes
 * the mark from its two functions.
 */
namespace Client;

[Template("Item/CircuitChoseCell")]
public partial class CircuitChoseCell : NewQorBaseCell<ItemVo>
{
    [Node("basenode")] Node m_basecellnode;
    [Node("ClickSate")] Node m_choseGo;

    BaseCircuitCell m_basecell = null!;

    /// <summary>
    /// Must be set before init, which creates the inner cell from it.
    /// </summary>
    public Template m_basecircuitCellGo { private get; set; } = null!;
    public Action<ItemVo>? m_clickItemFunc { private get; set; }

    /// <summary>Marks the cell if it shows the chosen chip.</summary>
    public void chosestate(ItemVo? item) =>
        ShowChosen(item is not null && item.getValueInt64(ItemAttrKey.ITEM_ATTR_ID) == m_data?.getValueInt64(ItemAttrKey.ITEM_ATTR_ID));

    public override void init()
    {
        m_basecell = m_basecircuitCellGo.Create(m_basecellnode).Add<BaseCircuitCell>();
        m_basecell.setaction(OnClick);
    }

    protected override void initCell()
    {
        m_basecell.SetData(m_data);
        // Clears the mark left by the previous chip. The owner has to call chosestate again after
        // setting new data.
        ShowChosen(false);
    }

    protected void ShowChosen(bool isChosen) => m_choseGo.Active = isChosen;

    protected virtual void OnClick(ItemVo item) => m_clickItemFunc?.Invoke(item);
}

/// <summary>A chip in a list from which the player can choose several.</summary>
[Template("Item/CircuitChoseCell")]
public sealed class BasecircuitLevelUpCell : CircuitChoseCell
{
    /// <summary>Selects or deselects a chip. Returns whether it is now selected.</summary>
    public Func<ItemVo, bool>? m_pick { private get; set; }
    public Func<ItemVo, bool>? UpdateChoose { private get; set; }

    protected override void initCell()
    {
        // The base method clears the mark, so Refresh must come after it.
        base.initCell();
        Refresh();
    }

    public void Refresh() => ShowChosen(m_data is not null && UpdateChoose?.Invoke(m_data) == true);

    /// <summary>
    /// The mark follows the function's answer, so a chip that it does not select stays unmarked.
    /// </summary>
    protected override void OnClick(ItemVo item) => ShowChosen(m_pick?.Invoke(item) == true);
}
