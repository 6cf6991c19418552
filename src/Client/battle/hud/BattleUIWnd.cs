namespace Client;

/// <summary>The battle's interface: the boss, the round, speed and automatic play, full-screen animations, and the command board.</summary>
[Template("Battle/BattleUI")]
public sealed partial class BattleUIWnd : WoxComponent, IBattleUI
{
    [Node("BattleUINode")] Node m_battlenode;
    [Node("BattleUINode/TopLeft/environment")] Node environment;
    [Node("BattleUINode/TopCenter/BossHead")] Node bossHead;
    [Node("BattleUINode/toppanel/TopRight/settingAction")] Node settingAction;
    [Node("BattleCommandUnitSetWnd")] Node board;
    [Node("touchCollider")] Node touchCollider;

    QorPlayAnimtion m_anim = null!;
    BattleBossUI m_bossUI = null!;
    BattleCommandEnvironmentUI m_environmentUI = null!;
    BattleActionUI m_settingActionUI = null!;
    BattleCommandUnitSetWnd m_commandUnitSetWnd = null!;
    BattleHeroSkillShow m_heroSkillShow = null!;
    Template? m_stuffCellTemplate;
    bool m_ResourceInit, m_logicInit;

    static BattleManager Session => BattleManager.Instance;
    static BattleCore Battle => Session.p_BattleCore!;

    /// <summary>Called when the template has loaded. This can happen before or after <see cref="logicInit"/>.</summary>
    public void setHelperWnd(Template? additionCell)
    {
        _init();
        m_stuffCellTemplate = additionCell;
        if (m_logicInit) initUI();
    }

    public void logicInit()
    {
        _init();
        if (!m_logicInit)
        {
            registEvent();
            BuildAssistant();
        }
        m_logicInit = true;
        initUI();
    }

    void _init()
    {
        if (m_ResourceInit) return;
        m_ResourceInit = true;
        m_anim = Node.GetOrAdd<QorPlayAnimtion>();
        m_bossUI = bossHead.GetOrAdd<BattleBossUI>();
        m_environmentUI = environment.GetOrAdd<BattleCommandEnvironmentUI>();
        m_settingActionUI = settingAction.GetOrAdd<BattleActionUI>();
        m_heroSkillShow = Node.Child("toppanel/Skillshownode").GetOrAdd<BattleHeroSkillShow>();
        m_heroSkillShow.init();
        m_commandUnitSetWnd = board.GetOrAdd<BattleCommandUnitSetWnd>();
        BuildRoundLine();
        board.Active = Node.Active = false;
        touchCollider.Active = true;
        var touch = touchCollider.GetOrAdd<BattleUITouch>();
        (touch.onClick, touch.onPress) = (onClickTouchUI, onPressTouchUI);
    }

    void initUI()
    {
        UpdateWave();
        ShowAssistant();
        board.Active = true;
        m_commandUnitSetWnd.SetData(m_stuffCellTemplate);
        environment.Active = Battle.Rules.HasEnvironmentEffect;
        if (environment.Active) m_environmentUI.SetData(Battle.p_battledata.p_s_extra_args.FirstOrDefault());
    }

    void UpdateWave()
    {
        Node.Active = true;
        bossHead.Active = Battle.IsBoosBattle;
        if (Battle.p_bossController is { } boss) m_bossUI.SetData(boss);
        ShowButtons();
        UpdateWaveMonsterInfo();
        m_anim.Play("BattleUI");
    }

    public void BeforeNextBattle()
    {
        if (m_logicInit) Node.Active = false;
    }

    public void StartNextBattle()
    {
        if (!m_logicInit) return;
        UpdateWave();
        m_commandUnitSetWnd.StartNextBattle();
    }

    public void hideAllBattleUIEffect() => UIParticleEffectManager.Instance.removeAllByWndName("BattleUI");

    /// <summary>Handles the back key. Closes the menu if it is open, or else asks whether to leave the battle.</summary>
    public void ShowBattleExitTip()
    {
        if (settingAction.Active) m_settingActionUI.HideShow();
        else Session.OnQuitBattle();
    }

    public void toDestory()
    {
        m_logicInit = m_ResourceInit = false;
        Node.Destroy();
    }

    protected override void OnUpdate() => UpdatePress();

    // Touches on fighters. A tap makes an enemy the target, and a long press opens a fighter's details

    const int PRESS_EVENT_TRIGGER_TIME = 500;

    BattleBaseController? m_pressedController;
    long m_presstime;

    void onClickTouchUI(Node go)
    {
        if (go != touchCollider) OnFighterTapped(FighterAt(go));
    }

    /// <summary>Also called when the player taps a fighter's health bar. A living enemy becomes the player's target.</summary>
    internal static void OnFighterTapped(BattleBaseController? fighter)
    {
        if (fighter is not { isDeadHp: false, p_teamIndex: BattleDefine.BATTLE_TEAM_DEFENCE_INDEX } foe) return;
        SoundManager.Instance.playUIEffectSound("dianxuanrenwu.mp3");
        Battle.SetTargetChooseController(foe);
        GuideManager.Instance.OnEnemyChosen();
    }

    void onPressTouchUI(Node go, bool pressed)
    {
        m_pressedController = pressed && Session.IsInbattle && !GuideManager.Instance.getIsGuiding() && FighterAt(go) is { isDeadHp: false } fighter ? fighter : null;
        m_presstime = TimeUtils.GetTimeStampMS(true);
    }

    static BattleBaseController? FighterAt(Node go)
    {
        BattleBaseController? found = null;
        Battle.teamMembersForeach(member =>
        {
            if (member.p_creature?.p_Model?.p_ModelNode is { } model && IsWithin(go, model)) found = member;
        });
        return found;
    }

    static bool IsWithin(Node node, Node top)
    {
        for (Node? above = node; above is not null; above = above.Parent)
            if (above == top) return true;
        return false;
    }

    void UpdatePress()
    {
        if (m_pressedController is not { } fighter || TimeUtils.GetTimeStampMS(true) - m_presstime <= PRESS_EVENT_TRIGGER_TIME) return;
        m_pressedController = null;
        Session.DoOpenBattleBuffInfoWnd(fighter, BattleCheckInfoWnd.BattleCheckInfoWndType.NULL, null);
    }
}
