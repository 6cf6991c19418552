namespace Client;

/// <summary>
/// An area that reacts to touches. It follows the first finger that is pressed on the node, until this finger is released. The player can zoom with a
/// second finger or the mouse wheel. Positions are in design units, in which the screen is 750 units high.
/// </summary>
public class BaseTouchArea : WoxComponent, ITouchable
{
    public const int FINGER_ID_NULL = -10000;

    const float WheelZoom = 40f;

    /// <summary>Whether the player can zoom with a second finger or the mouse wheel.</summary>
    public bool p_multiTouch;

    protected int m_fireId = FINGER_ID_NULL;
    protected Vector2 m_startPos;
    /// <summary>The touch position that was last reported to the subclass, in design units.</summary>
    protected Vector2 m_callPos;
    /// <summary>The touch position that was last reported to the subclass, in pixels.</summary>
    protected Vector2 m_touchScreenPos;
    protected bool m_touchIgnor;
    /// <summary>The minimum distance, in pixels, that the finger must move before the movement is reported to the subclass.</summary>
    protected float m_minTouchMoveCallDis = 2f;
    protected int m_multiHelperId = FINGER_ID_NULL;
    protected float m_multiLastDistance;
    protected bool m_isMulti;
    /// <summary>
    /// Whether to check in every frame if the finger was released. This is necessary if another node may receive the release event instead of this
    /// one.
    /// </summary>
    protected bool m_startByMultiPoint;

    /// <summary>
    /// Where the last touch has ended, in design units. Differs from <see cref="m_callPos"/> if movements are not reported, as during some lessons.
    /// </summary>
    Vector2 releasePosition;
    /// <summary>Whether something new has covered the area before the finger was lifted.</summary>
    bool isClickCanceled;

    public bool m_isFire { get; set; }

    /// <summary>Pixels per design unit.</summary>
    protected static float m_ScaleRate => Screen.Height / UIScreen.SCREEN_MANUAL_HEIGHT;

    IReadOnlyList<Touch> Touches => World.Ui.Input.Touches;

    /// <summary>Whether the camera is locked. For example, the camera is locked while the player drags a building.</summary>
    public virtual bool getIsLocked() => false;
    public virtual void DoWhenLocked() { }
    protected virtual bool GetIsCanTouchMove(Vector2 touchPosition) =>
        Vector2.Distance(m_touchScreenPos, touchPosition) >= m_minTouchMoveCallDis;
    public virtual void onSceneClear() { }
    /// <param name="dis">The change of the distance between both fingers. Positive if they move apart.</param>
    protected virtual void onMultiZoom(float dis) { }
    protected virtual void onInit() { }
    protected virtual void onTouchBegin() { }
    protected virtual void onTouchMove() { }
    protected virtual void onTouchEnd() { }
    /// <summary>Called in every frame while the area is touched, before the touch position is updated.</summary>
    protected virtual void onFireUpdate() { }
    protected virtual void onLastUpdate() { }
    protected virtual bool canBeTouched(Vector2 localPos) => true;

    /// <summary>
    /// Sets whether touches are ignored. If a finger is on the area when this is set to true, the touch is cancelled, and onTouchEnd is not called.
    /// </summary>
    public void setTouchIgnor(bool isIgnor)
    {
        m_touchIgnor = isIgnor;
        if (!isIgnor) return;
        m_isFire = false;
        m_fireId = FINGER_ID_NULL;
        ClearPinch();
    }

    /// <summary>Ends the touch if its finger has been released. If isForce is true, ends it even while the finger is down.</summary>
    public void touchEnd(bool isForce)
    {
        if (!m_isFire || !(isForce || isTouchEnd())) return;
        m_isFire = false;
        releasePosition = Find(m_fireId) is { } touch ? touch2LocalPos(touch.Position) : m_callPos;
        m_fireId = FINGER_ID_NULL;
        isClickCanceled = isForce || World.Ui.Touch.WasClickCanceled;
        onTouchEnd();
        ClearPinch();
    }

    public Vector2 touch2LocalPos(Vector2 touchPos) => touchPos / m_ScaleRate;

    /// <summary>
    /// Converts a distance from design units to units of the interface, so that a node that moves by this distance stays under the finger. Both differ
    /// on tall screens, and if the interface is mirrored.
    /// </summary>
    protected Vector2 ToInterface(Vector2 distance) => World.Ui.View.ToUiOffset(distance * m_ScaleRate);

    /// <summary>Whether the touch that has ended was a click.</summary>
    /// <param name="distance">If the finger has moved at least this far, the touch was a drag.</param>
    protected bool IsClick(float distance) => !isClickCanceled && Vector2.Distance(m_startPos, releasePosition) < distance;

    void ITouchable.OnPress(bool pressed) => procPressOrLeave(pressed);

    bool ITouchable.KeepsWheel => p_multiTouch;

    void ITouchable.OnScroll(float notches)
    {
        if (p_multiTouch && !m_touchIgnor) onMultiZoom(Math.Clamp(notches, -1, 1) * WheelZoom / m_ScaleRate);
    }

    void procPressOrLeave(bool isPressed)
    {
        if (m_touchIgnor) return;
        if (!isPressed) touchEnd(false);
        else if (!m_isFire) triggerTouchBegin();
    }

    protected override void onCreated()
    {
        Node.GetOrAdd<HitBox>();
        onInit();
    }

    protected override void onDisabled() => touchEnd(true);

    protected sealed override void OnUpdate()
    {
        if (!m_isFire) return;
        onFireUpdate();
        updateTouch();
        if (m_startByMultiPoint && !m_touchIgnor) touchEnd(false);
    }

    protected sealed override void OnLateUpdate() => onLastUpdate();

    void triggerTouchBegin()
    {
        foreach (var touch in Touches)
        {
            if (touch.Phase != TouchPhase.Began || !canBeTouched(touch2LocalPos(touch.Position))) continue;
            if (!m_isFire) touchBegin(touch);
            else if (p_multiTouch && !m_isMulti) setMultiFinger(touch);
        }
    }

    void touchBegin(Touch touch)
    {
        m_isFire = true;
        m_fireId = touch.Id;
        m_touchScreenPos = touch.Position;
        m_startPos = m_callPos = touch2LocalPos(touch.Position);
        ClearPinch();
        onTouchBegin();
    }

    void updateTouch()
    {
        if (m_touchIgnor) return;
        if (m_isMulti && FollowPinch()) return;
        for (var i = 0; i < Touches.Count && m_isFire; i++)
        {
            var touch = Touches[i];
            if (touch.Id == m_fireId) touchUpdate(touch.Position);
            else if (p_multiTouch && !m_isMulti && touch.Phase == TouchPhase.Began && canBeTouched(touch2LocalPos(touch.Position))) setMultiFinger(touch);
        }
    }

    /// <summary>
    /// Reports how much the distance between the two fingers has changed. Returns false if the subclass has ended the pinch gesture in response. The
    /// first finger can then drag again.
    /// </summary>
    bool FollowPinch()
    {
        if (Find(m_fireId) is not { } first || Find(m_multiHelperId) is not { } second)
        {
            touchEnd(true);
            return true;
        }
        var distance = Vector2.Distance(touch2LocalPos(first.Position), touch2LocalPos(second.Position));
        onMultiZoom((distance - m_multiLastDistance) / m_ScaleRate);
        if (!m_isMulti) return false;
        m_multiLastDistance = distance;
        return true;
    }

    void touchUpdate(Vector2 position)
    {
        if (!GetIsCanTouchMove(position) || !GuideManager.Instance.getIsCanDrag()) return;
        m_touchScreenPos = position;
        m_callPos = touch2LocalPos(position);
        onTouchMove();
    }

    bool isTouchEnd() => Find(m_fireId) is not { Phase: not TouchPhase.Ended };

    void setMultiFinger(Touch touch)
    {
        m_multiHelperId = touch.Id;
        m_isMulti = true;
        m_multiLastDistance = Vector2.Distance(m_callPos, touch2LocalPos(touch.Position));
    }

    /// <summary>Ends the pinch gesture. The first finger's touch stays active.</summary>
    protected void ClearPinch()
    {
        m_multiHelperId = FINGER_ID_NULL;
        m_multiLastDistance = 0;
        m_isMulti = false;
    }

    Touch? Find(int id)
    {
        for (var i = 0; i < Touches.Count; i++)
        {
            if (Touches[i].Id == id) return Touches[i];
        }
        return null;
    }
}
