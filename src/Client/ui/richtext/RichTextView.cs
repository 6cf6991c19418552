using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Client;

public static partial class GameInterface
{
    /// <summary>Opens the target of a link that the player has clicked in a text. Receives the link's data.</summary>
    public static Action<JsonObject>? openLink;
}

/// <summary>
/// Shows coloured texts, links and emojis in a widget. Breaks lines between words. A word is only broken if it is wider than a line.
/// </summary>
public sealed partial class RichTextView(UIWidget container, Node? textTemplate, Node? faceTemplate)
{
    public enum Pivot { Left = 0, Center = 1 }

    /// <summary>
    /// A Chinese opening bracket, whose glyph has empty space on its left side. Texts that start with it are moved to the left, to compensate for
    /// this space.
    /// </summary>
    const string OpeningBracket = "【";
    const int specialadjust = 10;
    const int LinkMargin = 5;
    const int FaceOffsetY = 4;
    const string FaceName = "faceGo";

    readonly Dictionary<ChatInfoType, Stack<UILabel>> m_caches = [];
    readonly List<(ChatInfoType Type, UILabel Label)> m_currentLabels = [];
    readonly Vector3 m_origionpos = container.Node.LocalPosition;
    readonly int m_origionFontSize = textTemplate?.Get<UILabel>()?.FontSize ?? 20;
    int m_startPosX, m_startPosY;
    int m_posX, m_posY;
    int lines;
    bool isFull;
    bool m_isdestroy;

    public event Action? onUpdate;

    public int cellWidth { get; set; } = 630;
    /// <summary>The distance from one line to the next.</summary>
    public int cellHeight { get; set; } = 40;
    public int iconwidth { get; set; } = 35;
    /// <summary>The maximum number of lines. An ellipsis replaces the rest of the text.</summary>
    public int MaxLines { get; set; } = int.MaxValue;
    /// <summary>Whether the text runs from right to left.</summary>
    public bool p_isreverse;
    public Pivot p_pivot;

    /// <summary>The width of the text. If the text has several lines, this is always <see cref="cellWidth"/>.</summary>
    public int p_trueWidth { get; private set; }

    public void setStartPos(int x, int y) => (m_startPosX, m_startPosY) = (x, y);

    public int Getheightcount() => lines;

    public void setRichLine(RichLine? line)
    {
        Clear();
        if (m_isdestroy || textTemplate is null) return;
        foreach (var item in line?.lineItem ?? []) Place(item);
        if (p_pivot == Pivot.Center) container.Node.LocalPosition = m_origionpos - new Vector3(m_posX / 2, 0, 0);
        onUpdate?.Invoke();
    }

    public void destory()
    {
        Clear();
        foreach (var label in m_caches.Values.SelectMany(labels => labels)) label.Node.Destroy();
        m_caches.Clear();
        m_isdestroy = true;
    }

    void Clear()
    {
        if (m_isdestroy || !container.Exists()) return;
        m_posX = m_startPosX;
        m_posY = m_startPosY;
        lines = 1;
        p_trueWidth = 0;
        isFull = false;
        container.Height = cellHeight;
        foreach (var (type, label) in m_currentLabels)
        {
            label.Node.Active = false;
            if (!m_caches.TryGetValue(type, out var labels)) m_caches[type] = labels = new Stack<UILabel>();
            labels.Push(label);
        }
        m_currentLabels.Clear();
    }

    /// <param name="item">The run of text that continues on the new line. If the maximum number of lines is reached, an ellipsis in this run's colour
    /// is added instead.</param>
    void NewLine(LineItem item)
    {
        if (lines == MaxLines)
        {
            Show(AsTextItem(item, "…"), "…");
            isFull = true;
            return;
        }
        (m_posX, m_posY) = (m_startPosX, m_posY - cellHeight);
        lines++;
        container.Height += cellHeight;
        p_trueWidth = cellWidth;
    }

    void Place(LineItem item)
    {
        if (item.type is ChatInfoType.TEXT or ChatInfoType.LINK_TEXT)
        {
            PlaceText(item);
            return;
        }
        var from = 0;
        foreach (var face in FaceCode().EnumerateMatches(item.text))
        {
            PlaceText(AsTextItem(item, item.text[from..face.Index]));
            from = face.Index + face.Length;
            PlaceFace(item, item.text[face.Index..from]);
        }
        PlaceText(AsTextItem(item, item.text[from..]));
    }

    static LineItem AsTextItem(LineItem item, string text) => item with { type = ChatInfoType.TEXT, text = text, fontsize = 0 };

    void PlaceText(LineItem item)
    {
        if (item.text.Length == 0 || isFull) return;
        var pieces = Wrap(item);
        if (item.type == ChatInfoType.LINK_TEXT && pieces.Length > 1 && m_posX > m_startPosX)
        {
            // The link does not fit into the rest of this line. Starts it on a new line, where it may fit completely.
            NewLine(item);
            pieces = Wrap(item);
        }
        for (var i = 0; i < pieces.Length && !isFull; i++)
        {
            if (i > 0) NewLine(item);
            if (pieces[i].Length > 0 && !isFull) Show(item, pieces[i]);
        }
    }

    /// <summary>Splits a run of text into one piece per line. The first piece continues the current line.</summary>
    string[] Wrap(LineItem item)
    {
        var type = textTemplate!.Get<UILabel>()!;
        type.FontSize = FontSizeOf(item.fontsize);
        var text = item.linespecial ? item.text : item.text.Replace('\n', ' ');
        var taken = m_posX - m_startPosX;
        return type.Wrap(text, cellWidth - m_startPosX, carryColors: !GameLanguageManager.Instance.isArabic(), taken: taken).Split('\n');
    }

    void Show(LineItem item, string text)
    {
        var label = createLabel(item.type, item.fontsize, textTemplate!);
        label.Text = HtmlUtils.getUIColorText(text, item.color);
        if (text.StartsWith(OpeningBracket, StringComparison.Ordinal)) m_posX -= specialadjust;
        if (p_isreverse && (int)label.Pivot % 3 == 0) label.Pivot += 2;
        PlaceAtCursor(label.Node);
        if (item is { type: ChatInfoType.LINK_TEXT, data: JsonObject link })
        {
            // Lets the player scroll the surrounding list even if the drag starts on a link.
            label.Node.GetOrAdd<QorDragScrollView>();
            label.Node.OnClick(_ => GameInterface.openLink?.Invoke(link));
            label.Node.Get<HitBox>()!.Fit(LinkMargin);
        }
        m_posX += label.Width;
        p_trueWidth = Math.Max(p_trueWidth, Math.Min(cellWidth, m_posX));
    }

    void PlaceFace(LineItem item, string code)
    {
        var key = code[1..^1];
        if (face_proto.Instance.Find(key) is null)
        {
            PlaceText(AsTextItem(item, code));
            return;
        }
        if (m_posX + iconwidth > cellWidth && m_posX > m_startPosX && !isFull) NewLine(item);
        if (isFull) return;
        var label = createLabel(ChatInfoType.FACE, 0, textTemplate!);
        label.Text = "";
        var face = label.Node.Find(FaceName);
        if (face is null && (faceTemplate ?? item.data as Node) is { } template)
        {
            face = template.Clone(label.Node);
            face.Name = FaceName;
            face.LocalPosition = new Vector3(0, FaceOffsetY, 0);
            face.Active = true;
        }
        face?.Get<UISprite>()?.SpriteName = key;
        PlaceAtCursor(label.Node);
        m_posX += iconwidth;
    }

    void PlaceAtCursor(Node node) => node.LocalPosition = new Vector3(p_isreverse ? cellWidth - m_posX : m_posX, m_posY, 0);

    public UILabel createLabel(ChatInfoType type, int fontsize, Node template)
    {
        if (!m_caches.TryGetValue(type, out var labels) || !labels.TryPop(out var label))
        {
            var node = template.Clone(container.Node);
            (node.LocalScale, node.LocalRotation) = (Vector3.One, Quaternion.Identity);
            label = node.Get<UILabel>()!;
        }
        label.Node.Active = true;
        label.FontSize = FontSizeOf(fontsize);
        m_currentLabels.Add((type, label));
        return label;
    }

    int FontSizeOf(int fontsize) => fontsize == 0 ? m_origionFontSize : fontsize;

    [GeneratedRegex(@"\{#[0-9]+\}")]
    private static partial Regex FaceCode();
}
