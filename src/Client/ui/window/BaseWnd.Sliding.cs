namespace Client;

public abstract partial class BaseWnd
{
    const float SlideTime = 0.5f;

    static readonly Vector3 below = new(0, -800, 0), above = new(0, 800, 0), aside = new(667, 0, 0);
    static readonly Vector3 bottomEdge = new(0, -375, 0), topEdge = new(0, 375, 0);

    Node? m_BottomNode, m_rightNode, m_centerNode, m_topNode, m_leftNode;
    bool m_isPlayActionEnd;
    int m_playindex;
    bool m_isplaytween;
    bool m_isplayanimation;
    bool m_hadplayanimaction = true;
    bool m_hadplaytweenaction = true;

    protected void setTopNode(Node? node) => m_topNode = node;
    protected void setCenterNode(Node? node) => m_centerNode = node;
    protected void setLeftNode(Node? node) => m_leftNode = node;
    protected void setRightNode(Node? node) => m_rightNode = node;
    protected void setBottomNode(Node? node) => m_BottomNode = node;

    public bool IsPlayActionEnd => m_isPlayActionEnd;

    /// <summary>Returns the nodes that slide in when the window opens, each with its off-screen and its on-screen position.</summary>
    IEnumerable<(Node Node, Vector3 Outside, Vector3 Inside)> SlidingNodes()
    {
        if (m_BottomNode is not null) yield return (m_BottomNode, below, bottomEdge);
        if (m_rightNode is not null) yield return (m_rightNode, aside, Vector3.Zero);
        if (m_topNode is not null) yield return (m_topNode, above, topEdge);
        if (m_leftNode is not null) yield return (m_leftNode, -aside, Vector3.Zero);
        if (m_centerNode is not null) yield return (m_centerNode, below, Vector3.Zero);
    }

    /// <summary>Returns the distance from a node's current position to its final one, while the window is sliding in.</summary>
    public Vector3 RemainingSlide(Node part)
    {
        foreach (var (node, _, inside) in SlidingNodes())
            for (var above = part; above is not null; above = above.Parent)
                if (above == node) return inside - node.LocalPosition;
        return Vector3.Zero;
    }

    void SlideIn(float delay)
    {
        m_playindex = SlidingNodes().Count();
        m_isplaytween = m_hadplaytweenaction = m_playindex > 0;
        foreach (var (node, outside, inside) in SlidingNodes())
            addPostionTween(node, SlideTime, delay, outside, inside, onPlayTweenEnd, TweenMethod.Linear);
    }

    protected void playCloseTween()
    {
        foreach (var (node, outside, inside) in SlidingNodes())
            addPostionTween(node, SlideTime, 0, inside, outside, null, TweenMethod.EaseOut);
    }

    protected static void addPostionTween(Node go, float duration, float delay, Vector3 from, Vector3 to, Action? finishAction, TweenMethod method)
    {
        var tween = go.GetOrAdd<QorTweenPostion>();
        tween.from = from;
        tween.to = to;
        tween.duration = duration;
        tween.delay = delay;
        tween.method = method;
        tween.SetOnFinished(finishAction);
        tween.ResetToBeginning();
        tween.PlayForward();
    }

    void onPlayTweenEnd()
    {
        if (!m_isplaytween || --m_playindex > 0) return;
        m_isplaytween = false;
        if (m_isinit) onBasePlayInActionEnd();
    }
}
