/*
 * Shows the robot kinds in a grid, those with the most stars first, and reports the result through
 * the callback that the opener passes in. A tapped cell calls ClickReturnAct with its kind's proto
 * ID, which leads to End. Closing the window or tapping outside it also leads to End, but with 0.
 */
namespace Client;

/// <summary>Lists the kinds of robots that the player owns, and lets the player choose one of these kinds.</summary>
public sealed partial class RobotRankWnd : BaseWnd
{
    [Argument] Action<int>? m_callback;
    [Node("Content/Node")] QorGridList m_grid;

    public override void SetFrame(Template frame) => AddFrame(frame, "ITEM_CHOSE_ROBOTRANK_STR");

    /// <summary>Closes the window and passes 0 to the callback, because the player has not chosen a kind of robot.</summary>
    public override void CloseWnd(bool formclickcloseBtn) => End(0, formclickcloseBtn);

    public override void onClickOutOfSelf()
    {
        if (canClose && CanCloseByTap) End(0, false);
    }

    protected override void init() => m_grid.InitWith<RobotRankCell>(cell => cell.ClickReturnAct = kind => End(kind, false));

    /// <summary>
    /// The sort is stable, so kinds with equally many stars keep the order in which getRankdata
    /// returns them.
    /// </summary>
    protected override void initWnd() => m_grid.SetData([.. ItemManager.Instance.getRankdata().OrderByDescending(static kind => kind.p_startcount)]);

    void End(int kind, bool formclickcloseBtn)
    {
        CallOnce(ref m_callback, kind);
        // This must be the base method. The override in this class would call End again, without
        // end.
        base.CloseWnd(formclickcloseBtn);
    }
}

[Template("Item/RobotRankCell")]
public sealed partial class RobotRankCell : NewQorBaseCell<RobotRankCellData>
{
    public Action<int>? ClickReturnAct;

    [Node("bg")] Node m_bg;
    [Node("choseBg")] Node m_choseBg;
    [Node("iconbg")] UISprite m_iconbg;
    [Node("Icon")] UISprite m_icon;
    [Node("NumLb")] UILabel m_numLb;
    [Node("NameLb")] UILabel m_nameLb;
    [Node("desLb")] UILabel m_desLb;
    [Node("Starnode/{0..4}")] UISprite[] m_stars;

    protected override void initCell()
    {
        m_nameLb.Text = m_data.p_namestr;
        m_numLb.Text = NumberTexts.Of(m_data.p_count);
        m_desLb.Text = m_data.p_desstr;
        (m_icon.SpriteName, m_iconbg.SpriteName) = (m_data.p_iconstr, ItemUtil.getRobotbgStr(m_data.p_startcount));
        HeroUtil.ShowStars(m_stars, m_data.p_startcount);
    }

    protected override void registEvent()
    {
        m_choseBg.Active = false;
        m_bg.OnPress(pressed => m_choseBg.Active = pressed);
        // Reads m_data at the time of the tap, so a cell that has been given new data reports the
        // kind that it shows now.
        m_bg.OnClick(() => ClickReturnAct?.Invoke(m_data.p_protoid));
    }
}
