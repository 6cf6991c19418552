namespace Client;

/// <summary>
/// Base class for a show in numbered steps. The actions of a step run at the same time. The next step begins when all of them have finished.
/// </summary>
public abstract class BattleShow
{
    readonly List<ActionBase> m_actions = [];
    int m_curIndex;

    public bool IsFininsh { get; private set; }

    protected static BattleManager Session => BattleManager.Instance;
    protected static BattleCore Battle => Session.p_BattleCore!;
    protected BattleRules Rules { get; private set; } = null!;

    /// <summary>
    /// Starts a step of the show, and returns the actions for which it waits. Returns null after the last step. Changes that take no time are made
    /// directly in this method and need no action.
    /// </summary>
    protected abstract IEnumerable<ActionBase>? runAction(int index);

    protected void Begin(BattleType battletype)
    {
        (Rules, IsFininsh) = (BattleRules.Of(battletype), false);
        run(0);
    }

    public void onUpdate(int FrameTime)
    {
        if (IsFininsh) return;
        var isDone = true;
        foreach (var action in m_actions)
        {
            if (!action.IsActing) action.TryStart();
            if (action is { IsActing: true, IsFininsh: false }) action.OnUpdate(FrameTime);
            isDone &= action.IsFininsh;
        }
        if (isDone) run(m_curIndex + 1);
    }

    void run(int index)
    {
        clear();
        m_curIndex = index;
        if (runAction(index) is { } actions) m_actions.AddRange(actions);
        else IsFininsh = true;
    }

    public void clear()
    {
        m_actions.ForEach(static action => action.dispose());
        m_actions.Clear();
        m_curIndex = 0;
    }

    protected static void setAllCreatureShow(bool visible)
    {
        foreach (var fighter in Battle.Living) fighter.p_creature?.setVisible(visible);
    }

    protected static battle_outpost_protoItem? Outpost => battle_outpost_proto.Instance.FindById(Session.GetBattleOutpostId());

    /// <summary>Returns the actions for a dialogue. Empty if the ID is 0.</summary>
    protected static IEnumerable<ActionBase> Talk(int talk) => talk == 0 ? [] : [new ActionScenarioTalk(talk), new ActionWait(500)];

    /// <summary>
    /// Returns the script for a moment of the battle. A script for this stage takes precedence over the one for all stages. Empty if there is
    /// neither.
    /// </summary>
    /// <param name="moment">The number of the wave that is about to begin, "leader" or "leader_new" after a boss's entrance, or "end" after a victory.</param>
    protected static IEnumerable<ActionBase> Script(string moment) =>
        (scenario_trigger.Instance.Find($"{Session.GetBattleOutpostId()}_{moment}") ?? scenario_trigger.Instance.Find(moment)) is { } script ? [new ActionScenario(script.triggerid)] : [];

    protected bool ShouldShowDialogues => Rules.HasIntroduction && !Session.GetHadWon();
}
