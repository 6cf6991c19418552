namespace Client;

// The frames and title bars that windows share. Subclasses add them in their init.
public abstract partial class BaseWnd
{
    /// <summary>The button that claims all rewards together. Null if the window uses that of the title bar.</summary>
    protected Node? m_claimAllBtn;

    /// <summary>Receives the frame that windows.txt names for this window, before the window is filled.</summary>
    public virtual void SetFrame(Template frame) { }

    /// <summary>Adds the bar at the top of a full-screen window.</summary>
    /// <param name="title">The text key of the title. Empty if the window sets its title later.</param>
    /// <param name="help">The topic of the help button. There is no button if this is NoNe.</param>
    protected BaseWndTitle AddTitleBar(Node place, string title = "", ExplainDefine.ExplainType help = ExplainDefine.ExplainType.NoNe)
    {
        m_baseWndTitle = PopWindowManager.Instance.p_wndtitleGo!.Create(place).Add<BaseWndTitle>();
        m_baseWndTitle.p_explainType = help;
        if (title.Length > 0) m_baseWndTitle.setTitle(Text(title));
        return m_baseWndTitle;
    }

    /// <summary>Adds the frame of a smaller window, with its title and the close button.</summary>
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

    /// <summary>Adds a frame whose title is a name instead of a text key.</summary>
    protected Node AddNamedFrame(Template frame, string title)
    {
        var node = frame.Create(Node);
        var label = node.Find("shownode/titlenode/titleLb") ?? node.Child("shownode/titleLb");
        label.Get<UILabel>()!.Text = title;
        m_closeBtn = node.Child("shownode/closeBtn");
        m_claimAllBtn = node.Find("shownode/claimAllBtn");
        return node;
    }

    /// <summary>Shows a button that claims all rewards, if there are several. Must be called again whenever their number changes.</summary>
    protected void OfferAll(Func<IEnumerable<Action>> claims)
    {
        if (m_claimAllBtn is { } button) ItemManager.OfferTogether(button, claims);
        else m_baseWndTitle?.OfferAll(claims);
    }

    /// <summary>Creates a hidden cell for a list to clone.</summary>
    protected Node HiddenCell(Template template)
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
