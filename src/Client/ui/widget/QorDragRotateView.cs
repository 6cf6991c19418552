namespace Client;

/// <summary>
/// A wheel of cells that turns with the finger and coasts after a flick. Reports which cell faces the player. The cells are children of the node
/// "Con/centerPos".
/// </summary>
public sealed class QorDragRotateView : WoxComponent
{
    /// <summary>A coasting wheel can turn beyond its ends by at most this angle, in degrees.</summary>
    const float DAMPEN_ROTATE_Z = 10f;
    /// <summary>The player can drag the wheel beyond its ends by at most this angle, in degrees.</summary>
    const float TWEEN_GAP = 20f;
    /// <summary>The wheel starts to resist a drag this many degrees before each of its ends.</summary>
    const float ResistanceAngle = 5f;
    const float CellAngle = 12.14f;
    const float TurnTime = 0.15f;
    const float FlickTime = 1.5f;
    const string TurnSound = "rotate_cell.mp3";

    readonly DampenMove m_dampenMove = new(FlickTime);
    float GAP_ANGLE = ResistanceAngle;
    float Lenght_Rate = 0.05f;
    Node m_rotateCon = null!;
    UITweenRotation? m_posCorrector;
    int m_maxCellCount;
    int m_angleOffset;
    float m_crtMaxCanAngle;
    float m_crtMinCanAngle;
    /// <summary>The distance that the finger has moved since the previous frame.</summary>
    int m_moveX;
    bool m_isDragEnd;
    int m_lastIndex = -1;
    bool isTweenCallback = true;
    bool isStopDrag;

    /// <summary>Called when a different cell faces the player, with the cell's number, counted from 1.</summary>
    public Action<int>? p_gotoIndexCallBack;

    /// <param name="maxAngle">The wheel's angle when the first cell faces the player.</param>
    /// <param name="minAngle">Not used, because the last cell's angle follows from the number of cells.</param>
    /// <param name="angleOffset">The maximum deviation in degrees with which a cell still counts as facing the player.</param>
    /// <param name="lengthRate">The rotation in degrees per unit of a drag.</param>
    public void init(float maxAngle, float minAngle, int cellCount, int angleOffset, float lengthRate)
    {
        m_angleOffset = angleOffset;
        m_maxCellCount = cellCount;
        Lenght_Rate = lengthRate;
        m_rotateCon = Node.Child("Con/centerPos");
        m_crtMaxCanAngle = maxAngle;
        m_crtMinCanAngle = maxAngle - (cellCount - 1) * CellAngle;
        if (cellCount > 1) GAP_ANGLE = CellAngle;
        var drags = DragEventListener.Get(m_rotateCon);
        drags.onDragStart = _ => onDragStart();
        drags.onDrag = (_, delta) => onDragCallBack(delta);
        drags.onDragEnd = _ => onDragEnd();
    }

    /// <param name="data">The number of the cell that should face the player, counted from 1.</param>
    public void SetData(object data) => gotoIndex(Convert.ToInt32(data) - 1, false, true, false);

    public float getEulerAngleZ() => m_rotateCon.LocalAngles.Z;

    public void onDragStart()
    {
        isStopDrag = m_isDragEnd = false;
        m_posCorrector?.Stop();
        m_dampenMove.Init();
    }

    public void onDragCallBack(Vector2 delta)
    {
        if (m_isDragEnd) return;
        m_dampenMove.updateDampen(delta);
        m_moveX = Length(delta);
    }

    public void onDragEnd()
    {
        if (!isStopDrag)
        {
            m_dampenMove.Start();
            m_isDragEnd = true;
        }
        isStopDrag = false;
    }

    /// <summary>Stops the wheel immediately. If the player is dragging the wheel, it will not coast after its release.</summary>
    public void StopDrag()
    {
        m_dampenMove.Stop();
        isStopDrag = true;
    }

    /// <summary>Turns the wheel to a cell, counted from 0.</summary>
    /// <param name="istweencallback">Whether to report the cells that pass by.</param>
    /// <param name="isInit">Whether to turn without a sound.</param>
    public void gotoIndex(int index, bool immediately, bool istweencallback, bool isInit)
    {
        var target = m_crtMinCanAngle + GAP_ANGLE * (m_maxCellCount - 1 - index);
        if (immediately)
        {
            m_lastIndex = index;
            m_rotateCon.LocalAngles = new Vector3(0, 0, target);
            Report(index, isInit);
            return;
        }
        isTweenCallback = istweencallback;
        TurnTo(target).SetFinished(() =>
        {
            isTweenCallback = true;
            Report(index, isInit);
        });
    }

    /// <summary>Turns the wheel once per frame, because several nodes can report the same drag to this component.</summary>
    protected override void OnLateUpdate()
    {
        if (!m_isDragEnd)
        {
            if (m_moveX != 0) Turn();
            return;
        }
        if (!m_dampenMove.IsDampenning) return;
        m_moveX = Length(m_dampenMove.updateDempenMove());
        Turn();
        var angle = getEulerAngleZ();
        if (m_dampenMove.IsDampenning && angle <= m_crtMaxCanAngle + DAMPEN_ROTATE_Z && angle >= m_crtMinCanAngle - DAMPEN_ROTATE_Z) return;
        m_dampenMove.Stop();
        if (angle > m_crtMaxCanAngle) m_posCorrector = TurnTo(m_crtMaxCanAngle);
        else if (angle < m_crtMinCanAngle) m_posCorrector = TurnTo(m_crtMinCanAngle);
    }

    static int Length(Vector2 delta) => delta.Y > 0 ? -(int)delta.Length() : (int)delta.Length();

    void Turn()
    {
        var step = Lenght_Rate * m_moveX;
        m_moveX = 0;
        m_rotateCon.LocalAngles = new Vector3(0, 0, ApplyResistance(getEulerAngleZ(), step));
        var facing = (int)MathF.Floor((m_crtMaxCanAngle - getEulerAngleZ() + m_angleOffset) / GAP_ANGLE);
        if (isTweenCallback) Report(Math.Clamp(facing, 0, m_maxCellCount - 1), false);
    }

    /// <summary>Returns the wheel's new angle after a drag. Beyond an end of the wheel, the same drag has less and less effect.</summary>
    float ApplyResistance(float now, float step)
    {
        var (lowest, highest) = (m_crtMinCanAngle - TWEEN_GAP, m_crtMaxCanAngle + TWEEN_GAP);
        var wanted = now + step;
        if (wanted > lowest - ResistanceAngle && wanted < m_crtMinCanAngle + ResistanceAngle) return now + (wanted - lowest) / TWEEN_GAP * step;
        if (wanted > m_crtMaxCanAngle - ResistanceAngle && wanted < highest + ResistanceAngle) return now + (highest - wanted) / TWEEN_GAP * step;
        return Math.Clamp(wanted, lowest, highest);
    }

    UITweenRotation TurnTo(float angle) =>
        UIUtils.addRotationTween(m_rotateCon, 0, 0, m_rotateCon.LocalAngles, new Vector3(0, 0, angle), TurnTime, false, TweenStyle.Once);

    void Report(int index, bool isInit)
    {
        if (p_gotoIndexCallBack is null) return;
        p_gotoIndexCallBack(index + 1);
        if (index == m_lastIndex) return;
        m_lastIndex = index;
        if (!isInit) GameInterface.p_soundmgr?.playUIEffectSound(TurnSound);
    }
}
