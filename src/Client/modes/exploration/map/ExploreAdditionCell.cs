namespace Client;

/// <summary>An item that the team has found, with its remaining uses.</summary>
[Template("BaseItem/ExploreAdditionCell")]
public sealed partial class ExploreAdditionCell : NewQorBaseCell<ExploreStuffVo>
{
    const int Size = 60;

    [Node] UISprite bgsp;
    [Node("bgsp/iconsp")] UISprite m_iconSp;
    [Node("bgsp/countLb")] UILabel m_countLb;

    public override object? GetDataId() => m_data.p_id;

    protected override void initCell()
    {
        bgsp.Node.OnClick(OnClickCell);
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        (bgsp.SpriteName, m_iconSp.SpriteName) = (m_data.GetTileSprite(), m_data.GetSpriteName());
        m_countLb.Node.Active = m_data.p_points != 0;
        m_countLb.Text = $"{m_data.p_points}";
    }

    public void OnPointChange(ExploreStuffVo data) => SetData(data);

    void OnClickCell() =>
        TipsManager.Instance.DirectOpenItemTip(ItemRow.Item(m_data.p_stuff_id, m_data.p_points, m_data.p_level), bgsp.Node.Position, Size, Size, false, null, 0);
}
