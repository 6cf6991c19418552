using EffectType = Client.BaseCameraEffect.EffectType;

namespace Client;

// Updates the main move and the additional effects every frame.
public sealed partial class CameraManager
{
    readonly CameraSkillControllEffect m_skillMove = new();
    readonly CameraBlackEffect m_blackEffect = new();
    readonly CameraKillSkillEffect m_killskillEffect = new();
    readonly List<BaseCameraEffect> m_additionEffects = [];
    BaseCameraEffect? m_mainMove;
    Action<EffectType>? _onMainMoveFin;
    int m_handler;

    public EffectType MainMoveType => m_mainMove?.p_EffectType ?? EffectType.NULL;

    /// <summary>Whether a skill controls the camera. The battle waits for it.</summary>
    public bool getCamearIsSkillMoving() => MainMoveType is EffectType.SKILLCONTROLL or EffectType.PRESKILL_CONTROLL or EffectType.CREATURE_CONTROLL;

    /// <summary>Starts the updates of the camera.</summary>
    /// <param name="time">The interval in milliseconds. 0 updates every frame.</param>
    public void startEffects(int time)
    {
        if (m_handler == 0) m_handler = Global.schedulerMgr.register(onUpdate, time, false);
    }

    public void stopEffects()
    {
        if (m_handler != 0) Global.schedulerMgr?.unregister(m_handler);
        m_handler = 0;
    }

    /// <summary>Updates the camera's pose. Without a move or an effect, leaves the pose that other code has set.</summary>
    /// <param name="deltaTime">Game time in milliseconds.</param>
    public void onUpdate(int deltaTime, int curTime)
    {
        m_blackEffect.onUpdate(deltaTime, curTime);
        if (m_mainMove is null && m_additionEffects.Count == 0) return;
        m_updateData.setData(m_mainData);
        var isFinished = UpdateMainMove(deltaTime, curTime);
        for (var i = m_additionEffects.Count - 1; i >= 0; i--)
        {
            var effect = m_additionEffects[i];
            if (!effect.Update(deltaTime, curTime, m_updateData)) continue;
            effect.Stop();
            m_additionEffects.RemoveAt(i);
        }
        useDataToCamera(m_updateData);
        OnCameraChange();
        if (isFinished) clearCurMove(true);
    }

    bool UpdateMainMove(int deltaTime, int curTime)
    {
        if (m_mainMove is not { } move) return false;
        var isDone = move.Update(deltaTime, curTime, m_updateData);
        if (move.p_isUpdate2MainData || isDone && MainMoveType == EffectType.RETURN_BACK) Commit();
        return isDone;
    }

    void Commit()
    {
        // Moves the focus point along with a camera that follows a target.
        if (MainMoveType == EffectType.FOLLOW) m_cameraLookAt += m_updateData.m_kCameraPos - m_mainData.m_kCameraPos;
        m_mainData.setData(m_updateData);
    }

    /// <summary>Replaces the main move without stopping it and without calling its callback.</summary>
    public void setMainMove(BaseCameraEffect move, Action<EffectType>? finCall)
    {
        m_mainMove = move;
        move.Start();
        _onMainMoveFin = finCall;
    }

    public void clearCurMove(bool isCallFin)
    {
        var type = MainMoveType;
        // Clears the old move before the callback, which may start the next move immediately.
        var (move, told) = (m_mainMove, _onMainMoveFin);
        (m_mainMove, _onMainMoveFin) = (null, null);
        move?.Stop();
        if (isCallFin) told?.Invoke(type);
    }

    /// <summary>Stops the main move if it has this type. Never calls its callback, even if isCallFin is true.</summary>
    public void stopByType(EffectType stopType, bool isCallFin)
    {
        if (m_mainMove is not null && MainMoveType == stopType) clearCurMove(false);
    }

    public void startAddationEffect(BaseCameraEffect eff)
    {
        eff.Start();
        m_additionEffects.Add(eff);
    }

    public void clearAddationEffetByType(EffectType type)
    {
        for (var i = m_additionEffects.Count - 1; i >= 0; i--)
        {
            if (m_additionEffects[i].p_EffectType != type) continue;
            m_additionEffects[i].Stop();
            m_additionEffects.RemoveAt(i);
        }
    }

    public void clearAllEffet()
    {
        for (var i = m_additionEffects.Count - 1; i >= 0; i--) m_additionEffects[i].Stop();
        m_additionEffects.Clear();
    }
}
