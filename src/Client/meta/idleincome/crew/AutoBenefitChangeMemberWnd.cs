namespace Client;

/// <summary>Lets the player choose the crew. Also shows the bands, which are sets of heroes that earn more together.</summary>
public sealed partial class AutoBenefitChangeMemberWnd : BaseWnd
{
    const int None = -1;

    static readonly Vector3 bandInfoOffset = new(-46, 52, 0);

    [Asset(PathManager.BASE_HERO_CHOOSE_NODE_PATH)] Template chooser;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroTile;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("top")] Node top;
    [Node("top/chooseinfo/member/memberLb")] UILabel m_memberLb;
    [Node("top/chooseinfo/fight/fightstrLb")] UILabel m_fightstrLb;
    [Node("top/chooseinfo/fight/fightLb")] UILabel m_fightLb;
    [Node("top/chooseinfo/reward/resnode_{1..4}")] Node[] speeds;
    [Node("lefttop/BaseChooseHeroNode")] Node chooserPlace;
    [Node("infonode/chooseedview/content")] QorGridList m_herogrid;
    [Node("infonode/HeroSelectShowCell")] Node placeCell;
    [Node("leftbottom/bandlist/contentview/content")] QorGridList m_bandgrid;
    [Node("leftbottom/bandlist/AutoBenefitBandCell")] Node bandCell;
    [Node("leftbottom/bandlist/nobandLb")] Node noBands;
    [Node("leftbottom/bandlist/rownode")] Node bandRow;
    [Node("leftbottom/bandlist/rownode/leftrowBtn")] Node bandsBack;
    [Node("leftbottom/bandlist/rownode/rightrowBtn")] Node bandsOn;
    [Node("leftbottom/bandlist/saveBtn")] Node m_saveBtn;
    [Node("toppanel")] Node toppanel;
    [Node("toppanel/leftrowBtn")] Node placesBack;
    [Node("toppanel/rightrowBtn")] Node placesOn;
    [Node("toppanel/bandinfo")] Node bandinfo;

    AutoBenefitRewardSpeedCell[] m_rewardspeedcells = [];
    BaseChooseHeroNode m_chooseHeroNode = null!;
    AutoBenefitBandInfoUI m_bandinfoUI = null!;
    HeroSlot[] slots = [];
    int m_maxcanchoosenum;
    int m_choosebandId = None;

    static AutoBenefitManager Crew => AutoBenefitManager.Instance;

    /// <summary>The crew that is saved on the server.</summary>
    static List<battle_location> m_lastmembers => Crew.GetAllMembers();

    List<BaseData> ChosenHeroes => m_chooseHeroNode.GetAllHadChoosedHeroDatas();

    protected override void OnArguments() => m_maxcanchoosenum = Crew.GetMaxOpenNum();

    protected override void init()
    {
        AddTitleBar(top).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_rewardspeedcells = [.. speeds.Select(static node => node.Add<AutoBenefitRewardSpeedCell>())];
        m_bandinfoUI = bandinfo.Add<AutoBenefitBandInfoUI>();
        (m_bandinfoUI.p_getIsHadChooseProtoFunc, m_bandinfoUI.p_OnCloseInfoFunc) = (GetIsHadChooseProtoFunc, OnRemoveLastChooseCell);
        m_bandinfoUI.p_callHeroFunc = ToggleBandHero;
        bandinfo.Active = false;
        placeCell.Active = false;
        bandCell.Active = false;
    }

    protected override void initFixLb()
    {
        m_baseWndTitle!.setTitle(Text("AUTO_BENEFIT_CHANGE_MEMBER_TITLE_STR"));
        m_fightstrLb.Text = Text("Common_MAOHAO_Str", Text("Common_Fight_Value_Str"));
    }

    protected override void onInitLoadCompleted()
    {
        m_chooseHeroNode = chooser.Create(chooserPlace).Add<BaseChooseHeroNode>();
        m_bandinfoUI.SetHeroCellGo(heroTile);
        SetUpList(m_bandgrid, bandCell, bandRow, bandsBack, bandsOn, node =>
        {
            if (node.Get<AutoBenefitBandCell>() is not null) return;
            var cell = node.Add<AutoBenefitBandCell>();
            (cell.p_choosecallFunc, cell.p_getIsActiveFunc) = (OnChooseCell, OnGetHadBandNums);
        });
        SetUpList(m_herogrid, placeCell, toppanel, placesBack, placesOn, node =>
        {
            if (node.Get<AutoBenefitHeroSelectShowCell>() is not null) return;
            var cell = node.Add<AutoBenefitHeroSelectShowCell>();
            cell.SetHeroHalfCellGo(heroCard);
            (cell.p_choosecallFunc, cell.p_getIsLocked) = (OnChooseHeroCell, index => !Crew.GetPositionIsOpen(index));
        });
    }

    static void SetUpList(QorGridList list, Node cell, Node row, Node back, Node on, Action<Node> make)
    {
        list.cellTemplateObj = cell;
        list.OnCreateCell += make;
        var arrows = row.Add<QorGridRow>();
        arrows.InitRow(back, on);
        list.init(gridrow: arrows);
    }

    protected override void registEvent()
    {
        m_saveBtn.OnClick(onClickSave);
        Subscribe(Event.AUTOBENEFIT_CHECK_BAND, band => BandCellOf(band)?.UpdateTip());
    }

    protected override void initWnd()
    {
        m_chooseHeroNode.SetData(new BaseChooseHeroNodeData
        {
            p_herodatas = HeroListManager.Instance.getAllHeroData(),
            p_hadchoosedheros = [.. m_lastmembers.Select(static member => HeroListManager.Instance.getHeroDataById(member.heroid)).OfType<BaseData>()],
            p_OnChooseHeroData = OnChooseHeroData,
        }, OpenChooseHeroType.AutoBenefit, null);
        _initChooseInfo(null);
        _initBandCells();
        _initHeroCells();
    }

    public override void completedOpen()
    {
        base.completedOpen();
        m_chooseHeroNode?.setDepth(getDepth() + 2);
    }

    void _initChooseInfo(BaseData? changedata)
    {
        m_memberLb.Text = Text("COMMON_FENHAO_STR", ChosenHeroes.Count, m_maxcanchoosenum);
        m_fightLb.Text = NumberTexts.Of(ChosenHeroes.Sum(static hero => hero.getValueInt64(ATTR_FIGHTFORCE)));
        var income = Crew.IncomeOf(ChosenHeroes);
        foreach (var (i, resource) in CrewIncome.StrengthBasedResources.Index()) m_rewardspeedcells[i].SetData(resource, income[resource]);
        if (changedata is null) return;
        foreach (var band in Crew.OpenBands.Where(band => band.bands.Contains(changedata.getValueInt32(ATTR_PROTOID)))) BandCellOf(IdOf(band))?.UpdateActive();
        if (bandinfo.Active) m_bandinfoUI.UpdateHeroState();
    }

    /// <summary>
    /// Fills the list of bands. Bands with the fewest missing heroes come first. The order does not change while the player chooses heroes.
    /// </summary>
    void _initBandCells()
    {
        noBands.Active = !Crew.OpenBands.Any();
        m_bandgrid.SetData([.. Crew.OpenBands.OrderBy(band => band.bands.Count - OnGetHadBandNums(IdOf(band))).ThenBy(IdOf).Select(static band => (object)IdOf(band))]);
    }

    static int IdOf(auto_benefit_band_protoItem band) => band.Number;

    int OnGetHadBandNums(int bandId) => auto_benefit_band_proto.Instance.FindById(bandId)!.bands.Count(GetIsHadChooseProtoFunc);

    bool GetIsHadChooseProtoFunc(int protoid) => m_chooseHeroNode.GetHadChooseHeroProtoId(protoid);

    void OnChooseCell(AutoBenefitBandCell cell)
    {
        var band = (int)cell.GetDataId()!;
        if (!Crew.GetBandIsHadChecked(band)) Crew.send_auto_benefit_check_band_c2s(band);
        OnRemoveLastChooseCell();
        cell.SetIsSelected(true);
        m_choosebandId = band;
        m_bandinfoUI.SetData(band, cell.Node.Parent!.ToWorld(cell.Node.LocalPosition + bandInfoOffset));
    }

    void OnRemoveLastChooseCell()
    {
        if (m_choosebandId != None) BandCellOf(m_choosebandId)?.SetIsSelected(false);
        m_choosebandId = None;
    }

    AutoBenefitBandCell? BandCellOf(int band) => m_bandgrid.GetCellById(band) as AutoBenefitBandCell;
}

/// <summary>A slot of the crew. Only scripts call its methods.</summary>
public sealed class AutoBenefitHeroSelectShowCellData(int index) : HeroSlot(index)
{
    public bool GetIsHadHeroData() => p_herodata is not null;
    public BaseData? GetHeroData() => p_herodata;
    public void AddHeroData(BaseData data) => p_herodata = data;
    public void RemoveHeroData() => p_herodata = null;
}

[Template("AutoBenefit/AutoBenefitChangeMemberWnd", "infonode/HeroSelectShowCell")]
public sealed partial class AutoBenefitHeroSelectShowCell : HeroSlotCell
{
    [Node("chooseBtn/heronode/closeBtn")] Node m_closeBtn;

    public override void SetHeroHalfCellGo(Template card)
    {
        base.SetHeroHalfCellGo(card);
        m_closeBtn.OnClick(OnClickCell);
    }
}

/// <summary>The crew's hourly income of a resource.</summary>
[Template("AutoBenefit/CrewSpeed")]
public sealed partial class AutoBenefitRewardSpeedCell : BaseComponent
{
    [Node("ressp")] Node m_resSp;
    [Node("resLb")] UILabel m_resLb;

    public void SetData(int resId, int count)
    {
        m_resSp.GetOrAdd<BaseResTips>().setProtoId(resId, 0, true);
        m_resLb.Text = Text("COMMON_SPEED_HOUR_STR", NumberTexts.Of(count));
    }
}
