namespace Client;

/// <summary>A touch area in front of widgets of any shape. Forwards each click to the widget under the finger.</summary>
public class PloygonTouchArea : BaseTouchArea
{
    public Vector3 hover = Vector3.One;
    public Vector3 pressed = new(0.95f);
    public Action<Node>? onClick;
    public Action<Node, bool>? onPress;

    protected Node? m_clickGo;
    protected bool m_uiClick;
    /// <summary>The maximum movement of a click, in design units. A longer movement is a drag.</summary>
    protected float m_ignorMoveDis = 40f;

    protected virtual bool canMove() => true;

    protected virtual bool isCanSendMessage() => IsClick(m_ignorMoveDis);

    protected virtual void onClickCollider(bool isUIClick, Node go)
    {
        if (isUIClick) onClick?.Invoke(go);
    }

    protected virtual void onMoveUpCollider(bool isUIClick, Node go)
    {
        if (isUIClick) onPress?.Invoke(go, false);
    }

    protected virtual void onTouchCollider(bool isUIClick, Node go)
    {
        if (isUIClick) onPress?.Invoke(go, true);
    }

    protected override void onTouchBegin()
    {
        if (!canMove()) return;
        m_clickGo = World.Ui.Touch.Pick(World.Ui.View.ToUi(m_touchScreenPos), except: Node);
        m_uiClick = m_clickGo is not null;
        if (m_clickGo is not null) onTouchCollider(true, m_clickGo);
    }

    protected override void onTouchEnd()
    {
        var go = m_clickGo;
        m_clickGo = null;
        if (!go.Exists()) return;
        if (isCanSendMessage()) onClickCollider(m_uiClick, go);
        else onMoveUpCollider(m_uiClick, go);
    }
}
