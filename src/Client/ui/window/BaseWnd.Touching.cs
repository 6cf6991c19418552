namespace Client;

// Creates an invisible area behind the window that receives taps outside the window.
public abstract partial class BaseWnd
{
    const int BackgroundDepth = -10;
    const int WindowDepth = -9;

    Node? bgCollider;
    UIWidget? m_bgwCollider;

    public bool getIsUnNeedCollider() => WndNameDefine.WNDS_UNNEED_COLLIDER.Contains(MyWndname);
    public bool getIsNeedCollider() => WndNameDefine.WNDS_ADDAUTO_COLLIDER.Contains(MyWndname);
    public bool getIsNeedClickClose() => WndNameDefine.WNDS_CLOSE_COLLIDER.Contains(MyWndname);

    /// <summary>Whether the window blocks touches of everything below it.</summary>
    internal bool BlocksTouches => bgCollider is not null;

    public void setTouchEnable(bool enable)
    {
        foreach (var box in Node.GetAll<HitBox>()) box.Enabled = enable;
    }

    /// <summary>The area behind the window stays active, so that taps do not reach other windows.</summary>
    public void DisableButtons()
    {
        foreach (var box in Node.GetAll<HitBox>(includeInactive: true)) box.Enabled = box.Node == bgCollider;
    }

    [ForScripts] public void setBgColliderEnbale(bool enable) => bgCollider?.Active = enable;

    protected static int getScreenW() => UIScreen.Instance.getScreenW();
    protected static int getScreenH() => UIScreen.Instance.getScreenH();

    protected static Node? findChild(Node? root, string name) => name.Length == 0 ? null : root?.FindDescendant(name);

    public void AddbgCollider()
    {
        if (MyWndname == WndNameDefine.GUIDE_WND_NAME || getIsUnNeedCollider()) return;
        (bgCollider, m_bgwCollider) = AddCollider("box", BackgroundDepth, Vector2.Zero, new Vector2(Screen.Width, Screen.Height) * 3);
        SetHitCheck(true);
        bgCollider.OnClick(onClickBgCollider);
        if (getIsNeedClickClose() && !IsCloseBtnShown) bgCollider.Get<HitBox>()!.Keys = KeyTouch.Any;
        if (getIsNeedCollider()) addSelfSizeCollider();
    }

    void addSelfSizeCollider()
    {
        var (left, top, width, height) = getMaxSizeWidget();
        (_, m_bgwCollider) = AddCollider("selfbox", WindowDepth, new Vector2(left + width * 0.5f, top - height * 0.5f), new Vector2(width, height));
    }

    (Node, UIWidget) AddCollider(string name, int depth, Vector2 position, Vector2 size)
    {
        var node = new Node(MyWndname + name, Node) { Layer = Layer.UI, LocalPosition = new Vector3(position, 0) };
        var widget = node.Add<UIWidget>();
        widget.Depth = depth;
        node.Add<HitBox>().Size = size;
        return (node, widget);
    }

    /// <summary>
    /// Returns the left and upper edges of the area that the window's widgets cover, relative to the interface's root. Also returns the width of the
    /// widest widget and the height of the tallest one.
    /// </summary>
    (float Left, float Top, float Width, float Height) getMaxSizeWidget()
    {
        var left = (float)Screen.Width;
        var top = 0f;
        var width = 0f;
        var height = 0f;
        foreach (var widget in Node.GetAll<UIWidget>())
        {
            var corner = GuideUtils.GetPointBaseOnUIRoot(widget.Node, GuideUtils.GetSpriteTopLeftLoc(widget));
            left = Math.Min(left, corner.X);
            top = Math.Max(top, corner.Y);
            width = Math.Max(width, widget.Width);
            height = Math.Max(height, widget.Height);
        }
        return (left, top, width, height);
    }

    void onClickBgCollider(Node node)
    {
        if (getIsNeedClickClose()) onClickOutOfSelf();
    }

    void ReOrderDepth()
    {
        var panels = Node.GetAll<UIPanel>(includeInactive: true);
        foreach (var panel in panels.OrderBy(panel => panel.Depth).ToArray()) panel.Depth = m_depth++;
    }
}
