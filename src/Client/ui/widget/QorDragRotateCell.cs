/*
 * Passes touches on to the QorDragRotateView found through the node's parents, as a start, steps
 * and an end.
 */
namespace Client;

/// <summary>Turns the surrounding wheel of cells when the player drags this node.</summary>
public sealed class QorDragRotateCell : BaseTouchArea
{
    QorDragRotateView? rotateCon;
    Vector2 m_lastCallPos;

    QorDragRotateView? Wheel => IsLive ? rotateCon ??= Node.GetInParents<QorDragRotateView>() : null;

    protected override void onTouchBegin()
    {
        m_lastCallPos = m_startPos;
        Wheel?.onDragStart();
    }

    protected override void onTouchMove()
    {
        var step = ToInterface(m_callPos - m_lastCallPos);
        // Comes after the subtraction, so that each step covers only the movement since the
        // previous call.
        m_lastCallPos = m_callPos;
        Wheel?.onDragCallBack(step);
    }

    protected override void onTouchEnd() => Wheel?.onDragEnd();
}
