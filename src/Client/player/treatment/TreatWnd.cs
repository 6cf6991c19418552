namespace Client;

/// <summary>
/// The window for treating wounded heroes with remedies. At home, heroes can also be put into a room of the infirmary, or be healed immediately for
/// gold. At a camp, the number of treatments is limited.
/// </summary>
public sealed partial class TreatWnd : BaseWnd
{
    const int TallListHeight = 580, ShortListHeight = 460;

    [Argument] OpenTreatType m_OpenType;
    /// <summary>At home, the ID of the infirmary. At a camp, the number of treatments that were left when the window opened.</summary>
    [Argument] int m_roomid;
    [Argument] int m_roomindex;
    /// <summary>The hero that the window selects when it opens.</summary>
    [Argument] BaseData? m_patient;
    [Asset("BaseHero/BaseChooseHeroNode")] Template heroChooser;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("bgTex")] UITexture m_placeTex;
    [Node("TopleftNode")] Node m_topleftNode;
    [Node("RightNode/TreatForm")] Node m_treatForm;
    [Node("RightNode/SupplyForm")] Node m_supplyForm;
    [Node("RightNode/SupplyForm/Label")] UILabel m_supplyLb;

    BaseChooseHeroNode m_chooser = null!;
    List<BaseData> m_herolist = [];
    byte m_leftsupplytimes;
    bool hasOpened;

    static TreatManager Infirmary => TreatManager.Instance;

    bool IsCamp => m_OpenType == OpenTreatType.SUPPLY;

    /// <summary>Selects the hero that the player has chosen in the infirmary while this window was already open.</summary>
    public override void reOpenWnd(object?[]? list)
    {
        base.reOpenWnd(list);
        m_chooser?.OnChooseHeroData(m_patient);
        m_chooser?.UpdateData(m_herolist);
    }

    public override void reShowVisible()
    {
        // Removes heroes who were healed while another window covered this one.
        EndSuccess();
        RemoveTreated();
    }

    public override void completedOpen()
    {
        base.completedOpen();
        m_chooser?.setDepth(getDepth() + 2);
    }

    public override void CloseWnd(bool formclickcloseBtn)
    {
        if (NeedsLeaveConfirmation)
            DialogManager.Instance.AskBeforeLoss($"{Text("TREAT_SUPPLY_END_STR")}\n{m_supplyLb.Text}", () => QuitCampAndClose(formclickcloseBtn));
        else QuitCampAndClose(formclickcloseBtn);
    }

    /// <summary>
    /// Whether the player must confirm leaving the camp, since it is not possible to return. Confirmation is only needed if the player has already
    /// used a remedy here and could still treat other heroes.
    /// </summary>
    bool NeedsLeaveConfirmation => IsCamp && !IsClosing && m_leftsupplytimes > 0 && m_leftsupplytimes < m_roomid
        && TreatManager.Remedies.Count > 0 && Infirmary.Waiting(ExploreManager.Instance.GetAllInExploreHeroDatas()).Exists(static hero => hero.getCurHp() > 0);

    void QuitCampAndClose(bool formclickcloseBtn)
    {
        if (IsCamp && !IsClosing) ExploreManager.Instance.send_explore_camp_quit_c2s();
        base.CloseWnd(formclickcloseBtn);
    }

    public override void CloseAllWnd()
    {
        if (!IsCamp)
        {
            base.CloseAllWnd();
            return;
        }
        SoundManager.Instance.playUIEffectSound("back.mp3");
        ExploreManager.Instance.QuitExplore();
        SoundManager.Instance.playSceneSound();
    }

    protected override void OnArguments()
    {
        if (IsCamp) m_leftsupplytimes = (byte)m_roomid;
        m_herolist = Infirmary.Waiting(IsCamp ? ExploreManager.Instance.GetAllInExploreHeroDatas() : HeroListManager.Instance.getAllHeroData());
        if (IsCamp) m_teamWounds = WoundsOf(m_herolist);
        // At a camp, the caller does not choose a hero. Selects the one with the lowest percentage of health. Defeated heroes are skipped, since
        // remedies do not help them.
        if (IsCamp) m_patient = m_herolist.FindAll(static hero => hero.getCurHp() > 0).MinBy(TreatManager.HealthFractionOf);
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, help: ExplainDefine.ExplainType.TREAT).p_showmain = !IsCamp;
        m_baseWndTitle!.setTitle(Text(IsCamp ? "TREAT_SUPPLY_STR" : "TREAT_CURE_STR"));
        m_baseWndTitle.setResType(IsCamp ? 0 : ResourceTypeDefine.GOLD, IsCamp ? 0 : ResourceTypeDefine.PHYSICAL);
        (m_treatForm.Active, m_supplyForm.Active) = (!IsCamp, IsCamp);
        if (IsCamp) NamedPicture.Show(m_placeTex, ExploreManager.Instance.CampPicture);
        MakeHero();
    }

    protected override void onInitLoadCompleted()
    {
        m_chooser = heroChooser.Create(m_topleftNode).Add<BaseChooseHeroNode>();
        m_chooser.setDepth(getDepth() + 2);
        MakeGrid(itemCell);
        m_chooser.SetData(new BaseChooseHeroNodeData { p_herodatas = m_herolist, p_OnChooseHeroData = OnClickHero, p_isshowHp = true, p_ischosefirst = true },
            IsCamp ? OpenChooseHeroType.TreatMent : OpenChooseHeroType.Cure, m_patient);
    }

    protected override void registEvent()
    {
        m_effectNode.OnClick(OnclickEffectTips);
        RegisterCure();
        Subscribe(Event.ITEM_DELETE, OnItemDeleted);
        Subscribe(Event.TREAT_QUICKSUC, id =>
        {
            if (IsChosen(id)) PlayerSucEffect();
            UpdateTreatNum();
        });
        Subscribe(Event.CURE_HERO_FINISH, ids =>
        {
            if (ids.Any(IsChosen)) PlayerSucEffect();
            UpdateTreatNum();
        });
        Subscribe(Event.EXPLORE_CAMP_CURE_LEFT_TIMES_CHANGE, left =>
        {
            m_leftsupplytimes = left;
            UpdateSupplyFrom();
            UpdateRemedyCells();
        });
    }

    protected override void initWnd()
    {
        UpdateTreatNum();
        UpdateSupplyFrom();
    }

    /// <summary>The window only counts as fully opened once a hero is selected.</summary>
    protected override void onTriggerComplete()
    {
        if (hasOpened || m_ChooseData is null || !GetIsBaseWndTriggerComplete()) return;
        hasOpened = true;
        completeLoadAndOpen();
    }

    protected override void realCloseWndSelfAll() => GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);

    void UpdateSupplyFrom()
    {
        if (IsCamp)
            m_supplyLb.Text = Text("TREAT_SUPPLY_LEFT_TIME_STR", Text("COMMON_FENHAO_STR", m_leftsupplytimes, ExploreManager.Instance.GetCommnoValue(ExploreDefine.EXPLORE_COMMON_SUPPLY_MAX_TIMES)));
    }
}
