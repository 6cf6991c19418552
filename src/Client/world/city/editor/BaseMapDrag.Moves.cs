namespace Client;

// Moves the camera when other code requests it. The player cannot drag the map during such a movement.
public partial class BaseMapDrag
{
    public const float SET_MOVE_CAMERA_TIME = 0.25f, SET_SCALE_CAMERA_TIME = 0.5f, PULL_CAMERA_TIME = 0.7f;
    const int COLLIDER_IGNOR_DEPTH = 100000;

    readonly record struct Pose(Vector3 Position, Vector3 Angles, float FieldOfView);

    UIWidget? m_widget;
    int m_depthBack;

    bool m_isSetMovinging;
    Vector3 m_SetMoveToPos, m_SetMoveFromPos;
    float m_MoveTime, m_MoveTotalTime;
    Action? m_MoveCall;
    /// <summary>Camera movements that were requested while the player was dragging the map. They start when the finger is released.</summary>
    Action? pendingMove;

    bool m_isSetScaling;
    float m_beforechangefieldofview, m_SetScaleTo, m_SetScaleFrom, m_ScaleTime;
    Action? m_ScaleCall;

    bool m_isPulling, m_isHasPoll;
    Pose m_pullFrom, m_pullTo;
    float m_pullTime;
    Action? m_pullCall;

    public bool IsMovingByItself => m_isSetMovinging;

    /// <summary>
    /// Moves the camera. If the player is dragging the map, the movement starts when the finger is released. The callback runs at the end. It also
    /// runs if the camera cannot move, or if another movement replaces this one.
    /// </summary>
    /// <param name="totaltime">The duration in seconds. 0 for the default.</param>
    /// <param name="needlock">Whether to block touches during the movement.</param>
    public void SetMovTo(Vector3 pos, Action? finCall, float totaltime = 0, bool needlock = false)
    {
        if (m_isPulling || m_worldCamera is null)
        {
            finCall?.Invoke();
            return;
        }
        if (m_isFire)
        {
            var earlier = pendingMove;
            pendingMove = () =>
            {
                earlier?.Invoke();
                SetMovTo(pos, finCall, totaltime, needlock);
            };
            return;
        }
        stopMove();
        if (needlock && Node.ActiveInHierarchy) LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        var replaced = m_MoveCall;
        m_SetMoveFromPos = m_worldCamera.Node.Position;
        m_SetMoveToPos = pos;
        m_MoveCall = finCall;
        m_MoveTime = 0;
        m_MoveTotalTime = totaltime == 0 ? SET_MOVE_CAMERA_TIME : totaltime;
        m_isSetMovinging = true;
        replaced?.Invoke();
    }

    /// <summary>Zooms until the camera has the given field of view.</summary>
    /// <param name="needcheck">Whether to respect the limits for the player's own zoom.</param>
    public void SetScaleTo(float fieldofview, Action? finCall, bool needcheck)
    {
        if (m_isPulling || m_isFire || m_worldCamera is null)
        {
            finCall?.Invoke();
            return;
        }
        var replaced = m_ScaleCall;
        m_SetScaleFrom = m_worldCamera.FieldOfView;
        m_SetScaleTo = needcheck ? CheckFieldOfView(fieldofview) : fieldofview;
        m_ScaleCall = finCall;
        (m_ScaleTime, m_isSetScaling) = (0, true);
        replaced?.Invoke();
    }

    public void SetScaleToMax(Action? finCall = null) => SaveZoomAndScale(GetMinFieldOfView(), finCall, true);
    [ForScripts] public void SetScaleToMin(Action? finCall = null) => SaveZoomAndScale(GetMaxFieldOfView(), finCall, true);
    public void SetScaleToFieldofView(float fieldorview, Action? finCall = null) => SaveZoomAndScale(fieldorview, finCall, false);

    /// <summary>Restores the player's own zoom after an automatic change of the zoom.</summary>
    public void SetScaleBack(Action? finCall = null)
    {
        if (!m_isdestroy) SetScaleTo(m_beforechangefieldofview, finCall, true);
    }

    /// <summary>Moves the camera to a close-up. The player cannot move the camera until returnPull or CleanPull is called.</summary>
    public void setPull(Vector3 pos, Vector3 euler, float fov, Action? finCall)
    {
        if (m_isPulling || m_isFire || m_worldCamera is null) return;
        stopMove();
        m_isPulling = m_isHasPoll = true;
        setTouchIgnor(true);
        m_pullFrom = new(m_worldCamera.Node.Position, m_worldCamera.Node.LocalAngles, m_worldCamera.FieldOfView);
        m_pullTo = new(pos, euler, fov);
        m_pullCall = finCall;
        m_pullTime = 0;
        UICenterManager.Instance.onCameraPull(true);
        if (m_widget is null) return;
        (m_depthBack, m_widget.Depth) = (m_widget.Depth, COLLIDER_IGNOR_DEPTH);
    }

    /// <summary>Moves the camera back from the close-up to its earlier position.</summary>
    public void returnPull()
    {
        if (!m_isHasPoll) return;
        ApplyPose(m_pullFrom);
        CleanPull();
    }

    /// <summary>Ends the close-up without moving the camera back, and lets the player move the camera again.</summary>
    public void CleanPull()
    {
        UICenterManager.Instance.onCameraPull(false);
        setTouchIgnor(false);
        if (m_isPulling) m_widget?.Depth = m_depthBack;
        m_isPulling = m_isHasPoll = false;
    }

    void SaveZoomAndScale(float fov, Action? finCall, bool needcheck)
    {
        // Saves the current zoom, so that it can be restored. During an automatic zoom, the camera only has an intermediate value, which must not be
        // saved.
        if (!m_isSetScaling) m_beforechangefieldofview = m_worldCamera?.FieldOfView ?? 0;
        SetScaleTo(fov, finCall, needcheck);
    }

    /// <summary>
    /// Adapts all saved fields of view after the window's proportions have changed, including those of a camera movement in progress.
    /// </summary>
    protected virtual void ScaleFieldsOfView(float factor)
    {
        m_beforechangefieldofview *= factor;
        (m_SetScaleFrom, m_SetScaleTo) = (m_SetScaleFrom * factor, m_SetScaleTo * factor);
        m_pullFrom = m_pullFrom with { FieldOfView = m_pullFrom.FieldOfView * factor };
        m_pullTo = m_pullTo with { FieldOfView = m_pullTo.FieldOfView * factor };
    }

    void StartPendingMove() => CallOnce(ref pendingMove);

    /// <summary>Continues the current camera movements. Returns whether any of them is still in progress.</summary>
    bool UpdateMoves()
    {
        if (m_isSetMovinging) UpdateMove();
        if (m_isSetScaling) UpdateScale();
        return m_isSetMovinging || m_isSetScaling;
    }

    void UpdateMove()
    {
        m_MoveTime += World.Clock.Delta;
        if (m_MoveTime < m_MoveTotalTime)
        {
            setCamera(Vector3.Lerp(m_SetMoveFromPos, m_SetMoveToPos, m_MoveTime / m_MoveTotalTime), Vector3.Zero);
            return;
        }
        stopMove();
        m_isSetMovinging = false;
        setCamera(m_SetMoveToPos, Vector3.Zero);
        LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
        CallOnce(ref m_MoveCall);
    }

    void UpdateScale()
    {
        m_ScaleTime += World.Clock.Delta;
        m_isSetScaling = m_ScaleTime < SET_SCALE_CAMERA_TIME;
        setCameraFieldOfView(m_isSetScaling ? float.Lerp(m_SetScaleFrom, m_SetScaleTo, m_ScaleTime / SET_SCALE_CAMERA_TIME) : m_SetScaleTo);
        if (!m_isSetScaling) CallOnce(ref m_ScaleCall);
    }

    bool UpdatePull()
    {
        if (!m_isPulling) return false;
        m_pullTime += World.Clock.Delta;
        var progress = m_pullTime / PULL_CAMERA_TIME;
        if (progress < 1)
        {
            ApplyPose(new(Vector3.Lerp(m_pullFrom.Position, m_pullTo.Position, progress),
                Vector3.Lerp(m_pullFrom.Angles, m_pullTo.Angles, progress), float.Lerp(m_pullFrom.FieldOfView, m_pullTo.FieldOfView, progress)));
            return true;
        }
        m_isPulling = false;
        ApplyPose(m_pullTo);
        m_widget?.Depth = m_depthBack;
        CallOnce(ref m_pullCall);
        return true;
    }

    void ApplyPose(in Pose pose)
    {
        m_worldCamera?.FieldOfView = pose.FieldOfView;
        setCamera(pose.Position, pose.Angles);
    }
}
