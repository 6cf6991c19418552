namespace Client;

// Adds frames and title bars that many windows have in common. Subclasses call these methods in their init.
public abstract partial class BaseWnd
{
    /// <summary>The window's own button for claiming all rewards at once. Null if the title bar contains this button.</summary>
    protected Node? m_claimAllBtn;

    /// <summary>Adds the window's frame. The file windows.txt defines which frame a window has. Called before the window is filled.</summary>
    public virtual void SetFrame(Template frame) { }

    /// <summary>Adds the bar at the top of a window that fills the screen.</summary>
    /// <param name="title">The text key of the title. Empty if the window sets its title later.</param>
    /// <param name="help">The topic of the help button. NoNe for no button.</param>
    protected BaseWndTitle AddTitleBar(Node parent, string title = "", ExplainDefine.ExplainType help = ExplainDefine.ExplainType.NoNe)
    {
        m_baseWndTitle = PopWindowManager.Instance.p_wndtitleGo!.Create(parent).Add<BaseWndTitle>();
        m_baseWndTitle.p_explainType = help;
        if (title.Length > 0) m_baseWndTitle.setTitle(Text(title));
        return m_baseWndTitle;
    }

    /// <summary>Adds the frame of a window that does not fill the screen, with a title and a close button.</summary>
    /// <param name="title">The text key of the title.</param>
    /// <param name="host">The sprite of the character next to the window. Empty for none.</param>
    protected Node AddFrame(Template frame, string title, string host = "")
    {
        var node = AddNamedFrame(frame, Text(title));
        if (host.Length == 0) return node;
        var figure = node.Child("hostSp").Get<UISprite>()!;
        (figure.SpriteName, figure.Node.Active) = (host, true);
        return node;
    }

    /// <summary>Adds the frame of a window that does not fill the screen. The title is the text itself and not a text key.</summary>
    protected Node AddNamedFrame(Template frame, string title)
    {
        var node = frame.Create(Node);
        var label = node.Find("shownode/titlenode/titleLb") ?? node.Child("shownode/titleLb");
        label.Get<UILabel>()!.Text = title;
        m_closeBtn = node.Child("shownode/closeBtn");
        m_claimAllBtn = node.Find("shownode/claimAllBtn");
        return node;
    }

    /// <summary>Only shows the button if there are several rewards. Must be called again whenever the number of rewards changes.</summary>
    protected void ShowClaimAllButton(Func<IEnumerable<Action>> claims)
    {
        if (m_claimAllBtn is { } button) ItemManager.SetUpClaimAllButton(button, claims);
        else m_baseWndTitle?.ShowClaimAllButton(claims);
    }

    /// <summary>Creates an inactive cell from the template, for a list to clone.</summary>
    protected Node CreateHiddenCell(Template template)
    {
        var cell = template.Create(Node);
        cell.Active = false;
        return cell;
    }

    [ForScripts] public void SetBgNode(Template frame) => SetFrame(frame);
    [ForScripts] public void setBgNode(Template frame) => SetFrame(frame);
    [ForScripts] public void SetBgGo(Template frame) => SetFrame(frame);
    [ForScripts] public void setBgGo(Template frame) => SetFrame(frame);
    [ForScripts] public void setBgCell(Template frame) => SetFrame(frame);
    [ForScripts] public void SetNormalBg(Template frame) => SetFrame(frame);
    [ForScripts] public void SetNormalbg(Template frame) => SetFrame(frame);
    [ForScripts] public void SetCommonGo(Template frame) => SetFrame(frame);
    [ForScripts] public void SetCommonBgGo(Template frame) => SetFrame(frame);
}
