using static Client.WndNameDefine;

namespace Client;

/// <summary>
/// The window for starting an expedition: the difficulties, their rewards, and the lucky heroes, who are stronger on this week's expeditions. Also
/// shown when today's expedition is over.
/// </summary>
public sealed partial class ExpeditionEnterWnd : BaseWnd
{
    const int LuckWidth = 224;
    const float DropSize = 0.8f;

    [Argument] int m_openwndchoosedifficulty = 0;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset("Expedition/ExpeditionLuckCell")] Template luckCell;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("top")] Node top;
    [Node("lefttop/bgsp/floortitleLb")] UILabel floortitleLb;
    [Node("lefttop/floorview/content")] QorGridList m_grid;
    [Node("infonode/host/talkLb")] UILabel talkLb;
    [Node("infonode/rankBtn")] Node rankBtn;
    [Node("infonode/voteBtn")] Node voteBtn;
    [Node("infonode/shopBtn")] Node shopBtn;
    [Node("infonode/lucknode/luckstrLb")] UILabel luckstrLb;
    [Node("infonode/lucknode/luckpos")] Node luckpos;
    [Node("infonode/rightinfo")] ExpeditionTimes times;
    [Node("infonode/rightinfo/difficultystrLb")] UILabel difficultystrLb;
    [Node("infonode/rightinfo/difficultyLb")] UILabel difficultyLb;
    [Node("infonode/rightinfo/foesLb")] UILabel foesLb;
    [Node("infonode/rightinfo/challengeBtn")] UISprite challengeBtn;
    [Node("infonode/rightinfo/reward/droppre/previewstrLb")] UILabel previewstrLb;
    [Node("infonode/rightinfo/reward/droppre/dropview/content")] QorGridList m_dropgrid;
    [Node("infonode/rightinfo/reward/droppre/amount{0..3}")] UILabel[] amounts;

    byte m_choosedifficulty;
    Redraw redraw = null!;

    static ExpeditionManager Expedition => ExpeditionManager.Instance;

    bool CanStart => Expedition.GetDifficultyIsOpen(m_choosedifficulty) && !Expedition.GetIsFinish();

    protected override void init()
    {
        AddTitleBar(top, "EXPEDITION_TITLE_STR", ExplainDefine.ExplainType.EXPENDITION).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.EXPEDITION_SCORE);
        m_grid.InitWith<ExpeditionDifficultyCell>(cell => (cell.p_choosecallFunc, cell.p_getIsChooseFunc) = (OnChooseCell, GetIsChooseDifficulty));
        redraw = new Redraw(this, initWnd);
    }

    protected override void onInitLoadCompleted()
    {
        m_dropgrid.cellTemplate = PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH);
        m_dropgrid.InitWith<BaseItemCell>(static cell => (cell.is_needShowCount, cell.Node.LocalScale) = (false, new Vector3(DropSize)));
    }

    protected override void initWnd()
    {
        initLeftDifficulty();
        InitLuck();
    }

    protected override void registEvent()
    {
        challengeBtn.Node.OnClick(OnClickChallenge);
        rankBtn.OnClick(RankManager.Instance.openExpenditionRank);
        shopBtn.OnClick(ExpeditionManager.OpenShop);
        voteBtn.OnClick(Expedition.send_expedition_query_vote_c2s);
        Subscribe(Event.EXPEDITION_DAY_CHANGE, redraw.Now);
    }

    public override void reShowVisible() => redraw.Shown();

    protected override void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        base.realCloseWnd(wndname, formclickcloseBtn);
        Expedition.BackFromExpedition();
    }

    public bool GetIsChooseDifficulty(int difficulty) => difficulty == m_choosedifficulty;

    public void OnChooseCell(byte difficulty)
    {
        if (difficulty == m_choosedifficulty) return;
        var before = m_choosedifficulty;
        m_choosedifficulty = difficulty;
        foreach (var id in (byte[])[before, difficulty]) (m_grid.GetCellById(id) as ExpeditionDifficultyCell)?.UpdateChooseState();
        InitDifficultyInfo();
    }

    void initLeftDifficulty()
    {
        List<byte> difficulties = [.. expedition_difficulty_proto.Instance._table.Select(static row => byte.Parse(row.id, CultureInfo.InvariantCulture)).Order()];
        var position = Math.Max(0, difficulties.IndexOf(m_openwndchoosedifficulty != 0 ? (byte)m_openwndchoosedifficulty : Expedition.GetMaxDifficulty()));
        m_grid.SetData([.. difficulties], position + 1, true, true);
        if (difficulties.Count == 0) return;
        m_choosedifficulty = difficulties[position];
        foreach (var cell in m_grid.GetAllCells().OfType<ExpeditionDifficultyCell>()) cell.UpdateChooseState();
        InitDifficultyInfo();
    }

    void InitDifficultyInfo()
    {
        var row = expedition_difficulty_proto.Instance.FindById(m_choosedifficulty);
        UIUtils.SetEnabledColor(challengeBtn, CanStart);
        difficultyLb.Text = Text(row?.name);
        foesLb.Text = StageLeader.LevelText(expedition_site_proto.Instance._table.Find(site => site.difficulty == m_choosedifficulty && site.outpostId != 0)?.outpostId ?? 0);
        m_dropgrid.SetData([.. ItemRow.Items(row?.drop_rewards)]);
        // Updates the amounts even if the items stay the same, since several difficulties have the same items in different amounts.
        foreach (var (i, amount) in amounts.Index()) amount.Text = row?.drop_rewards.ElementAtOrDefault(i) is { } prize ? NumberTexts.Of(prize.list[1]) : "";
    }

    void InitLuck()
    {
        foreach (var old in luckpos.Children.ToArray()) old.Destroy();
        var lucky = Expedition.GetLuckHeroProtoIds();
        for (var i = 0; i < lucky.Count; i++)
        {
            var cell = luckCell.Create(luckpos).Add<ExpeditionLuckCell>();
            cell.Node.LocalPosition = new(UIUtils.GetCellPosByMiddle(LuckWidth, i + 1, lucky.Count), 0, 0);
            cell.SetHeroHalfCellGo(heroCard);
            cell.SetData(BaseData.OfHero(lucky[i]));
        }
    }

    void OnClickChallenge()
    {
        if (CanStart) PopWindowManager.Instance.open(EXPEDITION_PREPARE_WND, [m_choosedifficulty]);
        else NotifyError(Expedition.GetIsFinish() ? "EXPEDITION_FINISH_TIP" : "EXPEDITION_DIFFICULTY_UP_OPEN_TIP");
    }
}

[Template("Expedition/ExpeditionEnterCell")]
public sealed partial class ExpeditionDifficultyCell : NewQorBaseCell<byte>
{
    public Action<byte>? p_choosecallFunc;
    public Func<int, bool>? p_getIsChooseFunc;

    [Node("node/bgsp")] UISprite bgsp;
    [Node("node/bgsp/levelLb")] UILabel levelLb;
    [Node("node/bgsp/locksp")] Node locksp;
    [Node("node/bgsp/selectsp")] Node selectsp;

    byte m_difficultyId => m_data;

    public override object GetDataId() => m_difficultyId;

    protected override void initCell()
    {
        levelLb.Text = Text(expedition_difficulty_proto.Instance.FindById(m_difficultyId)?.name);
        locksp.Active = !ExpeditionManager.Instance.GetDifficultyIsOpen(m_difficultyId);
        UIUtils.SetEnabledColor(bgsp, !locksp.Active);
        UpdateChooseState();
    }

    public void UpdateChooseState() => selectsp.Active = p_getIsChooseFunc?.Invoke(m_difficultyId) == true;

    protected override void registEvent() => bgsp.Node.OnClick(() => p_choosecallFunc?.Invoke(m_difficultyId));
}

/// <summary>A lucky hero, and how much stronger this hero is on the expedition.</summary>
[Template("Expedition/ExpeditionLuckCell")]
public sealed partial class ExpeditionLuckCell : NewQorBaseCell<BaseData>
{
    [Node("heropos")] Node m_heropos;
    [Node("attrnode/attrLb")] UILabel m_attrLb;

    BaseHeroHalfCell m_herohalfcell = null!;

    BaseData m_herodata => m_data;

    public void SetHeroHalfCellGo(Template card)
    {
        m_herohalfcell = card.Create(m_heropos).Add<BaseHeroHalfCell>();
        m_herohalfcell.p_clickHandler = _ => HeroInfoManager.ShowGeneralInfo(m_herodata);
        m_herohalfcell.setprotostate(true);
    }

    protected override void initCell()
    {
        m_herohalfcell.SetData(m_herodata);
        var luck = expedition_lucky_proto.Instance.FindById(HeroUtil.Row(m_herodata)?.star ?? 0);
        m_attrLb.Text = Text("EXPEDITION_ATTR_ADD_STR", (luck?.improve ?? 0) / 10);
    }
}
