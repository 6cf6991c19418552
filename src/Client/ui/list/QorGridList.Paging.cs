namespace Client;

// Jumps and slides to pages and ends, and the events while the list moves.
public sealed partial class QorGridList
{
    const float FirstInTime = 0.6f;
    const string ScrollSound = "scroll.mp3";

    bool isTweening;
    bool isSlidingIn;

    /// <summary>Jumps to a page. The first page is 1.</summary>
    public void DirectSetPage(int page)
    {
        page = ClampPage(page);
        if (!onlyGrid)
        {
            LimitPage(page);
            Scrolled = tweenTargetPos;
        }
        SetCrtPage(page);
        UpdateCellInView(false);
        stopTween();
    }

    /// <summary>Jumps to the line of an item.</summary>
    public void DirectToIndex(int index) => DirectSetPage(index / LineSize);

    /// <summary>The seconds for which clicks are ignored after a jump, because the player has not yet seen where the rows are.</summary>
    const float Jump = 0.3f;

    /// <summary>
    /// Jumps forward until an item beyond the end of the view is completely visible. Only for lists whose items have the same size.
    /// </summary>
    public void Reveal(int index)
    {
        if (irregularity) return;
        var below = index / LineSize + 1 - MaxShowInViewIndex;
        if (below <= 0 || GetIsMoveToEnd) return;
        var before = Scrolled;
        DirectSetPage(crtPage + below);
        // Ignores clicks for a moment, since a click that has already started was meant for the row that was there before.
        if (Scrolled != before) DoubleTapGuard.OnVanished(Jump);
    }

    /// <summary>Slides to a page.</summary>
    /// <param name="needback">Whether the list moves slightly too far and comes back.</param>
    public void TweentoPage(int page, float time, bool needback = false, float backtime = 0.1f, float backvalue = 2, Action? callback = null)
    {
        LimitPage(ClampPage(page));
        DragEndTween(time, callback, needback, backtime, backvalue);
    }

    public void TweentoEnd(float time)
    {
        GoTo(MathF.Max(0, End));
        DragEndTween(time);
    }

    public void DirectTweentoEnd()
    {
        Scrolled = MathF.Max(0, End);
        UpdateCellInView(false);
        stopTween();
    }

    /// <summary>Jumps to a position on the list's axis.</summary>
    public void MoveRelative(float target)
    {
        stopTween();
        GoToWithin(IsVertical ? target : -target);
        Scrolled = tweenTargetPos;
        UpdateCellInView(false);
    }

    /// <summary>Slides by one cell. If isdirection is true, the cells move up or to the right.</summary>
    public void TweenMoveRelative(bool isdirection, float time) => TweenBy(isdirection == IsVertical ? CellLength : -CellLength, time);

    internal void TweenByView(bool isforward, float time) => TweenBy(isforward ? ViewLength : -ViewLength, time);

    void TweenBy(float step, float time)
    {
        GoToWithin(Scrolled + step);
        DragEndTween(time);
    }

    /// <summary>Moves the list to the position of a linked list, measured in cells.</summary>
    public void DragToPercent(float percent)
    {
        if (canDrag) OnDrag(IsVertical ? new Vector2(0, cellH * percent - Coordinate) : new Vector2(-Coordinate - cellW * percent, 0), false);
    }

    int ClampPage(int page) => Math.Max(Math.Min(page, maxPage > 0 ? maxPage : page), 1);

    void LimitPage(int page)
    {
        if (!irregularity) GoToWithin((page - 1) * PageLength);
        else GoToWithin(page - 1 < ItemCount ? itemStarts[page - 1] : 0);
    }

    void reinitcurrentpage()
    {
        var full = (int)(ViewLength / PageLength);
        var page = Math.Max(Math.Min(maxPage, (int)MathF.Floor(Scrolled / PageLength) + 1), 1);
        SetCrtPage(Math.Max(1, Math.Min(page, maxPage - full + 1)));
    }

    /// <summary>Slides to <see cref="tweenTargetPos"/>.</summary>
    void DragEndTween(float time, Action? callback = null, bool needback = false, float backtime = 0.1f, float backvalue = 2)
    {
        // Ends the slide-in if this movement interrupts it.
        EndSlideIn();
        var to = Along(tweenTargetPos, Node.LocalPosition);
        var isPast = needback && !getIsLess();
        if (isPast) to.Y += backvalue;
        PlayTween(to, time, TweenMethod.EaseOut, isPast ? ComeBack : Finish);

        void ComeBack()
        {
            if (IsThere) PlayTween(Node.LocalPosition - new Vector3(0, backvalue, 0), backtime, TweenMethod.Linear, Finish);
            else Finish();
        }

        void Finish()
        {
            // Corrects the position, since items may have been removed during the slide. After a touch, the list stays under the finger instead.
            if (IsThere) Docheckanddobound();
            UpdateCellInView(false);
            OnTweenEnd();
            if (isPageLost) KeepPage();
            callback?.Invoke();
        }
    }

    /// <summary>Whether the slide has reached its end and was not stopped before.</summary>
    bool IsThere => Node.LocalPosition == Node.Get<QorTweenPostion>()!.to;

    void PlayTween(Vector3 to, float time, TweenMethod method, Action finished)
    {
        var tween = Node.GetOrAdd<QorTweenPostion>();
        (tween.from, tween.to, tween.duration, tween.delay, tween.method) = (Node.LocalPosition, to, time, 0, method);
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

    /// <summary>Slides the whole list in from beyond its end, and fades it in.</summary>
    public void PlayPixEndToStartAction(float time, Action? callback)
    {
        var place = Scrolled;
        Scrolled = place + (IsVertical ? -ContentLength : ContentLength + m_riskdis - m_startdis);
        GoTo(place);
        DragEndTween(time, () =>
        {
            callback?.Invoke();
            EndSlideIn();
        });
        // Hides the tutorial's pointer while its target moves.
        isSlidingIn = true;
        if (Node.ActiveInHierarchy) GuideManager.Instance.HideCurGuideShow();
        AppearTween(time);
    }

    /// <summary>
    /// Ends the slide-in and shows the tutorial again. Also called if the list closes during the slide, since nothing else would show it.
    /// </summary>
    void EndSlideIn()
    {
        if (!isSlidingIn) return;
        isSlidingIn = false;
        GuideManager.Instance.ShowCurGuideShow(true);
    }

    protected override void onDisabled()
    {
        World.Ui.Touch.AnyPress -= TakeFromCell;
        EndSlideIn();
        isHeld = false;
        // Moves the list back within its ends, since it may be hidden while the player drags it beyond them.
        if (isInit && !isTweening && !m_isintarmove) Docheckanddobound();
    }

    /// <summary>Moves a list that does not fit into its view from its end to its start.</summary>
    [ForScripts] public void PlayEndToStartAction(float time)
    {
        if (End <= 0) return;
        Scrolled = End;
        GoTo(0);
        DragEndTween(time);
        AppearTween(time);
    }

    public void AppearTween(float time)
    {
        var tween = Node.GetOrAdd<QorTweenAlpha>();
        (tween.from, tween.to, tween.duration, tween.delay) = (0, 1, time, 0);
        tween.ResetToBeginning();
        tween.PlayForward();
    }

    void onPosChange(bool isselfchange, bool istweenend)
    {
        reinitcurrentpage();
        if (GetOffsetPos is not null) Bend();
        if (IsCellSelfChangePos) NotifyCells();
        ShowPlace();
        OnDragGrid?.Invoke(Node.LocalPosition);
        if (OnPosChangePercent is not null) NotifyPercent(isselfchange, istweenend);
        if (IsPlaySound) Tick();
    }

    void ShowPlace()
    {
        m_slider?.ResetPos(Coordinate);
        m_gridrow?.SetPosChange();
    }

    void Bend() => Node.LocalPosition = IsVertical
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
        var index = Math.Max(0, Math.Min((int)MathF.Round(Scrolled / CellLength), ItemCount - 1));
        OnPosChangePercent!(istweenend ? index : Coordinate / CellLength, index, isselfchange);
    }

    /// <summary>Plays a sound for every line by which the player moves the list.</summary>
    void Tick()
    {
        if (irregularity || (colNum != 1 && rowNum != 1) || cellW == 1) return;
        if (MathF.Abs(Scrolled - draglastStartPos) <= CellLength) return;
        draglastStartPos = Scrolled;
        if (isByHand) GameInterface.p_soundmgr?.playUIEffectSound(ScrollSound);
    }
}
