namespace Client;

/// <summary>
/// A drop-down menu for sorting or filtering. The button shows the selected entry, and an arrow shows the sort order. Uses the template
/// "UI/Base/DropDownMenu", or another one with the same nodes.
/// </summary>
[Template("Base/DropDownMenu")]
public sealed partial class WoxDropMenu : WoxComponent
{
    const int Padding = 10, Width = 250, MarkX = 102;

    /// <summary>Called when the player selects an entry, with its index and whether the order is descending.</summary>
    public Action<int, bool>? p_chooseIndexFunc;
    /// <summary>
    /// Called when the player changes the sort order. The argument is true for descending order. If this is null, the menu has no arrow.
    /// </summary>
    public Action<bool>? p_orderFunc;
    /// <summary>
    /// Despite its name, true if the initial sort order is descending. The menu returns to the initial order whenever the player selects an entry.
    /// </summary>
    public bool p_asce = true;

    [Node("Sort")] Node m_sortGo;
    [Node("Sort/fieldSp")] UISprite m_fieldSp;
    [Node("Sort/Label")] UILabel m_sortLb;
    [Node("Sort/downSp")] Node m_downSp;
    [Node("Sort/bgsp")] UISprite m_bgSp;
    [Node("Sort/bgsp/menupos")] Node m_menupos;
    [Node("Sort/bgsp/menupos/MenuBtn")] Node m_menuGo;
    [Node("Sort/orderbtn")] UISprite m_orderSp;
    [Node("preventarea")] Node m_preventGo;

    readonly List<Node> m_menus = [];
    IReadOnlyList<string> m_menusstrs = [];
    DropMenuType m_dropmenu;
    int m_curindex;
    bool m_isshowdown;
    bool m_asce = true;

    /// <param name="position">The world position of the menu's button.</param>
    public void InitUI(IReadOnlyList<string> texts, Vector3 position)
    {
        m_menusstrs = texts;
        m_asce = p_asce;
        var height = m_menuGo.Child("ClickGo/Sprite").Get<UISprite>()!.Height;
        for (var i = 0; i < texts.Count; i++) AddEntry(i, height);
        m_bgSp.Height = texts.Count * height + Padding;
        m_menuGo.Active = false;
        m_orderSp.Node.Active = p_orderFunc is not null;
        if (p_orderFunc is null) ExpandField();
        m_preventGo.OnClick(() => Open(false));
        m_sortGo.OnClick(() => Open(!m_isshowdown));
        m_orderSp.Node.OnClick(ReverseOrder);
        m_sortGo.LocalPosition = Node.ToLocal(position);
    }

    void ExpandField()
    {
        m_fieldSp.Width = Width;
        m_fieldSp.Node.LocalPosition = Vector3.Zero;
        m_sortLb.Node.LocalPosition = m_sortLb.Node.LocalPosition with { X = 0 };
        m_downSp.LocalPosition = m_downSp.LocalPosition with { X = MarkX };
    }

    void AddEntry(int index, int height)
    {
        var entry = m_menuGo.Clone(m_menupos);
        entry.Active = true;
        entry.LocalPosition = new Vector3(0, -index * height, 0);
        entry.Child("btnLb").Get<UILabel>()!.Text = m_menusstrs[index];
        entry.OnPress(pressed =>
        {
            if (pressed)
            {
                MarkSelected(index);
                return;
            }
            // Selects the entry as soon as the finger is released. The release also closes the menu, so a click would never arrive.
            GameInterface.p_soundmgr?.playUIEffectSound("click.mp3");
            Choose(index);
        });
        m_menus.Add(entry);
    }

    /// <summary>Closes the list of entries. Returns false if it was not open.</summary>
    public bool Close()
    {
        if (!m_isshowdown) return false;
        Open(false);
        return true;
    }

    public void SetData(DropMenuType type, int index)
    {
        m_dropmenu = type;
        Choose(index);
    }

    [ForScripts] public void ReinitOrder(int index, bool ascending)
    {
        p_asce = ascending;
        SetData(m_dropmenu, index);
    }

    void Choose(int index)
    {
        // Limits the index, since the saved selection may come from a window with more entries.
        m_curindex = Math.Clamp(index, 0, Math.Max(0, m_menusstrs.Count - 1));
        m_asce = p_asce;
        DropMenuManager.Instance.setDropIndex(m_dropmenu, m_curindex);
        Open(false);
        p_chooseIndexFunc?.Invoke(m_curindex, m_asce);
    }

    void ReverseOrder()
    {
        if (p_orderFunc is null) return;
        m_asce = !m_asce;
        TurnArrow();
        p_orderFunc(m_asce);
    }

    void Open(bool isOpen)
    {
        m_isshowdown = isOpen;
        m_preventGo.Active = isOpen;
        m_bgSp.Node.Active = isOpen;
        if (isOpen)
        {
            BringToFront();
            MarkSelected(m_curindex);
        }
        else m_sortLb.Text = m_menusstrs[m_curindex];
        TurnArrow();
    }

    /// <summary>
    /// Moves the menu in front of the window's other panels. Otherwise, a list could cover a menu that was created late, after the window had set the
    /// depths of its panels.
    /// </summary>
    void BringToFront()
    {
        var window = Node;
        while (window.Parent?.GetInParents<BaseWnd>() is { } outer) window = outer.Node;
        var highest = window.GetAll<UIPanel>().FindAll(panel => panel.Node != Node).Select(static panel => panel.Depth).DefaultIfEmpty().Max();
        if (Node.Get<UIPanel>() is { } ownPanel && ownPanel.Depth <= highest) ownPanel.Depth = highest + 1;
    }

    void TurnArrow() => m_orderSp.Node.LocalAngles = new Vector3(0, 0, m_asce ? 0 : 180);

    void MarkSelected(int index)
    {
        for (var i = 0; i < m_menus.Count; i++)
        {
            m_menus[i].Child("ClickGo").Active = i == index;
            m_menus[i].Child("btnLb").Get<UILabel>()!.Color = i == index ? ColorDefine.NORMAL_WHITE : ColorDefine.NORMAL_GRAY;
        }
    }
}
