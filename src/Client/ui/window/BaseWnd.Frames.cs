namespace Client;

// What windows share around their contents. Subclasses add it in their init, before they call the base.
public abstract partial class BaseWnd
{
    /// <summary>The button that claims all; that of the frame or the bar, unless a window brings its own.</summary>
    protected Node? m_claimAllBtn;

    /// <summary>Takes the frame that the window's line in windows.txt names, before the window is filled.</summary>
    public virtual void SetFrame(Template frame) { }

    /// <summary>The bar above a full window.</summary>
    /// <param name="help">The topic of its help button; none hides it.</param>
    protected BaseWndTitle AddTitleBar(Node place, ExplainDefine.ExplainType help = ExplainDefine.ExplainType.NoNe)
    {
        m_baseWndTitle = PopWindowManager.Instance.p_wndtitleGo!.Create(place).Add<BaseWndTitle>();
        m_baseWndTitle.p_explainType = help;
        return m_baseWndTitle;
    }

    /// <summary>The frame around a smaller window, with its title and the close button.</summary>
    /// <param name="title">The key of the title.</param>
    /// <param name="host">The picture of who stands beside it; none for nobody.</param>
    protected Node AddFrame(Template frame, string title, string host = "")
    {
        var node = AddNamedFrame(frame, Text(title));
        if (host.Length == 0) return node;
        var figure = node.Child("hostSp").Get<UISprite>()!;
        (figure.SpriteName, figure.Node.Active) = (host, true);
        return node;
    }

    /// <summary>The same with a title that is a name.</summary>
    protected Node AddNamedFrame(Template frame, string title)
    {
        var node = frame.Create(Node);
        var label = node.Find("shownode/titlenode/titleLb") ?? node.Child("shownode/titleLb");
        label.Get<UILabel>()!.Text = title;
        m_closeBtn = node.Child("shownode/closeBtn");
        m_claimAllBtn = node.Find("shownode/claimAllBtn");
        return node;
    }

    /// <summary>Where several prizes wait, one button claims all. To be said again whenever there are more or fewer.</summary>
    protected void OfferAll(Func<IEnumerable<Action>> claims)
    {
        if (m_claimAllBtn is { } button) ItemManager.OfferTogether(button, claims);
        else m_baseWndTitle?.OfferAll(claims);
    }

    /// <summary>What a list copies for each of its cells.</summary>
    protected Node HiddenCell(Template template)
    {
        var cell = template.Create(Node);
        cell.Active = false;
        return cell;
    }
}
