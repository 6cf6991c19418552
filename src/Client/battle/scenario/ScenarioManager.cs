namespace Client;

/// <summary>
/// Runs short scripts within a battle, such as a dialogue, a movement or an effect. Each row of scenario_proto is a step, such as TALK(12), and
/// refers to the next one. Every battle has its own instance, which runs the steps and keeps the creatures that scripts create.
/// </summary>
public sealed class ScenarioManager : BaseManager<ScenarioManager>
{
    const int FirstCreatedId = 1001, PlacesPerTeam = 10;
    const int OwnPriority = -1;

    static readonly char[] ScenarioStr = ['(', ')', ','];

    static readonly Dictionary<string, Func<scenario_protoItem, string[], BaseSA>> commands = new(StringComparer.OrdinalIgnoreCase)
    {
        ["TALK"] = static (row, args) => new SATalk(row, args),
        ["GUIDE"] = static (row, args) => new SAGuide(row, args),
        ["DIRECTOR"] = static (row, args) => new SADirector(row, args),
        ["BATTLE_CTL"] = static (row, args) => new SABattleCtl(row, args),
        ["BOSS_TIP"] = static (row, args) => new SABossApperaTip(row, args),
        ["BOSS_MEET"] = static (row, args) => new SABossMeet(row, args),
        ["CAMERA_MOVE"] = static (row, args) => new SACameraMove(row, args),
        ["CAMERA_SHAKE"] = static (row, args) => new SACameraShake(row, args),
        ["CREATURE_ACTION"] = static (row, args) => new SACreatureAction(row, args),
        ["CREATURE_CREATE"] = static (row, args) => new SACreatureCreate(row, args),
        ["CREATURE_CTL"] = static (row, args) => new SACreatureCtl(row, args),
        ["CREATURE_DESTROY"] = static (row, args) => new SACreatureDestroy(row, args),
        ["CREATURE_FX"] = static (row, args) => new SACreatureFX(row, args),
        ["CREATURE_MOVE"] = static (row, args) => new SACreatureMove(row, args),
        ["CREATURE_SKILL"] = static (row, args) => new SACreatureSkill(row, args),
        ["SOUND"] = static (row, args) => new SASound(row, args),
        ["TEAM_ACTION"] = static (row, args) => new SATeamAction(row, args),
        ["TEAM_MOVE"] = static (row, args) => new SATeamMove(row, args),
        ["WORLD_FX"] = static (row, args) => new SAWorldFX(row, args),
    };

    readonly List<BaseSA> m_actionList = [];
    readonly Dictionary<int, BaseModel> m_dynCreature = [];

    public ScenarioManager() => ScenarioDirectorActor.Attach();

    public void TriggerScenario(int id, Action? callback) => runAction(id, callback);

    /// <summary>Calls back even if a row is invalid, since the caller waits for the end of the script.</summary>
    public void runAction(int id, Action? callback)
    {
        if (scenario_proto.Instance.FindById(id) is not { } row)
        {
            LoggerHelper.Error($"a script continues with {id}, which has no row in scenario_proto");
            callback?.Invoke();
            return;
        }
        var action = parseOpt(row.optcode, row) ?? new BaseSA(row, []);
        action.p_complteCallBack = callback;
        m_actionList.Add(action);
        try
        {
            action.Start();
        }
        catch (InvalidDataException problem)
        {
            LoggerHelper.Error(problem.Message);
            action.setFininsh();
        }
    }

    public BaseSA? parseOpt(string opt, scenario_protoItem tmpItem)
    {
        var args = opt.Split(ScenarioStr, StringSplitOptions.TrimEntries);
        if (commands.TryGetValue(args[0], out var make)) return make(tmpItem, args);
        LoggerHelper.Error($"row {tmpItem.id} of scenario_proto: there is no step \"{opt}\"");
        return null;
    }

    /// <returns>Whether a step is still running.</returns>
    public bool onUpdate(int frameTime)
    {
        for (var i = 0; i < m_actionList.Count; i++) m_actionList[i].onUpdate(frameTime);
        m_actionList.RemoveAll(static action => action.IsDispose);
        return m_actionList.Count > 0;
    }

    public BattleBaseController? getBattleCreature(int id) => BattleManager.Instance.p_BattleCore?.getCreatureInPos(id / PlacesPerTeam, id % PlacesPerTeam);
    public BaseModel? getCreature(int id) => id >= FirstCreatedId ? m_dynCreature.GetValueOrDefault(id) : getBattleCreature(id)?.p_creature?.p_Model;

    public void setScenarioCreature(int id, BaseModel model)
    {
        removeScenarioCreature(id);
        m_dynCreature[id] = model;
    }

    public void removeScenarioCreature(int id)
    {
        if (m_dynCreature.Remove(id, out var model)) ModelCacheManager.Instance.release(model, OwnPriority);
    }

    /// <summary>Stops all scripts when the player leaves the battle. Their callbacks are not called.</summary>
    internal void End()
    {
        m_actionList.ForEach(static action => action.dispose());
        m_actionList.Clear();
        foreach (var id in m_dynCreature.Keys.ToArray()) removeScenarioCreature(id);
        Global.m_managerList?.Remove(this);
    }
}
