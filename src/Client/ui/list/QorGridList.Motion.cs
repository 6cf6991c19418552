namespace Client;

public sealed partial class QorGridList
{
    const float SnapBackTime = 0.15f;
    /// <summary>
    /// The minimum distance by which a drag moves the list. Shorter movements are ignored, since they come from a trembling finger.
    /// </summary>
    const float MinStep = 1f;
    /// <summary>
    /// If the finger rests for longer than this time (in seconds) before its release, the list stops immediately instead of coasting.
    /// </summary>
    const float MaxPauseSeconds = 0.1f;
    const float Resistance = 0.5f;
    /// <summary>The weight of the newest movement when the finger's speed is averaged.</summary>
    const float Smoothing = 0.67f;

    const float WheelStep = 100f;

    [Authored] public float minMomentum = 0.05f;
    [Authored] public float maxMomentum = 120f;
    /// <summary>The time in seconds for which the list coasts after the fastest flick.</summary>
    [Authored] public float maxMomentTime = 2f;

    /// <summary>The speed of the coasting list, in units per frame.</summary>
    Vector2 mMomentum;
    bool m_isintarmove;
    /// <summary>
    /// Whether the items have changed while the list was moving automatically. A paged list must then move to the nearest page when this movement has
    /// ended.
    /// </summary>
    bool mustSnapToPage;
    bool isHeld;
    /// <summary>Whether the player has started the current movement. False if the game moves the list.</summary>
    bool isByHand;
    float dampenTime;
    float needDampenTime;
    /// <summary>The value of <see cref="ScrollOffset"/> at which the next automatic movement ends.</summary>
    float tweenTargetPos;
    float dragStartPos;
    float draglastStartPos;
    QorGridList? othergrid;
    bool isWheeling;
    /// <summary>The part of a notch that has not turned a page yet. Only for paged lists.</summary>
    float wheelRest;

    /// <summary>Tells the list that the player has touched or released it.</summary>
    /// <param name="noMoveTime">The time in seconds since the finger last moved.</param>
    public void Press(bool pressed, float noMoveTime)
    {
        if (canDrag) OnTouchPress(pressed, noMoveTime);
    }

    /// <summary>
    /// Moves the list with the finger. Returns false if the distance is too short to move the list. The caller must then add this distance to the
    /// next movement.
    /// </summary>
    /// <param name="delta">The distance in units and directions of the interface.</param>
    public bool Drag(Vector2 delta, bool isselfchange) => !canDrag || OnDrag(delta, isselfchange);

    void OnTouchPress(bool pressed, float noMoveTime)
    {
        isHeld = pressed;
        if (!pressed)
        {
            if (!onlyGrid) Release(noMoveTime);
            return;
        }
        // If the player touches a list that is still moving, keeps the start position of the earlier drag. Otherwise, a paged list could stop between
        // two pages.
        var wasAtRest = !m_isintarmove && !isTweening;
        ClearInertiaMove(false);
        if (isTweening) stopTween(isAtEnd: isSlidingIn);
        if (wasAtRest) dragStartPos = draglastStartPos = ScrollOffset;
        isByHand = true;
    }

    void Release(float noMoveTime)
    {
        if (noMoveTime < MaxPauseSeconds && mMomentum.Length() > minMomentum) startInertiaMove();
        else ComeToRest();
    }

    void ComeToRest()
    {
        ClearInertiaMove(true);
        if (checkanddobound()) Dogoback();
        else if (smoothDrag) MoveToAlign();
        else OnPosChangeEnd();
    }

    bool OnDrag(Vector2 delta, bool isselfchange)
    {
        if (isTweening || onlyGrid) return true;
        var step = IsVertical ? delta.Y : -delta.X;
        if (MathF.Abs(step) <= MinStep) return false;
        var wanted = ScrollOffset + step;
        var isBeyond = step < 0 ? wanted < 0 : wanted > MathF.Max(0, End);
        if (isBeyond)
        {
            step *= Resistance;
            mMomentum *= Resistance;
        }
        mMomentum = ClampLength(Vector2.Lerp(mMomentum, delta, Smoothing), maxMomentum);
        ScrollOffset += step;
        UpdateCellInView(false);
        onPosChange(isselfchange, false);
        return true;
    }

    void startInertiaMove()
    {
        dampenTime = 0;
        m_isintarmove = true;
        needDampenTime = mMomentum.Length() * maxMomentTime / maxMomentum;
    }

    protected override void OnLateUpdate()
    {
        ScrollByWheel();
        if (m_isintarmove) InertiaMoveUpdate();
        if (!isTweening) return;
        UpdateCellInView(false);
        onPosChange(true, false);
    }

    void InertiaMoveUpdate()
    {
        dampenTime += World.Clock.UnscaledDelta;
        if (dampenTime >= needDampenTime)
        {
            ComeToRest();
            return;
        }
        var step = (IsVertical ? mMomentum.Y : -mMomentum.X) * EaseFuntion.QuadEaseOut(dampenTime, 1, -1, needDampenTime);
        if (checkanddobeyondborder(ScrollOffset + step, changePageDis))
        {
            checkanddobeyondborder(ScrollOffset + step, 0);
            ClearInertiaMove(true);
            Dogoback();
            return;
        }
        ScrollOffset += step;
        UpdateCellInView(false);
        onPosChange(true, false);
    }

    public void ClearInertiaMove(bool isneedreinitpage)
    {
        if (isneedreinitpage) reinitcurrentpage();
        m_isintarmove = false;
        mMomentum = Vector2.Zero;
    }

    /// <summary>Does nothing, but scripts can replace the method to change how lists coast.</summary>
    public void setDampenMove(float dempenSpeedT, float maxMomentumT, float momentumAmountT) { }

    /// <summary>If a scroll position is beyond an end of the list by more than the tolerance, sets this end as the target and returns true.</summary>
    bool checkanddobeyondborder(float offset, float tolerance)
    {
        if (offset < -tolerance) return SetTarget(0);
        // At offset 0, the result is false for a horizontal list. For a vertical list that is shorter than its view, the result is true, so that
        // OnTweenEndCall is raised after each touch.
        if (offset < 0 || (offset == 0 && !IsVertical)) return false;
        if (End < -tolerance) return SetTarget(0);
        return offset > End + tolerance && SetTarget(MathF.Max(0, End));
    }

    bool SetTarget(float offset)
    {
        tweenTargetPos = offset;
        return true;
    }

    bool checkanddobound() => checkanddobeyondborder(ScrollOffset, 0);

    /// <summary>If the list has been scrolled beyond its start or end, moves it back there without an animation.</summary>
    public void Docheckanddobound()
    {
        if (checkanddobound()) ScrollOffset = tweenTargetPos;
    }

    void Dogoback() => DragEndTween(SnapBackTime);

    /// <summary>Moves to the next page in the direction of the drag. If the drag was too short, moves back to the current page.</summary>
    void MoveToAlign()
    {
        var offset = ScrollOffset;
        if (offset == dragStartPos) return;
        var next = Math.Min((int)MathF.Ceiling(offset / PageLength) + 1, maxPage);
        var start = (next - 1) * PageLength;
        var half = changePageDis / 2;
        var turns = offset > dragStartPos ? offset > start - PageLength + half : offset >= start - half;
        SetCrtPage(turns ? next : next - 1);
        SetClampedTarget(turns ? start : start - PageLength);
        DragEndTween(SnapBackTime);
    }

    /// <summary>Moves a paged list to the nearest page, because it may be between two pages after its items have changed.</summary>
    void SnapToPage()
    {
        mustSnapToPage = isTweening;
        if (!smoothDrag || isHeld || isTweening || m_isintarmove || GetIsMoveToEnd) return;
        SetClampedTarget(MathF.Round(ScrollOffset / PageLength) * PageLength);
        if (tweenTargetPos != ScrollOffset) DragEndTween(SnapBackTime);
    }

    /// <summary>If the position is beyond an end of the list, uses this end instead.</summary>
    void SetClampedTarget(float offset)
    {
        if (!checkanddobeyondborder(offset, 0)) SetTarget(offset);
    }

    static Vector2 ClampLength(Vector2 vector, float length)
    {
        var now = vector.Length();
        return now > length ? vector * (length / now) : vector;
    }

    // Subscribes when the list becomes active, and not when it is created. A list that was never active is not notified when it is destroyed, so its
    // subscription would never end.
    protected override void onEnabled() => World.Ui.Touch.AnyPress += ForwardPress;

    bool CanBeDragged => canDrag && touchcontainer is { Node.ActiveInHierarchy: true };

    void ForwardPress(Node? node, bool pressed)
    {
        if (!CanBeDragged || (pressed && !IsCellNode(node))) return;
        foreach (var area in touchcontainer!.Node.GetAll<QorDragScrollView>()) area.TakeOverTouch(pressed);
    }

    bool IsCellNode(Node? node) => node.Exists() && node.GetInParents<QorGridList>() == this && !node.Components.Any(static part =>
        part is BaseTouchArea or UIDragItem or UISlider or UIScrollView or UIDragScroll or UIScrollBar or TouchHandlers { Drag: not null });

    long wheelLockFrame = -1;

    /// <summary>Ignores the mouse wheel in this frame. Call this method in each frame in which the list must not scroll.</summary>
    internal void LockWheel() => wheelLockFrame = World.Clock.Frame;

    void ScrollByWheel()
    {
        var notches = World.Ui.Input.Wheel;
        if (notches == 0 || !CanBeDragged || World.Ui.Touch.Under is not { } under || wheelLockFrame == World.Clock.Frame) return;
        if (under != touchcontainer!.Node && under.GetInParents<QorGridList>() != this) return;
        Turn(notches);
        othergrid?.Turn(notches);
    }

    void Turn(float notches)
    {
        if (isTweening && !isWheeling) return;
        if (smoothDrag) notches = TakeWholeNotches(notches);
        if (notches == 0) return;
        var from = isTweening ? tweenTargetPos : ScrollOffset;
        ClearInertiaMove(false);
        SetClampedTarget(smoothDrag ? (MathF.Round(from / PageLength) - notches) * PageLength : from - notches * WheelStep);
        if (tweenTargetPos == from) return;
        isWheeling = isByHand = true;
        DragEndTween(SnapBackTime);
    }

    /// <summary>Adds up the fractions of a notch that touchpads report. Returns the whole notches, and keeps the rest for the next call.</summary>
    float TakeWholeNotches(float notches)
    {
        // The rest of a movement must not delay a movement in the other direction.
        if (wheelRest * notches < 0) wheelRest = 0;
        wheelRest += notches;
        var whole = MathF.Truncate(wheelRest);
        wheelRest -= whole;
        return whole;
    }
}
