namespace Client;

/// <summary>Handles clicks in the scene, and detects whether they hit a figure, such as a hero.</summary>
public class MainUITouch : BaseTouchArea
{
    const float m_ignorMoveDis = 40;

    Node? m_clickGo;
    bool m_uiClick;

    /// <summary>Does nothing by itself. Scripts can replace this method to handle clicks.</summary>
    public virtual void onClickCollider(bool isUIClick, Node go) { }

    protected override void onInit() => m_startByMultiPoint = true;

    protected override void onTouchBegin()
    {
        var figure = FindFigure();
        (m_clickGo, m_uiClick) = (figure ?? Node, figure is null);
    }

    protected override void onTouchEnd()
    {
        var hit = m_clickGo;
        m_clickGo = null;
        if (hit is not null && isCanSendMessage()) onClickCollider(m_uiClick, hit);
    }

    /// <summary>Returns the first figure that the click hits. Skips nodes with an Animator, which are only parts of a figure.</summary>
    Node? FindFigure()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return null;
        var hits = World.Service<Colliders>().Hits(camera.View.RayThrough(m_touchScreenPos), camera.Far - camera.Near, Layers.Mask(Layer.Character));
        return hits.Select(static hit => hit.Node).FirstOrDefault(static node => node.Get<Animator>() is null);
    }

    protected virtual bool isCanSendMessage() => IsClick(m_ignorMoveDis);
}
