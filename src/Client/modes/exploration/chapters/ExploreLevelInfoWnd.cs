namespace Client;

public sealed partial class ExploreLevelInfoWnd : LevelPageWnd
{
    const int TipGap = 60;

    [Argument] int m_levelId;
    [Node] UITexture bgtexture;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/levelLb")] UILabel levelLb;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/nameLb")] UILabel nameLb;
    [Node("leftbottom/qiunode/focuenode/levelnode/infonode/desLb")] UILabel desLb;
    [Node("infonode/challengeBtn/cost/costressp")] Node costressp;
    [Node("infonode/challengeBtn/cost/costLb")] PriceLabel costLb;
    [Node("infonode/foesnode")] Node foesnode;
    [Node("infonode/foesnode/foesLb")] UILabel foesLb;
    [Node("infonode/sweepBtn")] Node sweepBtn;

    explore_section_protoItem m_levelprotodata = null!;

    protected override List<IntegerList> Rewards => m_levelprotodata.rewards;

    protected override void OnArguments() =>
        m_levelprotodata = explore_section_proto.Instance.FindById(m_levelId) ?? throw new InvalidDataException($"There is no level {m_levelId}");

    protected override void initFixLb()
    {
        base.initFixLb();
        m_baseWndTitle!.setTitle(Text("EXPLORE_LEVEL_TITLE_STR"));
    }

    protected override void initWithOutLoad()
    {
        var difficulty = explore_difficulty_proto.Instance.FindById(m_levelprotodata.difficulty)!;
        levelLb.Text = Text("EXPLORE_LEVEL_SHOW_STR", ExploreManager.Instance.GetLevelShowStr(m_levelId), Text(difficulty.name));
        (nameLb.Text, desLb.Text) = (Text(m_levelprotodata.title_key), Text(m_levelprotodata.des_key));
        signSp.SpriteName = difficulty.levelbigicon;
        NamedPicture.Show(bgtexture, ExploreManager.LevelRoadPicture(m_levelprotodata, difficulty.bg_icon));
        costressp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.PHYSICAL, 0, true);
        costLb.Show(ResourceTypeDefine.PHYSICAL, m_levelprotodata.phy_cost);
        var strength = SiteEnemies.StrengthOf(m_levelId);
        var foes = Text("EXPLORE_FOES_STR", strength);
        var isDangerous = DangerousFights.Waits(SiteEnemies.StageOf(m_levelId, 0, ExploreDefine.EXPLORE_SITE_BOSS));
        (foesnode.Active, foesLb.Text) = (strength > 0, isDangerous ? $"{foes} · {Text($"OUTPOST_TYPE_DIFFICULTY_{ModeStages.DangerousStage}")}" : foes);
        sweepBtn.Active = ExploreManager.Instance.GetLevelIsPass(m_levelId);
    }

    protected override void registEvent()
    {
        base.registEvent();
        sweepBtn.OnClick(Sweep);
    }

    /// <summary>
    /// Opens the window for sweeping the level (repeating it without playing). If the player has no tickets for this, shows where to get them.
    /// </summary>
    void Sweep()
    {
        var cost = SweepCost.Of(m_levelprotodata);
        if (cost.HasItems) PopWindowManager.Instance.open(WndNameDefine.EXPLORE_SWEEP_WND, [m_levelId]);
        else TipsManager.Instance.DirectOpenItemTip(ItemRow.Item(cost.Item, cost.Items), sweepBtn.Position, TipGap, TipGap, false, null, 0);
    }

    protected override object? Subject => m_levelId;

    protected override void OnClickChallenge() => ExploreManager.Instance.send_explore_section_prepare_c2s(m_levelId);
}

readonly record struct SweepCost(int Item, int Items, int Stamina)
{
    public static SweepCost Of(explore_section_protoItem level) => new(
        ExploreManager.Instance.GetCommnoValue(ExploreDefine.EXPLORE_COMMON_SWEEP_COST_KEY),
        explore_difficulty_proto.Instance.FindById(level.difficulty)?.cost_value ?? 0, level.phy_cost);

    public bool HasItems => ItemUtil.getItemNum(Item) >= Items;
}
