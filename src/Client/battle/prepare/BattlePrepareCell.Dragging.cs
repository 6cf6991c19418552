namespace Client;

// Dragging a hero onto another one swaps their positions. If the hero is dropped anywhere else, it flies back.
public sealed partial class BattlePrepareCell
{
    const float BackTime = 0.3f;

    Node m_dragform = null!;
    Vector2 grip;
    bool m_isdraging;

    public Node GetHeroDragform() => m_heronode;

    /// <summary>Swaps two heroes. Both fly to their new positions from where the first one was dropped.</summary>
    public void ChangeWithCell(BattlePrepareCell target)
    {
        (m_data!.p_herodata, target.m_data!.p_herodata) = (target.m_data.p_herodata, m_data.p_herodata);
        target.ReSetHeroHalfCell(m_heronode);
        ReSetHeroHalfCell(target.m_heronode);
        target.TweenBack();
        TweenBack();
    }

    /// <summary>Shows the hero of this position, but places the hero's card at another node.</summary>
    public void ReSetHeroHalfCell(Node node)
    {
        m_heronode.Position = node.Position;
        InitUI();
    }

    /// <summary>Lets the hero fly back to its position, in front of the others.</summary>
    public void TweenBack()
    {
        Lift();
        var tween = m_heronode.GetOrAdd<QorTweenPostion>();
        (tween.from, tween.to) = (m_heronode.LocalPosition, m_dragform.ToLocal(m_chooseBtn.Position));
        (tween.duration, tween.delay, tween.method) = (BackTime, 0, TweenMethod.EaseOut);
        tween.SetOnFinished(Land);
        tween.PlayForward();
    }

    protected override void OnUpdate()
    {
        if (m_isdraging) m_heronode.Position = new Vector3(World.Ui.Touch.Position, 0);
    }

    void BindDragging()
    {
        var touches = m_chooseBtn.Touched;
        touches.DragStart = _ => grip = World.Ui.Touch.Position;
        touches.Drag = (_, _) => StartDragging();
        touches.DragEnd = _ => StopDragging();
    }

    /// <summary>Starts to drag the hero. A small movement still counts as a tap.</summary>
    void StartDragging()
    {
        if (m_isdraging || Hero is null || Vector2.Distance(grip, World.Ui.Touch.Position) <= UiTouch.ClickReach) return;
        m_heronode.Get<QorTweenPostion>()?.StopAction(isfin: false);
        Lift();
        m_isdraging = true;
    }

    void StopDragging()
    {
        if (!m_isdraging) return;
        m_isdraging = false;
        // Only ends the drag if the hero has been removed from the line-up in the meantime.
        if (Hero is null) Land();
        else if (TargetAt(World.Ui.Touch.Pick(World.Ui.Touch.Position)) is { } target) p_draganddropcallFunc?.Invoke(m_data!, target);
        else TweenBack();
    }

    void Lift()
    {
        if (m_heronode.Parent == m_dragform) return;
        m_halfheroCell.SetTouchEnable(false);
        UIUtils.ChangeNodeParent(m_heronode, m_dragform);
    }

    void Land()
    {
        UIUtils.ChangeNodeParent(m_heronode, m_chooseBtn);
        m_heronode.LocalPosition = Vector3.Zero;
        m_halfheroCell.SetTouchEnable(true);
    }

    BaseHeroSelectShowCellData? TargetAt(Node? surface) =>
        surface?.Get<NodeDataHolder>()?.GetData() is BaseHeroSelectShowCellData target && target != m_data && target.GetIsHadHeroData() ? target : null;
}
