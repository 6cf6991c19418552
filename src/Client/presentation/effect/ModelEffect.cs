/*
 * Plays a one-shot figure through three states. The constructor requests the model, and onLoaded
 * places it, starts the skill and sets RUNNING. The end of the action, a lost node or a call to
 * dispose sets RUBBISH. That only marks the effect; Remove is what gives the model back to the
 * cache.
 */
namespace Client;

/// <summary>A figure that appears at a position, plays its first skill once and disappears.</summary>
public sealed class ModelEffect
{
    const string Action = "skill_1";
    const int OwnPriority = -1;

    readonly Vector3 m_position;
    readonly Vector3 m_euler;
    readonly float m_scale;
    BaseModel? m_model;
    bool m_isactionend;

    public ModelEffect(int modelId, int action, Vector3 position, Vector3 euler, float scale = 1, float speed = 1)
    {
        m_modelId = modelId;
        m_action = action;
        m_speed = speed;
        m_position = position;
        m_euler = euler;
        m_scale = scale;
        m_model = ModelCacheManager.Instance.loadFromCacheOrCreate(modelId, scale, BaseModel.ModelType.BATTLE, 0, 0);
        m_model.asyncCreateModel(onLoaded);
    }

    public int m_modelId { get; }
    public int m_action { get; }
    public float m_speed { get; }

    /// <summary>LOADING, RUNNING or RUBBISH from <see cref="EffectDefine"/>.</summary>
    public int state { get; private set; } = EffectDefine.LOADING;

    public bool getIsRunning() => state == EffectDefine.RUNNING && m_model?.p_ModelNode.Exists() == true;

    public void update(int duration, int curTime)
    {
        // An effect that is still loading is left alone; only a running one whose node has
        // vanished is marked.
        if (state == EffectDefine.RUNNING && !getIsRunning()) dispose();
    }

    public void dispose() => state = EffectDefine.RUBBISH;

    public void onActionEnd(string actionname)
    {
        m_isactionend = true;
        dispose();
    }

    /// <summary>Removes the figure if its action has ended. Otherwise, the figure is removed automatically when the action ends.</summary>
    public void endAndDispose()
    {
        if (m_isactionend) dispose();
    }

    public void Remove()
    {
        dispose();
        // A destroyed model is not handed to the cache. Clearing the field afterwards makes a
        // second Remove harmless, so the model is released once.
        if (m_model is { IsDestroyed: false } model) ModelCacheManager.Instance.release(model, OwnPriority);
        m_model = null;
    }

    public void pause() => m_model?.pauseAction();
    public void resume() => m_model?.resumeAction();

    void onLoaded()
    {
        // The effect may have been disposed while its model was loading. The model is then
        // released here without being shown, as it is when it has no node.
        if (state == EffectDefine.RUBBISH || m_model?.p_ModelNode is not { } root)
        {
            Remove();
            return;
        }
        state = EffectDefine.RUNNING;
        (root.Position, root.LocalAngles) = (m_position, m_euler);
        m_model.setScale(m_scale);
        var actions = root.Add<ActionController>();
        actions.init(m_model.p_mainanimator);
        actions.setAction(Action, onActionEnd);
    }
}
