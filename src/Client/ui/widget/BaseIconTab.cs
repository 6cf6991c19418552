namespace Client;

/// <summary>
/// A column of tabs, each with a caption, an icon and a red dot for news. The template must contain the node "CellGo", which is cloned for each tab,
/// and the node "Tag", which contains the tabs.
/// </summary>
public sealed class BaseIconTab : Component
{
    static readonly string[] chosenBackgrounds = ["fenye_anniu1", "yeqian_xuanze"];
    static readonly string[] normalBackgrounds = ["fenye_anniu", "yeqian_xuanze2"];

    /// <summary>The text keys of the tabs' captions.</summary>
    public string[] titlestr = [];
    /// <summary>
    /// The names of the tabs' icons: <c>choosestr</c> for the selected tab, and <c>unchoosestr</c> for all others. Empty for a tab without an icon.
    /// </summary>
    public string[] choosestr = [];
    public string[] unchoosestr = [];
    public Action<int>? ClickAction;
    /// <summary>The distance from one tab to the next.</summary>
    public int OnceHeight = -85;

    readonly List<Node> m_tipsGo = [];
    readonly List<Node?> newLabels = [];
    WoxIconTab m_tab = null!;
    Node cellGo = null!;
    Node m_tabCon = null!;
    int m_currentTab;
    bool isinit;

    /// <param name="entries">For each tab: the text key of the caption, and the icon of the selected tab. The icon for a tab that is not selected has
    /// the same name with a 2 at the end.</param>
    public static BaseIconTab Create(Template tabs, Node parent, Action<int> click, params (string Title, string Icon)[] entries)
    {
        var made = tabs.Create(parent).Add<BaseIconTab>();
        (made.titlestr, made.choosestr) = ([.. entries.Select(entry => entry.Title)], [.. entries.Select(entry => entry.Icon)]);
        made.unchoosestr = [.. entries.Select(entry => entry.Icon + "2")];
        made.ClickAction = click;
        made.init();
        return made;
    }

    public void init()
    {
        if (isinit) return;
        isinit = true;
        m_tab = Node.GetOrAdd<WoxIconTab>();
        m_tab.InitIconTab(null);
        (cellGo, m_tabCon) = (Node.Child("CellGo"), Node.Child("Tag"));
        for (var i = 0; i < titlestr.Length; i++) AddBtn(titlestr[i], choosestr[i], unchoosestr[i], i * OnceHeight, -1);
        cellGo.Active = false;
        m_tab.OnTabChange += onSelectTab;
    }

    /// <param name="index">The position of the new tab. -1 adds it at the end.</param>
    public void AddBtn(string title, string choose, string unchoose, float posy, int index)
    {
        var node = cellGo.Clone(m_tabCon);
        node.Active = true;
        node.LocalPosition = new(0, posy, 0);
        var label = node.Child("Label").Get<UILabel>()!;
        label.Text = Text(title);
        var tips = node.Child("tips");
        tips.Active = false;
        m_tipsGo.Add(tips);
        newLabels.Add(node.Find("newSp"));
        var icon = node.Child("icon").Get<UISprite>()!;
        icon.Node.Active = choose.Length > 0;
        if (choose.Length == 0) label.Node.LocalPosition = default;
        UISprite[] plates = [node.Get<UISprite>()!, node.Child("tag").Get<UISprite>()!];
        m_tab.addBtn(new WoxIconButton(new IconButtonVo(node)
        {
            p_titleLb = label,
            p_icon = icon,
            p_tabsp = choose.Length > 0 ? [.. plates, icon] : plates,
            p_chosestr = [.. chosenBackgrounds, choose],
            p_unchosestr = [.. normalBackgrounds, unchoose],
        }), index);
    }

    public void RemoveBtn(int index)
    {
        m_tab.RemoveBtn(index);
        UpdatePos();
    }

    public void UpdatePos() => m_tab.ReSetTabList(0, OnceHeight);

    public List<Node> getAllCells() => [.. m_tabCon.Children];

    public void UpdateTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        ClickAction?.Invoke(index);
    }

    /// <summary>Shows or hides the red dot (in m_tipsGo) and the label "New" (in newLabels) of a tab.</summary>
    /// <param name="state">Whether to show the red dot.</param>
    /// <param name="isNew">Whether to show the label. Used for something new that requires no action.</param>
    public void UpdateTips(int index, bool state, bool isNew = false)
    {
        if (index < 0 || index >= m_tipsGo.Count) return;
        m_tipsGo[index].Active = state;
        newLabels[index]?.Active = isNew;
    }

    /// <summary>Returns the widget of a tab, so that the tutorial can point at it.</summary>
    public UIWidget? GetTagArea(int index) => m_tab.getIconBtn(index).p_data.p_obj.Get<UIWidget>();

    void onSelectTab(int index)
    {
        if (index != m_currentTab) UpdateTab(index);
    }
}
