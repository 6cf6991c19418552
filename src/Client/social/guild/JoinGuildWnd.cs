/*
 * Shows guilds page by page and lets the player narrow them by language, search text or a filter
 * switch. Every such change sends a request, and the answer replaces m_applyList through
 * RequestList, while further pages are appended by RequestAddList. Both then pass the whole list
 * to the grid. The mode m_opentype decides which controls are visible and is handed on to each
 * row, which chooses its buttons by it. A GUILD_JOINSUC event closes the window and opens the
 * guild's own one.
 */
using static Client.Event;

namespace Client;

/// <summary>
/// A list of guilds. Players without a guild can join one here. Members of a guild can only look at the list. Scrolling to the end loads more guilds.
/// </summary>
public sealed partial class JoinGuildWnd : BaseWnd
{
    const int AnyLanguage = -1;

    /// <summary>
    /// LanguageBtn has two places: the first in GUILD_APPLY mode, when ApplyGo and ShowNoneBtn are
    /// visible, and the second when they are hidden.
    /// </summary>
    static readonly Vector3 m_ApplyPosition = new(204, 0, 0), m_ListPosition = new(408, 0, 0);

    [Argument] GuildApplyOpenType m_opentype;

    [Node("TopNode/FiltrateNode/InputNode")] UIInput searchInput;
    [Node("TopNode/FiltrateNode/FilterBtn")] Node FilterBtn;
    [Node("TopNode/ShowNoneBtn")] Node ShowNoneBtn;
    [Node("TopNode/ShowNoneBtn/Label")] UILabel filterLb;
    [Node("TopNode/LanguageBtn")] Node LanguageBtn;
    [Node("TopNode/LanguageBtn/Label")] UILabel languageLb;
    [Node("TopNode/ApplyGo")] Node ApplyGo;
    [Node("TopNode/ApplyGo/LookJoinBtn")] Node LookJoinBtn;
    [Node("TopNode/ApplyGo/LookJoinBtn/Label")] UILabel appliedLb;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("Content/NodeNode")] Node emptyNode;

    readonly List<GuildBaseData> m_applyList = [];
    UILabel titleLb = null!;
    int m_languageindex = AnyLanguage;
    bool m_isfilter;
    /// <summary>Whether the list is being filled at the moment. Filling the list also scrolls it, which must not load more guilds.</summary>
    bool isFilling;

    static GuildManager Manager => GuildManager.Instance;

    public override void SetFrame(Template template) =>
        titleLb = AddFrame(template, "GUILD_JOINGUILD_STR", GuildManager.HostSprite).Child("shownode/titlenode/titleLb").Get<UILabel>()!;

    protected override void init()
    {
        // Gives each new row the mode at creation, since JoinGuildCell reads it when it is filled
        // and when it is clicked.
        m_grid.OnCreateCell += node => node.GetOrAdd<JoinGuildCell>().OpenType = m_opentype;
        m_grid.OnPosChangeEndCall += () =>
        {
            // Asks for the next page only if the player has scrolled to the end of a list with
            // entries. An empty list could count as being at its end and would otherwise send
            // requests for nothing.
            if (!isFilling && m_applyList.Count > 0 && m_grid.GetIsMoveToEnd) Manager.send_guild_drop_down_list_c2s();
        };
        m_grid.init();
    }

    protected override void registEvent()
    {
        FilterBtn.OnClick(OnClickFilter);
        LookJoinBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_APPLYHISTORY_WND));
        LanguageBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.LANGUAGE_SETTING_WND_NAME,
            [new LanguageSettingArgs(LanguageSettingType.NoLimitLanguage, chooseLangueAction, m_languageindex)]));
        ShowNoneBtn.OnClick(() =>
        {
            // Flips the switch before the request, so that the caption and the query both use the
            // new value.
            m_isfilter = !m_isfilter;
            UpdateFilter();
            Manager.send_guild_query_list_c2s(m_languageindex, m_isfilter);
        });
        Subscribe(GUILD_APPLYLIST, RequestList);
        Subscribe(GUILD_SEARCHAPPLYLIST, RequestList);
        Subscribe(GUILD_APPLYLISTADD, RequestAddList);
        // Keeps the stored entry current for the next time the grid is filled. The visible row
        // redraws itself through its own subscription to this event.
        Subscribe(GUILD_UPDATEAPPLY, info => m_applyList.Find(guild => guild.p_guildid == info.guildid)?.UpdateItem(info));
        Subscribe(GUILD_JOINSUC, JoinGuildSuc);
        Subscribe(UpdateApplied, GUILD_ADDAPPLY, GUILD_DELETEAPPLY);
    }

    protected override void initWnd()
    {
        var isApplying = m_opentype == GuildApplyOpenType.GUILD_APPLY;
        // GUILD_REQUEST keeps the layout and the title that the window already has.
        if (m_opentype != GuildApplyOpenType.GUILD_REQUEST)
        {
            (ApplyGo.Active, ShowNoneBtn.Active) = (isApplying, isApplying);
            LanguageBtn.LocalPosition = isApplying ? m_ApplyPosition : m_ListPosition;
            titleLb.Text = Text(isApplying ? "GUILD_JOINGUILD_STR" : "GUILD_LIST_STR");
        }
        languageLb.Text = GameUtils.getLanguage(m_languageindex);
        UpdateApplied();
        UpdateFilter();
        // Matches the starting values of m_languageindex and m_isfilter, so the first list agrees
        // with the captions set above.
        Manager.send_guild_query_list_c2s(AnyLanguage, false);
    }

    public void OnClickFilter()
    {
        // Without search text, the list is queried by language and filter switch. With text, the
        // search uses the text and the language but not the switch.
        if (searchInput.Value.Length == 0) Manager.send_guild_query_list_c2s(m_languageindex, m_isfilter);
        else Manager.send_guild_search_c2s(searchInput.Value, m_languageindex);
    }

    public void chooseLangueAction(int index)
    {
        m_languageindex = index;
        languageLb.Text = GameUtils.getLanguage(index);
        // Runs the query again with the new language, as a search if there is still text in the
        // input field.
        OnClickFilter();
    }

    void RequestList(gbase_info[] list)
    {
        // A new result replaces the old one, including pages loaded by scrolling.
        m_applyList.Clear();
        m_applyList.AddRange(list.Select(static info => new GuildBaseData(info)));
        isFilling = true;
        m_grid.SetData([.. m_applyList], 0, false, false);
        isFilling = false;
        // An empty result shows the hint node. RequestAddList need not touch it, because adding
        // guilds cannot empty the list.
        emptyNode.Active = m_applyList.Count == 0;
    }

    void RequestAddList(gbase_info[] list)
    {
        // No further guilds have come, so the grid is left alone.
        if (list.Length == 0) return;
        isFilling = true;
        m_applyList.AddRange(list.Select(static info => new GuildBaseData(info)));
        // The grid takes the full list and not just the new page: 20 guilds and 10 more are passed
        // as 30.
        m_grid.SetData([.. m_applyList], 0, false, false);
        isFilling = false;
    }

    void JoinGuildSuc()
    {
        CloseWnd(false);
        PopWindowManager.Instance.open(WndNameDefine.GUILD_INFO_WND);
    }

    /// <summary>
    /// Shows the number of the player's open applications next to the highest number allowed.
    /// </summary>
    void UpdateApplied() => appliedLb.Text = Text("GUILD_APPLYNUM_STR", Manager.GetApplyList().Count, GUILD_COMMAND.Value(GUILD_COMMAND.MAXAPPLYNUM));
    void UpdateFilter() => filterLb.Text = Text(m_isfilter ? "GUILDJOIN_SHOWOPEN_STR" : "GUILDJOIN_SHOWALL_STR");
}
