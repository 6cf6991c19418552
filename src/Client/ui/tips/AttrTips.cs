namespace Client;

/// <summary>Lists the bonuses of a hero's breakthroughs, and highlights those that the hero has reached.</summary>
public sealed partial class AttrTips : BaseWnd
{
    [Argument] int breakcount;
    [Node] Node clickArea;
    [Node("bg/{0..5}/Label")] UILabel[] m_desList;

    protected override void initFixLb()
    {
        foreach (var (label, row) in m_desList.Zip(hero_break_limit_proto.Instance._table)) label.Text = Text(row.des);
    }

    protected override void initWnd()
    {
        foreach (var (i, label) in m_desList.Index()) label.Color = i < breakcount ? ColorDefine.NORMALYELLO : ColorDefine.NORMAL_GRAY;
    }

    protected override void registEvent() => clickArea.OnClick(TipsManager.Instance.DirectCloseAttrTips);
}
