/*
 * Pages through the enemies of a battle and lists the skills and traits of the one on display. The
 * first display and both arrows go through initMonsterInfo, which finds the creature's row and
 * lets Show fill two lists of pooled cells and then lay out the scroll area from their counts. The
 * cells of both lists report taps to OnChooseSkill, which marks the matching rows and opens a
 * tooltip. The event for the closed tooltip removes the marks again.
 */
namespace Client;

/// <param name="p_chooseIndex">The index of the monster that is shown first.</param>
public sealed record BattleMonsterInfoWndData(int p_chooseIndex, List<BattlePrepareFeatureVo> p_monsters);

/// <summary>Shows the enemies of the next battle one at a time, with their models, skills and traits.</summary>
public sealed partial class BattleMonsterInfoWnd : BaseWnd
{
    /// <summary>
    /// HeadersHeight covers the headers of both sections, 2 * 43 = 86.
    /// </summary>
    const int RowHeight = 82, HeaderHeight = 43, HeadersHeight = 86, FooterHeight = 20, NameGap = 4;
    /// <summary>The horizontal distance between a skill's row and its tooltip. With a smaller distance, the tooltip would cover the rows.</summary>
    const int TipOffsetX = 225;

    [Argument] BattleMonsterInfoWndData m_data;
    [Node("shownode/heroinfo/herotex")] Node herotex;
    [Node("shownode/heroinfo/leftrowSp")] Node m_leftherorowGo;
    [Node("shownode/heroinfo/rightrowSp")] Node m_rightherorowGo;
    [Node("shownode/heroinfo/bottom/trendsp")] UISprite m_trendSp;
    [Node("shownode/heroinfo/bottom/levelLb")] UILabel m_levelLb;
    [Node("shownode/heroinfo/bottom/nameLb")] UILabel m_nameLb;
    [Node("shownode/rightinfo/contentview/content")] QorGridList m_infogrid;
    [Node("shownode/rightinfo/contentview/content/infopos/skillinfo")] Node m_skillform;
    [Node("shownode/rightinfo/contentview/content/infopos/skillinfo/skillpos")] Node m_skillpos;
    [Node("shownode/rightinfo/contentview/content/infopos/skillinfo/skillpos/SkillInfoCell")] Node m_skillCellGo;
    [Node("shownode/rightinfo/contentview/content/infopos/texinginfo")] Node m_texingform;
    [Node("shownode/rightinfo/contentview/content/infopos/texinginfo/texingpos")] Node m_texingpos;
    [Node("shownode/rightinfo/contentview/content/infopos/texinginfo/texingpos/TexingInfoCell")] Node m_texingCellGo;
    [Node("shownode/rightinfo/contentview/content/infopos/texinginfo/empty")] Node m_emptynode;

    readonly List<BattleMonsterSkillCell> m_skillcells = [];
    readonly List<BattleMonsterTexingCell> m_texingcells = [];
    CellPool<BattleMonsterSkillCell> skills = null!;
    CellPool<BattleMonsterTexingCell> traits = null!;
    Template? frame;
    RotateModel m_model = null!;
    int m_curshowindex;

    /// <summary>
    /// The order matters. OnChooseSkill takes the last match, so a trait wins over a skill with the
    /// same ID only because the traits come second.
    /// </summary>
    IEnumerable<BattleMonsterCell> Cells => [.. m_skillcells, .. m_texingcells];

    /// <summary>
    /// Must be called before init, which passes the stored template to AddFrame.
    /// </summary>
    public override void SetFrame(Template frame) => this.frame = frame;

    protected override void OnArguments() => m_curshowindex = m_data.p_chooseIndex;

    protected override void init()
    {
        AddFrame(frame!, "BATTLE_MONSTER_TITLE_STR");
        m_model = herotex.Add<RotateModel>();
        m_model.p_needHeadFace = false;
        m_infogrid.init();
        skills = new(m_skillCellGo, m_skillpos, cell => cell.p_chooseFunc = OnChooseSkill);
        traits = new(m_texingCellGo, m_texingpos, cell => cell.p_chooseFunc = OnChooseSkill);
    }

    protected override void registEvent()
    {
        m_leftherorowGo.OnClick(() => ChangeMonster(-1));
        m_rightherorowGo.OnClick(() => ChangeMonster(1));
        Subscribe(Event.CLOSE_SKILLBASEINFO_TIP, () => Mark(0));
    }

    protected override void initWnd() => initMonsterInfo();

    void ChangeMonster(int step)
    {
        // Keeps the index from going below 0. At the other end, initMonsterInfo hides the right
        // arrow on the last monster.
        m_curshowindex = Math.Max(0, m_curshowindex + step);
        initMonsterInfo();
    }

    void initMonsterInfo()
    {
        // If the index is outside the list or the creature has no row, the previous content stays
        // and only the arrows are updated.
        if (m_data.p_monsters.ElementAtOrDefault(m_curshowindex) is { } monster && creature_proto.Instance.FindById(monster.p_protoid) is { } row)
            Show(monster, row);
        // With three monsters, index 0 shows only the right arrow, index 1 shows both and index 2
        // only the left one. A single monster has no arrows.
        m_leftherorowGo.Active = m_curshowindex != 0;
        m_rightherorowGo.Active = m_curshowindex != m_data.p_monsters.Count - 1;
    }

    void Show(BattlePrepareFeatureVo monster, creature_protoItem row)
    {
        m_model.setDataWithRateType(row.modelid, ModelDefine.ModelShowRateType.MONSTER, null);
        HeroUtil.SetBattleHeroTrendType(m_trendSp, row.trend);
        m_levelLb.Text = Text("COMMON_BIG_LEVEL_STR", row.level);
        m_nameLb.Text = Text(row.namekey);
        // Puts the name directly after the level. This must follow the change of the level text,
        // since the label's width depends on it. A level label at X 10 with a width of 60 puts the
        // name at 10 + 60 + 4 = 74.
        m_nameLb.Node.LocalPosition = m_nameLb.Node.LocalPosition with { X = m_levelLb.Node.LocalPosition.X + m_levelLb.Width + NameGap };
        // The skills come from the creature's row, but the traits come from the data that the
        // window was opened with. Both lists must be filled before the layout below, which uses
        // their counts.
        Fill(skills, m_skillcells, row.skills);
        Fill(traits, m_texingcells, monster.p_features);
        // Moves the traits section below the last skill. With three skills, it starts 43 + 82 * 3
        // = 289 below the skills section.
        m_texingform.LocalPosition = m_texingform.LocalPosition with { Y = m_skillform.LocalPosition.Y - HeaderHeight - RowHeight * m_skillcells.Count };
        m_emptynode.Active = m_texingcells.Count == 0;
        // Three skills and two traits give 82 * 5 + 86 = 496.
        var height = RowHeight * (m_skillcells.Count + m_texingcells.Count) + HeadersHeight;
        // The content is never smaller than the view, and the footer is added in both cases. For a
        // height of 496, a view of 400 gives 516, and a view of 600 gives 620.
        m_infogrid.setContainerSize((int)m_infogrid.ViewWidth, Math.Max((int)m_infogrid.ViewHeight, height) + FooterHeight);
    }

    /// <summary>
    /// Replaces the cells of one section. The old cells go back to the pool first, so that they can
    /// be reused for the new IDs. Afterwards, the list must hold exactly one cell per ID, because
    /// Show calculates the layout from its count.
    /// </summary>
    static void Fill<T>(CellPool<T> pool, List<T> cells, List<int> ids) where T : BattleMonsterCell, new()
    {
        pool.ReturnAll(cells);
        foreach (var (i, id) in ids.Index())
        {
            var cell = pool.Take();
            cell.SetData(id);
            // Rows go downwards from the top of the section: the first is at 0, the second at -82
            // and the third at -164.
            cell.Node.LocalPosition = new Vector3(0, -RowHeight * i, 0);
            cells.Add(cell);
        }
    }

    /// <summary>
    /// Shows a skill's description next to its row. If the skill is also listed as a trait, the description appears next to the trait.
    /// </summary>
    void OnChooseSkill(int skillId)
    {
        Mark(skillId);
        var row = Cells.LastOrDefault(cell => cell.SkillId == skillId);
        // Without a matching row, the tooltip opens relative to the zero position.
        TipsManager.Instance.DirectOpenSkillInfoTips(skillId, row?.Node.Position ?? Vector3.Zero, TipOffsetX, 0);
    }

    /// <param name="skillId">The skill whose rows are marked. 0 removes all marks.</param>
    void Mark(int skillId)
    {
        // Visits every cell, so the previous mark disappears in the same pass. A skill that is
        // listed in both sections is marked in both.
        foreach (var cell in Cells) cell.SetIsChoosed(cell.SkillId == skillId);
    }
}

public abstract partial class BattleMonsterCell : QorBaseCell
{
    public Action<int>? p_chooseFunc;

    [Node] UISprite bgsp;
    [Node] UILabel desLb;

    public int SkillId { get; private set; }

    public override object? GetData() => SkillId;

    /// <summary>
    /// Expects the skill ID as a boxed int, and any other type makes the cast throw. SkillId must
    /// be set first, since the steps below and the Show methods of the subclasses read it.
    /// </summary>
    public override void SetData(object data)
    {
        SkillId = (int)data;
        // A reused cell may still have the mark from the previous monster.
        SetIsChoosed(false);
        desLb.Text = BaseSkillData.createSkillProtoData(SkillId, 1).m_skillEffectDesc;
        Show(skill_proto.Instance.FindById(SkillId));
    }

    public void SetIsChoosed(bool ischoosed) => bgsp.SpriteName = ischoosed ? StringDefine.SKILL_BG_CHOOSE_SP : StringDefine.SKILL_BG_UNCHOOSE_SP;

    protected abstract void Show(skill_protoItem? row);

    /// <summary>
    /// Reads SkillId and the callback at the time of the tap, so a single registration stays
    /// correct when the cell is reused for another skill.
    /// </summary>
    protected override void onCreated() => bgsp.Node.OnClick(() => p_chooseFunc?.Invoke(SkillId));
}

[Template("Battle/Prepare/SkillInfoCell")]
public sealed partial class BattleMonsterSkillCell : BattleMonsterCell
{
    [Node] UILabel skillnameLb;
    [Node("cdbgsp/cdLb")] UILabel cdLb;

    /// <summary>
    /// cdLb shows the magic cost from active_skill_proto, or 0 if the skill has no row there.
    /// </summary>
    protected override void Show(skill_protoItem? row) =>
        (skillnameLb.Text, cdLb.Text) = (Text(row?.name), $"{active_skill_proto.Instance.FindById(SkillId)?.cost_magic ?? 0}");
}

[Template("Battle/Prepare/TexingInfoCell")]
public sealed partial class BattleMonsterTexingCell : BattleMonsterCell
{
    [Node] UILabel texingnameLb;
    [Node] UISprite texingsp;

    protected override void Show(skill_protoItem? row) => (texingnameLb.Text, texingsp.SpriteName) = (Text(row?.name), row?.icon ?? "");
}
