namespace Client;

/// <summary>
/// A step of a battle script, from a row of scenario_proto. The next step begins when this one has finished. The base class finishes immediately.
/// </summary>
/// <param name="args">The command of the row, followed by its arguments.</param>
public class BaseSA(scenario_protoItem row, string[] args)
{
    const int Running = -1;

    /// <summary>The time since the step ended, in milliseconds. -1 while the step is still running.</summary>
    int m_fininshTime = Running;

    public scenario_protoItem p_data => row;
    /// <summary>Called once, at the end of the whole script.</summary>
    public Action? p_complteCallBack { get; set; }
    public bool IsDispose { get; private set; }

    protected static BattleCore? Battle => BattleManager.Instance.p_BattleCore;
    static ScenarioManager Scripts => BattleManager.Instance.p_ScenarioMgr ?? ScenarioManager.Instance;

    public virtual void Start() => setFininsh();
    protected virtual void onUpdateFinish(int frameTime) { }
    public virtual void dispose() => IsDispose = true;

    public void onUpdate(int frameTime)
    {
        if (IsDispose) return;
        if (m_fininshTime == Running) onUpdateFinish(frameTime);
        else onUpdateNext(frameTime);
    }

    /// <summary>
    /// Ends the step. If the player has already left the battle, does nothing, since the callback that ends the step can arrive much later.
    /// </summary>
    public void setFininsh()
    {
        if (IsDispose || m_fininshTime != Running) return;
        m_fininshTime = 0;
        onUpdateNext(0);
    }

    void onUpdateNext(int frameTime)
    {
        m_fininshTime += frameTime;
        if (row.nextid != 0 && m_fininshTime <= row.nexttime) return;
        dispose();
        var callback = p_complteCallBack;
        p_complteCallBack = null;
        if (row.nextid != 0) Scripts.runAction(row.nextid, callback);
        else callback?.Invoke();
    }

    // Reads the arguments of the row, counted from 1

    protected bool Has(int index) => index < args.Length && args[index].Length > 0;
    protected string Text(int index) => index < args.Length && args[index].Length > 0 ? args[index] : throw RowError($"lacks value {index}");
    protected int Number(int index) => int.TryParse(Text(index), CultureInfo.InvariantCulture, out var number) ? number : throw RowError($"needs a number as value {index}");

    protected Node Point(int index)
    {
        var root = BattleManager.Instance.p_battleposGo;
        return root?.Find(Text(index)) ?? root?.FindDescendant(Text(index)) ?? throw RowError($"names the point \"{Text(index)}\", which the scene does not have");
    }

    InvalidDataException RowError(string how) => new($"row {row.id} of scenario_proto, \"{row.optcode}\", {how}");

    // Finds creatures by ID: 23 is the third member of team 2. Creatures that scripts have created have IDs above 1000

    protected static BaseModel? getCreature(int creatureId) => Scripts.getCreature(creatureId);
    protected static BattleBaseController? getBattleCreature(int creatureId) => Scripts.getBattleCreature(creatureId);
    protected static void setScenarioCreature(int creatureId, BaseModel model) => Scripts.setScenarioCreature(creatureId, model);
    protected static void removeScenarioCreature(int creatureId) => Scripts.removeScenarioCreature(creatureId);
}
