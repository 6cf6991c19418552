/*
 * Draws one group as a heading with a row for each player. FriendInfoCon calls Prepare when the
 * cell is created, which must precede SetData because new rows are cloned from m_cellGo. The
 * expanded state lives in FriendInfoData, where FriendInfoCon.Refresh can carry it over to new
 * groups.
 */
namespace Client;

/// <summary>A group of players in the friends list. A tap on its heading collapses or expands the group.</summary>
[Template("Friend/FriendInfoCon", "Content/InfoTitleCell")]
public sealed partial class FriendTitleCell : QorTitleBaseCell
{
    const int TitleHeight = 50, RowWidth = 340, RowHeight = 85, FirstRowY = -65, Width = 350;
    const float FoldSeconds = 0.1f;

    static readonly Vector3 open = Vector3.Zero, foldedAngles = new(0, 0, 90);

    [Node] Node bg;
    [Node("bg/TitleLb")] UILabel m_titleLb;
    [Node("bg/TitleSp")] Node m_titleSp;

    readonly List<FriendinfoCell> m_eventList = [];
    Node m_cellGo = null!;
    Action<FriendVo> m_cellCellAction = null!;
    FriendInfoData m_data = null!;

    public void Prepare(QorGridList list, Node row, Action<FriendVo> clicked)
    {
        p_gridlist = list;
        m_cellGo = row;
        m_cellCellAction = clicked;
        p_titlestartX = 0;
        p_titlestartY = FirstRowY;
        titlecellW = RowWidth;
        titlecellH = RowHeight;
        bg.GetOrAdd<QorDragScrollView>();
        bg.OnClick(OnclickBg);
    }

    public override void SetData(object data)
    {
        m_data = (FriendInfoData)data;
        m_titleLb.Text = m_data.p_TitleStr;
        m_titleSp.LocalAngles = m_data.p_isOpen ? open : foldedAngles;
        UpdateList();
    }

    public override object GetData() => m_data;
    public override object GetDataId() => m_data.p_index;
    public override int GetContentWidth() => Width;
    /// <summary>
    /// An expanded group with 3 players is 50 + 3 * 85 = 305 high, a collapsed one 50.
    /// </summary>
    public override int GetContentHeight() => TitleHeight + (m_data.p_isOpen ? RowHeight * m_data.p_list.Count : 0);

    public void UpdateChoose(FriendVo? chosen)
    {
        foreach (var row in m_eventList) row.ChooseItem(chosen);
    }

    protected override QorBaseCell CreateOneCell()
    {
        var row = m_cellGo.Clone(Node).Add<FriendinfoCell>();
        row.setClickFunc(m_cellCellAction);
        m_eventList.Add(row);
        return row;
    }

    void UpdateList() => SetSmallDatas(m_data.p_isOpen ? [.. m_data.p_list] : []);

    void OnclickBg()
    {
        m_data.p_isOpen = !m_data.p_isOpen;
        // p_isOpen has already been flipped, so the tween starts at the angle of the opposite
        // state: collapsing turns the arrow from 0 to 90 degrees.
        UIUtils.addRotationTween(m_titleSp, 0, 0, m_data.p_isOpen ? foldedAngles : open, m_data.p_isOpen ? open : foldedAngles, FoldSeconds, true, TweenStyle.Once);
        UpdateList();
        // The height of this group has changed, so the list must position its cells again.
        p_gridlist!.UpdateCellPos();
    }
}
