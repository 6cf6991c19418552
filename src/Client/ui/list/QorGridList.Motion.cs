using System.Numerics;

namespace Client;

// How the list follows the finger, runs on after a flick and comes back from beyond its ends.
public sealed partial class QorGridList
{
    const float BackTime = 0.15f;
    /// <summary>Shorter steps are trembling.</summary>
    const float SmallestStep = 1f;
    /// <summary>A finger that rests for so long before it lifts throws nothing.</summary>
    const float LongestRest = 0.1f;
    const float Resistance = 0.5f;
    /// <summary>How much of the newest step counts.</summary>
    const float Smoothing = 0.67f;

    [Authored] public float minMomentum = 0.05f;
    [Authored] public float maxMomentum = 120f;
    /// <summary>Seconds for which the largest momentum lasts.</summary>
    [Authored] public float maxMomentTime = 2f;

    /// <summary>Units a frame.</summary>
    Vector2 mMomentum;
    bool m_isintarmove;
    /// <summary>Its items have changed while it was on its way.</summary>
    bool isPageLost;
    /// <summary>A finger is on it.</summary>
    bool isHeld;
    /// <summary>The player has set it in motion, not the game.</summary>
    bool isByHand;
    float dampenTime;
    float needDampenTime;
    /// <summary>Where the list goes next: how far it will have moved then.</summary>
    float tweenTargetPos;
    float dragStartPos;
    float draglastStartPos;

    /// <summary>A finger comes down on the list or leaves it.</summary>
    /// <param name="noMoveTime">Seconds for which it has not moved.</param>
    public void Press(bool pressed, float noMoveTime)
    {
        if (canDrag) OnTouchPress(pressed, noMoveTime);
    }

    /// <summary>Moves the list with a finger. False when the step is too short: add it to the next one.</summary>
    public bool Drag(Vector2 delta, bool isselfchange)
    {
        if (!canDrag) return true;
        if (World.Ui.View.Mirrored) delta.X = -delta.X;
        return OnDrag(delta, isselfchange);
    }

    void OnTouchPress(bool pressed, float noMoveTime)
    {
        isHeld = pressed;
        if (!pressed)
        {
            if (!onlyGrid) Release(noMoveTime);
            return;
        }
        // A paged list that is caught on its way still has to come to rest on a page.
        var wasAtRest = !m_isintarmove && !isTweening;
        ClearInertiaMove(false);
        if (isTweening) stopTween(isAtEnd: isSlidingIn);
        if (wasAtRest) dragStartPos = draglastStartPos = Scrolled;
        isByHand = true;
    }

    void Release(float noMoveTime)
    {
        if (noMoveTime < LongestRest && mMomentum.Length() > minMomentum) startInertiaMove();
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
        if (MathF.Abs(step) <= SmallestStep) return false;
        var wanted = Scrolled + step;
        var isBeyond = step < 0 ? wanted < 0 : wanted > MathF.Max(0, End);
        if (isBeyond)
        {
            step *= Resistance;
            mMomentum *= Resistance;
        }
        mMomentum = Limit(Vector2.Lerp(mMomentum, delta, Smoothing), maxMomentum);
        Scrolled += step;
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
        FollowWheel();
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
        if (checkanddobeyondborder(Scrolled + step, changePageDis))
        {
            checkanddobeyondborder(Scrolled + step, 0);
            ClearInertiaMove(true);
            Dogoback();
            return;
        }
        Scrolled += step;
        UpdateCellInView(false);
        onPosChange(true, false);
    }

    /// <summary>Ends the coasting.</summary>
    public void ClearInertiaMove(bool isneedreinitpage)
    {
        if (isneedreinitpage) reinitcurrentpage();
        m_isintarmove = false;
        mMomentum = Vector2.Zero;
    }

    /// <summary>A place for scripts to tune how lists coast.</summary>
    public void setDampenMove(float dempenSpeedT, float maxMomentumT, float momentumAmountT) { }

    /// <summary>Whether a place lies beyond an end of the list by more than the tolerance. That end is then where to go.</summary>
    bool checkanddobeyondborder(float offset, float tolerance)
    {
        if (offset < -tolerance) return GoTo(0);
        // A vertical list that does not fill its view has no place at which it rests without being told.
        if (offset < 0 || (offset == 0 && !IsVertical)) return false;
        if (End < -tolerance) return GoTo(0);
        return offset > End + tolerance && GoTo(MathF.Max(0, End));
    }

    bool GoTo(float offset)
    {
        tweenTargetPos = offset;
        return true;
    }

    bool checkanddobound() => checkanddobeyondborder(Scrolled, 0);

    /// <summary>Puts a list that lies beyond an end onto that end.</summary>
    public void Docheckanddobound()
    {
        if (checkanddobound()) Scrolled = tweenTargetPos;
    }

    void Dogoback() => DragEndTween(BackTime);

    /// <summary>Goes to the page on the side to which the list was moved, if it went far enough.</summary>
    void MoveToAlign()
    {
        var offset = Scrolled;
        if (offset == dragStartPos) return;
        var next = Math.Min((int)MathF.Ceiling(offset / PageLength) + 1, maxPage);
        var start = (next - 1) * PageLength;
        var half = changePageDis / 2;
        var turns = offset > dragStartPos ? offset > start - PageLength + half : offset >= start - half;
        SetCrtPage(turns ? next : next - 1);
        GoToWithin(turns ? start : start - PageLength);
        DragEndTween(BackTime);
    }

    /// <summary>A paged list whose items have changed may stand between two pages now: it goes to the nearer one.</summary>
    void KeepPage()
    {
        isPageLost = isTweening;
        if (!smoothDrag || isHeld || isTweening || m_isintarmove || GetIsMoveToEnd) return;
        GoToWithin(MathF.Round(Scrolled / PageLength) * PageLength);
        if (tweenTargetPos != Scrolled) DragEndTween(BackTime);
    }

    /// <summary>Aims at a place, or at the end that lies before it.</summary>
    void GoToWithin(float offset)
    {
        if (!checkanddobeyondborder(offset, 0)) GoTo(offset);
    }

    static Vector2 Limit(Vector2 vector, float length)
    {
        var now = vector.Length();
        return now > length ? vector * (length / now) : vector;
    }
}
