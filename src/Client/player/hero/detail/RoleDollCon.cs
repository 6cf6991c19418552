using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A robot in detail, with attributes, chips and actions. If the robot belongs to another player, only its attributes are known.</summary>
[Template("HeroInfo/DollCon")]
public sealed partial class RoleDollCon : NewQorBaseCell
{
    const int OtherRowStart = -110, OtherRowStep = -44;
    const float BlinkInterval = 0.2f;

    static readonly (string Name, string Icon, int Key)[] otherRows =
    [
        ("Attr_Key_4002", "icon_shengming", ATTR_HPMAX), ("Attr_Key_3016", "icon_gongji", ATTR_ATTACK), ("Attr_Key_3018", "icon_fangyu", ATTR_DEFENSE),
        ("Attr_Key_3022", "icon_shanbi", ATTR_DODGE), ("Attr_Key_3020", "icon_mingzhong", ATTR_HIT), ("Attr_Key_3024", "icon_baoji", ATTR_CRITICAL),
        ("Attr_Key_3026", "icon_fangbaoji", ATTR_DECRITICAL),
    ];

    /// <summary>Whether to hide the mark of robots that were made for a certain hero.</summary>
    public bool p_isotherGo;
    /// <summary>
    /// Whether to show the robot's ability all the time, because the player needs it for a decision. If false, the panel alternates between the
    /// ability and the description.
    /// </summary>
    public bool p_alwaysShowsAbility;
    /// <summary>The horizontal distance between two stars, in pixels.</summary>
    public float p_startAddValue = 20;

    [Node("ChoseEquip")] Node m_emptyGo;
    [Node("Normal")] Node m_normalGo;
    [Node("Normal/iconBg")] UISprite m_iconBg;
    [Node("Normal/iconBg/Icon")] UISprite m_iconSp;
    [Node("Normal/iconBg/Starnode/{0..4}")] UISprite[] m_stars;
    [Node("Normal/InfoCon/NameLb")] UILabel m_nameLb;
    [Node("Normal/InfoCon/LevelLb")] UILabel m_levelLb;
    [Node("Normal/InfoCon/DesLb")] UILabel m_desLb;
    [Node("Normal/AttrCon")] Node m_attrCon;
    [Node("Normal/AttrCon/{0..4}")] Node[] m_attrs;
    [Node("Normal/AttrCon/{0..4}/icon")] UISprite[] m_attrSps;
    [Node("Normal/AttrCon/{0..4}/attrname")] UILabel[] m_attrNames;
    [Node("Normal/AttrCon/{0..4}/attrvalue")] UILabel[] m_attrValues;
    [Node("Normal/SpecialGo")] UISprite m_specialSp;
    [Node("OtherAttr")] Node m_otherAttr;
    [Node("OtherAttr/0")] Node m_otherCell;
    [Node("OtherAttr/combat/combatLb")] UILabel m_combatLb;

    OpenDollType m_type;
    ItemVo? m_data;
    kvobject[] m_itemattrs = [];
    BaseData? m_herodata;
    int m_itemindex;
    UILabel[] m_otherValues = [];
    List<KeyValStruct> m_attrlist = [];

    public override object? GetData() => m_data;

    /// <summary>Must be called before the robot is set.</summary>
    public void setOpenType(OpenDollType type) => m_type = type;

    /// <summary>Sets the hero, and the number of the hero's robot slot. The shown robot is in this slot or can be put into it.</summary>
    public void setherodata(BaseData hero, int index) => (m_herodata, m_itemindex) = (hero, index);

    /// <summary>Moves and scales the panel's parts to match the given nodes. Each part is matched by its name.</summary>
    public void Arrange(Node layout)
    {
        foreach (var target in layout.Children)
        {
            var part = Node.FindDescendant(target.Name)!;
            (part.LocalPosition, part.LocalScale) = (target.LocalPosition, target.LocalScale);
            if (target.Get<UIWidget>() is { } size) part.Get<UIWidget>()?.SetSize(size.Width, size.Height);
        }
    }

    /// <param name="data">The robot's item. For another player's robot, a list of the robot's attributes.</param>
    public override void SetData(object data)
    {
        StopAllRoutines();
        m_itemattrs = m_type == OpenDollType.OtherPlayer ? (kvobject[])data : [];
        m_data = m_type == OpenDollType.OtherPlayer ? HeroGear.Picture(m_itemattrs) : data as ItemVo;
        if (m_data is not null && m_type != OpenDollType.OtherPlayer) LoadPorts();
        base.SetData(data);
    }

    public void SetEmpty()
    {
        StopAllRoutines();
        m_data = null;
        base.SetData(m_itemattrs);
    }

    public override void init()
    {
        m_otherValues = [.. otherRows.Index().Select(row => MakeOtherRow(row.Index))];
        m_otherCell.Active = false;
    }

    protected override void registEvent()
    {
        RegisterActions();
        Subscribe(Event.EQUIPUPLEVEL_SUC, () =>
        {
            ShowLevel();
            updateicport();
        });
        Subscribe(updateicport, Event.EQUICPORT_SUC, Event.BASE_CHANGEICPORT);
        Subscribe(Event.ITEM_ATTRCHANGE, id =>
        {
            if (m_data is not null && m_type != OpenDollType.OtherPlayer && m_data.getValueInt64(ITEM_ATTR_ID) == id) attrchangeEvent(m_data);
        });
    }

    protected override void initCell()
    {
        m_normalGo.Active = m_data is not null;
        m_emptyGo.Active = m_data is null;
        m_otherAttr.Active = m_data is not null && m_type == OpenDollType.OtherPlayer;
        OpenTypechange();
        if (m_data is null) return;
        var stars = m_data.getValueInt32(ITEM_ATTR_STARLEVEL);
        (m_nameLb.Text, m_iconSp.SpriteName) = (m_data.getValueString(ITEM_ATTR_NAME) ?? "", m_data.getValueString(ITEM_ATTR_ICON) ?? "");
        m_nameLb.Color = ColorDefine.getQualityColorColor(stars);
        m_iconBg.SpriteName = ItemUtil.getRobotbgStr(stars);
        HeroUtil.ShowStars(m_stars, stars, p_startAddValue);
        ShowLevel();
        (m_attrCon.Active, m_icportCon.Active) = (m_type != OpenDollType.OtherPlayer, m_type != OpenDollType.OtherPlayer);
        if (m_type == OpenDollType.OtherPlayer) ShowOtherValues();
        else ShowAttributes(m_data, stars);
        ShowDescription(m_data, ShowOwnerMark(m_data));
    }

    UILabel MakeOtherRow(int index)
    {
        var row = m_otherCell.Clone(m_otherAttr);
        row.LocalPosition = new(0, OtherRowStart + index * OtherRowStep, 0);
        row.Child("icon").Get<UISprite>()!.SpriteName = otherRows[index].Icon;
        row.Child("attrname").Get<UILabel>()!.Text = Text(otherRows[index].Name);
        return row.Child("attrvalue").Get<UILabel>()!;
    }

    void ShowLevel()
    {
        if (m_data is not null) m_levelLb.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", m_data.getValueInt32(ITEM_ATTR_LEVEL));
    }

    void ShowOtherValues()
    {
        for (var i = 0; i < m_otherValues.Length; i++) m_otherValues[i].Text = AttributeText(otherRows[i].Key);
        m_combatLb.Text = AttributeText(ATTR_FIGHTFORCE);
    }

    string AttributeText(int key) => Convert.ToString(GameUtils.getKOValue(m_itemattrs, (uint)key), CultureInfo.InvariantCulture)!;

    void ShowAttributes(ItemVo robot, int stars)
    {
        m_attrlist = robot.get(ITEM_ATTR_EFFECT) as List<KeyValStruct> ?? [];
        for (var i = 0; i < m_attrs.Length; i++)
        {
            m_attrs[i].Active = i < m_attrlist.Count;
            if (i >= m_attrlist.Count) continue;
            (m_attrNames[i].Text, m_attrSps[i].SpriteName) = (ItemUtil.getAttrOnlyStr(m_attrlist[i].key), ItemUtil.getattricon(m_attrlist[i].key));
            ShowValue(i, stars);
        }
        updateicport();
    }

    void ShowValue(int row, int stars)
    {
        var (key, level) = (m_attrlist[row].key, m_attrlist[row].value);
        m_attrValues[row].Color = ColorDefine.NORMAL_WHITE;
        m_attrValues[row].Text = $"{ItemUtil.getvalwithLevel(key, stars, level)} ({Text("COMMON_LEVEL_DIAN_NUM_LB", level)})";
    }

    /// <summary>
    /// If the robot was made for a certain hero, shows a mark. The mark is bright if that hero is equipped with the robot, and grey otherwise.
    /// </summary>
    /// <returns>Whether the hero for whom the robot was made is equipped with it.</returns>
    bool ShowOwnerMark(ItemVo robot)
    {
        var hero = robot_proto.Instance.FindById(robot.getValueInt32(ITEM_ATTR_PROTO))?.heroproto ?? 0;
        var isWithOwner = hero != 0 && ItemManager.Instance.FindHerosinByEquip(robot, out _)?.getValueInt32(ATTR_PROTOID) == hero;
        m_specialSp.Node.Active = hero != 0 && !p_isotherGo;
        m_specialSp.Color = isWithOwner ? ColorDefine.WHITE : ColorDefine.NORMAL_GRAY;
        return isWithOwner;
    }

    /// <summary>Alternates between the robot's ability and its description, starting with the ability.</summary>
    void ShowDescription(ItemVo robot, bool isWithOwner)
    {
        var change = m_desLb.Node.GetOrAdd<TwoLabelChangeTween>();
        change.stopPlay();
        var description = robot.getValueString(ITEM_ATTR_DES) ?? "";
        m_desLb.Text = description;
        m_desLb.Color = ColorDefine.NORMALWHITE;
        m_desLb.Alpha = 1;
        var id = robot_proto.Instance.FindById(robot.getValueInt32(ITEM_ATTR_PROTO))?.specialskill ?? 0;
        if (id == 0 || SkillManager.Instance.createSkillData(id, 1, null) is not { } skill) return;
        if (p_alwaysShowsAbility)
            m_desLb.Text = $"{HtmlUtils.getUIColorText(Text("ROBOT_WEARER_STR"), ColorDefine.NEW_YELLOW_HTML)}\n{skill.m_skillEffectDesc}";
        else change.setShowTwoStr(m_desLb, [skill.m_skillEffectDesc, description], [isWithOwner ? ColorDefine.NORMALGREEN : ColorDefine.NORMALWHITE, ColorDefine.NORMALWHITE]);
    }

    /// <summary>Whether the window for robot levels covers this panel. If so, that window shows the robot's changes instead.</summary>
    bool IsLevelWindowOpen => PopWindowManager.Instance.isOpen(WndNameDefine.ITEN_ROBOTUPLEVEL_WND) && Node.GetInParents<RobotUpLevelWnd>() is null;

    /// <summary>Updates the attributes and highlights those whose level has changed.</summary>
    void attrchangeEvent(ItemVo robot)
    {
        var stars = robot.getValueInt32(ITEM_ATTR_STARLEVEL);
        var old = m_attrlist;
        ShowAttributes(robot, stars);
        if (!Node.ActiveInHierarchy) return;
        for (var i = 0; i < Math.Min(m_attrs.Length, Math.Min(old.Count, m_attrlist.Count)); i++)
        {
            if (old[i].value == m_attrlist[i].value) continue;
            var gain = ItemUtil.AttrLevelStar2Value(m_attrlist[i].key, stars, m_attrlist[i].value) - ItemUtil.AttrLevelStar2Value(old[i].key, stars, old[i].value);
            if (gain > 0 && !IsLevelWindowOpen) FlyWordManager.Instance.showAttrTips(m_attrlist[i].key, gain, 300, 100, FlyAttr.ATTR_TYPE.ATTR_EFFECT_KEY);
            StartCoroutine(UIUtils.Blink(m_attrValues[i], BlinkInterval));
        }
    }
}
