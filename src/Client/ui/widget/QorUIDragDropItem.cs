namespace Client;

/// <summary>
/// Lets the player drag a node. If the node is dropped on a <see cref="UIDropPlace"/>, it stays there. Otherwise, it returns to its previous
/// position.
/// </summary>
public sealed class QorUIDragDropItem : UIDragItem
{
    public Action<Vector2>? OnDragDropMoveCallBack;
    public Action? OnDragDropStartCallBack;
    /// <summary>Called after a successful drop, with the node on which it was dropped and the dragged node's previous position.</summary>
    public Action<Node, Vector2>? OnDragDropSucCallBack;
    /// <summary>Called after a failed drop, with the node on which the dragged one was dropped, or null if there was none.</summary>
    public Action<Node?>? OnDragDropFailedCallBack;

    Node? m_tranform;
    Vector3 m_oriLocalPos;

    public void SetDragDropTrans(Node? transform) => m_tranform = transform;

    protected override void OnDragDropStart()
    {
        if (m_tranform is not null) m_oriLocalPos = m_tranform.LocalPosition;
        base.OnDragDropStart();
        OnDragDropStartCallBack?.Invoke();
    }

    protected override void OnDragDropMove(Vector2 delta)
    {
        if (m_tranform is not null) m_tranform.LocalPosition += new Vector3(delta, 0);
        OnDragDropMoveCallBack?.Invoke(delta);
    }

    protected override void OnDragDropRelease(Node? surface)
    {
        if (surface?.GetInParents<UIDropPlace>() is not null)
        {
            OnDragDropSucCallBack?.Invoke(surface, m_oriLocalPos.AsVector2());
            return;
        }
        if (m_tranform is not null) m_tranform.LocalPosition = m_oriLocalPos;
        OnDragDropFailedCallBack?.Invoke(surface);
    }
}
