using static Shared.ItemAttrKey;

namespace Client;

[Template("Tips/RobotTips")]
public sealed partial class RobotTips : WoxComponent, ITipPanel
{
    [Node("ClickArea")] Node m_clickArea;
    [Node("Bg")] UISprite m_bg;
    [Node("Bg/iconbg")] UISprite m_iconbg;
    [Node("Bg/iconbg/icon")] UISprite m_icon;
    [Node("Bg/NameLb")] UILabel m_nameLb;
    [Node("Bg/DesLb")] UILabel m_desLb;
    [Node("Bg/Starnode/{0..4}")] UISprite[] m_stars;

    public Node GetTouchArea() => m_bg.Node;
    public float getWidth() => m_bg.Width;
    public float getHeight() => m_bg.Height;

    /// <param name="list">The robot's proto ID.</param>
    public void setData(object?[] list)
    {
        var robot = ItemRow.Item((int)list[0]!, 1, 1);
        var stars = robot.getValueInt32(ITEM_ATTR_STARLEVEL);
        (m_nameLb.Text, m_desLb.Text) = (robot.getValueString(ITEM_ATTR_NAME) ?? "", string.Join('\n', TipTextsOf(robot)));
        (m_icon.SpriteName, m_iconbg.SpriteName) = (robot.getValueString(ITEM_ATTR_ICON) ?? "", ItemUtil.getRobotbgStr(stars));
        HeroUtil.ShowStars(m_stars, stars);
    }

    /// <summary>Returns the texts of the tip: the hero that the robot was made for, the robot's ability, and its description.</summary>
    static IEnumerable<string> TipTextsOf(ItemVo robot)
    {
        var row = robot_proto.Instance.FindById(robot.getValueInt32(ITEM_ATTR_PROTO));
        if (row is { heroproto: > 0 } && servant_hero_proto.Instance.FindById(row.heroproto) is { } hero)
            yield return Text("SPECIAL_ROBOT_NAME_DES", Text(hero.namekey));
        if (row is { specialskill: > 0 } && SkillManager.Instance.createSkillData(row.specialskill, 1, null) is { } skill) yield return skill.m_skillEffectDesc;
        yield return robot.getValueString(ITEM_ATTR_DES) ?? "";
    }

    protected override void onCreated() => m_clickArea.OnClick(TipsManager.Instance.DirectCloseRobotTips);
}

/// <summary>A tip about one of the player's robots, with buttons for everything that the player can do with it.</summary>
[Template("Tips/RobotConTips")]
public sealed partial class RobotConTips : BaseComponent
{
    [Asset(PathManager.ROLE_DOLLCON_PATH)] Template dollPanel;
    [Node("ClickArea")] Node m_clickArea;
    [Node("Node/pos")] Node m_pos;

    /// <param name="showdec">Whether to offer only the button for removing the robot from its hero.</param>
    public void SetData(ItemVo robot, bool showdec) => LoadAssets(() =>
    {
        var panel = dollPanel.Create(m_pos).Add<RoleDollCon>();
        panel.setOpenType(robot.getValueInt32(ITEM_ATTR_SLOT) > ItemDefine.EQUIP_SLOT_ENDEX ? OpenDollType.Item : showdec ? OpenDollType.Decompose : OpenDollType.ChooseMyEquip);
        panel.SetData(robot);
    });

    protected override void onCreated() => m_clickArea.OnClick(TipsManager.Instance.DirectCloseRobotConTips);
}
