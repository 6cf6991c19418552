namespace Client;

/// <summary>
/// Plays a cut-scene on its node: the node's animation, and events at certain frames. The cut-scene's time stops while a model or an effect is
/// loading.
/// </summary>
public sealed class SADirectorController : BaseDirector
{
    public enum ActionEventType { LOAD_THINGS = 0, PLAY_ANIMATION = 1, MOVE_TO = 2, HIDE_OR_SHOW = 3, PLAY_EFFECT_ID = 4, PLAY_SOUND = 5 }

    const string ModelKind = "1";
    const int OwnPriority = -1;

    readonly List<DirectedState.ActionEvent> m_waitings = [];
    readonly Dictionary<string, BaseModel> m_loadModels = [];
    bool m_isPause;

    protected override bool IsPaused => m_isPause;

    public bool IsOver => IsDone && m_animator is not { Current: { Name: not null, NormalizedTime: < 1 } };

    protected override void onCreated() => start();

    public void start() => Begin<ScenarioDirectorActor>();

    public void setPause(bool isPaused) => m_isPause = isPaused;
    public BaseModel? getBaseModel(string key) => m_loadModels.GetValueOrDefault(key);

    protected override void procOnEventStart(DirectedState.ActionEvent due)
    {
        var args = due.args;
        switch ((ActionEventType)due.action)
        {
            case ActionEventType.LOAD_THINGS when args[0] == ModelKind: Load(due); break;
            case ActionEventType.PLAY_ANIMATION when args[0] == ModelKind: getBaseModel(args[1])?.simplePlayAction(args[2], false); break;
            case ActionEventType.PLAY_EFFECT_ID when args[1] == ModelKind && getBaseModel(args[2]) is { } model: EffectManager.Instance.createEffectByModel(int.Parse(args[0]), model)?.play(); break;
            case ActionEventType.PLAY_SOUND: PlaySound(args[0]); break;
        }
    }

    /// <summary>Loads a model. Arguments: a key for later events, the model's ID, and the child node that marks its position.</summary>
    void Load(DirectedState.ActionEvent due)
    {
        var (key, point) = (due.args[1], Node.Find(due.args[3]) ?? Node);
        var model = ModelCacheManager.Instance.loadFromCacheOrCreate(int.Parse(due.args[2]), float.NaN, BaseModel.ModelType.NORMAL, 0, 0);
        m_loadModels[key] = model;
        m_waitings.Add(due);
        setPause(true);
        model.asyncCreateModel(() =>
        {
            (model.p_ModelNode!.Position, model.p_ModelNode.Rotation) = (point.Position, point.Rotation);
            m_waitings.Remove(due);
            if (m_waitings.Count == 0) setPause(false);
        });
    }

    protected override void onDestroyed() => stop();

    public void stop()
    {
        foreach (var model in m_loadModels.Values) ModelCacheManager.Instance.release(model, OwnPriority);
        m_loadModels.Clear();
    }
}
