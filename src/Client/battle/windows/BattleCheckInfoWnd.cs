namespace Client;

/// <param name="p_firstchooseparames">The buff, or the ID of the skill, whose line is selected first.</param>
public sealed record BattleCheckInfoWndData(BattleBaseController p_controller, BattleCheckInfoWnd.BattleCheckInfoWndType p_firstchoosetype, object? p_firstchooseparames);

/// <summary>
/// Shows a fighter's attributes, next skill, ailments or traits, and buffs, as they are when the window opens. A click on a line explains it. The
/// battle is paused.
/// </summary>
public sealed partial class BattleCheckInfoWnd : BaseWnd
{
    /// <summary>The types of lines in this window: the fighter's next skill, a trait, an ailment or a buff.</summary>
    public enum BattleCheckInfoWndType { NULL = 0, CD_SKILL = 1, TEXING = 2, ABNORMAL = 3, BUFF = 4 }

    const int XIAN_DIS = 11, SKILL_CELL_HEIGHT = 50;
    const int HeightWithSkill = 190, HeightWithoutSkill = 120, Margin = 20;
    const int HeadHeight = 150, MaxHeight = 704, MaxListHeight = 542;
    const string Content = "rightmiddle/infonode/contentview/content";

    [Argument] BattleCheckInfoWndData m_data;
    [Node("rightmiddle/infonode/groundSp")] UISprite groundSp;
    [Node("rightmiddle/infonode/roleinfo/headbgsp/heropos/heroSp")] UISprite m_heroSp;
    [Node("rightmiddle/infonode/roleinfo/namebgsp/rolenameLb")] UILabel m_rolenameLb;
    [Node("rightmiddle/infonode/roleinfo/namebgsp/trendsp")] UISprite m_trendSp;
    [Node(Content)] QorGridList m_gridlist;
    [Node(Content + "/attrinfo/{hp,attack,defence}/attrstrLb")] UILabel[] m_attrstrLbs;
    [Node(Content + "/attrinfo/{hp,attack,defence}/attrLb")] UILabel[] m_attrLbs;
    [Node(Content + "/cdinfo")] Node m_cdinfo;
    [Node(Content + "/monsterstarpos")] Node m_monsterstarpos;
    [Node(Content + "/herostartpos")] Node m_herostartpos;
    [Node(Content + "/skillinfo")] Node m_skillinfo;
    [Node(Content + "/skillinfo/cellpos")] Node m_skillcellpos;
    [Node(Content + "/skillinfo/cellpos/SkillCheckCell")] Node m_skillcellGo;
    [Node(Content + "/skillinfo/xiansp")] Node m_xianSp;
    [Node(Content + "/buffinfo")] Node m_buffinfo;
    [Node(Content + "/buffinfo/cellpos")] Node m_buffcellpos;
    [Node(Content + "/buffinfo/cellpos/BuffCheckCell")] Node m_buffcellGo;
    [Node("rightmiddle/detailinfo")] Node m_detailinfo;
    [Node("rightmiddle/detailinfo/bgsp")] UISprite m_detailbgSp;
    [Node("rightmiddle/detailinfo/nameLb")] UILabel m_detailnameLb;
    [Node("rightmiddle/detailinfo/detailLb")] UILabel m_detailLb;
    [Node("rightmiddle/detailinfo/tipnode")] Node m_tipnode;
    [Node("rightmiddle/detailinfo/tipnode/tipLb")] UILabel m_tipLb;

    readonly List<BattleCheckCell> lines = [];

    QorPlayAnimtion m_anim = null!;
    BattleCheckCdCell m_cdCell = null!;
    int m_totalheight;

    BattleBaseController Fighter => m_data.p_controller;

    protected override void init()
    {
        m_anim = Node.GetOrAdd<QorPlayAnimtion>();
        m_cdCell = m_cdinfo.GetOrAdd<BattleCheckCdCell>();
        m_cdCell.p_chooseFunc = Choose;
        m_gridlist.init();
        m_skillcellGo.Active = m_buffcellGo.Active = m_detailinfo.Active = false;
    }

    protected override void initFixLb()
    {
        foreach (var (i, attribute) in ((int[])[ATTR_HP, ATTR_ATTACK, ATTR_DEFENSE]).Index()) m_attrstrLbs[i].Text = UIUtils.getAttrCombainStr(attribute);
    }

    protected override void initWnd()
    {
        foreach (var line in lines.Where(line => line != m_cdCell)) line.Node.Destroy();
        lines.Clear();
        ShowRole();
        ShowCdSkill();
        ShowSkills();
        ShowBuffs();
        var (width, height) = ((int)m_gridlist.ViewWidth, m_totalheight + Margin);
        m_gridlist.setContainerSize(width, height);
        // Ends the list where the window ends, so that a tap below closes the window.
        m_gridlist.UpdateComponentSize(width, Math.Min(MaxListHeight, height));
        groundSp.Height = Math.Min(MaxHeight, HeadHeight + m_totalheight + Margin);
        m_detailinfo.Active = false;
        if (lines.Find(line => line.Kind == m_data.p_firstchoosetype && (line.GetDataId() is null || Equals(line.GetDataId(), m_data.p_firstchooseparames))) is { } first)
            Choose(first);
    }

    protected override void PlayAnimation() => m_anim.PlayAndReset("BattleCheckInfoWnd_jin", onPlayAnimationEnd);

    public override void onClickOutOfSelf() => m_anim.PlayAndReset("BattleCheckInfoWnd_chu", Hide);

    void ShowRole()
    {
        var data = Fighter.p_data;
        var hero = Fighter.P_IsPlayer ? HeroUtil.Row(data) : null;
        var monster = Fighter.P_IsPlayer ? null : creature_proto.Instance.FindById(data.getValueInt32(ATTR_PROTOID));
        m_rolenameLb.Text = Text(hero?.namekey ?? monster?.namekey);
        HeroUtil.SetBattleHeroTrendType(m_trendSp, hero?.trend ?? monster?.trend ?? 0);
        RoleUtil.setIconByModelResId(m_heroSp, data.getValueInt32(ATTR_CLOTH_DISPLAYID));
        m_attrLbs[0].Text = Text("COMMON_FENHAO_STR", data.getCurHp(), data.getValueInt64(ATTR_HPMAX));
        m_attrLbs[1].Text = $"{data.getValueInt64(ATTR_ATTACK)}";
        m_attrLbs[2].Text = $"{data.getValueInt64(ATTR_DEFENSE)}";
    }

    void ShowCdSkill()
    {
        var skill = Fighter.P_IsPlayer ? null : Fighter.GetMonsterPreSkillData();
        m_cdinfo.Active = skill is not null;
        m_totalheight = skill is null ? HeightWithoutSkill : HeightWithSkill;
        m_skillinfo.LocalPosition = (skill is null ? m_herostartpos : m_monsterstarpos).LocalPosition;
        if (skill is null) return;
        m_cdCell.Show(skill, Fighter.GetMonsterLeftSkillCd());
        lines.Add(m_cdCell);
    }

    void ShowSkills()
    {
        List<BaseSkillData> skills = Fighter.P_IsPlayer ? AilmentRow.Of(Fighter.p_data) : [.. Fighter.p_battleDeActiveSkillManager.GetAllTeXingSkillDatas()];
        foreach (var (i, skill) in skills.Index()) Add<BattleCheckSkillCell>(m_skillcellGo, m_skillcellpos, i, new BattleCheckSkillCellData(skill, Fighter.P_IsPlayer));
        m_skillinfo.Active = skills.Count > 0;
        var height = SKILL_CELL_HEIGHT * skills.Count;
        m_xianSp.LocalPosition = m_xianSp.LocalPosition with { Y = m_skillcellpos.LocalPosition.Y - height + Margin };
        m_buffinfo.LocalPosition = m_buffinfo.LocalPosition with { Y = m_skillinfo.LocalPosition.Y - XIAN_DIS - height };
        m_totalheight += height + XIAN_DIS;
    }

    void ShowBuffs()
    {
        var team = Fighter.p_core.getTeamInfo(Fighter.p_teamIndex)?.p_summoner.p_buffMgr.getAllBuffs() ?? [];
        BattleBuff[] buffs = [.. Fighter.p_buffMgr.getAllBuffs().Concat(team).Where(static buff => buff.IsNeedShowIcon)];
        foreach (var (i, buff) in buffs.Index()) Add<BattleCheckBuffCell>(m_buffcellGo, m_buffcellpos, i, buff);
        m_totalheight += SKILL_CELL_HEIGHT * buffs.Length;
    }

    void Add<T>(Node model, Node parent, int index, object data) where T : BattleCheckCell, new()
    {
        var cell = model.Clone(parent).Add<T>();
        cell.p_chooseFunc = Choose;
        cell.Node.Active = true;
        cell.SetData(data);
        cell.Node.LocalPosition = new Vector3(0, -SKILL_CELL_HEIGHT * index, 0);
        lines.Add(cell);
    }

    void Choose(BattleCheckCell chosen)
    {
        foreach (var line in lines) line.SetIsChoosed(line == chosen);
        m_detailinfo.Active = true;
        (m_detailnameLb.Text, m_detailLb.Text) = chosen.Words;
        m_tipLb.Text = Text(chosen.Kind switch
        {
            BattleCheckInfoWndType.ABNORMAL => "BATTLE_CHECK_ABNORMAL_TIP",
            BattleCheckInfoWndType.TEXING => "BATTLE_CHECK_TEXING_TIP",
            BattleCheckInfoWndType.CD_SKILL => "BATTLE_CHECK_CD_SKILL_TIP",
            _ => "BATTLE_CHECK_BUFF_TIP",
        });
        PlaceDetail(m_detailinfo.Parent!.ToLocal(chosen.Node.Position).Y);
    }

    /// <summary>
    /// Places the description next to its line, with a height that fits the text. If the description would extend below the screen, it is moved up.
    /// </summary>
    void PlaceDetail(float y)
    {
        var top = m_detailbgSp.Node.LocalPosition.Y;
        m_tipnode.LocalPosition = m_tipnode.LocalPosition with { Y = m_detailLb.Node.LocalPosition.Y - m_detailLb.Height - Margin / 2 };
        m_detailbgSp.Height = (int)(top - m_tipnode.LocalPosition.Y) + m_tipLb.Height + Margin;
        var lowest = m_detailbgSp.Height - top - getScreenH() / 2 + Margin;
        m_detailinfo.LocalPosition = m_detailinfo.LocalPosition with { Y = Math.Max(y, lowest) };
    }
}
