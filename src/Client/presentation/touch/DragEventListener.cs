/*
 * Turns the touch callbacks of its base class into drag events for its node; a move reports only
 * the step since the previous move, so listeners must add the steps up themselves.
 */
namespace Client;

/// <summary>Reports the steps of a drag, in units and directions of the interface.</summary>
public sealed class DragEventListener : BaseTouchArea
{
    public Action<Node>? onDragStart;
    public Action<Node, Vector2>? onDrag;
    public Action<Node>? onDragEnd;
    public Action<Node, float>? onMultiDrag;

    Vector2 m_lastPos;

    public static DragEventListener Get(Node node) => node.GetOrAdd<DragEventListener>();

    protected override void onTouchBegin()
    {
        m_lastPos = m_startPos;
        onDragStart?.Invoke(Node);
    }

    protected override void onTouchMove()
    {
        var step = ToInterface(m_callPos - m_lastPos);
        // Must follow the subtraction above, or the step would be zero.
        m_lastPos = m_callPos;
        onDrag?.Invoke(Node, step);
    }

    protected override void onTouchEnd() => onDragEnd?.Invoke(Node);

    protected override void onMultiZoom(float dis) => onMultiDrag?.Invoke(Node, dis);
}
