namespace Client;

/// <summary>A numbered position of a line-up, which has a hero, is empty or is locked.</summary>
public sealed partial class BattlePrepareCell : QorBaseCell
{
    // Whether the hero's mood and health are shown. Must be set before SetHeroHalfCellGo is called.
    public bool p_isneedshowmood = true;
    public bool p_isneedshowHp = true;
    /// <summary>Whether all living heroes can take part in the battle, including those who are busy at home.</summary>
    public bool p_isMirrirData;
    public Action<BaseHeroSelectShowCellData>? p_choosecallFunc;
    public Action<BaseHeroSelectShowCellData>? p_longpresscallFunc;
    /// <summary>Called when a hero is dropped on another one. Receives the positions of the dragged hero and of the hero below.</summary>
    public Action<BaseHeroSelectShowCellData, BaseHeroSelectShowCellData>? p_draganddropcallFunc;
    public Func<int, bool>? p_getIsLocked;
    public Func<int, string>? UnlockTextOf;
    /// <summary>Whether a hero gets the mark for being useful in this battle.</summary>
    public Func<BattleheroStatusVo, bool>? p_getHelpsFunc;

    [Node("location/postagsp")] UISprite m_locationbgSp;
    [Node("location/postagsp/unitSp")] UISprite m_unitSp;
    [Node("location/postagsp/locksp")] Node m_lockform;
    [Node("location/posLb")] UILabel m_locationLb;
    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn/heronode")] Node m_heronode;
    [Node("chooseBtn/heronode/herostatunode")] Node m_herostatunode;
    [Node("chooseBtn/heronode/herostatunode/statuSp")] UISprite m_statuSp;
    [Node("chooseBtn/heronode/assistantbgsp")] Node m_assistantBtn;
    [Node("chooseBtn/heronode/helpsp")] Node m_helpSp;
    [Node("chooseBtn/emptynode")] Node m_emptynode;
    [Node("chooseBtn/emptynode/unlocknode")] Node m_unlocknode;
    [Node("chooseBtn/emptynode/locknode")] Node m_locknode;
    [Node("chooseBtn/emptynode/locknode/whenLb")] UILabel whenLb;
    [Node("chooseBtn/effectsp")] UIEffect m_effect;

    BaseHeroHalfStateCell m_halfheroCell = null!;
    AudioSourceEvent m_audiosource = null!;
    NodeDataHolder m_holder = null!;
    BaseHeroSelectShowCellData? m_data;

    BaseData? Hero => m_data?.GetHeroData();

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.p_index;

    /// <summary>Sets the templates of the hero's card. Must be called before <see cref="SetData"/>.</summary>
    public void SetHeroHalfCellGo(Template herohalfstatecellGo, Template herohphalfcellGo, Template herohalfcellGo, Node dragform)
    {
        m_dragform = dragform;
        m_halfheroCell = herohalfstatecellGo.Create(m_heronode).Add<BaseHeroHalfStateCell>();
        m_halfheroCell.p_isneedshowhp = p_isneedshowHp;
        m_halfheroCell.p_isneedshowtreat = !p_isMirrirData;
        m_halfheroCell.p_isneedshowmood = p_isneedshowmood;
        m_halfheroCell.SetHeroHalfCellGo(herohphalfcellGo, herohalfcellGo);
    }

    public override void SetData(object data)
    {
        m_data = (BaseHeroSelectShowCellData)data;
        m_holder.SetData(m_data);
        InitUI();
    }

    public void AddHeroData(bool needsound, Action? endcall)
    {
        // Ends the previous hero's voice.
        m_audiosource.Stop();
        InitUI();
        if (needsound && Hero is { } hero) SoundManager.Instance.PlayReadyVoice(m_audiosource, hero.getValueInt32(ATTR_CLOTH_DISPLAYID));
        endcall?.Invoke();
    }

    public void RemoveHeroData()
    {
        m_audiosource.Stop();
        InitUI();
    }

    public void SetCureFin()
    {
        UpdateCureState();
        SoundManager.Instance.playUIEffectSound("heal.mp3");
        m_effect.play();
    }

    public void UpdateCureState()
    {
        m_halfheroCell.UpdateHeroState();
        UpdateSallyStatu();
    }

    public void UpdateSallyStatu()
    {
        var state = StateToShow();
        HeroUtil.ShowState(m_herostatunode, m_statuSp, state, state != HeroDefine.HeroStatu.Normal);
    }

    protected override void onCreated()
    {
        m_holder = m_chooseBtn.Add<NodeDataHolder>();
        m_audiosource = Node.Add<AudioSourceEvent>();
        m_audiosource.init(false);
        m_assistantBtn.OnClick(ShowHelperGoals);
        m_chooseBtn.OnSingleClick(() =>
        {
            if (m_data is not null) p_choosecallFunc?.Invoke(m_data);
        });
        BindDragging();
    }

    protected override void onFirstFrame()
    {
        if (p_longpresscallFunc is not null) m_chooseBtn.Add<QorLongPressEvent>().p_pressAction = _ => p_longpresscallFunc(m_data!);
    }

    void InitUI()
    {
        HeroUtil.SetHeroUnitBgSp(m_locationbgSp, m_data!.p_index);
        m_locationLb.Text = Text("BATTLE_LOCATION_INDEX_STR", m_data.p_index);
        var hero = Hero;
        var isLocked = hero is null && p_getIsLocked?.Invoke(m_data.p_index) == true;
        m_heronode.Active = hero is not null;
        m_emptynode.Active = hero is null;
        m_unitSp.Node.Active = hero is not null;
        m_unlocknode.Active = !isLocked;
        m_locknode.Active = isLocked;
        m_lockform.Active = isLocked;
        whenLb.Text = isLocked ? UnlockTextOf?.Invoke(m_data.p_index) ?? "" : "";
        m_chooseBtn.Get<HitBox>()!.Enabled = !isLocked;
        if (hero is null) return;
        m_halfheroCell.SetData(m_data.p_herodata!);
        HeroUtil.SetHeroUnitSmallSp(m_unitSp, hero.getValueInt32(ATTR_PROTOID), m_data.p_index);
        m_assistantBtn.Active = !m_data.p_herodata!.GetIsSelfHero();
        m_helpSp.Active = p_getHelpsFunc?.Invoke(m_data.p_herodata) == true;
        UpdateSallyStatu();
    }

    HeroDefine.HeroStatu StateToShow()
    {
        if (Hero is null || !p_isneedshowHp) return HeroDefine.HeroStatu.Normal;
        if (p_isMirrirData) return m_data!.p_herodata!.GetIsDead() ? HeroDefine.HeroStatu.SeriousInjury : HeroDefine.HeroStatu.Normal;
        var state = HeroListManager.Instance.GetHeroStatu(m_data!.p_herodata!.p_heroid, null);
        return state is HeroDefine.HeroStatu.SeriousInjury or HeroDefine.HeroStatu.Cure ? state : HeroDefine.HeroStatu.Normal;
    }

    void ShowHelperGoals()
    {
        var adventures = AdventureManager.Instance;
        PopWindowManager.Instance.OpenOrNotify(WndNameDefine.ADVENTURE_ASSISTANT_TARGET_WND, adventures.GetAssistDataById(adventures.GetLastAssistFloorId()), m_assistantBtn.Position);
    }

    const float ReturnSeconds = 0.3f;

    Node m_dragform = null!;
    Vector2 dragStart;
    bool m_isdraging;

    public Node GetHeroDragform() => m_heronode;

    /// <summary>
    /// Swaps the heroes of two positions. Both cards fly to their new positions from the place where the player dropped the dragged card.
    /// </summary>
    public void ChangeWithCell(BattlePrepareCell target)
    {
        (m_data!.p_herodata, target.m_data!.p_herodata) = (target.m_data.p_herodata, m_data.p_herodata);
        target.ReSetHeroHalfCell(m_heronode);
        ReSetHeroHalfCell(target.m_heronode);
        target.TweenBack();
        TweenBack();
    }

    /// <summary>
    /// Shows the hero of this position. The hero's card first appears at the position of the given node, so that it can then fly from there.
    /// </summary>
    public void ReSetHeroHalfCell(Node node)
    {
        m_heronode.Position = node.Position;
        InitUI();
    }

    /// <summary>
    /// Plays the animation in which the hero's card returns to its place. During the animation, the card is in front of all other cards.
    /// </summary>
    public void TweenBack()
    {
        MoveToDragLayer();
        var tween = m_heronode.GetOrAdd<QorTweenPostion>();
        (tween.from, tween.to) = (m_heronode.LocalPosition, m_dragform.ToLocal(m_chooseBtn.Position));
        tween.duration = ReturnSeconds;
        tween.delay = 0;
        tween.method = TweenMethod.EaseOut;
        tween.SetOnFinished(ReturnToSlot);
        tween.PlayForward();
    }

    protected override void OnUpdate()
    {
        if (m_isdraging) m_heronode.Position = new Vector3(World.Ui.Touch.Position, 0);
    }

    void BindDragging()
    {
        var touches = m_chooseBtn.Touched;
        touches.DragStart = _ => dragStart = World.Ui.Touch.Position;
        touches.Drag = (_, _) => StartDragging();
        touches.DragEnd = _ => StopDragging();
    }

    /// <summary>Starts to drag the hero. A small movement still counts as a tap.</summary>
    void StartDragging()
    {
        if (m_isdraging || Hero is null || Vector2.Distance(dragStart, World.Ui.Touch.Position) <= UiTouch.DragThreshold) return;
        m_heronode.Get<QorTweenPostion>()?.StopAction(isfin: false);
        MoveToDragLayer();
        m_isdraging = true;
    }

    void StopDragging()
    {
        if (!m_isdraging) return;
        m_isdraging = false;
        // If the hero was removed from the line-up during the drag, only ends the drag, since there is no hero to move.
        if (Hero is null) ReturnToSlot();
        else if (TargetAt(World.Ui.Touch.Pick(World.Ui.Touch.Position)) is { } target) p_draganddropcallFunc?.Invoke(m_data!, target);
        else TweenBack();
    }

    void MoveToDragLayer()
    {
        if (m_heronode.Parent == m_dragform) return;
        m_halfheroCell.SetTouchEnable(false);
        UIUtils.ChangeNodeParent(m_heronode, m_dragform);
    }

    void ReturnToSlot()
    {
        UIUtils.ChangeNodeParent(m_heronode, m_chooseBtn);
        m_heronode.LocalPosition = Vector3.Zero;
        m_halfheroCell.SetTouchEnable(true);
    }

    BaseHeroSelectShowCellData? TargetAt(Node? surface) =>
        surface?.Get<NodeDataHolder>()?.GetData() is BaseHeroSelectShowCellData target && target != m_data && target.GetIsHadHeroData() ? target : null;
}
