/*
 * Turns the timed events of an animation state into changes to the model, its actor and the
 * battle. Start and End handle the moments when an event begins and finishes, while
 * UpdateContinuousEvents computes values that depend on the current time. Started events that may
 * need undoing are recorded in m_hadplayAction, which End clears again for some types. Steps that
 * need an actor are skipped when go is null, so a model without one still gets effects, sounds,
 * blades, fades and face animations.
 */
using TypedEvent = Client.ActionActor.TypedEvent;

namespace Client;

// Runs each type of event. Events with too few arguments are ignored.
public sealed partial class ActorEventProc
{
    const int WhiteRedBlackEffect = 1;

    /// <summary>
    /// Updates the events that change over time, such as movements and fades. When such an event has ended, its effect remains until the animation
    /// state ends.
    /// </summary>
    void UpdateContinuousEvents(IReadOnlyList<TypedEvent> events, float time)
    {
        if (go is not null)
        {
            // A null offset means that the state has no such event, so the actor's offset is left
            // alone. A zero offset is applied.
            if (Offset(events, ActionEventType.MOVE_OFF_SET, time) is { } own) go.setActionPositionOffset(own);
            if (Battle is { } battle) UpdateContinuousEvents(battle, go, events, time);
        }
        if (First(events, ActionEventType.FADE, time) is { } fade)
            Model!.SetMaterialEffect(RendererMaterialSetter.MATER_FADE_INDEX, float.PositiveInfinity, null, m_fadekey, [MaterRenderJob.makeArgFloat("_HideWidth", fade)], null);
    }

    void UpdateContinuousEvents(IActionStage battle, GOBase actor, IReadOnlyList<TypedEvent> events, float time)
    {
        // Runs from the start of the state, even before the movement begins. Until then
        // getOffsetOriPos returns startPos, which holds the actor there.
        if (HasEvent(events, ActionEventType.MOVE)) battle.SetSkillSelfMove(actor, getOffsetOriPos(events, time));
        if (Offset(events, ActionEventType.TARGET_MOVE_OFF_SET, time) is { } offset) battle.setSkillTargetsOffset(actor, offset);
        if (CurrentAngles(events, time) is { } angles) battle.setSkillTargetsRotation(actor, angles);
        if (First(events, ActionEventType.TIME_SCALE, time) is { } scale) battle.SetBattleTimeScale(scale);
        if (First(events, ActionEventType.TARGET_SPEED, time) is { } speed) battle.SetSkillTargetsSpeed(actor, speed);
    }

    void Start(ActionEventType action, ActionEvent at, StateInfo info)
    {
        var args = at.Args;
        switch (action)
        {
            // Only records these types, because UpdateContinuousEvents applies their values.
            case ActionEventType.MOVE or ActionEventType.MOVE_OFF_SET or ActionEventType.TARGET_SPEED or ActionEventType.FADE: m_hadplayAction.Add(action); break;
            case ActionEventType.SHOW_BLADE:
                MarkPlayed(action, true);
                Model!.ShowBlade(true);
                break;
            case ActionEventType.PLAY_EFFECT_ID when args is [var id, ..]: ShowEffect(id); break;
            case ActionEventType.PLAY_AUDIO: Model!.playSound(at.Text); break;
            case ActionEventType.PLAY_ROLE_SOUND when at.Text.Length > 0: Model!.playRoleSound(at.Text, null); break;
            case ActionEventType.PLAY_FACE_ANIM: Model!.playFaceAnim(at.Text); break;
            default:
                // An event whose guard above fails also arrives here. The actor's switch has no
                // case for it, so nothing happens.
                if (go is not null) Start(go, action, at, info);
                break;
        }
    }

    void Start(GOBase actor, ActionEventType action, ActionEvent at, StateInfo info)
    {
        var args = at.Args;
        switch (action)
        {
            case ActionEventType.TIME_SCALE: m_hadplayAction.Add(action); break;
            case ActionEventType.GHOST_CREATURE when args is [var interval, var duration, ..]:
                // Converts the event's share of the state into a duration: from 0.2 to 0.7 of a
                // state with a Length of 2 is 0.5 * 2 = 1, multiplied by Thousand.
                FlyWordManager.Instance.p_gohstMeshFly.addGhostGnerater(actor, (int)((at.End - at.Start) * info.Length * Thousand), interval, duration);
                break;
            case ActionEventType.HIDE_OR_SHOW when args is [var isShown, ..]:
                m_hadplayAction.Add(action);
                actor.setHideInCamera(isShown == 0);
                break;
            case ActionEventType.PLAY_CAMERA_EFFECT when args is [WhiteRedBlackEffect, var time, ..]:
                CameraManager.Instance.StartPostEffect(BaseCameraEffect.EffectType.POSTEFFECT_COLOR_WHITEREDBLACK, time / (int)Thousand);
                break;
            case ActionEventType.TARGET_MODEL_SCALE when VectorOf(args) is { } scale: Battle?.setSkillTargetsScale(actor, scale); break;
            case ActionEventType.TARGET_PAUSE: Battle?.setSkillTargetsPause(actor); break;
            case ActionEventType.SKILL_2_CAMERA_MOVE: Battle?.setSkill2CameraMove(actor); break;
            case ActionEventType.HIDE_OR_SHOW_2 when args is [var isShown, ..]:
                // Recorded only while hidden. An event that shows the actor again removes the
                // entry, so no hiding is left to undo.
                MarkPlayed(action, isShown == 0);
                Battle?.setSelfVisible(actor, isShown != 0);
                break;
            case ActionEventType.HIDE_OR_SHOW_HEAD when args is [var isShown, ..]:
                MarkPlayed(action, isShown == 0);
                Battle?.setSelfHeadVisible(actor, isShown != 0);
                break;
        }
    }

    void End(ActionEventType action, ActionEvent at)
    {
        switch (action)
        {
            case ActionEventType.MOVE or ActionEventType.FADE or ActionEventType.SHOW_BLADE:
                MarkPlayed(action, false);
                Undo(action);
                break;
            case ActionEventType.TIME_SCALE:
                MarkPlayed(action, false);
                // Checks after the removal, so that the time scale is undone only if no other
                // event of this type is still recorded.
                if (!m_hadplayAction.Contains(action)) Undo(action);
                break;
            case ActionEventType.TARGET_SPEED:
                MarkPlayed(action, false);
                // An event whose End is 1 lasts until the end of the state, so the speed is not
                // resumed here. The scale below follows the same rule.
                if (at.End < 1) Battle?.SetSkillTargetsSpeedResume(go!);
                break;
            case ActionEventType.TARGET_MODEL_SCALE when at.End < 1: Battle?.setSkillTargetsScale(go!, Vector3.One); break;
            case ActionEventType.TARGET_PAUSE: Battle?.setSkillTargetsResumePause(go!); break;
            case ActionEventType.PLAY_FACE_ANIM: Model!.playFaceAnim(WoSpriteAnimator.IDLE); break;
        }
    }

    void MarkPlayed(ActionEventType action, bool isOn)
    {
        if (isOn) m_hadplayAction.Add(action);
        else m_hadplayAction.Remove(action);
    }

    void ShowEffect(int id)
    {
        if (EffectManager.Instance.createEffectByModel(id, Model!) is not { } effect) return;
        effect.play();
        m_showEffects.Add(effect);
    }

    /// <summary>Returns the actor's position on its way from the start to the target, or back.</summary>
    Vector3 getOffsetOriPos(IReadOnlyList<TypedEvent> events, float time)
    {
        var position = startPos;
        foreach (var each in events)
        {
            var rate = getRateInEvent(each.at, time);
            if (each.action != ActionEventType.MOVE || float.IsNaN(rate)) continue;
            // A first argument other than 0 means the way back; no argument means the way out.
            // Later events in the list override earlier ones: with startPos at x = 0 and targetPos
            // at x = 10, a return at rate 0.25 gives x = 7.5, even if the way out is complete.
            position = each.at.Args is [not 0, ..] ? Vector3.Lerp(targetPos, startPos, rate) : Vector3.Lerp(startPos, targetPos, rate);
        }
        return position;
    }

    /// <summary>Returns the sum of the offsets of all events of one type. Null if the animation state has no such event.</summary>
    static Vector3? Offset(IReadOnlyList<TypedEvent> events, ActionEventType kind, float time)
    {
        if (!HasEvent(events, kind)) return null;
        var sum = Vector3.Zero;
        foreach (var each in events)
        {
            var rate = getRateInEvent(each.at, time);
            // Events that have not started have a rate of NaN and must be left out, since one NaN
            // would spoil the whole sum. Finished events still count, so successive offsets add
            // up.
            if (each.action == kind && !float.IsNaN(rate) && VectorOf(each.at.Args) is { } offset) sum += offset * rate;
        }
        return sum;
    }

    /// <summary>
    /// Returns the strength of an effect such as a fade, from 0 to 1. Uses the first event of this type that has started. Returns null if there is
    /// none.
    /// </summary>
    static float? First(IReadOnlyList<TypedEvent> events, ActionEventType kind, float time)
    {
        foreach (var each in events)
        {
            if (each.action != kind) continue;
            var rate = getRateInEvent(each.at, time);
            // The clamp keeps a finished event at full strength: a rate of 1.4 becomes 1. The
            // first started event in list order therefore keeps precedence over later ones.
            if (!float.IsNaN(rate)) return Math.Clamp(rate, 0, 1);
        }
        return null;
    }

    /// <summary>Returns the angles of the first rotation that is in progress.</summary>
    static Vector3? CurrentAngles(IReadOnlyList<TypedEvent> events, float time)
    {
        foreach (var each in events)
        {
            if (each.action != ActionEventType.TARGET_ANGLE_SET || each.at.Args is not [var x, var y, var z, var toX, var toY, var toZ, ..]) continue;
            var rate = getRateInEvent(each.at, time);
            // Comparing NaN with 1 gives false, so this skips events that have not started as well
            // as finished ones. With neither in progress, the null result makes the caller leave
            // the rotation unchanged. Unlike offsets, angles are not divided by Thousand.
            if (rate < 1) return Vector3.Lerp(new Vector3(x, y, z), new Vector3(toX, toY, toZ), rate);
        }
        return null;
    }

    static bool HasEvent(IReadOnlyList<TypedEvent> events, ActionEventType kind)
    {
        foreach (var each in events)
        {
            if (each.action == kind) return true;
        }
        return false;
    }

    /// <summary>
    /// Event arguments are integers, so the division allows fractions: if Thousand is 1000, [500,
    /// 0, 2000] becomes (0.5, 0, 2). Fewer than three arguments give null, which callers treat as
    /// no vector.
    /// </summary>
    static Vector3? VectorOf(int[] args) => args is [var x, var y, var z, ..] ? new Vector3(x, y, z) / Thousand : null;
}
