namespace Client;

/// <summary>Finds the nodes that all small windows have, such as the title and the close button.</summary>
public sealed class BaseSmallWnd : WoxComponent
{
    bool m_init;

    public UISprite? p_bgSp { get; private set; }
    public Node? p_showform { get; private set; }
    public UILabel? p_titleLb { get; private set; }
    public UIButton? p_closeBtn { get; private set; }

    public void Init()
    {
        if (m_init) return;
        m_init = true;
        p_bgSp = Node.Find("disp")?.Get<UISprite>();
        p_showform = Node.Find("shownode");
        p_titleLb = p_showform?.Find("titleLb")?.Get<UILabel>();
        p_closeBtn = p_showform?.Find("closeBtn")?.Get<UIButton>();
    }
}
