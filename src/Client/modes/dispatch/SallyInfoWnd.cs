namespace Client;

/// <summary>The window in which the player prepares an errand: the list of heroes, the errand's conditions, and the team's chances.</summary>
public sealed partial class SallyInfoWnd : BaseWnd
{
    const float RewardSize = 0.8f;

    [Argument] SallyLevelData m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Asset(PathManager.BASE_SKILL_CELL_PATH)] Template skillCell;
    [Asset("BaseItem/BaseSallyInfoCell")] Template infoCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("top")] Node top;
    [Node("toppanel")] Node toppanel;
    [Node("lefttop/choosehero/choosecondition")] Node choosecondition;
    [Node("lefttop/choosehero/chooseview/content")] QorGridList m_herogrid;
    [Node("infonode")] Node infonode;
    [Node("infonode/titlenode/sallySp")] UISprite sallySp;
    [Node("infonode/titlenode/titleLb")] UILabel titleLb;
    [Node("infonode/titlenode/starpos")] Node starpos;
    [Node("infonode/titlenode/starpos/starsp")] Node starsp;
    [Node("infonode/teamnode/teamstrLb")] UILabel teamstrLb;
    [Node("infonode/teamnode/teamLb")] UILabel teamLb;
    [Node("infonode/infomationnode/infoview/content")] QorGridList m_infogrid;
    [Node("infonode/infomationnode/leftrowsp")] Node leftrowsp;
    [Node("infonode/infomationnode/rightrowsp")] Node rightrowsp;
    [Node("infonode/infomationnode/empty")] Node empty;
    [Node("infonode/infomationnode/titleLb")] Node wishes;
    [Node("infonode/rewardnode/normalpos")] Node normalpos;
    [Node("infonode/rewardnode/extrapos")] Node extrapos;

    sally_data_protoItem m_protodata = null!;
    BaseItemCell normalItem = null!, extraItem = null!;
    WoxDropMenu menu = null!;
    NodePool stars = null!;
    SortType m_currentsorttype;
    bool m_asce = true;

    protected override void OnArguments() => m_protodata = RowOf(m_data);

    static sally_data_protoItem RowOf(SallyLevelData errand) =>
        sally_data_proto.Instance.FindById(errand.p_protoid) ?? throw new InvalidDataException($"There is no errand {errand.p_protoid}");

    protected override void init()
    {
        AddTitleBar(top, "SALLY_INFO_WND_TITLE_STR", ExplainDefine.ExplainType.SALLY).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        costsp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.PHYSICAL, 0, true);
        m_herogrid.InitWith<SallyChooseCell>(OnCreateCell);
        var arrows = infonode.Add<QorGridRow>();
        arrows.InitRow(leftrowsp, rightrowsp);
        m_infogrid.InitWith<SallyInformationCell>(OnCreateInformationCell, arrows);
        stars = new NodePool(() => starsp.Clone(starpos));
    }

    protected override void onInitLoadCompleted()
    {
        menu = HeroSortMenu.Create(sortMenu, toppanel, choosecondition.Position, (type, _) =>
        {
            if (type == m_currentsorttype) return;
            m_currentsorttype = type;
            _initCurChooseShow();
        }, OnOrderClick);
        (normalItem, extraItem) = (MakeItem(normalpos), MakeItem(extrapos));
    }

    protected override void initWnd()
    {
        var index = DropMenuManager.Instance.getDropIndex(DropMenuType.SALLYINFO);
        (m_currentsorttype, m_asce) = (HeroSortMenu.TypeAt(index), true);
        menu.SetData(DropMenuType.SALLYINFO, index);
        ResetTeam(m_data.p_status == (byte)SallyDefine.SallyStatus.Predestine ? [.. m_data.p_heroids] : []);
    }

    protected override void registEvent()
    {
        goBtn.OnClick(onClickGo);
        Subscribe(UpdateStates, HeroUtil.StateEvents);
        Subscribe(Event.SALLY_UPDATE_LIST, (_, ids) =>
        {
            if (ids.Contains(m_data.p_id)) OnNewOffer();
        });
        Subscribe(Event.HERO_DELETE, _ => ResetTeam(ChosenIds));
        AtEnd(MainCharManager.Instance.Follow(ATTR_SELF_PHYSICAL, _initAction));
    }

    /// <summary>Closes the window, but keeps the chosen team, so that it is selected when the window is next opened.</summary>
    public override void CloseWnd(bool formclickcloseBtn)
    {
        if (m_hadchoosedheros.Count > 0)
        {
            m_data.DopreDestine(ChosenIds);
            Event.SALLY_UPDATE_STATU.Publish(m_data.p_id);
        }
        base.CloseWnd(formclickcloseBtn);
    }

    /// <summary>Shows the errand's new data, or closes the window if the errand is no longer offered.</summary>
    internal void OnDataReplaced(SallyData errands)
    {
        if (errands.Find(m_data.p_id) is not { IsOffered: true } errand)
        {
            Hide();
            return;
        }
        m_data = errand;
        if (GetIsBaseWndTriggerComplete()) OnNewOffer();
    }

    /// <summary>Called when another errand has replaced the one in this window. Shows the new errand and keeps the chosen team.</summary>
    void OnNewOffer()
    {
        m_protodata = RowOf(m_data);
        ResetTeam(ChosenIds);
    }

    void ResetTeam(List<long> team)
    {
        m_hadchoosedheros.Clear();
        SallyWnd.ShowTeamCount(teamLb);
        _initCurChooseShow();
        _initRightInfo();
        foreach (var hero in team.Where(IsAvailable).Select(HeroListManager.Instance.getHeroDataById).OfType<BaseData>().Take(m_protodata.limit_nums))
            OnChooseCellByType(hero, true);
        OnChooseNumsChange();
    }

    void _initCurChooseShow()
    {
        var heroes = HeroListManager.Instance.getAllHeroData();
        HeroListManager.Instance.SortList(heroes, m_currentsorttype, m_asce);
        m_herogrid.SetData([.. heroes]);
    }

    void OnOrderClick(bool asce)
    {
        m_asce = asce;
        _initCurChooseShow();
    }

    void _initRightInfo()
    {
        ShowEmptySlots();
        (titleLb.Text, sallySp.SpriteName) = (Text(m_protodata.name), m_protodata.icon);
        stars.Show(m_protodata.star, static (star, i, _) => star.LocalPosition = new(32 * i, 0, 0));
        m_infogrid.SetData([.. m_data.p_infos]);
        empty.Active = m_data.p_infos.Count == 0;
        wishes.Active = !empty.Active;
        SallyCell.ShowReward(normalItem, m_data.p_base_rewards);
        SallyCell.ShowReward(extraItem, m_data.p_extra_rewards);
    }

    BaseItemCell MakeItem(Node parent)
    {
        var cell = itemCell.Create(parent);
        cell.LocalScale = new Vector3(RewardSize);
        return cell.Add<BaseItemCell>();
    }

    void OnCreateCell(SallyChooseCell cell)
    {
        cell.p_getIsChooseFunc = GetIsHadChoosedHeroId;
        cell.p_ChooseFuncCall = OnChooseCell;
        cell.p_getIsCanShow = GetIsCanShowSkill;
        cell.SetHeroTemplateGo(heroCell, skillCell);
    }

    void OnCreateInformationCell(SallyInformationCell cell)
    {
        cell.p_getIsMeetCondition = GetIsMeetCondition;
        cell.SetSkillTemplateGo(infoCell);
    }

    void UpdateStates()
    {
        foreach (var cell in m_herogrid.GetAllCells().OfType<SallyChooseCell>()) cell.UpdateHeroState();
    }
}
