/*
 * Fills a cell from the GuideRobotVo in m_data: name, icon and stars come from the item tables,
 * while p_isaward decides the tint and the lock. registEvent attaches the click that opens the
 * item tip, and initCell draws the robot with the help of Description.
 */
namespace Client;

/// <summary>A robot in the handbook.</summary>
[Template("GuideList/GuideListWnd", "CentreNode/CellNode/RobotContent/RobotCell")]
public sealed partial class GuideRobotCell : NewQorBaseCell<GuideRobotVo>
{
    [Node("bg")] Node m_bgSp;
    [Node("lock")] Node m_lockGo;
    [Node("iconbg")] UISprite m_iconbgSp;
    [Node("iconbg/Icon")] UISprite m_iconSp;
    [Node("NameLb")] UILabel m_nameLb;
    [Node("DesLb")] UILabel m_desLb;
    [Node("Starnode/{0..4}")] UISprite[] m_itemstart;

    /// <summary>
    /// The ItemVo is built at the time of the click from the current m_data, so the tip matches the
    /// robot that the cell shows then.
    /// </summary>
    protected override void registEvent() => m_bgSp.OnClick(() =>
    {
        var robot = new ItemVo();
        robot.initDataByProtoId(m_data.p_protoid, 0, 0);
        TipsManager.Instance.DirectOpenItemTip(robot, Node.Position, 60, 60, false, null, 0);
    });

    protected override void initCell()
    {
        // Falls back to 0 stars without an item row; the same number also picks the background
        // sprite.
        var star = item_proto.Instance.FindById(m_data.p_protoid)?.starlevel ?? 0;
        m_nameLb.Text = ItemUtil.getItemName(m_data.p_protoid);
        m_desLb.Text = Description();
        HeroUtil.ShowStars(m_itemstart, star);
        m_iconbgSp.SpriteName = RobotManage.Instance.getrobotbg(star);
        m_iconSp.SpriteName = ItemUtil.getIconPath(m_data.p_protoid);
        var color = m_data.p_isaward ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
        foreach (var sprite in (UISprite[])[m_iconbgSp, m_iconSp, .. m_itemstart]) sprite.Color = color;
        m_lockGo.Active = !m_data.p_isaward;
    }

    /// <summary>Robots made for one hero show the hero's name instead of their own description.</summary>
    string Description()
    {
        // Two lookups in a row: robot to hero ID, then hero ID to hero. If the first finds
        // nothing, 0 is looked up, and without a hero the item's description is used.
        var owner = servant_hero_proto.Instance.FindById(robot_proto.Instance.FindById(m_data.p_protoid)?.heroproto ?? 0);
        return owner is null ? Text(item_proto.Instance.FindById(m_data.p_protoid)?.des)
            : Text("SPECIAL_ROBOT_NAME_DES", Text(owner.namekey));
    }
}
