namespace Client;

/// <summary>A hero's card in a list. Shows the hero's state, and whether the hero is locked, new or chosen.</summary>
[Template("HeroList/HeroListCell")]
public sealed partial class HeroListCell : NewQorBaseCell<BaseData>
{
    // These fields must be set before the cell shows its first hero.
    public Action<HeroListCell>? p_clickHandler;
    public Func<BaseData, HerochoseState>? p_choseHandler;
    /// <summary>Whether to show awakenings instead of stars.</summary>
    public bool p_showweaktimes;
    public Func<SortType>? p_getSort;

    [Node("bg")] Node m_bg;
    [Node("bg/basecellpos")] Node m_basecellpos;
    [Node("bg/lockSp")] Node m_lockSp;
    [Node("bg/newtips")] Node m_newherogo;
    [Node("bg/choseNode")] Node m_choseGo;
    [Node("bg/SateNode")] Node m_StateGo;
    [Node("bg/SateNode/icon")] UISprite m_StateSp;
    [Node("bg/SateNode/chose")] Node m_stateBgSp;
    [Node("bg/ActiveState")] Node m_activeState;
    [Node("bg/Probably")] Node m_probably;
    [Node("bg/Probably/probablyLb")] UILabel m_probablyLb;

    static readonly List<int> injuredStates = [(int)HeroDefine.HeroStatu.SeriousInjury];

    RecordSubscriptions recordSubscriptions = null!;
    Template? m_baseherocellgo;
    BaseHeroHalfCell? m_BaseHeroCell;
    HeroChoseType m_wndType;

    public BaseData Hero => m_data;

    /// <summary>Sets the template of the hero's card. Must be called before all other methods.</summary>
    public void getbasecell(Template card) => m_baseherocellgo = card;

    public void setOpenType(HeroChoseType type) => m_wndType = type;

    public UIWidget? GetGuideArea() => m_bg.Get<UIWidget>();

    /// <summary>Despite the method's name, returns whether the hero is marked as one that the player has never had.</summary>
    public bool ActiveIsLock() => m_activeState.Active;

    public void MarkSeen()
    {
        if (Hero.getValueInt32(ATTR_IS_NEW) == 1) HeroListManager.Instance.send_hero_check_new_hero_c2s(Hero.getValueInt64(ATTR_ID));
    }

    public void UpdateChooseItem() => chosecell(m_data is null || p_choseHandler is null ? HerochoseState.Normal : p_choseHandler(m_data));

    public void chosecell(HerochoseState state)
    {
        m_choseGo.Active = state == HerochoseState.Chose;
        m_BaseHeroCell?.lockPicture(state == HerochoseState.Lock);
    }

    public void UpdateState()
    {
        var state = m_data is null ? HeroDefine.HeroStatu.Normal : StateToShow(m_data.getValueInt64(ATTR_ID));
        HeroUtil.ShowState(m_StateGo, m_StateSp, state, state != HeroDefine.HeroStatu.Normal, addeffect: true);
        m_stateBgSp.Active = m_wndType == HeroChoseType.List;
    }

    protected override void onCreated()
    {
        recordSubscriptions = ListenToRecord((ATTR_IS_LOCKED, (_, _, locked, _) => OnLock(Convert.ToInt32(locked) == 1)), (ATTR_IS_NEW, (_, _, _, _) => ShowNew()));
    }

    protected override void registEvent()
    {
        m_bg.OnClick(() => p_clickHandler?.Invoke(this));
        Subscribe(UpdateState, HeroUtil.StateEvents);
    }

    protected override void initCell()
    {
        recordSubscriptions.SwitchTo(m_data);
        (m_BaseHeroCell ??= MakeCard()).SetData(m_data);
        UpdateChooseItem();
        ShowNew();
        ShowLock(m_data.getValueInt32(ATTR_IS_LOCKED) > 0);
        UpdateState();
        ShowChance(m_data.getValueInt32(ATTR_PROTOID));
    }

    BaseHeroHalfCell MakeCard()
    {
        var card = m_baseherocellgo!.Create(m_basecellpos).Add<BaseHeroHalfCell>();
        (card.p_showweaktimes, card.p_getSort) = (p_showweaktimes, p_getSort);
        card.setClickState(false);
        return card;
    }

    HeroDefine.HeroStatu StateToShow(long hero)
    {
        if (m_wndType is not (HeroChoseType.None or HeroChoseType.List)) return HeroDefine.HeroStatu.Normal;
        var state = HeroListManager.Instance.GetHeroStatu(hero, m_wndType == HeroChoseType.List ? injuredStates : null);
        // Lists for viewing heroes show heroes on guard as available. Lists for recycling heroes or using them up show that these heroes are on
        // guard, because the player must first call them back.
        return state == HeroDefine.HeroStatu.Room && m_wndType == HeroChoseType.None ? HeroDefine.HeroStatu.Normal : state;
    }

    void ShowNew() => m_newherogo.Active = Hero.getValueInt32(ATTR_IS_NEW) > 0;

    void ShowLock(bool islock)
    {
        m_lockSp.Active = islock;
        m_BaseHeroCell?.setLockstate(islock);
    }

    void OnLock(bool islock)
    {
        // Shows the message only if no other window covers the list. A covering window shows the message itself.
        if (Node.ActiveInHierarchy) Notify(islock ? "LOCK_SUC_STR" : "UNLOCK_SUC_STR");
        ShowLock(islock);
    }

    /// <summary>Shows how much more likely than usual the hero is to be recruited. Only used in the tavern's previews.</summary>
    void ShowChance(int protoid)
    {
        if (m_wndType != HeroChoseType.Active) return;
        var chance = BarManager.Instance.GetDrawProbability(protoid);
        m_probably.Active = chance != 1;
        if (chance != 1) m_probablyLb.Text = Text("BAR_DRAW_PROBOLITY_CHANGE_TIP", chance);
        m_activeState.Active = HeroUtil.Row(Hero)?.guideopen == 1 && GuideListManager.Instance.is_havenewPorto(protoid);
    }
}
