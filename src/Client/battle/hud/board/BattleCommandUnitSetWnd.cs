namespace Client;

/// <summary>The command board: the row of beads that the player links to make heroes act, the amulet's skill, and the state of the round.</summary>
[Template("Battle/BattleBoard")]
public sealed partial class BattleCommandUnitSetWnd : WoxComponent
{
    public const int UNIT_CELL_WIDTH = 98;
    const int ChipWidth = 84;
    const int RoundGap = 8;

    [Node("TopLeft/waveandround/roundnode")] Node m_roundnode;
    [Node("TopLeft/waveandround/roundnode/roundstrLb")] UILabel m_roundstrLb;
    [Node("TopLeft/waveandround/roundnode/roundstrLb1")] UILabel m_roundstreffectLb;
    [Node("TopLeft/waveandround/roundnode/roundstrLb/roundLb")] UILabel m_roundLb;
    [Node("TopLeft/waveandround/roundnode/roundstrLb1/roundLb1")] UILabel m_roundeffectLb;
    [Node("TopLeft/waveandround/roundnode/bgsp/effectnode")] Node m_leftwaveeffectGo;
    [Node("TopLeft/goodsnode")] Node m_goodsnode;
    [Node("TopLeft/chooseskillnode")] Node m_chooseskillnode;
    [Node("TopLeft/chooseskillnode/ChooseSkillCell")] Node m_chooseskillGo;
    [Node("RightBottom/unitpos")] Node m_unitpos;
    [Node("RightBottom/unitnobreakschemepos")] Node m_unitnobreakschemepos;
    [Node("RightBottom/unitorigionpos")] Node m_unitorigionpos;
    [Node("RightBottom/unitwithteamskillpos")] Node m_unitwithteamskillpos;
    [Node("RightBottom/UnitCell")] Node m_unitCellGo;
    [Node("RightBottom/resetBtn")] Node m_resetBtn;
    [Node("BottomCenter/blacknode")] Node m_blacknode;
    [Node("BottomCenter/turnSp")] Node turn;
    [Node("BottomCenter/turnSp/turnLb")] UILabel turnLb;
    [Node("BottomCenter/blacknode/turnVeilSp")] Node turnVeil;
    [Node("choosenode")] Node m_choosenode;

    readonly List<ExploreAdditionCell> m_goodscells = [];
    readonly List<BattleChooseSkillShowCell> m_skillchoosecells = [];

    QorPlayAnimtion m_roundAnim = null!;
    BattleCommandActionTimesUI m_actiontimesUI = null!;
    BattleCommandDamageAccOneActionUI m_damageaccUI = null!;
    BattleCommandSkillInfo m_skillinfo = null!;
    BattleCommandTeamSkillUI m_teamskillUI = null!;
    BattleCommandUnitChooseLinkTip m_linkTip = null!;
    BattleCommandChooseUI m_chooseUI = null!;
    BattleCommandCastSkillTipUI m_castSkillTip = null!;
    BattleCommandRoleUI m_commandUI = null!;
    BattleCommandBreakSchemeUI m_breakSchemeUI = null!;
    Template? m_stuffcelltemplateGo;
    BattleTeamInfo m_selfteaminfo = null!;
    bool m_isinit;

    static BattleCore Battle => BattleManager.Instance.p_BattleCore!;

    /// <param name="stuffcelltemplateGo">The template of a cell for an item that the team carries on an exploration.</param>
    public void SetData(Template? stuffcelltemplateGo)
    {
        m_stuffcelltemplateGo = stuffcelltemplateGo;
        m_selfteaminfo = Battle.getSelfTeamInfo();
        if (!m_isinit) Build();
        m_isinit = true;
        initUI();
    }

    public void StartNextBattle() => initUI();

    void Build()
    {
        m_commandUI = GetPart<BattleCommandRoleUI>("LeftBottom/commandnode");
        m_commandUI.Init();
        m_roundAnim = m_roundnode.GetOrAdd<QorPlayAnimtion>();
        m_actiontimesUI = GetPart<BattleCommandActionTimesUI>("TopLeft/waveandround/roundnode/actiontimes");
        m_actiontimesUI.InitActionTimesSp();
        m_damageaccUI = GetPart<BattleCommandDamageAccOneActionUI>("TopRight/damage");
        m_damageaccUI.InitDamageUI();
        m_skillinfo = GetPart<BattleCommandSkillInfo>("RightBottom/SkillInfo");
        m_linkTip = GetPart<BattleCommandUnitChooseLinkTip>("RightBottom/unitpos/linknode");
        (m_linkTip.p_getPosByIndex, m_linkTip.p_LocalIndexByIndex) = (GetUnitCellPos, GetLocalIndex);
        m_breakSchemeUI = GetPart<BattleCommandBreakSchemeUI>("RightBottom/unitpos/breakthrough");
        m_teamskillUI = GetPart<BattleCommandTeamSkillUI>("RightBottom/teamskill");
        m_teamskillUI.p_showSkillInfo = SetTeamSkillInfoShow;
        m_draghint.p_getRun = FindDrag;
        m_chooseUI = m_choosenode.GetOrAdd<BattleCommandChooseUI>();
        m_choosenode.GetOrAdd<BattleCommandChooseCasterTip>();
        m_castSkillTip = GetPart<BattleCommandCastSkillTipUI>("casttip");
        m_castSkillTip.InitUI();
        pool = new(m_unitCellGo, m_unitpos, Bind);
        m_chooseskillGo.Active = false;
        initFixLb();
        Subscribe(Event.ON_BATTLE_STUFF_CHANGE, OnStuffPointChange);
        m_resetBtn.OnClick(onClickReset);
    }

    T GetPart<T>(string path) where T : Component, new() => Node.Child(path).GetOrAdd<T>();

    void initFixLb()
    {
        foreach (var (caption, number) in new[] { (m_roundstrLb, m_roundLb), (m_roundstreffectLb, m_roundeffectLb) })
        {
            caption.Text = Text("BATTLE_ROUND_STR");
            number.Node.LocalPosition = number.Node.LocalPosition with { X = caption.Width + RoundGap };
        }
    }

    void initUI()
    {
        InitTeamSkillUI();
        InitGoodsCells();
        initUnitCells();
        setSkillShow(false);
        m_linkTip.Init();
        m_breakSchemeUI.Init();
        ShowRound();
        UpdateUnitSetCellState();
    }

    void InitTeamSkillUI()
    {
        var hasSkill = m_selfteaminfo.p_summoner.GetHadAmuletSkill();
        if (hasSkill) m_teamskillUI.SetData(m_selfteaminfo);
        m_teamskillUI.Node.Active = hasSkill && !Battle.GetIsHadActionCommandBattle;
        var across = hasSkill ? m_unitwithteamskillpos : m_unitorigionpos;
        var up = m_selfteaminfo.GetNeedTriggerBreakThrough() ? m_unitorigionpos : m_unitnobreakschemepos;
        m_unitpos.LocalPosition = new Vector3(across.LocalPosition.X, up.LocalPosition.Y, m_unitpos.LocalPosition.Z);
    }

    /// <summary>
    /// Shows the items of this battle. Removes those of the previous battle first, since the board can be reused if one battle directly follows
    /// another.
    /// </summary>
    void InitGoodsCells()
    {
        m_goodscells.ForEach(static cell => cell.Node.Destroy());
        m_goodscells.Clear();
        if (m_stuffcelltemplateGo is null) return;
        foreach (var (i, stuff) in Battle.p_battledata.p_stuffs.Index())
        {
            var cell = m_stuffcelltemplateGo.Create(m_goodsnode).GetOrAdd<ExploreAdditionCell>();
            cell.Node.Active = true;
            cell.Node.LocalPosition = new Vector3(ChipWidth * i, 0, 0);
            cell.SetData(new ExploreStuffVo(stuff));
            m_goodscells.Add(cell);
        }
    }

    void OnStuffPointChange(int id)
    {
        if (Battle.p_battledata.GetStuff(id) is not { } stuff) return;
        foreach (var cell in m_goodscells)
            if ((cell.GetData() as ExploreStuffVo)?.p_stuff_id == id) cell.OnPointChange(new ExploreStuffVo(stuff));
    }

    public void AddChooseTeamSkill(int skillId)
    {
        var cell = m_chooseskillGo.Clone(m_chooseskillnode).GetOrAdd<BattleChooseSkillShowCell>();
        cell.Node.Active = true;
        cell.SetSkill(skillId);
        cell.Node.LocalPosition = new Vector3(ChipWidth * m_skillchoosecells.Count, 0, 0);
        m_skillchoosecells.Add(cell);
    }

    /// <summary>Shows the new round's number on the board, after the banner of the round has closed.</summary>
    public void OnBigRoundIn()
    {
        if (Battle.p_currentWaveroundNum == 1) ShowRound();
        else m_roundAnim.PlayAndReset("roundnode", () =>
        {
            ShowRound();
            m_roundAnim.PlayAndReset("roundnode_2");
        });
        m_actiontimesUI.onPrepareTeamActionNewRoundIn();
        m_breakSchemeUI.OnBigRoundIn();
        m_linkTip.OnBigRoundIn();
    }

    void ShowRound()
    {
        m_roundLb.Text = m_roundeffectLb.Text = $"{Battle.p_currentWaveroundNum}";
        m_leftwaveeffectGo.Active = true;
        m_leftwaveeffectGo.Get<UIEffect>()?.play();
    }

    protected override void OnUpdate()
    {
        if (!m_isinit) return;
        UpdateUnitActions();
        UpdateCancelHint();
    }

    // A hint for players who only tap single beads, although neighbouring beads of one hero have a stronger effect if used together

    [Node("RightBottom/unitpos/draghint")] BattleCommandDragHint m_draghint;

    void UpdateDragHint()
    {
        var isForAll = m_leftindex == 0 && m_rightindex == m_unitcells.Count - 1 && m_selfteaminfo.GetBreakThroughCondition();
        if (m_rightindex > m_leftindex) m_draghint.OnDragged(isForAll);
        else if (GroupAt(m_leftindex) is var (first, last) && last > first) m_draghint.OnTapped();
    }

    (int First, int Last) GroupAt(int index)
    {
        var units = m_selfteaminfo.GetAllActionUnits();
        var (first, last) = (index, index);
        while (IsJoined(first - 1)) first--;
        while (IsJoined(last + 1)) last++;
        return (first, last);

        bool IsJoined(int other) =>
            other >= 0 && other < units.Count && !units[other].P_IsSpecialUnit && units[other].p_unit_param == units[index].p_unit_param;
    }

    /// <summary>
    /// Finds beads that the player could select by dragging now. Returns the left end and the right end of the drag, or null if no drag is possible.
    /// Always returns null during tutorials.
    /// </summary>
    (Vector3 From, Vector3 To)? FindDrag(bool isForAll)
    {
        if (GuideTarget.IsTeamBusy || Battle.GetIsNeedAutoChooseAction || GuideManager.Instance.getIsGuiding() || !GetUnitIsRemoveAndCreateActionFin())
            return null;
        // Shows no hint while new beads are on their way to the board.
        if (m_unitcells.Count != m_selfteaminfo.GetAllActionUnits().Count) return null;
        if (isForAll) return m_unitcells.Count > 1 && m_selfteaminfo.GetBreakThroughCondition() ? DragAcross(0, m_unitcells.Count - 1) : null;
        for (var i = 0; i < m_unitcells.Count; i++)
        {
            if (GroupAt(i) is var (first, last) && last > first && m_selfteaminfo.GetChooseIndexState(first, last) == BattleDefine.BATTLE_ACTION_UNIT_USE_RESULT_NORMAL)
                return DragAcross(first, last);
        }
        return null;
    }

    (Vector3 From, Vector3 To) DragAcross(int first, int last) => (GetUnitCellPos(last), GetUnitCellPos(first));
}

/// <summary>The icon of a skill that the player has chosen for this battle.</summary>
[Template("Battle/BattleBoard", "TopLeft/chooseskillnode/ChooseSkillCell")]
public sealed partial class BattleChooseSkillShowCell : WoxComponent
{
    [Node("bgsp/skillsp")] UISprite m_skillSp;

    public void SetSkill(int skillId) => m_skillSp.SpriteName = BaseSkillData.createSkillProtoData(skillId, 1).m_skill_icon;
}
