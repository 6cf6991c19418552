namespace Client;

/// <summary>A bead on the command board: a hero's head in the colour of the hero's position.</summary>
[Template("Battle/BattleUnitCell")]
public sealed partial class BattleCommandUnitSetCell : WoxComponent
{
    public enum UnitStateType { NORMAL = 1, CHOOSED = 2, CASTED = 3 }

    /// <summary>Added to the depth of a bead's widgets, so that the bead appears in front of the board's dark overlay.</summary>
    const int DepthOffset = 1500;
    /// <summary>The position of the last bead on a full board.</summary>
    const float LastBeadX = -8 * BattleCommandUnitSetWnd.UNIT_CELL_WIDTH;
    const float FrameLeftX = LastBeadX - BattleCommandUnitSetWnd.UNIT_CELL_WIDTH / 2f;

    /// <summary>
    /// The colours of the beads, which depend on their hero's position in the team. The heroes' heads on the beads keep their own colours.
    /// </summary>
    sealed record Look(string Background, Color Glow, Color Sparks);

    static readonly Look red = new("di_hong", new(255, 63, 63), new(255, 34, 80));
    static readonly Look green = new("di_lv", new(9, 193, 74), new(122, 255, 122));
    static readonly Look yellow = new("di_huang", new(202, 138, 0), new(255, 212, 99));
    static readonly Look blue = new("di_lan", new(59, 96, 255), new(92, 140, 255));

    [Node("choosewd")] UIWidget m_choosewd;
    [Node("choosewd/overchoosewd")] Node m_overchoosenode;
    [Node("choosewd/choosenode")] Node m_hadchooseform;
    [Node("choosewd/unitnode/unitSp")] UISprite m_unitSp;
    [Node("choosewd/unitnode/unitSp/bgsp")] UISprite m_unitBgSp;
    [Node("choosewd/unitnode/unitSp/unitguangSp")] UISprite m_unitGuangSp;
    [Node("choosewd/unitnode/unitSp/bgsp/breakeffectnode")] Node m_breakschememNode;
    [Node("choosewd/unitnode/effectnode/normal")] UISprite m_normaleffectSp;
    [Node("choosewd/unitnode/effectnode/keep")] UISprite m_keepeffectSp;
    [Node("choosewd/unitnode/effectnode/end")] UISprite m_endeffectSp;

    public Action<BattleCommandUnitSetCell, bool>? p_onPressFunc;
    public Action<Vector2>? p_onDragFunc;
    public Func<BattleCommandUnitSetCell, bool>? p_GetIsCanChoose;
    public Func<BattleCommandUnitSetCell, bool>? p_GetIsHadChoose;

    QorPlayAnimtion? m_playAnim;
    UIWidget[] m_allwidgets = [];
    BattleActionUnit m_data = null!;
    UnitStateType m_state;
    int m_locationIndex;
    bool is_hadsetTopDepth;

    Look Colours => m_locationIndex switch { 1 => red, 2 => green, 3 => yellow, _ => blue };

    public BattleActionUnit GetData() => m_data;
    public int GetLocalIndex() => m_locationIndex;
    public UIWidget GetUnitWidget() => m_choosewd;

    public void SetData(BattleActionUnit unit)
    {
        m_data = unit;
        if (m_playAnim is null) Build();
        FadeIn();
        m_state = UnitStateType.NORMAL;
        m_playAnim!.Play("UnitCell", updateMode: AnimatorMode.Unscaled);
        if (BattleManager.Instance.p_BattleCore?.getCreatureById(unit.P_ControllerId) is { } hero) Show(hero.p_data);
        m_unitBgSp.Node.Active = true;
        ShowSparks();
        UpdateCanChooseState();
        UpdateUnitSetAfterFinChooseUnit();
        UpdateBreakSchemeState();
    }

    protected override void OnUpdate() => FadeIn();

    /// <summary>Fades in a new bead as it slides into the board's frame.</summary>
    void FadeIn() => m_choosewd.Alpha = Math.Clamp((Node.LocalPosition.X - FrameLeftX) / (LastBeadX - FrameLeftX), 0, 1);

    void Build()
    {
        m_playAnim = Node.GetOrAdd<QorPlayAnimtion>();
        m_allwidgets = [.. Node.GetAll<UIWidget>(includeInactive: true)];
        foreach (var sparks in new[] { m_normaleffectSp, m_keepeffectSp, m_endeffectSp }) BattleCommandUnitChooseLinkTip.Animate(sparks, sparks.Node.Name);
        foreach (var node in new[] { m_choosewd.Node, m_overchoosenode })
        {
            var hand = node.GetOrAdd<UIPressDragDropItem>();
            hand.OnPressCall = (_, pressed) => p_onPressFunc?.Invoke(this, pressed);
            hand.OnDragCall = delta => p_onDragFunc?.Invoke(delta);
        }
    }

    void Show(BaseData hero)
    {
        m_locationIndex = hero.getValueInt32(AttrKeyDefine.ATTR_LOCATION_INDEX);
        var icon = HeroUtil.Row(hero)?.unit_icon ?? "";
        m_unitBgSp.SpriteName = Colours.Background;
        m_unitSp.SpriteName = icon;
        m_unitGuangSp.SpriteName = icon + "_guang";
        m_unitGuangSp.Color = Colours.Glow;
        m_normaleffectSp.Color = m_keepeffectSp.Color = m_endeffectSp.Color = Colours.Sparks;
    }

    public void PlayRemoveEffect()
    {
        m_state = UnitStateType.CASTED;
        m_playAnim!.PlayAndReset("UnitCell_shifang");
        ShowSparks();
    }

    public void UpdateCanChooseState()
    {
        var isHeld = p_GetIsHadChoose?.Invoke(this) == true;
        m_hadchooseform.Active = isHeld;
        if (isHeld && m_state != UnitStateType.CHOOSED) ChangeState(UnitStateType.CHOOSED, "UnitCell_guodu");
        else if (!isHeld && m_state == UnitStateType.CHOOSED) ChangeState(UnitStateType.NORMAL, "UnitCell");
        _setIsInBlack(!isHeld && p_GetIsCanChoose?.Invoke(this) == false);
    }

    void ChangeState(UnitStateType state, string motion)
    {
        m_state = state;
        m_unitBgSp.Node.Active = state == UnitStateType.NORMAL;
        ShowSparks();
        m_playAnim!.PlayAndReset(motion);
    }

    public void UpdateUnitSetAfterFinChooseUnit() =>
        m_playAnim!.Play(p_GetIsHadChoose?.Invoke(this) == true ? "UnitCell_guodu" : "UnitCell", updateMode: AnimatorMode.Unscaled);

    public void UpdateBreakSchemeState() => m_breakschememNode.Active = m_data.GetIsBreakSchemeState;

    void ShowSparks()
    {
        m_normaleffectSp.Node.Active = m_state == UnitStateType.NORMAL;
        m_keepeffectSp.Node.Active = m_state == UnitStateType.CHOOSED;
        m_endeffectSp.Node.Active = m_state == UnitStateType.CASTED;
        if (m_state == UnitStateType.CASTED) m_endeffectSp.Node.Get<QorSpriteAnimation>()!.ResetToBeginning();
    }

    void _setIsInBlack(bool isdimmed)
    {
        if (is_hadsetTopDepth != isdimmed) return;
        is_hadsetTopDepth = !isdimmed;
        foreach (var widget in m_allwidgets) widget.Depth += isdimmed ? -DepthOffset : DepthOffset;
    }
}
