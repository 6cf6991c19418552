namespace Client;

/// <summary>A single line of text with icons. A tag such as &lt;3&gt; is replaced by the icon of the resource with this ID.</summary>
public sealed class SingleSymbolLabel : WoxComponent
{
    const int IconOffsetY = 2;

    readonly List<Node> m_pieces = [];
    Node m_labelGo = null!, m_resGo = null!;
    string m_Text = "";
    float m_posX;

    public string text => m_Text;

    public void setLabelAndSprite(Node label, Node icon)
    {
        (m_labelGo, m_resGo) = (label, icon);
        label.Active = icon.Active = false;
    }

    public void setString(string str)
    {
        m_Text = str;
        foreach (var piece in m_pieces) piece.Destroy();
        m_pieces.Clear();
        m_posX = 0;
        foreach (var (index, piece) in str.Split('<').Index())
        {
            var end = piece.IndexOf('>');
            if (index > 0 && end > 0 && int.TryParse(piece.AsSpan(0, end), out var resource))
            {
                AddIcon(resource);
                AddText(piece[(end + 1)..]);
            }
            // Shows other text in angle brackets unchanged.
            else AddText(index > 0 ? "<" + piece : piece);
        }
    }

    void AddText(string words)
    {
        if (words.Length == 0) return;
        var label = Add<UILabel>(m_labelGo, 0);
        label.Text = words;
        m_posX += label.Width;
    }

    void AddIcon(int resource)
    {
        var icon = Add<UISprite>(m_resGo, IconOffsetY);
        icon.SpriteName = res_type_proto.Instance.FindById(resource)?.smallicon ?? "";
        icon.Node.GetOrAdd<HitBox>();
        icon.Node.GetOrAdd<BaseResTips>().setProtoId(resource, 0, false);
        m_posX += icon.Width;
    }

    T Add<T>(Node template, float y) where T : UIWidget
    {
        var node = template.Clone(Node);
        var widget = node.Get<T>()!;
        widget.Pivot = Pivot.Left;
        node.LocalPosition = new Vector3(m_posX, y, 0);
        node.LocalScale = Vector3.One;
        node.Active = true;
        m_pieces.Add(node);
        return widget;
    }
}
