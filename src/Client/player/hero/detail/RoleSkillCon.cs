namespace Client;

/// <summary>Shows a hero's three skills, with the details of the selected one, and the hero's specialities.</summary>
[Template("HeroInfo/SkillCon")]
public sealed partial class RoleSkillCon : NewQorBaseCell
{
    static readonly Color m_choseicon_Color = Color.White, m_unchoseicon_Color = new(147, 149, 186);

    [Node("SkillnameLb")] UILabel m_skillnameLb;
    [Node("SkillDesLb")] UILabel m_skillDesLb;
    [Node("SkillAddDesLb")] UILabel m_skillAddDesLb;
    [Node("bgnode/line2")] Node m_line;
    [Node("SkillNode/Skill{1..3}")] Node[] m_skillBtns;
    [Node("SkillNode/Skill{1..3}/bg")] UISprite[] m_skillBgs;
    [Node("SpecialNode/cell{0..3}")] Node[] m_specialcells;

    UISprite[][] m_unitIcons = [];
    BaseSpecialCell?[] m_basespecialcells = [];
    [Asset(PathManager.BASE_SPECIA_CELL_PATH)] Template? m_specialgo;
    bool m_isload;
    BaseData? m_data;
    servant_hero_protoItem? m_protoData;
    OpenHeroInfotype m_opentype;
    magic_skill[] m_otherskills = [];
    /// <summary>The hero's skills, if the hero belongs to the player. The skills of other players' heroes are in m_otherskills.</summary>
    List<BaseSkillData> m_skills = [];

    public override object? GetData() => m_data;

    /// <summary>Must be called before the hero is set.</summary>
    /// <param name="skills">The skills of another player's hero.</param>
    public void setHeroOpenType(OpenHeroInfotype type, magic_skill[] skills) => (m_opentype, m_otherskills) = (type, skills);

    public override void SetData(object data)
    {
        m_data = (BaseData)data;
        m_protoData = HeroUtil.Row(m_data);
        m_skills = SkillManager.Instance.getSkillByHeroid(m_data.getValueInt64(ATTR_ID))?.p_SkillIds ?? [];
        if (m_specialgo is not null) base.SetData(data);
        else if (!m_isload) LoadSpecialCell();
    }

    public override void init()
    {
        m_unitIcons = [.. m_skillBtns.Select(button => button.GetAll<UISprite>(includeInactive: true).Where(sprite => sprite.Node.Name.StartsWith("icon", StringComparison.Ordinal)).ToArray())];
        m_basespecialcells = new BaseSpecialCell?[m_specialcells.Length];
    }

    protected override void registEvent()
    {
        foreach (var (i, button) in m_skillBtns.Index()) button.OnClick(() => choseSkill(i + 1));
    }

    protected override void initCell()
    {
        foreach (var icon in m_unitIcons.SelectMany(icons => icons)) icon.SpriteName = m_protoData?.unit_icon ?? "";
        for (var i = 0; i < m_specialcells.Length; i++) ShowSpeciality(i);
        choseSkill(1);
    }

    void LoadSpecialCell()
    {
        m_isload = true;
        LoadAssets(() => SetData(m_data!));
    }

    void ShowSpeciality(int index)
    {
        var id = m_protoData?.specialids.ElementAtOrDefault(index) ?? 0;
        m_specialcells[index].Active = id != 0;
        if (id == 0) return;
        var cell = m_basespecialcells[index] ??= m_specialgo!.Create(m_specialcells[index]).Add<BaseSpecialCell>();
        cell.setspecialindex(index);
        cell.setHerodata(m_data);
        if (SpecialityOf(id) is { } speciality) cell.SetData(speciality);
    }

    /// <summary>Returns a speciality of the hero. If the hero has not learned it, returns it with level 0.</summary>
    BaseSkillData? SpecialityOf(int id)
    {
        var skills = SkillManager.Instance;
        var known = m_opentype != OpenHeroInfotype.OtherPlayer ? m_skills.Find(skill => skill.m_skillId == id)
            : Array.Find(m_otherskills, skill => skill.skillid == id) is { } sent ? skills.createSkillData(sent.skillid, sent.skilllevel, sent.skilladds) : null;
        return known ?? skills.createSkillData(id, 0, null);
    }

    void choseSkill(int index)
    {
        for (var i = 0; i < m_skillBtns.Length; i++)
        {
            var isChosen = i + 1 == index;
            m_skillBgs[i].SpriteName = isChosen ? "jiugongge_zhandouxuanz_1" : "jiugongge_zhandouxuanz";
            foreach (var icon in m_unitIcons[i]) icon.Color = isChosen ? m_choseicon_Color : m_unchoseicon_Color;
        }
        var id = index switch { 1 => m_protoData?.skill_1, 2 => m_protoData?.skill_2, _ => m_protoData?.skill_3 } ?? 0;
        var skill = m_skills.Find(known => known.m_skillId == id) ?? BaseSkillData.createSkillProtoData(id, 0);
        (m_skillnameLb.Text, m_skillDesLb.Text) = (skill.m_skillname, skill.m_skillEffectDesc);
        var addition = skill_proto.Instance.FindById(id)?.addition_desc ?? "";
        m_skillAddDesLb.Node.Active = m_line.Active = addition.Length > 0;
        if (addition.Length > 0) m_skillAddDesLb.Text = Text("HERO_SKILL_ADDDES_STR") + Text(addition);
    }
}
