namespace Client;

/// <summary>A new hero's card in the tavern. The card starts face down and is then turned over. If the hero is rare, the card glows first.</summary>
[Template("Bar/BarFiveDrawCell")]
public sealed partial class BarFiveDrawHeroCell : QorBaseCell
{
    const float HERO_CELL_SPECIAL_INTERAL_GOLD_TIME = 1.6f, HERO_CELL_SPECIAL_INTERAL_PURPLE_TIME = 1.4f, HERO_CELL_INTERAL_TIME = 0.6f;
    const float GoldTurnDelay = 0.8f, PurpleTurnDelay = 0.6f;
    const int PurpleStars = 4, GoldStars = 5;
    const int FrameWidth = 201, FrameHeight = 358;
    const string EffectWindowName = "BattleUI", RareHeroPlacement = "heroget";
    const string FaceUpAnimation = "BarFiveDrawCellkai", TurnAnimation = "BarFiveDrawCell", RareTurnAnimation = "BarFiveDrawCelljin";

    [Node("backnode/bgtex")] Node m_bgtex;
    [Node("backnode/leadnode")] Node m_lead;
    [Node("backnode/leadnode/leadSp")] UISprite m_leadGlow;
    [Node("backnode/leadnode/sparksSp")] UISprite m_leadSparks;
    [Node("fronnode/heronode/chooseBtn")] Node m_chooseBtn;
    [Node("fronnode/heronode/chooseBtn/heropos")] Node m_heropos;
    [Node("fronnode/heronode/chooseBtn/newnode")] Node m_newnode;
    [Node("fronnode/effectsp")] UISprite m_effectsp;
    [Node("fronnode/effectsp/raysSp")] Node m_rays;

    readonly StepList m_steps = new();
    QorPlayAnimtion? m_playAnim;
    BaseHeroHalfCell? m_herohalfcell;
    int m_protoId, m_star;
    bool m_hadturn, m_ShowEffect = true;
    int m_backeffectId, m_effectid;

    /// <summary>Returns whether the player has never had this kind of hero before.</summary>
    public Func<int, bool>? P_getIsNew;

    public bool HasJoined;

    public bool HasTurned => m_hadturn;

    /// <summary>The hero on the card. If the player has several heroes of this kind, the one who joined last.</summary>
    BaseData Guest => (HasJoined ? HeroListManager.Instance.getHeroDataByProto(m_protoId).MaxBy(static hero => hero.getValueInt64(AttrKeyDefine.ATTR_ID)) : null)
        ?? BaseData.OfHero(m_protoId);

    /// <summary>The number of seconds to wait after this card before the next one turns.</summary>
    public float PauseAfter => m_star switch
    {
        GoldStars => HERO_CELL_SPECIAL_INTERAL_GOLD_TIME,
        PurpleStars => HERO_CELL_SPECIAL_INTERAL_PURPLE_TIME,
        _ => HERO_CELL_INTERAL_TIME,
    };

    public bool GetIsGold() => m_star > PurpleStars;
    public bool GetIsPurple() => m_star == PurpleStars;

    public override object? GetData() => m_protoId;
    public override object? GetDataId() => m_protoId;

    /// <summary>Sets whether the card starts face down.</summary>
    public void setShowEffect(bool show) => m_ShowEffect = show;

    public void SetHeroHalfCellNode(Template half)
    {
        m_herohalfcell = half.Create(m_heropos).Add<BaseHeroHalfCell>();
        m_herohalfcell.p_canclick = false;
        m_herohalfcell.setprotostate(true);
    }

    public override void SetData(object data)
    {
        m_protoId = (int)data;
        m_star = servant_hero_proto.Instance.FindById(m_protoId)?.star ?? 0;
        m_hadturn = false;
        m_steps.Clear();
        _init();
        InitUI();
    }

    /// <summary>Turns the card. Cards of rare heroes glow first.</summary>
    /// <param name="force">Whether to skip the glow.</param>
    public void PlayTurnAction(bool force)
    {
        if (force || m_star < PurpleStars)
        {
            DoTurnAction(force);
            return;
        }
        (m_leadGlow.SpriteName, m_leadSparks.SpriteName) = GetIsGold() ? ("glow_ember", "sparks_ember") : ("glow_plum", "sparks_plum");
        m_lead.Active = true;
        m_backeffectId = AddEffect(GetIsGold() ? "UI_kapaibeimian_Gpld" : "UI_kapaibeimian_Purple", m_bgtex);
        m_steps.After(GetIsGold() ? GoldTurnDelay : PurpleTurnDelay, () => DoTurnAction(false));
    }

    protected override void OnUpdate() => m_steps.Advance(World.Clock.Delta);

    protected override void onDestroyed()
    {
        if (m_backeffectId != 0) Global.uiEffectMgr?.removeFXByKey(m_backeffectId);
        if (m_effectid != 0) Global.uiEffectMgr?.removeFXByKey(m_effectid);
        m_backeffectId = m_effectid = 0;
    }

    void _init()
    {
        if (m_playAnim is not null) return;
        m_playAnim = Node.Add<QorPlayAnimtion>();
        m_chooseBtn.OnClick(OnClickCell);
        m_chooseBtn.GetOrAdd<QorDragScrollView>();
        m_effectsp.Node.Active = m_lead.Active = false;
    }

    void InitUI()
    {
        m_playAnim!.PlayAndReset("BarFiveDrawCellhuang");
        m_herohalfcell?.SetData(Guest);
        m_newnode.Active = P_getIsNew?.Invoke(m_protoId) == true;
        if (!m_ShowEffect) m_playAnim.PlayAndReset(FaceUpAnimation);
    }

    void DoTurnAction(bool force)
    {
        if (m_hadturn) return;
        m_hadturn = true;
        m_lead.Active = false;
        if (GetIsGold()) BrindleSDK.show_placement(RareHeroPlacement);
        // If the card started face up, no turning animation is played.
        m_playAnim!.PlayAndReset(!m_ShowEffect ? FaceUpAnimation : force || m_star < PurpleStars ? TurnAnimation : RareTurnAnimation, OnTurnActionEnd);
    }

    void OnTurnActionEnd()
    {
        var isRare = m_star >= PurpleStars;
        m_effectsp.Node.Active = true;
        m_effectsp.SpriteName = GetIsGold() ? "chosen" : "glow_plum";
        m_effectsp.Alpha = isRare ? 1 : 0;
        m_rays.Active = GetIsGold();
        if (GetIsGold()) m_effectsp.SetSize(FrameWidth, FrameHeight);
        m_effectid = AddEffect(GetIsGold() ? "UI_huodekapai_Gold" : isRare ? "UI_huodekapai_purple" : "UI_huodekapai_blue", m_effectsp.Node);
        SoundManager.Instance.playUIEffectSound(isRare ? "ui_lianchouSSR.mp3" : "ui_lianchouR.mp3");
        m_playAnim!.PlayAndReset(FaceUpAnimation);
    }

    static int AddEffect(string name, Node parent) => UIParticleEffectManager.Instance.addUIParticleFX(EffectWindowName, "", name, parent, 0);

    void OnClickCell() => HeroInfoManager.ShowGeneralInfo(Guest);
}
