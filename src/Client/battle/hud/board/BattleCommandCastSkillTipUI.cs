namespace Client;

/// <summary>Shows the name of a skill above the fighter who starts it.</summary>
public sealed class BattleCommandCastSkillTipUI : WoxComponent
{
    readonly List<BattleCommandCastSkillTipGo> m_skilltips = [];
    CellPool<BattleCommandCastSkillTipGo>? pool;

    public void InitUI()
    {
        var template = Node.Child("CastSkillTipGo");
        template.Active = false;
        pool ??= new(template, Node, tip => tip.OnFlyEndCall = OnFlyEnd);
    }

    public void OnSelfRunCommand(BattleTeamInfoActionCommand command) => Show(command, true);
    public void OnSelfCannotRunCommand(BattleTeamInfoActionCommand command) => Show(command, false);

    void Show(BattleTeamInfoActionCommand command, bool cancast)
    {
        if (pool is null) InitUI();
        var tip = pool!.Take();
        m_skilltips.Add(tip);
        tip.ShowCommand(command, cancast);
    }

    public void OnFlyEnd(BattleCommandCastSkillTipGo tip)
    {
        if (m_skilltips.Remove(tip)) pool!.Return(tip);
    }
}

/// <summary>
/// Shows a skill's name. If the skill uses more than three beads, also shows how many more, since each additional bead makes it stronger.
/// </summary>
[Template("Battle/BattleCastTip")]
public sealed partial class BattleCommandCastSkillTipGo : WoxComponent
{
    const int DigitWidth = 26, Gap = 4, BaseUnitCount = 3, LargeUnitCount = 7, EdgeMargin = 12;

    [Node("node/pos")] Node m_posnode;
    [Node("node/pos/skillLb")] UILabel m_skillnameLb;
    [Node("node/pos/effect")] Node m_effectnode;
    [Node("node/pos/effect/effectstrLb")] UILabel m_effectstrLLb;
    [Node("node/pos/effect/effectstrrLb")] UILabel m_effectstrRLb;
    [Node("node/pos/effect/addnumLb")] Node m_addnumnode;
    [Node("node/pos/effect/addnumLb/scale")] Node scale;

    public Action<BattleCommandCastSkillTipGo>? OnFlyEndCall;

    BattleTeamInfoActionCommand? m_comamnd;
    /// <summary>
    /// The texts that were already above fighters when the skill's name appeared. Only a newer text makes the name disappear early.
    /// </summary>
    FlyBattleWordCellData[] earlierTexts = [];
    bool isClosing;

    public float GetAddNumScale() => m_comamnd!.p_costunitnums switch { <= BaseUnitCount => 0.7f, < LargeUnitCount => 1, _ => 1.4f };

    public void ShowCommand(BattleTeamInfoActionCommand comamnd, bool cancast)
    {
        m_comamnd = comamnd;
        m_skillnameLb.Text = cancast ? comamnd.p_command?.p_command.p_skillData.m_skillname ?? "" : Text("BATTLE_CANNOT_RUN_STR");
        m_effectnode.Active = cancast && comamnd.p_costunitnums > BaseUnitCount;
        if (m_effectnode.Active) ShowAddition();
        (earlierTexts, isClosing) = ([.. Words], false);
        UpdatePos();
        m_posnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("CastSkillTipGo", PlayClosingAnimation);
    }

    void PlayClosingAnimation()
    {
        isClosing = true;
        m_posnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("CastSkillTipGo_chu", () => OnFlyEndCall?.Invoke(this));
    }

    static IEnumerable<FlyBattleWordCellData> Words => FlyWordManager.Instance.p_newbattleFly.VisibleTexts.Select(static word => word.p_data);

    /// <summary>Whether a newer text has appeared above the caster. The skill's name must then disappear, since the two would overlap.</summary>
    bool HasNewerText => Words.Any(word => word.key == m_comamnd?.p_command?.p_actioner.p_id && !earlierTexts.Contains(word));

    void ShowAddition()
    {
        m_addnumnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("addnumLb");
        m_effectstrLLb.Text = Text("BATTLE_ADDITION_UNIT_STR");
        var number = scale.GetOrAdd<CommonPicNumLb>();
        number.setShowType("sh_", DigitWidth, Pivot.Left);
        number.setData(m_comamnd!.p_costunitnums - BaseUnitCount);
        var size = GetAddNumScale();
        var half = size * number.GetWidth() / 2;
        MoveTo(m_effectstrLLb.Node, m_skillnameLb.Node.LocalPosition.X + m_skillnameLb.Width / 2 + Gap);
        MoveTo(m_addnumnode, m_effectstrLLb.Node.LocalPosition.X + m_effectstrLLb.Width + half);
        m_addnumnode.LocalScale = new Vector3(size);
        MoveTo(m_effectstrRLb.Node, m_addnumnode.LocalPosition.X + half);
    }

    static void MoveTo(Node node, float x) => node.LocalPosition = node.LocalPosition with { X = x };

    protected override void OnUpdate()
    {
        UpdatePos();
        if (!isClosing && HasNewerText) PlayClosingAnimation();
    }

    /// <summary>
    /// Places the name above the caster. Near the edge of the screen, shifts the name so that all of it is visible. If the caster is outside the
    /// screen, the name is, too.
    /// </summary>
    void UpdatePos()
    {
        if (m_comamnd?.p_command?.p_actioner.p_creature?.getBillBord() is not { } head) return;
        Node.Position = GameUtils.ChangePosFormWorldToUI(head.Position);
        var (across, max) = (Node.LocalPosition.X, World.Ui.View.Width / 2);
        var room = max - m_skillnameLb.Width / 2 - EdgeMargin;
        if (MathF.Abs(across) < max) MoveTo(Node, Math.Clamp(across, -room, room));
    }
}
