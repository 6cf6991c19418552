using static Shared.GuideDefine;

namespace Client;

// Places the hole in the dark mask, the finger and the speech bubble, and moves them with the step's target.
public sealed partial class GuideWnd
{
    internal const int NoFocus = 0, FocusOutOfView = 1, FocusInView = 2;

    const float HintDelay = 2;
    const float FINGERNORMALDIS = 30, TargetTimeout = 3;
    /// <summary>
    /// The time, in seconds, for which the pointers stay after their target has disappeared. When a list is filled again, its rows disappear for a
    /// moment and come back within this time.
    /// </summary>
    const float HideDelay = 0.3f;
    const int FingerAngle = 120, HalfTurn = 180, HoleMargin = 52;
    /// <summary>
    /// The number of frames between two searches for the target. The search is repeated, because a different widget may have become the target.
    /// </summary>
    const int SearchInterval = 15;
    /// <summary>
    /// Smaller targets get a ring of light instead of a hole in the mask, because such a small hole would consist only of its soft edge.
    /// </summary>
    const float MinHoleSize = 56;
    const float RingMargin = 54;
    /// <summary>The minimum distance between the speech bubble and the areas that it must not cover.</summary>
    const float BubbleMargin = 24;

    readonly record struct Area(Vector2 Center, Vector2 Size);

    [Node("guidenode/guideblend")] Node m_guideblendform;
    [Node("guidenode/guideblend/yuansp")] UISprite m_yuanSp;
    [Node("guidenode/guideblend/yuankou")] UITexture m_yuankouTex;
    [Node("guidenode/guideblend/fangsp")] UISprite m_fangSp;
    [Node("guidenode/guideblend/fangsp/{l,r}")] UISprite[] besideHole;
    [Node("guidenode/guideblend/fangkou")] UITexture m_fangkouTex;
    [Node("guidenode/fingernode")] Node m_fingerform;
    [Node("guidenode/fingernode/fingersp")] UIWidget m_fingerwd;
    [Node("guidenode/fingernode/circlesp")] UIWidget m_circleSp;
    [Node("guidenode/fingernode/circlesp/ringSp/glowSp")] Node ringGlow;

    /// <summary>The area that the player can click.</summary>
    Area m_toucharea;
    /// <summary>The area around which the finger, the ring and the mask are placed.</summary>
    Area m_touchpos;
    GuideTarget? target;
    /// <summary>
    /// Whether <see cref="target"/> still belongs to the previous step. Steps that only point out the next task appear with a delay, and do not
    /// replace the old target until then.
    /// </summary>
    bool isPreviousTarget;
    double beganAt;
    /// <summary>The time when the target disappeared. Null while it is visible.</summary>
    double? missingSince;
    bool isPlaced, wasTargetSeen, areUnitsHeld;

    /// <summary>
    /// A time in seconds that is calculated from the number of frames. It passes more slowly on slow machines, where windows also need longer to show
    /// the target.
    /// </summary>
    double FrameBasedTime => World.Clock.Frame * Clock.SecondsPerFrame;

    Vector2 Offset => Pair(m_data!.posoffset);

    /// <summary>
    /// Whether the player can drag the scene and scroll lists. False while the tutorial points at a target, since dragging could move this target.
    /// </summary>
    public bool getIsCanDrag() => m_data is null || !HasTouchArea || !isPlaced;

    public int IsFocusWidgetActive() =>
        target is not { IsTracked: true, Widget: { } widget } || !widget.Exists() ? NoFocus : widget.Node.ActiveInHierarchy ? FocusInView : FocusOutOfView;

    internal UIWidget? Target => target?.Widget;

    /// <summary>Whether the step's target is covered or missing. False if the pointers are only hidden while a window moves.</summary>
    public bool IsTargetHidden => m_data is not null && HasTarget && !m_ishide && (!isPlaced || missingSince is not null);

    public bool WasTargetSeen => m_data is not null && wasTargetSeen;

    /// <summary>Whether the target is a button that closes its window. The step is done when the window closes.</summary>
    public bool ClosesWindow { get; private set; }

    /// <summary>Whether the target of the current step cannot be found, for example because the player has closed the target's window.</summary>
    public bool IsTargetMissing => m_data is not null && HasTarget && GuideTarget.CalcClickLocAndSize(m_data, Node) is null;

    public UiRectangle? SpeechBubbleArea => m_talkform.ActiveInHierarchy ? UiRectangle.Around(m_talkform) : null;

    /// <summary>
    /// The area of the hand if it points at a button, even if the hand is hidden for a moment. Null if the hand points into the scene, where it moves
    /// together with its target.
    /// </summary>
    public UiRectangle? Hand =>
        m_data is not null && isPlaced && Target is not null && m_fingerwd.Node.Active ? m_fingerwd.Area.Transform(m_fingerwd.Node.Matrix).Inflate(BubbleMargin) : null;

    /// <summary>The area that the player should click now. Null if the step is not visible or asks for no click.</summary>
    public UiRectangle? Wanted =>
        m_data is null || m_ishide || !m_guidenode.ActiveInHierarchy || Event == GuideTriggerEvent.WITH_ACTION_DONOTHING ? null
        : !HasTarget ? UiRectangle.Around(Vector2.Zero, Vector2.Zero)
        : isPlaced && missingSince is null ? UiRectangle.Around(Node.ToWorld(new(m_touchpos.Center, 0)).AsVector2(), m_touchpos.Size) : null;

    /// <param name="onlyadjust">If true, only moves the pointers. If false, also restarts the time limit within which a missing target must appear.</param>
    public void adjustPos(bool onlyadjust) => initPos(onlyadjust);

    protected override void OnUpdate()
    {
        if (m_data is null || !Guide.getIsGuiding()) return;
        if (!getIsCanDrag() && Target is { IsLive: true } widget) widget.Node.GetInParents<QorGridList>()?.LockWheel();
        UpdateSkipButton();
        ShowAgainIfStuck();
        if (!m_ishide && HasTarget) UpdateTarget();
        else if (!m_ishide) UpdateBubble();
        HideWhileBeadsHeld();
        if (IsTargetClicked && !ClosesWindow) Guide.OnTouched();
        Guide.EndIdleWait();
    }

    /// <summary>Hides the mask and the finger while the player holds beads, so that the player can read the beads' effect.</summary>
    void HideWhileBeadsHeld()
    {
        var isHeld = Guide.GetIsInFixUnitGuide() && UICenterManager.Instance.AreUnitsSelected;
        if (isHeld) m_guideblendform.Active = m_fingerform.Active = false;
        else if (areUnitsHeld) isPlaced = false;
        areUnitsHeld = isHeld;
    }

    void initPos(bool onlyadjust)
    {
        if (m_data is null) return;
        if (!HasTouchArea) m_toucharea = default;
        if (HasTarget)
        {
            if (!onlyadjust) missingSince = null;
            PointAt(GuideTarget.CalcClickLocAndSize(m_data, Node));
            return;
        }
        m_guideblendform.Active = m_fingerform.Active = false;
        m_talkform.LocalPosition = new(Pair(m_data.smalltalkpos), 0);
        UpdateBubble();
        if (m_data.dialogId == 0) Guide.SetStepComplete(m_data.id, GuideStepState.EmptyStep);
    }

    void UpdateBubble()
    {
        if (m_data!.dialogId != 0) return;
        // Hides the speech bubble while windows cover the town, if the step waits for something in the town.
        var isHeard = IsItsTurn && !(Event == GuideTriggerEvent.WITH_ACTION_DONOTHING && PopWindowManager.Instance.IsSceneCovered);
        (m_talkform.Active, m_guideprevent.Node.Active) = (HasBubble && isHeard, BlocksClicks && isHeard);
    }

    void UpdateTarget()
    {
        var isKnown = !isPreviousTarget && target is { Widget: not null } && World.Clock.Frame % SearchInterval != 0;
        PointAt(isKnown ? target!.Value.Now() : GuideTarget.CalcClickLocAndSize(m_data!, Node));
    }

    /// <summary>Points at the target. If it is missing, waits a while for it to appear.</summary>
    void PointAt(GuideTarget? found)
    {
        if (IsTooEarly || !IsItsTurn)
        {
            (isPlaced, missingSince) = (false, null);
            ShowPointers(false);
            return;
        }
        (target, isPreviousTarget) = (found, false);
        if (found is { } current)
        {
            if (missingSince is not null || !isPlaced)
                Guide.SetStepComplete(m_data!.id, m_data.pos_type == (int)GuideAreaType.FROMDATA ? GuideStepState.ShowRect : GuideStepState.Running);
            missingSince = null;
            PlacePointers(current);
            return;
        }
        Guide.SetStepComplete(m_data!.id, GuideStepState.ListenerIsNull);
        // Restarts the wait as long as something is loading.
        if (missingSince is null || LoadingManager.Instance.ActiveTypes.Any()) missingSince = FrameBasedTime;
        // Hides the pointers if the target does not come back soon. Otherwise, they would point at something else that is now in its place.
        if (FrameBasedTime - missingSince >= HideDelay) isPlaced = false;
        if (!isPlaced) ShowPointers(false);
        if (m_ishide || FrameBasedTime - missingSince < TargetTimeout) return;
        Guide.End(IsTargetClicked ? GuideStepEnd.Done : m_data is { isoptional: 0, fail_next_show: 0 } ? GuideStepEnd.Left : GuideStepEnd.TargetMissing);
    }

    /// <summary>
    /// Whether the step must wait. Steps without a mask only point out the next task, so they also wait until the player has seen the result of the
    /// previous step. In battles, new steps wait until the player has lifted the finger. Otherwise, the mask would interrupt the drag.
    /// </summary>
    bool IsTooEarly => GuideTarget.WaitsForTurn(m_data!) ? GuideTarget.IsTeamBusy || !isPlaced && World.Ui.Touch.IsDown
        : PopWindowManager.Instance.IsFrozenFrameVisible || GuideTarget.IsCovered(m_data!) || m_data!.mask_type == (int)GuideMaskType.NULL && Now - beganAt < HintDelay;

    /// <summary>Whether the tutorial step can be shown now. The step waits while the game has something to announce, such as a new level.</summary>
    static bool IsItsTurn => !TipsManager.Instance.IsLevelTipOpen && !HomeNewsManager.Instance.IsAnnouncementDue;

    void PlacePointers(GuideTarget target)
    {
        var middle = Node.ToLocal(target.Center);
        // For clickable areas, the offset counts twice. The values in the tables are chosen accordingly.
        var center = new Vector2(MathF.Truncate(middle.X), MathF.Truncate(middle.Y)) + Offset * (HasTouchArea ? 2 : 1);
        var area = new Area(center, SizeOf(target));
        if (isPlaced && area == m_touchpos) return;
        m_touchpos = area;
        if (HasTouchArea) m_toucharea = area;
        isPlaced = wasTargetSeen = true;
        ClosesWindow = target.Widget?.Node is { } node && node.GetInParents<BaseWnd>()?.IsCloseButton(node) == true;
        m_guideprevent.Node.Active = BlocksClicks;
        m_talkform.Active = HasBubble;
        if (m_data!.arrow_type != (int)GuideWordFingerType.ONLYWORD)
        {
            PlaceFinger();
            PlaceMask();
        }
        PlaceTrigger();
        PlaceBubble();
    }

    /// <summary>Covers the building with a click area. Without it, objects in front of the building would receive the click.</summary>
    void PlaceTrigger()
    {
        var trigger = m_guidetriggerwd.Node;
        trigger.Active = Event == GuideTriggerEvent.CHOOSE_BUILDING;
        (trigger.LocalPosition, trigger.Get<HitBox>()!.Size) = (new(m_toucharea.Center, 0), m_toucharea.Size);
    }

    Vector2 SizeOf(GuideTarget target) => (GuideShowAreaType)m_data!.area_type switch
    {
        _ when m_data.arrow_type == (int)GuideWordFingerType.FINGERSLIP => target.Size,
        GuideShowAreaType.FIXAREA => new(GuideTarget.DEFAULTWIDTH),
        GuideShowAreaType.TABLEAREA => Pair(m_data.areawh),
        _ => target.Size,
    };

    void ShowPointers(bool isShown)
    {
        m_guideblendform.Active = m_fingerform.Active = m_talkform.Active = isShown;
        m_guideprevent.Node.Active = BlocksClicks && isShown;
    }

    bool IsTooSmallForHole =>
        ContinuesOnAnyClick && m_data!.mask_type == (int)GuideMaskType.QUART && m_touchpos.Size is { X: > 0, Y: > 0 } size && MathF.Min(size.X, size.Y) < MinHoleSize;

    Vector3 PointerScale =>
        new(IsTooSmallForHole ? (MathF.Max(m_touchpos.Size.X, m_touchpos.Size.Y) + RingMargin) / m_circleSp.Width : m_data!.arrow_scale / (float)Units.PerMille);

    void PlaceFinger()
    {
        var type = (GuideWordFingerType)m_data!.arrow_type;
        m_fingerform.Active = true;
        var (rest, turn) = (Pair(m_data.arrow_off), m_data.arrow_dir);
        // Turns the hand to the other side if it would be cut off at the edge of the screen.
        if (type != GuideWordFingerType.FINGERSLIP && MathF.Abs(m_touchpos.Center.Y + rest.Y) + m_fingerwd.Height / 4f > World.Ui.View.Height / 2)
            (rest, turn) = (-rest, turn + HalfTurn);
        m_fingerwd.Node.LocalPosition = new(m_touchpos.Center + rest, 0);
        m_circleSp.Node.LocalPosition = new(m_touchpos.Center, 0);
        m_circleSp.Node.LocalScale = PointerScale;
        // Hides the glow around small targets. If the target is a small number, the glow would make it hard to read.
        ringGlow.Active = !IsTooSmallForHole;
        m_circleSp.Node.Active = IsTooSmallForHole || type is GuideWordFingerType.FINGERANDCIRCLE or GuideWordFingerType.ONLYCIRCLE;
        m_fingerwd.Node.Active = type != GuideWordFingerType.ONLYCIRCLE;
        if (m_fingerwd.Node.Active) changefingerType(type, turn);
    }

    void changefingerType(GuideWordFingerType type, int turn)
    {
        var finger = m_fingerwd.Node;
        finger.LocalAngles = m_data!.arrow_turn == (int)GuideWordFingerTurnType.NORMAL ? new(0, 0, turn) : new(0, HalfTurn, HalfTurn - turn);
        finger.Get<UITweenPosition>()?.Stop();
        var (sin, cos) = MathF.SinCos((turn + FingerAngle) * Angles.ToRadians);
        var way = type == GuideWordFingerType.FINGERSLIP ? Pair(m_data.arrow_slipdis) : -FINGERNORMALDIS * new Vector2(cos, sin);
        finger.GetOrAdd<GuideFingerTween>().PlayForwad(m_data.arrow_type, finger.LocalPosition, finger.LocalPosition + new Vector3(way, 0));
    }

    void PlaceMask()
    {
        var type = (GuideMaskType)m_data!.mask_type;
        m_guideblendform.Active = type != GuideMaskType.NULL && !IsInPopup;
        var isRound = type == GuideMaskType.CIRCLE || IsTooSmallForHole;
        m_yuanSp.Node.Active = m_yuankouTex.Node.Active = isRound;
        m_fangSp.Node.Active = m_fangkouTex.Node.Active = !isRound;
        if (!isRound)
        {
            m_fangSp.SetSize(RoundUpToEven(m_touchpos.Size.X) + HoleMargin, RoundUpToEven(m_touchpos.Size.Y) + HoleMargin);
            foreach (var side in besideHole) side.Height = m_fangSp.Height;
        }
        (UIWidget edge, UIWidget hole) = isRound ? (m_yuanSp, m_yuankouTex) : (m_fangSp, m_fangkouTex);
        hole.SetSize(edge.Width, edge.Height);
        foreach (var node in (Node[])[edge.Node, hole.Node]) (node.LocalPosition, node.LocalScale) = (new(m_touchpos.Center, 0), PointerScale);
    }

    /// <summary>
    /// Whether the target is in a popup. In this case, no mask is shown: the screen around a popup is dark anyway, and the popup's contents must be
    /// readable.
    /// </summary>
    bool IsInPopup => target?.Widget?.Node.GetInParents<BaseWnd>() is { } window && PopWindowManager.Instance.OpenWindowNames.Contains(window.MyWndname)
        && !WndNameDefine.WNDS_FULL_SCREEN.Contains(window.MyWndname);

    /// <summary>With an odd size, thin bright gaps would appear between the parts of the dark mask.</summary>
    static int RoundUpToEven(float size) => (int)size + (int)size % 2;

    /// <summary>
    /// Places the speech bubble at the position from the table. If the bubble would leave the screen or cover the target there, uses a different
    /// position.
    /// </summary>
    void PlaceBubble()
    {
        m_talkform.LocalPosition = new(Pair(m_data!.smalltalkpos), 0);
        if (!HasBubble || !m_fingerform.Active) return;
        var bubble = UiRectangle.Around(m_talkform, Node);
        var room = World.Ui.View.ControlArea.Inflate(-BubbleMargin / 2);
        var kept = PointedArea().Inflate(BubbleMargin);
        var way = FreeSpace.FindOffset([bubble], [kept], room) ?? FreeSpace.FindLeastOverlap(new(bubble.Width, bubble.Height), bubble.Center, [kept], room) - bubble.Center;
        m_talkform.LocalPosition += new Vector3(way, 0);
    }

    UiRectangle PointedArea()
    {
        var area = UiRectangle.Around(m_touchpos.Center, m_touchpos.Size);
        return m_fingerwd.Node.Active ? area.Union(UiRectangle.Around(m_fingerwd.Node, Node)) : area;
    }

    static Vector2 Pair(List<int>? pair) => pair is [var x, var y, ..] ? new(x, y) : default;
}
