using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// A label with small icons in its text. A tag such as &lt;3&gt; stands for the icon of the resource with this ID. The tag stays in the text, so that
/// the label can break lines as usual, and the icon covers it. Other text in angle brackets is shown unchanged.
/// </summary>
public sealed partial class SymbolLabel : Component
{
    /// <summary>
    /// The IDs of the resources whose icons can be inserted into a text with a tag, such as &lt;3&gt;. The tags &lt;a&gt; to &lt;d&gt; all show the
    /// icon that was passed to <see cref="setLabelAndSprite"/>.
    /// </summary>
    static readonly HashSet<int> resources = [.. Enumerable.Range(1, 20), 23, .. Enumerable.Range(31, 4)];

    readonly List<UISprite> m_ressps = [];
    readonly List<(int First, int Count)> m_realMatchs = [];
    UILabel m_TextLabel = null!;
    Node m_sprite = null!;
    string m_Text = "";

    public UILabel labelText => m_TextLabel;
    public int height => m_TextLabel.Height;

    public string text
    {
        get => m_Text;
        set
        {
            m_Text = value ?? "";
            Find();
            m_TextLabel.Text = m_Text;
            m_TextLabel.Repaint();
        }
    }

    /// <summary>Must be called once, before the first text is set.</summary>
    public void setLabelAndSprite(UILabel label, Node icon)
    {
        if (m_TextLabel is not null) m_TextLabel.GlyphsLaidOut -= PlaceIcons;
        (m_TextLabel, m_sprite) = (label, icon);
        label.Node.Active = true;
        label.Node.SetParent(Node, false);
        (label.Node.LocalPosition, label.Node.LocalRotation, label.Node.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        label.GlyphsLaidOut += PlaceIcons;
        icon.Active = false;
    }

    [ForScripts] public void setLabelbunding(Color color) => (m_TextLabel.Outline, m_TextLabel.OutlineColor) = (3.4f, color);

    public static bool IsNum(string str) => str.All(char.IsAsciiDigit);

    /// <summary>Finds the tags in the text and prepares an icon for each.</summary>
    void Find()
    {
        m_realMatchs.Clear();
        foreach (Match match in IconTag().Matches(UILabel.StripTags(m_Text)))
        {
            var name = match.Value[1..^1];
            if (IsNum(name) && !resources.Contains(int.Parse(name))) continue;
            var icon = Icon(m_realMatchs.Count);
            if (IsNum(name)) Show(icon, int.Parse(name));
            m_realMatchs.Add((match.Index, match.Length));
        }
        for (var i = 0; i < m_ressps.Count; i++) m_ressps[i].Node.Active = i < m_realMatchs.Count;
    }

    UISprite Icon(int index)
    {
        if (index < m_ressps.Count) return m_ressps[index];
        var icon = m_sprite.Clone(m_TextLabel.Node).Get<UISprite>()!;
        (icon.Node.LocalScale, icon.Pivot) = (Vector3.One, Pivot.Center);
        m_ressps.Add(icon);
        return icon;
    }

    static void Show(UISprite icon, int resource)
    {
        icon.Node.GetOrAdd<BaseResTips>().setProtoId(resource, 0, false);
        icon.SpriteName = res_type_proto.Instance.FindById(resource)?.smallicon ?? "";
    }

    /// <summary>Places each icon over the characters of its tag, and makes these characters invisible.</summary>
    void PlaceIcons(UILabel label, Span<UiVertex> vertices, ReadOnlySpan<int> textIndices)
    {
        for (var i = 0; i < m_realMatchs.Count; i++)
        {
            var (first, count) = m_realMatchs[i];
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            for (var letter = 0; letter < textIndices.Length; letter++)
            {
                if (textIndices[letter] < first || textIndices[letter] >= first + count) continue;
                foreach (ref var vertex in vertices.Slice(letter * 4, 4))
                {
                    (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
                    vertex.Color = vertex.Color with { A = 0 };
                }
            }
            // If the label has cut off the line with this tag, hides the icon.
            var isShown = min.X <= max.X;
            m_ressps[i].Node.Active = isShown;
            if (!isShown) continue;
            m_ressps[i].Node.LocalPosition = new Vector3((min + max) / 2, 0);
            m_ressps[i].Node.LocalScale = new Vector3((max.X - min.X) / Math.Max(1, m_ressps[i].Width));
        }
    }

    [GeneratedRegex("<([0-9]{1,2}|[a-d])>")]
    private static partial Regex IconTag();
}
