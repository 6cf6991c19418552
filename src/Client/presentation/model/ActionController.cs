namespace Client;

/// <summary>
/// Plays the actions of a model, and reports when an action has ended. Actions are animations with a name. If the model rides a mount, the mount also
/// plays the actions that it supports.
/// </summary>
public sealed class ActionController : WoxComponent
{
    const float FadeFraction = 0.3f;
    const int None = -1;

    Animator? m_animator;
    string m_action = "";
    Action<string>? m_actionFinCall;
    float m_endNormalLizedTime = 1;
    float m_durationTime = float.MinValue;
    float m_runTime;
    GOBase? m_basego;
    BaseModel? m_model;
    ActorEventProc? m_eventProc;
    /// <summary>Whether events run in every state of the animator. If false, they only run while the requested action plays.</summary>
    bool m_useActorHashToUpdateEvent = true;
    int m_actorHashUpdate = None;

    /// <summary>The model that plays the actions. Null if there is only an animator.</summary>
    BaseModel? PlayingModel => m_model ?? m_basego?.p_Model;

    public void init(Animator? animator)
    {
        m_animator = animator;
        setActionCall();
    }

    public void setActionCall()
    {
        if (!m_animator.Exists()) return;
        foreach (var actor in m_animator.Behaviours<ActionActor>())
        {
            actor.p_onStateMove = onStateUpdate;
            actor.p_onStateExit = onStateExit;
            actor.p_onStateEnter = onStateEnter;
        }
    }

    /// <summary>
    /// Sets the actor and the model for animation events. Models in windows have no actor. If the model is null, the events change the actor's own
    /// model.
    /// </summary>
    public void initEventProc(GOBase? go, BaseModel? model)
    {
        m_useActorHashToUpdateEvent = go is null;
        m_eventProc = go is null && model is null ? null : new ActorEventProc(go, model);
        m_model = model;
        m_basego = go;
    }

    public void SetUpdateModel(AnimatorMode mode) => m_animator?.Mode = mode;

    /// <summary>
    /// Stops the effects that animation events have started, so that these effects do not reappear when the model is shown again. Only needed for
    /// models in windows. For these models, m_useActorHashToUpdateEvent is true.
    /// </summary>
    public void Reinit()
    {
        if (m_useActorHashToUpdateEvent) m_eventProc?.clearAllWhenDisable();
    }

    /// <param name="onActionFin">Called once with the action's name when the action ends, or immediately if it does not exist.</param>
    /// <param name="finTime">How many times the action plays before it counts as ended. Can be a fraction.</param>
    /// <param name="durationTime">The number of seconds after which the action counts as ended. If it is greater than 0, it is used instead of finTime.</param>
    public void setAction(string action, Action<string>? onActionFin, float finTime = 1, bool crossFade = false, float durationTime = float.MinValue)
    {
        m_eventProc?.onAction(action, action == m_action);
        m_action = action;
        m_actionFinCall = onActionFin;
        m_endNormalLizedTime = finTime;
        m_durationTime = durationTime;
        m_runTime = 0;
        if (!hasAction(action))
        {
            CallOnce(ref m_actionFinCall, m_action);
            return;
        }
        if (PlayingModel is { } player) player.simplePlayAction(action, crossFade);
        else if (crossFade) m_animator!.CrossFade(action, FadeFraction);
        else m_animator!.Play(action);
    }

    public void SetActionInTime(string action, float starttime)
    {
        if (PlayingModel is { } player) player.SetActionInTime(action, starttime);
        else m_animator?.Play(action, starttime);
    }

    public void SetAnimatorSpeed(float speed)
    {
        if (PlayingModel is { } player) player.SetAnimatorSpeed(speed);
        else m_animator?.Speed = speed;
    }

    /// <param name="isClear">Whether to drop the callback for the end of the action.</param>
    public void pauseAction(bool isClear)
    {
        if (isClear) m_actionFinCall = null;
        if (PlayingModel is { } player) player.pauseAction();
        else m_animator?.Enabled = false;
    }

    public void resumeAction()
    {
        if (PlayingModel is { } player) player.resumeAction();
        else m_animator?.Enabled = true;
    }

    /// <summary>Applies the requested action immediately instead of in the next frame.</summary>
    public void forceUpdate() => m_animator?.Step(0);

    public void setActionTargetPos(Vector3 pos) => m_eventProc?.targetPos = pos;

    public bool hasAction(string action) => m_animator.Exists() && m_animator.Has(action);
    public bool isAction(string action) => m_animator.Exists() && m_animator.IsInState(action);
    public string getCurSetAction() => m_action;

    public void getCurAction(out string action, out Action<string>? onActionFin) => (action, onActionFin) = (m_action, m_actionFinCall);

    /// <summary>Returns the position in the current state, from 0 at its start to 1 at its end.</summary>
    public float getActionTime() => m_animator?.Current.NormalizedTime ?? 0;

    public bool isPauseAnimator() => PlayingModel?.isPauseAnimator() ?? m_animator is not { Enabled: true };

    protected override void onEnabled() => setActionCall();

    protected override void onDisabled() => Reinit();

    protected override void onDestroyed()
    {
        m_eventProc?.onDestroy();
        m_eventProc = null;
    }

    void onStateEnter(StateInfo info, ActionActor actor) => m_actorHashUpdate = info.PathHash;

    void onStateExit(StateInfo info, ActionActor actor)
    {
        if (info.PathHash != m_actorHashUpdate) return;
        m_actorHashUpdate = None;
        if (m_useActorHashToUpdateEvent) m_eventProc?.clearAll("", info.Name == m_action);
    }

    void onStateUpdate(StateInfo info, ActionActor actor)
    {
        var isOwn = info.Name == m_action;
        if (m_useActorHashToUpdateEvent ? info.PathHash == m_actorHashUpdate : isOwn) m_eventProc?.ActorEventUpdate(info, actor, info.NormalizedTime);
        if (!isOwn) return;
        if (m_durationTime > 0) m_runTime += World.Clock.Delta;
        if (m_durationTime > 0 ? m_runTime >= m_durationTime : info.NormalizedTime >= m_endNormalLizedTime) CallOnce(ref m_actionFinCall, m_action);
    }
}
