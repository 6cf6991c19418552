namespace Client;

/// <summary>A hero's profile and story. Locked chapters show their unlock conditions.</summary>
[Template("HeroInfo/BiographyNode")]
public sealed partial class BiographyCon : BaseWnd
{
    const int Width = 476, CardHeight = 232, LineHeight = 28, EntryX = 8, TextY = 34, Gap = 26;

    [Argument] BaseData m_data;
    [Node("Gride/Node")] QorGridList m_contentgrid;
    [Node("Gride/Node/InfoNode/icon")] UISprite m_iconSp;
    [Node("Gride/Node/InfoNode/{0..13}")] UILabel[] m_desLb;
    [Node("Gride/Node/biographyNode")] Node m_biographyNode;
    [Node("Gride/Node/biography")] Node m_biographyCellGo;

    int m_height;

    protected override void init() => m_contentgrid.init();

    protected override void initFixLb()
    {
        for (var i = 0; i < m_desLb.Length; i += 2) m_desLb[i].Text = Text($"BIOGRPHY_DES_{i}");
    }

    /// <summary>Builds the text when the tab is first shown. Chapters unlocked after that only appear when the window is next opened.</summary>
    protected override void initWnd()
    {
        if (m_height > 0 || HeroUtil.Row(m_data) is not { } row) return;
        m_height = CardHeight;
        ShowCard(row);
        CreateCell("BIOGRPHY_MONOLOGUE_STR", Text(row.monologue));
        CreateCell("BIOGRPHY_MOTTO_STR", Text(row.motto));
        for (var chapter = 1; chapter <= row.biography.Count; chapter++)
        {
            var isOpen = HeroListManager.Instance.BiographyIsUnClock(m_data.getValueInt32(ATTR_PROTOID), chapter);
            CreateCell($"BIOGRPHY_{chapter}", Text(isOpen ? row.biography[chapter - 1] : "HEROBIOGRAPHY_STR"), isOpen ? "" : ConditionOf(row, chapter));
        }
        m_contentgrid.setContainerSize(Width, m_height);
    }

    static string ConditionOf(servant_hero_protoItem row, int chapter) =>
        row.biography_opentype.ElementAtOrDefault(chapter - 1)?.list is [_, var type, var value, ..] ? HeroListManager.Instance.getBiographyText(type, value) : "";

    void ShowCard(servant_hero_protoItem row)
    {
        m_iconSp.SpriteName = row.headicon;
        string[] values =
        [
            Text(row.namekey), Text(row.sex), row.age.ToString(CultureInfo.InvariantCulture), Text("BIOGRPHY_HEIGHT", row.height),
            Text(row.character), Text(row.hobby), Text(row.origin),
        ];
        var pushed = 0;
        for (var i = 0; i < values.Length; i++)
        {
            // Moves down the rows that follow a long text.
            foreach (var label in m_desLb[(2 * i)..(2 * i + 2)]) label.Node.LocalPosition -= new System.Numerics.Vector3(0, pushed, 0);
            m_desLb[2 * i + 1].Text = values[i];
            if (i >= 4) pushed += Math.Max(0, m_desLb[2 * i + 1].Height - LineHeight);
        }
        m_height += pushed;
    }

    void CreateCell(string title, string text, string condition = "")
    {
        var cell = m_biographyCellGo.Clone(m_biographyNode);
        cell.Active = true;
        cell.LocalPosition = new(EntryX, -m_height, 0);
        cell.Child("TitleLb").Get<UILabel>()!.Text = Text(title);
        cell.Child("conditionLb").Get<UILabel>()!.Text = condition;
        var label = cell.Child("DesLb").Get<UILabel>()!;
        label.Text = WidenIndent(text);
        m_height += TextY + label.Height + Gap;
    }

    /// <summary>Replaces the spaces at the start of a text with wide ones, because labels remove normal spaces there.</summary>
    static string WidenIndent(string text)
    {
        var words = text.TrimStart(' ');
        return StringUtils.GetUnicodeSpaces(text.Length - words.Length) + words;
    }
}
