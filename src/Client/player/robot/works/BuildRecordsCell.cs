/*
 * Shows one build record: the robot's name, picture and stars, the three amounts, and buttons to
 * reuse the amounts or to save or unsave the record. The window passes a query through
 * registAction, and the cell asks it again at each click and refresh, so the same cell works for
 * every tab. initCell fills the cell from m_data, while the click handlers read m_data only when
 * they run and so act on the record shown then. Save and unsave events go through RefreshIfShown,
 * which redoes only the save button.
 */
using static Client.Event;
using static Shared.ItemAttrKey;

namespace Client;

[Template("Build/BuildRecordsCell")]
public sealed partial class BuildRecordsCell : NewQorBaseCell<BuildRecord>
{
    [Node("bg/RoleInfoNode/NameLb")] UILabel m_nameLb;
    [Node("bg/RoleInfoNode/RoleLabel")] UILabel m_roleLb;
    [Node("bg/ResNode/{0..2}/value")] UILabel[] m_values;
    [Node("bg/RobotCell")] UISprite m_frameSp;
    [Node("bg/RobotCell/icon")] UISprite m_iconSp;
    [Node("bg/RobotCell/Starnode/{0..4}")] UISprite[] m_stars;
    [Node("bg/RightNode/UseBtn")] Node m_useBtn;
    [Node("bg/RightNode/collectBtn")] Node m_collectBtn;
    [Node("bg/RightNode/collectBtn/Label")] UILabel m_collectLb;

    /// <summary>
    /// Until registAction is called, the cell behaves as if it were outside the saved list, so
    /// callers need no null check.
    /// </summary>
    Func<bool> m_isCollection = static () => false;

    /// <param name="query">Returns whether the list shows the records that the player has saved.</param>
    public void registAction(Func<bool> query) => m_isCollection = query;

    protected override void registEvent()
    {
        m_frameSp.Node.OnClick(() => TipsManager.Instance.DirectOpenRobotTips(m_data.m_protoid, m_frameSp.Node.Position, 0, 0));
        m_collectBtn.OnClick(() =>
        {
            if (m_isCollection() || BuildManager.Instance.BuildisCollect(m_data.m_id))
                BuildManager.Instance.send_robot_make_record_cancel_collect_c2s(m_data.m_id);
            else BuildManager.Instance.send_robot_make_record_collect_c2s(m_data.m_id);
        });
        m_useBtn.OnClick(() =>
        {
            BuildManager.Instance.UseCollectItem(m_data.m_alpha, m_data.m_beta, m_data.m_gamma);
            PopWindowManager.Instance.hide(WndNameDefine.BUILDRECORD_WND, true);
        });
        Subscribe(COLLECT_SUCCESS, RefreshIfShown);
        Subscribe(UNCOLLECT_SUCCESS, RefreshIfShown);
    }

    protected override void initCell()
    {
        var robot = ItemRow.Item(m_data.m_protoid, 1, 1);
        var stars = robot.getValueInt32(ITEM_ATTR_STARLEVEL);
        (m_roleLb.Text, m_nameLb.Text) = (m_data.m_rolename, robot.getValueString(ITEM_ATTR_NAME) ?? "");
        (m_frameSp.SpriteName, m_iconSp.SpriteName) = (ItemUtil.getRobotbgStr(stars), robot.getValueString(ITEM_ATTR_ICON) ?? "");
        HeroUtil.ShowStars(m_stars, stars);
        foreach (var (label, amount) in m_values.Zip([m_data.m_alpha, m_data.m_beta, m_data.m_gamma])) label.Text = NumberTexts.Of(amount);
        ShowCollected();
    }

    void RefreshIfShown(int id)
    {
        // In the saved list, the button looks the same for every record, so there is nothing to
        // redo there.
        if (!m_isCollection() && id == m_data.m_id) ShowCollected();
    }

    void ShowCollected()
    {
        var isCollection = m_isCollection();
        // Outside the saved list, a record that is already saved gets BUILD_COLLECTSUC_STR and a
        // disabled button, and an unsaved one gets BUILD_COLLECT_STR and an enabled button. In the
        // saved list, isKept is false, so the button stays enabled for unsaving.
        var isKept = !isCollection && BuildManager.Instance.BuildisCollect(m_data.m_id);
        m_collectLb.Text = Text(isCollection ? "BUILD_UNCOLLECT_STR" : isKept ? "BUILD_COLLECTSUC_STR" : "BUILD_COLLECT_STR");
        m_collectBtn.Get<HitBox>()!.Enabled = !isKept;
    }
}
