/*
 * Shows one settings page at a time and switches between them by tab. initTab builds the tab
 * buttons once and subscribes to their changes; a click then goes through onSelectTab to
 * setChooseTab, which saves the page being left, shows the new one and gives it its data.
 */
namespace Client;

/// <summary>The settings, with one page per tab. A page saves its choices when the player leaves it.</summary>
public sealed partial class SettingWnd : BaseWnd
{
    /// <summary>
    /// These numbers also index Pages, name the children of m_tabnode and complete the text keys
    /// SETTING_TAB_0 to SETTING_TAB_3, so keep all four in step.
    /// </summary>
    const int General = 0, Battle = 1, Messages = 2, Transfer = 3;

    [Node("shownode/infonode")] Node m_infonode;
    [Node("shownode/battlenode")] Node m_battlenode;
    [Node("shownode/Notifnode")] Node m_notifnode;
    [Node("shownode/Inheritnode")] Node m_inheritnode;
    [Node("LiftChoseNode/Tag")] Node m_tabnode;

    WoxIconTab m_tab = null!;
    int m_currentTab;

    Node[] Pages => [m_infonode, m_battlenode, m_notifnode, m_inheritnode];

    public override void SetFrame(Template template) => AddFrame(template, "SETTING_TITLE_STR");

    protected override void init() => initTab();

    protected override void initWnd() => setChooseTab(General);

    void initTab()
    {
        var hasTransfer = MallManager.Instance.isMarlPlatForm();
        m_tabnode.Child($"{Transfer}").Active = hasTransfer;
        m_tabnode.Child($"{Messages}").Active = NotificationManager.CanShowReminders;
        // If the tab for reminders is hidden, moves the next tab into its place.
        if (!NotificationManager.CanShowReminders) m_tabnode.Child($"{Transfer}").LocalPosition = m_tabnode.Child($"{Messages}").LocalPosition;
        m_tab = m_tabnode.Add<WoxIconTab>();
        m_tab.InitIconTab(null);
        // Messages gets a button even when its tab is hidden, so that Transfer keeps index 3.
        for (var i = General; i <= (hasTransfer ? Transfer : Messages); i++)
        {
            var button = m_tabnode.Child($"{i}");
            var label = button.Child("Label").Get<UILabel>()!;
            label.Text = Text($"SETTING_TAB_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(button) { p_titleLb = label, p_tabsp = [button.Get<UISprite>()!], p_chosestr = ["fenye_anniu1"], p_unchosestr = ["fenye_anniu"] }));
        }
        m_tab.OnTabChange += onSelectTab;
    }

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTab(index);
    }

    void setChooseTab(int index)
    {
        // Must run before m_currentTab changes. A page that was never opened has no component yet,
        // so the pattern fails and nothing is saved.
        if (Pages[m_currentTab].Get<BaseWnd>() is ISettingPage left && index != m_currentTab) left.SaveSettingData();
        m_currentTab = index;
        m_tab.OnSetSelected(index, false);
        for (var i = 0; i < Pages.Length; i++) Pages[i].Active = i == index;
        // Creates a page's component on the first visit and reuses it afterwards.
        BaseWnd page = index switch
        {
            Battle => m_battlenode.GetOrAdd<BattleSettingPanel>(),
            Messages => m_notifnode.GetOrAdd<NotifSettingPanel>(),
            Transfer => m_inheritnode.GetOrAdd<InheritPanel>(),
            _ => m_infonode.GetOrAdd<NormalSettingPanel>(),
        };
        page.setData([]);
    }
}

/// <summary>A page of the settings that saves its choices when the player leaves it.</summary>
interface ISettingPage
{
    void SaveSettingData();
}
