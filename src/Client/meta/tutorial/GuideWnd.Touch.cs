using System.Globalization;
using System.Numerics;
using static Client.GuideDefine;

namespace Client;

// What the player's taps do while a step is shown, and the way out when they do nothing.
public sealed partial class GuideWnd
{
    /// <summary>Seconds, as the player feels them.</summary>
    const float m_touchFocusWidgettotaltime = 7, LongestHiding = 3;

    /// <summary>What opens or closes stands still by then.</summary>
    const float WindowsMove = 0.6f;

    /// <summary>Above everything that can lie on the screen.</summary>
    const int SkipDepth = 9000;

    /// <summary>Around the way out.</summary>
    const float SkipRoom = 8;

    /// <summary>Where the way out is wanted: at the top, in the middle.</summary>
    static readonly Vector2 skipPlace = new(0, 300);

    [Node("guidenode/unusualnode")] Node m_unusualnode;
    [Node("guidenode/unusualnode/jumpBtn")] Node m_jumpBtn;
    [Node("guidenode/unusualnode/jumpBtn/btnLb")] UILabel m_jumpBtnLb;

    /// <summary>When the player tapped first without an end of the step.</summary>
    double? tappedAt;
    /// <summary>Where a finger has gone down on what the step points at.</summary>
    Vector2? aimedAt;
    /// <summary>The player has done what the step asks for. What that brings about may still be on its way.</summary>
    public bool IsTouched { get; private set; }

    /// <summary>When to look whether something has come to lie below the way out.</summary>
    double? windowsStandAt;

    double Now => World.Clock.RealTime;

    void InitSkipping()
    {
        // It has to be there even while the rest is hidden.
        m_unusualnode.SetParent(Node);
        m_jumpBtn.OnClick(onClickJump);
        m_jumpBtnLb.Text = Text("GUIDE_UNUSUAL_JUMP_STR");
        World.Ui.Touch.AnyPress += OnAnyPress;
    }

    public override void setDepth(int depth)
    {
        base.setDepth(depth);
        windowsStandAt = Now + WindowsMove;
        m_unusualnode.Get<UIPanel>()!.Depth = SkipDepth;
    }

    protected override void onDestroyed()
    {
        World.Ui.Touch.AnyPress -= OnAnyPress;
        base.onDestroyed();
    }

    void onStartNewGuide()
    {
        tappedAt = missingSince = null;
        beganAt = Now;
        aimedAt = null;
        isTargetOfLast = m_data is { mask_type: (int)GuideMaskType.NULL };
        isPlaced = hasPointed = IsTouched = LeadsOut = m_unusualnode.Active = false;
    }

    /// <summary>The touch of a click is over before the click is heard: one that ends the step begins the count of the next one anew.</summary>
    void OnAnyPress(Node? node, bool isDown)
    {
        var place = World.Ui.Touch.Position;
        if (isDown) aimedAt = m_data is not null && HasFocus && HasTouchArea && IsOnTarget(node, place) ? place : null;
        else
        {
            tappedAt ??= Now;
            IsTouched |= aimedAt is { } start && Vector2.Distance(start, place) <= UiTouch.ClickReach;
        }
    }

    /// <summary>Something else may lie over it.</summary>
    bool IsOnTarget(Node? node, Vector2 place)
    {
        if (Wanted?.Contains(place) != true) return false;
        // In a list, the whole row may be the button.
        return target is not { Widget: { } widget } || IsWithin(node, widget.Node.GetInParents<QorBaseCell>()?.Node ?? widget.Node);
    }

    static bool IsWithin(Node? node, Node whole)
    {
        while (node is not null && node != whole) node = node.Parent;
        return node is not null;
    }

    /// <summary>Who talks can be tapped through.</summary>
    bool IsTalking => m_data!.dialogId != 0 && !m_ishide;

    /// <summary>There is nothing to skip while somebody talks or a finger only leads on, nor while the player looks at something else and nothing points.</summary>
    void OfferSkipping()
    {
        if (HasFocus && (!m_ishide && !isPlaced || GuideTarget.IsCovered(m_data!))) (tappedAt, m_unusualnode.Active) = (null, false);
        else if (IsTalking || Guide.IsLeadingOn) tappedAt = null;
        else if (Now - tappedAt >= m_touchFocusWidgettotaltime) DoShowUnusualUI();
    }

    /// <summary>It covers nothing that counts, also when other windows have come.</summary>
    void DoShowUnusualUI()
    {
        if (m_unusualnode.Active && !(Now >= windowsStandAt)) return;
        (m_unusualnode.Active, windowsStandAt) = (true, null);
        var button = m_jumpBtn.Get<UIWidget>()!;
        List<UiRectangle> others = [];
        FreeSpace.Cover(UIManager.Instance.uiRoot!, others, m_unusualnode);
        m_unusualnode.Position = new(FreeSpace.MinCovering(new(button.Width + 2 * SkipRoom, button.Height + 2 * SkipRoom), skipPlace, others, World.Ui.View.Inner), 0);
    }

    static void onClickJump(Node node) => Guide.Skip();

    /// <summary>Whether the layer that blocks catches a touch. A hidden one does so only for a moment.</summary>
    bool onGuideCheck(Vector3 point)
    {
        if (m_ishide) return !IsAsked && Now - hiddenSince < LongestHiding;
        var (at, half) = (Node.ToLocal(point).AsVector2() - m_toucharea.Center, m_toucharea.Size / 2);
        return MathF.Abs(at.X) >= half.X || MathF.Abs(at.Y) >= half.Y;
    }

    /// <summary>A tap on the layer that blocks leads through what is being said.</summary>
    void onClickPrevent(Node node)
    {
        if (m_ishide || m_data is null || Event is not (GuideTriggerEvent.WITH_DIALOG or GuideTriggerEvent.WITH_SMALLDIALOG)) return;
        if (Guide.showNextTalk() || shownextTalk())
        {
            tappedAt = null;
            return;
        }
        // Whoever taps the very button that is being explained, or the word below it, wants what it does.
        var button = Event == GuideTriggerEvent.WITH_SMALLDIALOG && HasFocus && Wanted is not null ? Target?.Node.Get<HitBox>() : null;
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
