namespace Client;

/// <param name="p_resId">The ID of a resource (below 40) or of an item.</param>
public sealed record BuildingConstructResCellData(int p_resId, int p_resNum);

/// <summary>Shows how much of a resource or item a building costs. The number is red if the player does not have enough.</summary>
[Template("Building/BuildingLevelUpInfoWnd", "shownode/buildinginfo/rightinfo/resnode/respos/BuildingResCell")]
public sealed partial class BuildingConstructResCell : NewQorBaseCell<BuildingConstructResCellData>
{
    [Node("itempos")] Node m_itempos;
    [Node("resLb")] PriceLabel m_resLb;

    BaseItemCell? m_itemcell;

    public override object? GetDataId() => m_data?.p_resId;
    public UIWidget? GetGuideArea() => m_itemcell?.getGuideArea();
    public bool GetIsEnough() => m_data is null || ItemUtil.getItemNum(m_data.p_resId) >= m_data.p_resNum;

    public void SetItemCellTemplate(Template template)
    {
        m_itemcell = template.Create(m_itempos).Add<BaseItemCell>();
        (m_itemcell.is_needShowCount, m_itemcell.is_needShowName) = (false, false);
    }

    protected override void initCell()
    {
        m_itemcell?.SetData(ItemRow.Item(m_data.p_resId, 0));
        m_resLb.Show(m_data.p_resId, m_data.p_resNum);
    }

    public void DoResUnConditonTip()
    {
        if (!GetIsEnough()) m_resLb.Flash();
    }
}
