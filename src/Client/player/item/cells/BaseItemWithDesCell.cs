namespace Client;

public sealed class BaseItemWithDesCellData(ItemVo itemdata, string des)
{
    public ItemVo p_itemdata => itemdata;
    public string p_des => des;
}

[Template("BaseItem/BaseItemWithDesCell")]
public sealed partial class BaseItemWithDesCell : NewQorBaseCell<BaseItemWithDesCellData>
{
    // These fields must be set before SetBaseItemTemplate is called.
    public Action<ItemVo>? onClick;
    public Action<ItemVo, bool>? onPress;
    public bool is_needAction = true;
    public bool is_needShowCount = true;

    [Node("itempos")] Node m_itempos;
    [Node("desLb")] UILabel m_desLb;

    BaseItemCell? m_baseItemCell;

    /// <summary>Creates the inner cell that shows the item. Must be called before this cell gets its item.</summary>
    public void SetBaseItemTemplate(Template template)
    {
        m_baseItemCell = template.Create(m_itempos).Add<BaseItemCell>();
        (m_baseItemCell.onClick, m_baseItemCell.onPress) = (onClick, onPress);
        (m_baseItemCell.is_needAction, m_baseItemCell.is_needShowCount) = (is_needAction, is_needShowCount);
    }

    protected override void initCell()
    {
        m_baseItemCell?.SetData(m_data.p_itemdata);
        m_desLb.Text = m_data.p_des;
    }

    public override object? GetDataId() => m_data?.p_itemdata.getValueInt64(ItemAttrKey.ITEM_ATTR_ID);

    public override void OnCellClick()
    {
        if (m_data is not null) onClick?.Invoke(m_data.p_itemdata);
    }
}
