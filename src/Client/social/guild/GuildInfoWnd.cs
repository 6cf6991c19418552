/*
 * Hosts the four tabs of the guild window and adds the component of a tab's panel when that tab is
 * first chosen. The tab bar reports a choice to setChooseTab, which shows one panel node, hides
 * the others and starts the panel. Events close the window when the player leaves the guild or it
 * is disbanded, and keep the badges on the first two tabs up to date.
 */
using static Client.Event;

namespace Client;

public sealed partial class GuildInfoWnd : BaseWnd
{
    const int InfoTab = 0, MembersTab = 1;

    [Argument] int m_currentTab = InfoTab;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template tabTemplate;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node] Node GuildInfoePanel;
    [Node] Node GuildmemberPanel;
    [Node] Node GuildAchievementPanel;
    [Node] Node GuildLogPanel;

    BaseIconTab m_iconTab = null!;

    static GuildManager Manager => GuildManager.Instance;
    static GuildData Data => Manager.getData();

    /// <summary>
    /// The order must match the tabs created in registEvent and the cases in setChooseTab, since
    /// all three use the same index.
    /// </summary>
    Node[] Panels => [GuildInfoePanel, GuildmemberPanel, GuildAchievementPanel, GuildLogPanel];

    protected override void init()
    {
        AddTitleBar(titlePlace, "GUILD_INFOWND_STR", ExplainDefine.ExplainType.GUILD).setResType(ResourceTypeDefine.GUILD_SCORE);
        foreach (var panel in Panels) panel.Active = false;
        BrindleSDK.show_placement("guild");
    }

    protected override void registEvent()
    {
        m_iconTab = BaseIconTab.Create(tabTemplate, Node, setChooseTab,
            ("GUILD_TAB_0", "icon_lianmeng"), ("GUILD_TAB_1", "icon_chengyuan"), ("GUILD_TAB_2", "icon_chengjiu"), ("GUILD_TAB_3", "icon_rizhi"));
        Subscribe(() => CloseWnd(false), GUILD_LEAVE, GUILD_BERAK);
        Subscribe(UpdateHelpTips, GUILD_UPDATE);
        Subscribe(UpdateApplyNumTips, GUILD_APPLYUNM);
    }

    protected override void initWnd()
    {
        m_iconTab.UpdateTab(m_currentTab);
        UpdateApplyNumTips();
        UpdateHelpTips();
    }

    public void setChooseTab(int index)
    {
        // Writes the choice to the window's arguments as well as to the field, so both name the
        // tab that is now shown.
        Arguments = [m_currentTab = index];
        for (var i = 0; i < Panels.Length; i++) Panels[i].Active = i == index;
        // GetOrAdd reuses a panel that was chosen before. An index outside 0 to 3 hides all panels
        // and starts none.
        BaseWnd? panel = index switch
        {
            InfoTab => GuildInfoePanel.GetOrAdd<GuildInfoPanel>(),
            MembersTab => GuildmemberPanel.GetOrAdd<GuildmemberPanel>(),
            2 => GuildAchievementPanel.GetOrAdd<GuildAchievePanel>(),
            3 => GuildLogPanel.GetOrAdd<GuildLogPanel>(),
            _ => null,
        };
        panel?.setData([]);
    }

    /// <summary>
    /// Needs both conditions: with 3 applicants but a position that cannot accept them, no badge
    /// appears.
    /// </summary>
    public void UpdateApplyNumTips() => m_iconTab.UpdateTips(MembersTab, Manager.IsAgree(Data.p_position) && Data.p_applyCount > 0);
    public void UpdateHelpTips() => m_iconTab.UpdateTips(InfoTab, Manager.GetNeedHelp() || GuildMysteryManager.Instance.HasNewHunt);
}
