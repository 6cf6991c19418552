using static Shared.GuideDefine;

namespace Client;

// Handles clicks while a step is shown. If clicks have no effect, offers a button that skips the lesson.
public sealed partial class GuideWnd
{
    /// <summary>If clicks have had no effect for this time, in seconds of real time, the skip button appears.</summary>
    const float m_touchFocusWidgettotaltime = 7;
    /// <summary>The maximum time for which the overlay can stay hidden, in seconds of real time.</summary>
    const float MaxHiddenSeconds = 3;

    const float WindowAnimationTime = 0.6f;

    const int SkipDepth = 9000;

    const float SkipMargin = 8;

    static readonly Vector2 skipButtonPosition = new(0, 300);

    [Node("guidenode/unusualnode")] Node m_unusualnode;
    [Node("guidenode/unusualnode/jumpBtn")] Node m_jumpBtn;
    [Node("guidenode/unusualnode/jumpBtn/btnLb")] UILabel m_jumpBtnLb;

    /// <summary>The time of the first click that did not end the step.</summary>
    double? tappedAt;
    /// <summary>The position at which the player pressed the step's target. Null if the last press hit something else.</summary>
    Vector2? pressPosition;
    /// <summary>The effect of the click may still be pending.</summary>
    public bool IsTargetClicked { get; private set; }

    /// <summary>
    /// The time at which windows that have just opened stop moving. At this time, the skip button is placed again, so that it does not cover these
    /// windows.
    /// </summary>
    double? windowsStopAt;

    double Now => World.Clock.RealTime;

    void InitSkipping()
    {
        // Moves the skip button to a different parent, so that it stays visible while the rest of the overlay is hidden.
        m_unusualnode.SetParent(Node);
        m_jumpBtn.OnClick(onClickJump);
        m_jumpBtnLb.Text = Text("GUIDE_UNUSUAL_JUMP_STR");
        World.Ui.Touch.AnyPress += OnAnyPress;
    }

    public override void setDepth(int depth)
    {
        base.setDepth(depth);
        windowsStopAt = Now + WindowAnimationTime;
        m_unusualnode.Get<UIPanel>()!.Depth = SkipDepth;
    }

    protected override void onDestroyed() => World.Ui.Touch.AnyPress -= OnAnyPress;

    void onStartNewGuide()
    {
        tappedAt = missingSince = null;
        beganAt = Now;
        pressPosition = null;
        isPreviousTarget = m_data is { mask_type: (int)GuideMaskType.NULL };
        isPlaced = wasTargetSeen = IsTargetClicked = ClosesWindow = m_unusualnode.Active = false;
    }

    /// <summary>
    /// Stores when and where the player has pressed. This must happen before the click is handled, because the click may start the next step, which
    /// resets these values.
    /// </summary>
    void OnAnyPress(Node? node, bool isDown)
    {
        var position = World.Ui.Touch.Position;
        if (isDown) pressPosition = m_data is not null && HasTarget && HasTouchArea && IsOnTarget(node, position) ? position : null;
        else
        {
            tappedAt ??= Now;
            IsTargetClicked |= !World.Ui.Touch.WasClickCanceled && pressPosition is { } start && Vector2.Distance(start, position) <= UiTouch.DragThreshold;
        }
    }

    /// <summary>Whether a press hits the target and not something above it.</summary>
    bool IsOnTarget(Node? node, Vector2 position)
    {
        if (Wanted?.Contains(position) != true) return false;
        // Accepts a press anywhere in a list's row, since the whole row may be the button.
        return target is not { Widget: { } widget } || node?.IsWithin(widget.Node.GetInParents<QorBaseCell>()?.Node ?? widget.Node) == true;
    }

    /// <summary>Whether a conversation is shown, which the player can click through.</summary>
    bool IsTalking => m_data!.dialogId != 0 && !m_ishide;

    /// <summary>
    /// Shows the skip button if clicks have had no effect for a while. Does not show it during conversations, for steps that only point out the next
    /// task, or while the target is covered.
    /// </summary>
    void UpdateSkipButton()
    {
        if (HasTarget && (!m_ishide && !isPlaced || GuideTarget.IsCovered(m_data!))) (tappedAt, m_unusualnode.Active) = (null, false);
        else if (IsTalking || Guide.IsShowingHint) tappedAt = null;
        else if (Now - tappedAt >= m_touchFocusWidgettotaltime) DoShowUnusualUI();
    }

    /// <summary>Places the skip button where it covers as little as possible. Places it again after other windows have opened.</summary>
    void DoShowUnusualUI()
    {
        if (m_unusualnode.Active && !(Now >= windowsStopAt)) return;
        (m_unusualnode.Active, windowsStopAt) = (true, null);
        var button = m_jumpBtn.Get<UIWidget>()!;
        List<UiRectangle> others = [];
        FreeSpace.Cover(UIManager.Instance.uiRoot!, others, m_unusualnode);
        m_unusualnode.Position = new(FreeSpace.FindLeastOverlap(new(button.Width + 2 * SkipMargin, button.Height + 2 * SkipMargin), skipButtonPosition, others, World.Ui.View.ControlArea), 0);
    }

    static void onClickJump(Node node) => Guide.Skip();

    /// <summary>Whether the overlay blocks a click at this point. While the overlay is hidden, it only blocks clicks for a short time.</summary>
    bool onGuideCheck(Vector3 point)
    {
        if (m_ishide) return !IsDialogOpen && Now - hiddenSince < MaxHiddenSeconds;
        var (at, half) = (Node.ToLocal(point).AsVector2() - m_toucharea.Center, m_toucharea.Size / 2);
        return MathF.Abs(at.X) >= half.X || MathF.Abs(at.Y) >= half.Y;
    }

    void onClickPrevent(Node node)
    {
        if (m_ishide || m_data is null || Event is not (GuideTriggerEvent.WITH_DIALOG or GuideTriggerEvent.WITH_SMALLDIALOG)) return;
        // The second tap of a double tap must not skip the next text.
        DoubleTapGuard.IgnoreSecondTap();
        if (Guide.showNextTalk() || shownextTalk())
        {
            tappedAt = null;
            return;
        }
        // If the player clicks the button that the step explains, the click not only ends the step, but also presses the button.
        var button = Event == GuideTriggerEvent.WITH_SMALLDIALOG && HasTarget && Wanted is not null ? Target?.Node.Get<HitBox>() : null;
        var isMeant = button is { IsLive: true } && button.Accepts(World.Ui.Touch.Position);
        Guide.EndStep(m_data, GuideStepState.PreventEnd);
        if (isMeant && button is { IsLive: true }) button.Node.Get<TouchHandlers>()?.Click?.Invoke(button.Node);
    }

    void onClickPreventTrigger(Node node)
    {
        if (Event == GuideTriggerEvent.CHOOSE_BUILDING && int.TryParse(m_data!.widgit_path, CultureInfo.InvariantCulture, out var type)
            && BuildingManager.Instance.GetCanUseBuilding(type) is { } building && BuildingCityManager.Instance.GetBuilding(building.p_id) is { } shown)
            BuildingCityManager.Instance.onClickBuilding(shown);
        else m_guidetriggerwd.Node.Active = false;
    }
}
