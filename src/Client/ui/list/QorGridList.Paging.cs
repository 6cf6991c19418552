namespace Client;

public sealed partial class QorGridList
{
    const float SlideInTime = 0.6f;
    const string ScrollSound = "scroll.mp3";

    bool isTweening;
    bool isSlidingIn;

    /// <summary>Jumps to a page. Pages are numbered from 1.</summary>
    public void DirectSetPage(int page)
    {
        page = ClampPage(page);
        if (!onlyGrid)
        {
            SetTargetPage(page);
            ScrollOffset = tweenTargetPos;
        }
        SetCrtPage(page);
        UpdateCellInView(false);
        stopTween();
    }

    public void DirectToIndex(int index) => DirectSetPage(index / LineSize);

    /// <summary>The time after a jump during which clicks are ignored, in seconds. The player has not seen the new rows yet.</summary>
    const float Jump = 0.3f;

    /// <summary>
    /// If the given item is below the visible area, jumps forward until it is completely visible. Does nothing if the items have different sizes.
    /// </summary>
    public void Reveal(int index)
    {
        if (irregularity) return;
        var below = index / LineSize + 1 - MaxShowInViewIndex;
        if (below <= 0 || GetIsMoveToEnd) return;
        var before = ScrollOffset;
        DirectSetPage(crtPage + below);
        // The player may have been about to click a row that has just moved. Ignores clicks for a moment.
        if (ScrollOffset != before) DoubleTapGuard.OnVanished(Jump);
    }

    /// <summary>Slides to a page.</summary>
    /// <param name="needback">Whether the list first moves slightly too far and then comes back.</param>
    public void TweentoPage(int page, float time, bool needback = false, float backtime = 0.1f, float backvalue = 2, Action? callback = null)
    {
        SetTargetPage(ClampPage(page));
        DragEndTween(time, callback, needback, backtime, backvalue);
    }

    public void TweentoEnd(float time)
    {
        SetTarget(MathF.Max(0, End));
        DragEndTween(time);
    }

    public void DirectTweentoEnd()
    {
        ScrollOffset = MathF.Max(0, End);
        UpdateCellInView(false);
        stopTween();
    }

    /// <summary>Jumps to a scroll position.</summary>
    public void MoveRelative(float target)
    {
        stopTween();
        SetClampedTarget(IsVertical ? target : -target);
        ScrollOffset = tweenTargetPos;
        UpdateCellInView(false);
    }

    /// <summary>Slides by one cell. If isdirection is true, the cells move up in vertical lists, or to the right in horizontal ones.</summary>
    public void TweenMoveRelative(bool isdirection, float time) => TweenBy(isdirection == IsVertical ? CellLength : -CellLength, time);

    internal void TweenByView(bool isforward, float time) => TweenBy(isforward ? ViewLength : -ViewLength, time);

    void TweenBy(float step, float time)
    {
        SetClampedTarget(ScrollOffset + step);
        DragEndTween(time);
    }

    /// <summary>Scrolls to the same position as another list that moves together with this one.</summary>
    /// <param name="percent">The other list's scroll position, measured in cells.</param>
    public void DragToPercent(float percent)
    {
        if (canDrag) OnDrag(IsVertical ? new Vector2(0, cellH * percent - Coordinate) : new Vector2(-Coordinate - cellW * percent, 0), false);
    }

    int ClampPage(int page) => Math.Max(Math.Min(page, maxPage > 0 ? maxPage : page), 1);

    void SetTargetPage(int page)
    {
        if (!irregularity) SetClampedTarget((page - 1) * PageLength);
        else SetClampedTarget(page - 1 < ItemCount ? itemStarts[page - 1] : 0);
    }

    void reinitcurrentpage()
    {
        var full = (int)(ViewLength / PageLength);
        var page = Math.Max(Math.Min(maxPage, (int)MathF.Floor(ScrollOffset / PageLength) + 1), 1);
        SetCrtPage(Math.Max(1, Math.Min(page, maxPage - full + 1)));
    }

    void DragEndTween(float time, Action? callback = null, bool needback = false, float backtime = 0.1f, float backvalue = 2)
    {
        // If the list is still sliding in, ends that animation first, since the new movement replaces it.
        EndSlideIn();
        var to = WithOffset(tweenTargetPos, Node.LocalPosition);
        var isPast = needback && !getIsLess();
        if (isPast) to.Y += backvalue;
        PlayTween(to, time, TweenMethod.EaseOut, isPast ? ComeBack : Finish);

        void ComeBack()
        {
            if (HasReachedTarget) PlayTween(Node.LocalPosition - new Vector3(0, backvalue, 0), backtime, TweenMethod.Linear, Finish);
            else Finish();
        }

        void Finish()
        {
            // If items were removed during the slide, the list may now be scrolled past its last item. Scrolls back, unless the player has stopped
            // the slide by touching the list.
            if (HasReachedTarget) Docheckanddobound();
            UpdateCellInView(false);
            OnTweenEnd();
            if (mustSnapToPage) SnapToPage();
            callback?.Invoke();
        }
    }

    /// <summary>False if the slide was stopped early.</summary>
    bool HasReachedTarget => Node.LocalPosition == Node.Get<QorTweenPostion>()!.to;

    void PlayTween(Vector3 to, float time, TweenMethod method, Action finished)
    {
        var tween = Node.GetOrAdd<QorTweenPostion>();
        tween.from = Node.LocalPosition;
        tween.to = to;
        tween.duration = time;
        tween.delay = 0;
        tween.method = method;
        tween.SetOnFinished(finished);
        tween.ResetToBeginning();
        tween.PlayForward();
        isTweening = true;
    }

    void stopTween(bool isAtEnd = false)
    {
        Node.Get<QorTweenPostion>()?.StopAction(isAtEnd);
        OnTweenEnd();
    }

    void OnTweenEnd()
    {
        isTweening = isWheeling = false;
        onPosChange(true, true);
        OnTweenEndCall?.Invoke();
        m_showtag?.setChooseIndex(crtPage - 1);
        OnPosChangeEnd();
    }

    void OnPosChangeEnd()
    {
        isByHand = false;
        OnPosChangeEndCall?.Invoke();
    }

    /// <summary>Slides the whole list into view while it fades in. Vertical lists come from below, and horizontal ones from the left.</summary>
    public void PlayPixEndToStartAction(float time, Action? callback)
    {
        var offset = ScrollOffset;
        ScrollOffset = offset + (IsVertical ? -ContentLength : ContentLength + m_riskdis - m_startdis);
        SetTarget(offset);
        DragEndTween(time, () =>
        {
            callback?.Invoke();
            EndSlideIn();
        });
        // The tutorial's pointer may point at a cell, and all cells are moving now. Hides the pointer until the list stops.
        isSlidingIn = true;
        if (Node.ActiveInHierarchy) GuideManager.Instance.HideCurGuideShow();
        AppearTween(time);
    }

    /// <summary>
    /// Shows the tutorial's pointer again after the list has slid in. Must also be called if the list is hidden before that, because the pointer
    /// would otherwise stay hidden.
    /// </summary>
    void EndSlideIn()
    {
        if (!isSlidingIn) return;
        isSlidingIn = false;
        GuideManager.Instance.ShowCurGuideShow(true);
    }

    protected override void onDisabled()
    {
        World.Ui.Touch.AnyPress -= ForwardPress;
        EndSlideIn();
        isHeld = false;
        // Moves the list back if it is beyond one of its ends. This happens if the list was hidden while the player was dragging it.
        if (isInit && !isTweening && !m_isintarmove) Docheckanddobound();
    }

    /// <summary>
    /// Moves the list from its end to its start, to show the player that it has more items than fit into the view. Does nothing if all items are in
    /// view.
    /// </summary>
    [ForScripts] public void PlayEndToStartAction(float time)
    {
        if (End <= 0) return;
        ScrollOffset = End;
        SetTarget(0);
        DragEndTween(time);
        AppearTween(time);
    }

    public void AppearTween(float time)
    {
        var tween = Node.GetOrAdd<QorTweenAlpha>();
        tween.from = 0;
        tween.to = 1;
        tween.duration = time;
        tween.delay = 0;
        tween.ResetToBeginning();
        tween.PlayForward();
    }

    void onPosChange(bool isselfchange, bool istweenend)
    {
        reinitcurrentpage();
        if (GetOffsetPos is not null) ApplyCurve();
        if (IsCellSelfChangePos) NotifyCells();
        UpdateScrollIndicators();
        OnDragGrid?.Invoke(Node.LocalPosition);
        if (OnPosChangePercent is not null) NotifyPercent(isselfchange, istweenend);
        if (IsPlaySound) PlayLineSound();
    }

    void UpdateScrollIndicators()
    {
        m_slider?.ResetPos(Coordinate);
        m_gridrow?.SetPosChange();
    }

    void ApplyCurve() => Node.LocalPosition = IsVertical
        ? new Vector3(GetOffsetPos!(Coordinate), Coordinate, 0)
        : new Vector3(Coordinate, GetOffsetPos!(Coordinate), 0);

    void NotifyCells()
    {
        for (var i = 0; i < cells.Count; i++)
        {
            if (cells[i].Active && CellAt(i) is { } cell && cell.GetData() is not null) cell.OnCellPosNeedSelfChange(Coordinate);
        }
    }

    void NotifyPercent(bool isselfchange, bool istweenend)
    {
        var index = Math.Max(0, Math.Min((int)MathF.Round(ScrollOffset / CellLength), ItemCount - 1));
        OnPosChangePercent!(istweenend ? index : Coordinate / CellLength, index, isselfchange);
    }

    /// <summary>Plays a sound each time the player has scrolled by one line.</summary>
    void PlayLineSound()
    {
        if (irregularity || (colNum != 1 && rowNum != 1) || cellW == 1) return;
        if (MathF.Abs(ScrollOffset - draglastStartPos) <= CellLength) return;
        draglastStartPos = ScrollOffset;
        if (isByHand) GameInterface.p_soundmgr?.playUIEffectSound(ScrollSound);
    }
}
