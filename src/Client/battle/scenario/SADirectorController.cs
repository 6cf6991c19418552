namespace Client;

/// <summary>Plays a scene on its node: its animation, and what happens at given frames. While something loads, no time passes.</summary>
public sealed class SADirectorController : WoxComponent
{
    public enum ActionEventType { LOAD_THINGS = 0, PLAY_ANIMATION = 1, MOVE_TO = 2, HIDE_OR_SHOW = 3, PLAY_EFFECT_ID = 4, PLAY_SOUND = 5 }

    const string OfModel = "1";
    const int OwnPriority = -1;

    readonly List<DirectedState.ActionEvent> m_applyActors = [];
    readonly List<DirectedState.ActionEvent> m_waitings = [];
    readonly Dictionary<string, BaseModel> m_loadModels = [];
    ShowSounds sounds = null!;
    Animator? m_animator;
    bool m_isPause, m_isInit;
    float m_curTime;

    public bool IsOver => m_isInit && !m_isPause && m_applyActors.Count == 0 && m_animator is not { Current: { Name: not null, NormalizedTime: < 1 } };

    protected override void onCreated()
    {
        base.onCreated();
        start();
    }

    public void start()
    {
        m_animator = Node.Get<Animator>();
        // It takes its steps from here.
        m_animator?.Enabled = false;
        sounds = new ShowSounds(Node);
        m_curTime = 0;
        m_applyActors.AddRange(m_animator?.Behaviours<ScenarioDirectorActor>().SelectMany(static actor => actor.p_event) ?? []);
        m_isInit = true;
    }

    public void setPause(bool isPaused) => m_isPause = isPaused;
    public BaseModel? getBaseModel(string key) => m_loadModels.GetValueOrDefault(key);

    protected override void OnUpdate()
    {
        if (!m_isInit || m_isPause) return;
        foreach (var due in m_applyActors.FindAll(each => each.trigger_frame / DirectedState.FramesPerSecond <= m_curTime))
        {
            m_applyActors.Remove(due);
            Do(due);
        }
        m_animator?.Step(World.Clock.Delta);
        m_curTime += World.Clock.Delta;
    }

    void Do(DirectedState.ActionEvent due)
    {
        var args = due.args;
        switch ((ActionEventType)due.action)
        {
            case ActionEventType.LOAD_THINGS when args[0] == OfModel: Load(due); break;
            case ActionEventType.PLAY_ANIMATION when args[0] == OfModel: getBaseModel(args[1])?.simplePlayAction(args[2], false); break;
            case ActionEventType.PLAY_EFFECT_ID when args[1] == OfModel && getBaseModel(args[2]) is { } model: EffectManager.Instance.createEffectByModel(int.Parse(args[0]), model)?.play(); break;
            case ActionEventType.PLAY_SOUND: sounds.Play(args[0]); break;
        }
    }

    /// <summary>A model: its key, its id and the node below this one where it stands.</summary>
    void Load(DirectedState.ActionEvent due)
    {
        var (key, place) = (due.args[1], Node.Find(due.args[3]) ?? Node);
        var model = ModelCacheManager.Instance.loadFromCacheOrCreate(int.Parse(due.args[2]), float.NaN, BaseModel.ModelType.NORMAL, 0, 0);
        m_loadModels[key] = model;
        m_waitings.Add(due);
        setPause(true);
        model.asyncCreateModel(() =>
        {
            (model.p_ModelNode!.Position, model.p_ModelNode.Rotation) = (place.Position, place.Rotation);
            m_waitings.Remove(due);
            if (m_waitings.Count == 0) setPause(false);
        });
    }

    protected override void onDestroyed()
    {
        base.onDestroyed();
        stop();
    }

    public void stop()
    {
        foreach (var model in m_loadModels.Values) ModelCacheManager.Instance.release(model, OwnPriority);
        m_loadModels.Clear();
    }
}
