/*
 * Lists the player's food by type, one type per tab. Both opening the window and switching tabs go
 * through setChooseTab, which stores the tab and refills the grid from the start. Item events
 * refill the grid for the stored tab. Clicking a cell opens the selling window for that item.
 */
using static Client.Event;

namespace Client;

/// <summary>Lets the player sell food at the player's own Snack Bar.</summary>
public sealed partial class SnackRecycleWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("Tab")] Node m_tabNode;
    [Node("Tab/{0..2}")] Node[] tabs;
    [Node("Content")] Node m_content;
    [Node("Content/Node")] QorGridList m_itemgrid;
    [Node("NoneGo")] Node m_none;

    WoxIconTab m_tab = null!;
    int m_currentTab;

    public override void SetFrame(Template frame) => AddFrame(frame, "SNACK_TITLE_STR").SiblingIndex = 0;

    protected override void init()
    {
        m_none.Active = false;
        m_tab = m_tabNode.Add<WoxIconTab>();
        m_tab.InitIconTab(null);
        foreach (var (i, tab) in tabs.Index())
        {
            var label = tab.Child("Label").Get<UILabel>()!;
            label.Text = Text($"SNACK_TAB_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(tab) { p_titleLb = label, p_tabsp = [tab.Get<UISprite>()!], p_chosestr = ["bead_ember"], p_unchosestr = ["bead_petrol"] }));
        }
        m_tab.OnTabChange += index =>
        {
            if (index != m_currentTab) setChooseTab(index);
        };
    }

    protected override void registEvent()
    {
        m_itemgrid.cellTemplateObj = CreateHiddenCell(m_itemcellGo);
        m_itemgrid.InitWith<BaseItemCell>(static cell => cell.onClick = static item => PopWindowManager.Instance.open(WndNameDefine.SNACKINFO_WND, [item]));
        Subscribe(() => UpdateGrid(fromStart: false), ITEM_ADD, ITEM_DELETE, ITEM_UPDATE);
    }

    /// <summary>
    /// Calls setChooseTab directly because the tab handler ignores an index equal to m_currentTab,
    /// which is already 0 on the first opening.
    /// </summary>
    protected override void initWnd() => setChooseTab(0);

    void setChooseTab(int index)
    {
        // Set before OnSetSelected, so that if selecting the tab raises OnTabChange, the handler
        // finds the index unchanged and does not call this method again.
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        UpdateGrid(fromStart: true);
    }

    /// <summary>Shows the food of the current tab. The tabs are in the order of the food types, which start at 1.</summary>
    void UpdateGrid(bool fromStart)
    {
        object[] food = [.. ItemManager.Instance.getCityItemByType(m_currentTab + 1)];
        (m_content.Active, m_none.Active) = (food.Length > 0, food.Length == 0);
        // Without food the grid keeps its old cells, but they stay hidden because their parent
        // m_content is inactive.
        if (food.Length > 0) m_itemgrid.SetData(food, 0, fromStart, fromStart);
    }
}
