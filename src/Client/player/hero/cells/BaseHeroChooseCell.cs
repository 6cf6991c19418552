namespace Client;

/// <summary>
/// A hero in a list from which the player chooses. Shows the hero's health and state. In the list for awakenings, shows how many other heroes of the
/// same kind the next awakening uses up.
/// </summary>
[Template("BaseHero/BaseHeroChooseCell")]
public sealed partial class BaseHeroChooseCell : NewQorBaseCell<BaseData>
{
    const float CornerScale = 0.7f;
    static readonly Vector3 cornerPosition = new(38, 38, 0);

    // These fields must be set before the cell shows its first hero.
    public Action<BaseData, BaseHeroChooseCell>? p_choosecallFunc;
    public Func<BaseData, bool>? p_getIsChooseFunc;
    /// <summary>Returns whether a hero is the one that the player picked last.</summary>
    public Func<BaseData, bool>? p_ItemIsSelect;
    public Func<SortType>? p_getSort;
    public bool p_isneedshowhp = true;
    /// <summary>Whether to show awakenings instead of stars, and a bar with the copies of the hero that the next awakening needs.</summary>
    public bool p_showbreakNum;
    public HeroCellOpenType p_favortype = HeroCellOpenType.NORMAL;

    [Node("heropos")] Node m_heropos;
    [Node("heropos/hpform")] Node m_hpGo;
    [Node("heropos/hpform/hpbgsp")] UIProgressBar m_hpbar;
    [Node("heropos/hpform/hpbgsp/hpsp")] UISprite m_hpSp;
    [Node("heropos/hpform/hppercentLb")] UILabel m_hprateLb;
    [Node("heropos/nameLb")] UILabel m_nameLb;
    [Node("heropos/choosenode")] Node m_choosenode;
    [Node("heropos/chooseitemnode")] Node m_choseitemnode;
    [Node("heropos/StateNode")] Node m_stateGo;
    [Node("heropos/StateNode/iconSp")] UISprite m_stateSp;
    [Node("heropos/StateNode/shadeSp")] Node m_stateShade;
    [Node("heropos/WeakNumform")] Node m_weaknumNode;
    [Node("heropos/WeakNumform/WeakNode")] Node m_weakNode;
    [Node("heropos/WeakNumform/WeakNode/barSp")] UIProgressBar m_weaknumBar;
    [Node("heropos/WeakNumform/WeakNode/barLb")] UILabel m_weaknumLb;
    [Node("heropos/WeakNumform/MaxNode")] Node m_maxWeakNode;

    RecordSubscriptions recordSubscriptions = null!;
    OpenChooseHeroType m_openType = OpenChooseHeroType.TreatMent;
    BaseHeroCell? m_herocell;

    public UIWidget? GetGuideArea() => m_heropos.Get<UIWidget>();

    public void setOpenType(OpenChooseHeroType opentype) => m_openType = opentype;

    public bool getIsReady() => is_init && is_havedata && m_herocell is not null;

    /// <summary>Sets the template of the hero's tile. Can be called before or after the hero is set.</summary>
    public void SetHeroCellGo(Template cell)
    {
        m_herocell ??= cell.Create(m_heropos).Add<BaseHeroCell>();
        if (is_havedata) initCell();
    }

    protected override void onCreated()
    {
        recordSubscriptions = ListenToRecord((ATTR_HP, (_, _, _, _) =>
        {
            ChangeHp();
            ShowState();
        }));
    }

    protected override void registEvent()
    {
        m_heropos.OnSingleClick(() => p_choosecallFunc?.Invoke(m_data, this));
        m_heropos.GetOrAdd<QorLongPressEvent>().p_pressAction = _ => HeroInfoManager.Instance.openHeroInfoWnd(m_data);
        Subscribe(ShowState, HeroUtil.StateEvents);
        Subscribe(Event.HERO_NUMCHANGE, ShowCopies);
    }

    protected override void initCell()
    {
        recordSubscriptions.SwitchTo(m_data);
        if (m_herocell is null) return;
        m_herocell.p_getSort = p_getSort;
        m_herocell.p_Opentype = p_showbreakNum ? HeroCellOpenType.WEAK : p_favortype;
        ChangeHp();
        ShowName(m_data);
        m_herocell.SetData(m_data);
        InitChooseStatu();
        if (p_ItemIsSelect is not null) InitChoseItemState(p_ItemIsSelect(m_data));
        ShowState();
        ShowCopies();
    }

    public void UpdateChooseState() => InitChooseStatu();

    public void InitChooseStatu()
    {
        if (m_data is not null && p_getIsChooseFunc is not null) m_choosenode.Active = p_getIsChooseFunc(m_data);
    }

    public void InitChoseItemState(bool ischose) => m_choseitemnode.Active = ischose;

    public void ChangeHp()
    {
        m_hpGo.Active = p_isneedshowhp;
        if (p_isneedshowhp && m_data is { } hero) UIUtils.SetHeroHpPercentShow(hero.getCurHp(), hero.getValueInt64(ATTR_HPMAX), m_hpSp, m_hpbar, m_hprateLb);
    }

    void ShowName(BaseData hero)
    {
        m_nameLb.Node.Active = !p_isneedshowhp && !p_showbreakNum;
        m_nameLb.Text = Text(HeroUtil.Row(hero)?.namekey);
    }

    void ShowState()
    {
        // All heroes at a camp are exploring, so marking them as exploring would not tell the player anything. Only defeated heroes are marked.
        var state = m_openType == OpenChooseHeroType.TreatMent && m_data.getCurHp() == 0 ? HeroDefine.HeroStatu.SeriousInjury
            : HeroListManager.Instance.GetHeroStatu(m_data.getValueInt64(ATTR_ID), null);
        HeroUtil.ShowState(m_stateGo, m_stateSp, state, (m_openType, state) is
            (OpenChooseHeroType.TreatMent, HeroDefine.HeroStatu.SeriousInjury) or (OpenChooseHeroType.Cure, HeroDefine.HeroStatu.Explore)
            or (OpenChooseHeroType.HeroUplevel, HeroDefine.HeroStatu.Explore or HeroDefine.HeroStatu.Sally));
        // Heroes on an errand can still be trained, so their state is only a small icon in the corner.
        var isFree = (m_openType, state) is (OpenChooseHeroType.HeroUplevel, HeroDefine.HeroStatu.Sally);
        m_stateShade.Active = !isFree;
        (m_stateSp.Node.LocalPosition, m_stateSp.Node.LocalScale) = isFree ? (cornerPosition, new Vector3(CornerScale)) : (Vector3.Zero, Vector3.One);
    }

    void ShowCopies()
    {
        m_weaknumNode.Active = p_showbreakNum;
        if (!p_showbreakNum) return;
        var next = hero_weak_proto.Instance.FindById(m_data.getValueInt32(ATTR_WEAK_TIMES) + 1);
        (m_weakNode.Active, m_maxWeakNode.Active) = (next is not null, next is null);
        if (next is null) return;
        var owned = HeroUpManager.CopiesOf(m_data);
        m_weaknumBar.Value = owned / (float)next.nums;
        m_weaknumLb.Text = Text("COMMON_FENHAO_STR", owned, next.nums);
    }
}
