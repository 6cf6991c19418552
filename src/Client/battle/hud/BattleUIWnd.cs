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

    /// <summary>Called when the templates have loaded, before or after <see cref="logicInit"/>.</summary>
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

    public void ShowBattleExitTip() => Session.OnQuitBattle();

    public void toDestory()
    {
        m_logicInit = m_ResourceInit = false;
        Node.Destroy();
    }

    protected override void OnUpdate() => UpdatePress();
}
