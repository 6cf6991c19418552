namespace Client;

/// <summary>Lists attributes with their icons. Type 1 is a full list. Type 2 is a smaller list below a heading.</summary>
public sealed partial class ContentWithIconTips : Component
{
    const int HeadingType = 2;

    static readonly string[] textKeys =
    [
        "Attr_Key_3004", "Attr_Key_3902", "Attr_Key_3904", "Attr_Key_3914", "Attr_Key_3906", "Attr_Key_3908", "Attr_Key_3910",
        "Attr_Effect_107", "BIANDUI_TIP6", "BIANDUI_TIP7", "BIANDUI_TIP8",
    ];
    static readonly string[] headingTextKeys = ["Attr_Key_3924", "Attr_Key_3922", "Attr_Key_3928", "Attr_Key_3926", "Attr_Key_3930"];

    [Node("info1")] Node m_info1Node;
    [Node("info2")] Node m_info2Node;
    [Node("info1/contentTipSp")] UISprite m_bgsp1;
    [Node("info2/contentTipSp")] UISprite m_bgsp2;
    [Node("info2/contentTipSp/Label")] UILabel info2Lb;
    [Node("attrCell")] Node m_attrCellTemplate;

    readonly Dictionary<int, Node> m_keyDict = [];
    readonly List<UILabel> labelList = [];
    string[] m_ListContentTips = [];

    public void SetData(int typeInfo)
    {
        info2Lb.Text = Text("BIANDUI_TIP9");
        if (typeInfo == HeadingType)
        {
            m_info2Node.Active = true;
            m_ListContentTips = Texts(headingTextKeys);
            m_bgsp2.SetSize(info2Lb.Width + 58, info2Lb.Height + 37 * m_ListContentTips.Length + 73);
        }
        else if (typeInfo == 1)
        {
            m_info1Node.Active = true;
            m_ListContentTips = Texts(textKeys);
            m_bgsp1.Width = SortWidth() + 70;
        }
    }

    static string[] Texts(string[] keys) => Array.ConvertAll(keys, static key => Text(key));

    /// <summary>Adds a row for an attribute, or updates the existing one.</summary>
    /// <param name="index">The row's index from the top, which is also the index of the row's text in m_ListContentTips.</param>
    public void setTipInfo(int attrkey, Node parent, Color colour, int index, float scale, int type)
    {
        if (!m_keyDict.TryGetValue(attrkey, out var row))
        {
            m_keyDict[attrkey] = row = m_attrCellTemplate.Clone(parent);
            row.LocalPosition = type == HeadingType ? new Vector3(-244, 225 - 37 * index - info2Lb.Height, 0) : new Vector3(-271, 294 - 47 * index, 0);
            row.LocalScale = new Vector3(scale);
        }
        row.Active = true;
        var (label, icon) = (row.Child("attrLb").Get<UILabel>()!, row.Child("icon").Get<UISprite>()!);
        (label.Node.LocalPosition, label.FontSize) = type == HeadingType ? (new Vector3(-24, 1, 0), 30) : (new Vector3(-36, 1, 0), 23);
        if (type == HeadingType) icon.SetSize(35, 35);
        (icon.SpriteName, icon.Color) = (RoleUtil.getAttrIcon(attrkey), colour);
        label.Text = m_ListContentTips[index];
        labelList.Add(label);
    }

    public int SortWidth() => labelList.Select(static label => label.Width).DefaultIfEmpty().Max();

    public void Clear()
    {
        m_info1Node.Active = m_info2Node.Active = false;
        foreach (var row in m_keyDict.Values) row.Destroy();
        m_keyDict.Clear();
        labelList.Clear();
    }
}
