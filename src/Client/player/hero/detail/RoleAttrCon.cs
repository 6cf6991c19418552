namespace Client;

/// <summary>
/// A hero's strength, level and attributes. For the player's own heroes, a green number shows the part of each value that does not come from the
/// hero's level and breakthroughs.
/// </summary>
[Template("HeroInfo/AttrCon")]
public sealed partial class RoleAttrCon : NewQorBaseCell<BaseData>
{
    const int m_liststart_x = 377, m_liststart_y = 20, m_listadd_y = -48;
    /// <summary>Effects with lower keys are amounts, not percentages.</summary>
    const int FirstPercentKey = 100;

    /// <summary>
    /// A row of the panel, which shows one attribute. Base and Growth read the attribute's base value and its growth per level from the hero's table
    /// row.
    /// </summary>
    readonly record struct Row(string Name, string Icon, int Key, Func<servant_hero_protoItem, int> Base, Func<servant_hero_protoItem, int> Growth);

    static readonly Row[] rows =
    [
        new("Attr_Key_4002", "icon_shengming", ATTR_HPMAX, static row => row.hp, static row => row.addhp),
        new("Attr_Key_3016", "icon_gongji", ATTR_ATTACK, static row => row.power, static row => row.addattack),
        new("Attr_Key_3018", "icon_fangyu", ATTR_DEFENSE, static row => row.defense, static row => row.adddefence),
        new("Attr_Key_3022", "icon_shanbi", ATTR_DODGE, static row => row.dodge, static row => row.adddodge),
        new("Attr_Key_3020", "icon_mingzhong", ATTR_HIT, static row => row.hit, static row => row.addhit),
        new("Attr_Key_3024", "icon_baoji", ATTR_CRITICAL, static row => row.critica, static row => row.addcritica),
        new("Attr_Key_3026", "icon_fangbaoji", ATTR_DECRITICAL, static row => row.decritica, static row => row.adddecritica),
    ];

    [Node("AttrList")] Node m_attrList;
    [Node("AttrList/cell")] Node m_attrCell;
    [Node("LevelNode/BreakNode/{0..5}")] UISprite[] m_breakCells;
    [Node("LevelNode/LevelLb")] UILabel m_levelLb;
    [Node("LevelNode/ExpBgBtn")] UIProgressBar m_expBar;
    [Node("LevelNode/ExpBgBtn/ExpLb")] UILabel m_expLb;
    [Node("combat/combatLb")] UILabel m_combatLb;
    [Node("TipsGo")] Node m_tipsGo;

    RecordSubscriptions recordSubscriptions = null!;
    UILabel[] attrvalueLbs = [];
    OpenHeroInfotype m_opentype;

    bool IsOwn => m_opentype == OpenHeroInfotype.Normal;

    /// <summary>Must be called before the hero is set.</summary>
    public void setHeroOpenType(OpenHeroInfotype type) => m_opentype = type;

    public override void init()
    {
        attrvalueLbs = [.. rows.Index().Select(row => MakeRow(row.Index, row.Item))];
        recordSubscriptions = ListenToRecord(
            (ATTR_FIGHTFORCE, (_, _, _, _) => ShowForce()), (ATTR_BREAK_TIMES, (_, _, _, _) => ShowBreakThroughs()),
            (ATTR_LEVEL, (_, _, _, _) => ShowLevel()), (ATTR_SELF_EXP, (_, _, _, _) => ShowLevel()));
    }

    protected override void registEvent()
    {
        m_tipsGo.OnClick(() => TipsManager.Instance.DirectOpenAttrTips(m_data.getValueInt32(ATTR_BREAK_TIMES)));
        Subscribe(Event.WEAK_SUC, () =>
        {
            if (IsOwn) ShowLevel();
        });
        Subscribe(Event.HERO_STATECHANEG, id =>
        {
            if (IsOwn && id == m_data.getValueInt64(ATTR_ID)) ShowValues();
        });
    }

    protected override void initCell()
    {
        ShowLevel();
        ShowValues();
        ShowBreakThroughs();
        ShowForce();
        recordSubscriptions.SwitchTo(IsOwn ? m_data : null);
    }

    UILabel MakeRow(int index, Row row)
    {
        var node = m_attrCell.Clone(m_attrList);
        node.Active = true;
        node.LocalPosition = new(m_liststart_x, m_liststart_y + index * m_listadd_y, 0);
        node.Child("icon").Get<UISprite>()!.SpriteName = row.Icon;
        node.Child("attrname").Get<UILabel>()!.Text = Text(row.Name);
        return node.Child("attrvalue").Get<UILabel>()!;
    }

    void ShowLevel()
    {
        var levels = HeroLevels.Of(m_data);
        m_levelLb.Text = Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", levels.Level, levels.MaxLevel);
        m_expBar.Node.Active = m_opentype != OpenHeroInfotype.OtherPlayer;
        // Heroes that are shown from their table row alone have no ATTR_SELF_UPEXP. For them, the experience for the next level comes from the table.
        if (levels.MaxExp > 0 && m_data.get(ATTR_SELF_UPEXP) is not null) levels = levels with { MaxExp = m_data.getValueInt32(ATTR_SELF_UPEXP) };
        m_expLb.Text = levels.ExpText;
        m_expBar.Value = levels.LevelProgress;
    }

    void ShowValues()
    {
        for (var i = 0; i < rows.Length; i++)
        {
            var value = m_data.getValueInt64(rows[i].Key);
            var plain = IsOwn && HeroUtil.Row(m_data) is { } row ? PlainValue(row, rows[i]) : value;
            attrvalueLbs[i].Text = plain < value ? $"{NumberTexts.Of(plain)}[-][{ColorDefine.NEW_GREEN_STR}]+{NumberTexts.Of(value - plain)}[-]" : NumberTexts.Of(value);
        }
    }

    /// <summary>
    /// Returns the attribute's value without bonuses. This value only depends on the kind of hero, the hero's level, and the number of breakthroughs
    /// (each of which raises the hero's maximum level).
    /// </summary>
    int PlainValue(servant_hero_protoItem row, Row value)
    {
        var plain = value.Base(row) + value.Growth(row) * (m_data.getValueInt32(ATTR_LEVEL) - 1) / Units.PerMille;
        foreach (var step in row.break_add.Take(m_data.getValueInt32(ATTR_BREAK_TIMES)))
            plain += step.list.Chunk(2).FirstOrDefault(pair => pair[0] < FirstPercentKey && BattleAttrsManager.getAttrKeyByAttrEffectKey(pair[0]) == value.Key)?[1] ?? 0;
        return plain;
    }

    void ShowBreakThroughs() => HeroUtil.ShowBreakThroughs(m_breakCells, m_data.getValueInt32(ATTR_BREAK_TIMES));

    void ShowForce()
    {
        var force = m_data.get(ATTR_FIGHTFORCE) is not null ? m_data.getValueInt64(ATTR_FIGHTFORCE)
            : HeroRules.ForceOf(m_data.getValueInt64(ATTR_ATTACK), m_data.getValueInt64(ATTR_DEFENSE), m_data.getValueInt64(ATTR_HPMAX));
        m_combatLb.Text = NumberTexts.Of(force);
    }
}
