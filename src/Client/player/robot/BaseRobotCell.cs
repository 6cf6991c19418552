/*
 * Draws one robot with its stars, level, attributes and the hero who wears it. initCell redraws
 * everything for a new robot and then decides the selection mark, while the item events only
 * redraw the contents and leave the mark alone. The mark comes from m_ChooseFunc if it is set,
 * otherwise from the robot last passed to UpdateSelect, and a tap sets it to the result of the
 * registered function.
 */
using static Shared.ItemAttrKey;

namespace Client;

[Template("Item/BaseRobotCell")]
public sealed partial class BaseRobotCell : NewQorBaseCell<ItemVo>
{
    /// <summary>Returns whether a robot is selected. Called whenever the cell gets a new robot.</summary>
    public Func<ItemVo, bool>? m_ChooseFunc;

    [Node("bg")] UISprite m_bg;
    [Node("iconbg")] UISprite m_iconbg;
    [Node("Icon")] UISprite m_icon;
    [Node("NameLb")] UILabel m_nameLb;
    [Node("LevelLb")] UILabel m_levelLb;
    [Node("Herochose")] Node m_herochose;
    [Node("Herochose/Label")] UILabel m_herochoseLb;
    [Node("ChoseNode")] Node m_choseNode;
    [Node("Starnode/{0..4}")] UISprite[] m_stars;
    /// <summary>
    /// This array and the next two run in parallel: the same index means the same attribute in
    /// each.
    /// </summary>
    [Node("AttrCon/{0..4}")] Node[] m_attrs;
    [Node("AttrCon/{0..4}/Sprite")] UISprite[] m_attrSps;
    [Node("AttrCon/{0..4}/Label")] UILabel[] m_attrLbs;

    ItemVo? m_chosedata;
    Func<ItemVo, bool>? m_clickItemFunc;

    /// <summary>Sets the function that handles taps. It returns whether the robot is now selected.</summary>
    public void registFunc(Func<ItemVo, bool> func) => m_clickItemFunc = func;

    public void ChoseItem(bool shown) => m_choseNode.Active = shown;

    /// <summary>Marks the cell if it shows the chosen robot.</summary>
    public void UpdateSelect(ItemVo? chosen)
    {
        m_chosedata = chosen;
        // Null removes the mark. The cell may not have a robot yet, in which case initCell repeats
        // the comparison later.
        ChoseItem(chosen is not null && chosen.getValueInt64(ITEM_ATTR_ID) == m_data?.getValueInt64(ITEM_ATTR_ID));
    }

    public UIWidget GetGuideArea() => m_bg;

    protected override void registEvent()
    {
        m_bg.Node.OnClick(() =>
        {
            // A result of false removes the mark, so the function can also deselect or refuse a
            // robot.
            if (m_clickItemFunc is not null) ChoseItem(m_clickItemFunc(m_data));
        });
        Subscribe(Event.ITEM_UPDATE, RefreshIfShown);
        Subscribe(Event.ITEM_ATTRCHANGE, RefreshIfShown);
    }

    protected override void initCell()
    {
        UpdateCell(m_data);
        if (m_ChooseFunc is not null) ChoseItem(m_ChooseFunc(m_data));
        else UpdateSelect(m_chosedata);
    }

    void RefreshIfShown(long id)
    {
        // The event can concern any item, so the cell redraws only if the ID is that of its own
        // robot.
        if (m_data.getValueInt64(ITEM_ATTR_ID) == id) UpdateCell(m_data);
    }

    void UpdateCell(ItemVo robot)
    {
        var stars = robot.getValueInt32(ITEM_ATTR_STARLEVEL);
        m_nameLb.Text = robot.getValueString(ITEM_ATTR_NAME) ?? "";
        m_levelLb.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", robot.getValueInt32(ITEM_ATTR_LEVEL));
        (m_iconbg.SpriteName, m_icon.SpriteName) = (ItemUtil.getRobotbgStr(stars), robot.getValueString(ITEM_ATTR_ICON) ?? "");
        HeroUtil.ShowStars(m_stars, stars);
        // A missing list counts as empty, which hides the attribute nodes.
        ShowAttributes(robot.get(ITEM_ATTR_EFFECT) as List<KeyValStruct> ?? [], stars);
        var wearer = ItemManager.Instance.FindHerosinByEquip(robot, out _);
        m_herochose.Active = wearer is not null;
        if (wearer is not null) HeroUtil.setHeroName(m_herochoseLb, wearer);
    }

    void ShowAttributes(List<KeyValStruct> attributes, int stars)
    {
        for (var i = 0; i < m_attrs.Length; i++)
        {
            // With three attributes, nodes 0 to 2 are shown and 3 and 4 are hidden, which also
            // clears leftovers from the previous robot. Attributes beyond the last node are not
            // shown.
            m_attrs[i].Active = i < attributes.Count;
            if (i >= attributes.Count) continue;
            m_attrSps[i].SpriteName = ItemUtil.getattriconsmall(attributes[i].key);
            m_attrLbs[i].Text = ItemUtil.getvalwithLevel(attributes[i].key, stars, attributes[i].value);
        }
    }
}
