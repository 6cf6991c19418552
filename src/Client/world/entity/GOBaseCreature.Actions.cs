namespace Client;

// The creature's actions. If another model replaces the creature's own, that model performs them.
public sealed partial class GOBaseCreature
{
    const string Idle = "idle_battle";

    ActionController? m_modelAvatarController;

    ActionController? Actions => m_modelAvatarController ?? p_actionController;
    ActionController? Living => isDesTroyed ? null : Actions;

    /// <param name="onActionFin">Called once with the action's name, at its end or immediately if the creature cannot perform it.</param>
    /// <param name="finTime">The share of the action after which it counts as finished. 1 is all of it.</param>
    /// <param name="durationTime">The time in seconds after which the action counts as finished, instead of its own length. Ignored if 0 or less.</param>
    public void setAction(string action, Action<string>? onActionFin = null, float finTime = 1, bool crossFade = false, float durationTime = float.MinValue)
    {
        if (isDesTroyed) return;
        if (Actions is { } actions) actions.setAction(action, onActionFin, finTime, crossFade, durationTime);
        else whenLoaded = () => setAction(action, onActionFin, finTime, crossFade, durationTime);
    }

    public bool hasAction(string action) => Living?.hasAction(action) ?? false;
    public bool isAction(string action) => Living?.isAction(action) ?? false;
    public string getCurSetAction() => Living?.getCurSetAction() ?? Idle;
    public void SetActionInTime(string action, float starttime) => Living?.SetActionInTime(action, starttime);
    public void setActionTargetPos(Vector3 pos) => Living?.setActionTargetPos(pos);
    public float getActionTime() => Living?.getActionTime() ?? 0;
    public void pauseAction() => Living?.pauseAction(isClear: false);
    public void resumeAction() => Living?.resumeAction();
    public void SetAnimatorSpeed(float speed) => Living?.SetAnimatorSpeed(speed);
    int m_stilltime;

    /// <summary>Stops the animation for a moment, to emphasize a hit.</summary>
    /// <param name="time">In milliseconds.</param>
    public void HoldStill(int time)
    {
        m_stilltime = time;
        SetAnimatorSpeed(0);
    }

    void UpdateStill(int FrameTime)
    {
        if (m_stilltime <= 0) return;
        m_stilltime -= FrameTime;
        if (m_stilltime <= 0) SetAnimatorSpeed(1);
    }

    public bool isPause() => Living?.isPauseAnimator() ?? false;

    public override void resetModelFromAction()
    {
        removeModelScale(MODEL_SCALE_KEY_ACTION_ACTOR);
        resetPosistionFromAction();
    }

    /// <summary>Transfers the current action to the model that has become visible.</summary>
    void setAvatarAction(BaseModel? model, ActionController? previous)
    {
        var (action, onActionFin) = (Idle, default(Action<string>));
        previous?.getCurAction(out action, out onActionFin);
        previous?.pauseAction(isClear: true);
        m_modelAvatarController = model?.FatchActionController();
        m_modelAvatarController?.initEventProc(this, model);
        Actions?.resumeAction();
        if (action.Length > 0) Actions?.setAction(action, onActionFin);
    }
}
