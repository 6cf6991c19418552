namespace Client;

/// <summary>
/// Runs the events of an action while the action plays: movement, pauses, changes of size, effects, sounds and facial expressions. For models in
/// windows, go is null, and events that concern a battle do nothing.
/// </summary>
public sealed partial class ActorEventProc(GOBase? go, BaseModel? model)
{
    public enum ActionEventType
    {
        MOVE = 0,
        MOVE_OFF_SET = 1,
        GHOST_CREATURE = 2,
        HIDE_OR_SHOW = 3,
        TIME_SCALE = 4,
        PLAY_EFFECT_ID = 5,
        PLAY_CAMERA_EFFECT = 6,
        PLAY_AUDIO = 7,
        TARGET_MOVE_OFF_SET = 8,
        TARGET_MODEL_SCALE = 9,
        TARGET_ANGLE_SET = 10,
        PLAY_ROLE_SOUND = 11,
        PLAY_FACE_ANIM = 12,
        TARGET_PAUSE = 13,
        TARGET_SPEED = 14,
        SKILL_2_CAMERA_MOVE = 15,
        HIDE_OR_SHOW_2 = 16,
        FADE = 17,
        HIDE_OR_SHOW_HEAD = 18,
        SHOW_BLADE = 19,
    }

    const string m_fadekey = "actioneventfade";
    const float Epsilon = 0.0001f;
    const float Thousand = 1000;
    /// <summary>Below 0, so that events at time 0 are run, too.</summary>
    const float InitialTime = -1;

    /// <summary>
    /// The types of events that have started during the current action and must be undone when it ends or changes. They are in the order in which
    /// they started.
    /// </summary>
    readonly List<ActionEventType> m_hadplayAction = [];
    readonly List<BaseEffect> m_showEffects = [];
    Vector3 startPos;
    float m_lastUpdateTime = InitialTime;

    public Vector3 targetPos { get; set; }

    BaseModel? Model => model ?? go?.p_Model;
    IActionStage? Battle => go is null ? null : BattleManager.Instance.ActionStage;

    public void onAction(string action, bool issameaction) => clearAll(action, issameaction);

    public void ActorEventUpdate(StateInfo info, ActionActor? actionActor, float normalizedTime)
    {
        if (Model is null || actionActor is not { p_event: { Count: > 0 } events }) return;
        UpdateContinuousEvents(events, normalizedTime);
        foreach (var each in events)
        {
            if (IsReached(each.at.Start)) Start(each.action, each.at, info);
            if (IsReached(each.at.End)) End(each.action, each.at);
        }
        m_lastUpdateTime = normalizedTime < m_lastUpdateTime ? InitialTime : normalizedTime;

        bool IsReached(float time) => normalizedTime >= time && time > m_lastUpdateTime;
    }

    public void clearAll(string newAction, bool issameaction)
    {
        onClearLastAction();
        if (go is not null) startPos = go.getLocation();
        // If the same action restarts, the last frame of the old animation may be reported once more. With MaxValue, no events run in that frame.
        m_lastUpdateTime = issameaction ? float.MaxValue : InitialTime;
    }

    public void clearAllWhenDisable()
    {
        clearAll("", false);
        EndEffects();
    }

    public void onDestroy()
    {
        onClearLastAction();
        EndEffects();
    }

    /// <summary>
    /// Returns how strong an event's effect is when the animation has reached a position, where 0 is the animation's start and 1 is its end. Returns
    /// NaN before the event starts.
    /// </summary>
    public static float getRateInEvent(ActionEvent each, float actionRate)
    {
        var passed = actionRate - each.Start;
        var span = each.End - each.Start;
        if (passed < 0) return float.NaN;
        return passed >= span || MathF.Abs(span) <= Epsilon ? 1 : each.Curve.At(passed / span);
    }

    void EndEffects()
    {
        foreach (var effect in m_showEffects) effect.endAndDispose();
        m_showEffects.Clear();
    }

    void onClearLastAction()
    {
        if (m_hadplayAction.Count == 0) return;
        // Undoing an event may start the next action, which changes the list of running events. Therefore, a copy of the list is used.
        var started = m_hadplayAction.ToArray();
        m_hadplayAction.Clear();
        foreach (var kind in started) Undo(kind);
        if (started.Any(static kind => kind is ActionEventType.MOVE_OFF_SET or ActionEventType.HIDE_OR_SHOW)) go?.resetModelFromAction();
    }

    void Undo(ActionEventType kind)
    {
        switch (kind)
        {
            case ActionEventType.TIME_SCALE: Battle?.SetBattleTimeScaleResume(); break;
            case ActionEventType.HIDE_OR_SHOW_2: Battle?.setSelfVisible(go!, true); break;
            case ActionEventType.HIDE_OR_SHOW_HEAD: Battle?.setSelfHeadVisible(go!, true); break;
            case ActionEventType.SHOW_BLADE: Model?.ShowBlade(false); break;
            case ActionEventType.FADE: Model?.UnSetMaterialEffect(m_fadekey); break;
            case ActionEventType.MOVE: Battle?.SetSkillSelfMoveStop(go!); break;
        }
    }
}
