namespace Client;

/// <summary>A row of dots that shows the position in a list with one item per page.</summary>
public sealed class QorGridTag : WoxComponent
{
    static readonly Color chosen = new(255, 79, 79);
    static readonly Color other = new(87, 79, 88);

    public int p_cellwidth = 30;

    readonly List<UISprite> m_tags = [];
    UISprite? m_taggo;

    /// <param name="taggo">The template for a dot.</param>
    /// <param name="cellwidth">The distance from one dot to the next.</param>
    public void Init(UISprite taggo, int cellwidth)
    {
        (m_taggo, p_cellwidth) = (taggo, cellwidth);
        m_tags.Clear();
    }

    public void setData(int totalnum, int chooseindex)
    {
        foreach (var tag in m_tags) tag.Node.Destroy();
        m_tags.Clear();
        for (var i = 0; i < totalnum && m_taggo is not null; i++) m_tags.Add(AddDot(i, totalnum));
        setChooseIndex(Math.Max(0, chooseindex));
    }

    UISprite AddDot(int index, int count)
    {
        var node = m_taggo!.Node.Clone(Node);
        node.LocalPosition = new Vector3(-(count - 1) * p_cellwidth / 2 + index * p_cellwidth, 0, 0);
        node.Active = true;
        return node.Get<UISprite>()!;
    }

    public void setChooseIndex(int index)
    {
        if (index < 0 || index >= m_tags.Count) return;
        for (var i = 0; i < m_tags.Count; i++) m_tags[i].Color = i == index ? chosen : other;
    }
}
