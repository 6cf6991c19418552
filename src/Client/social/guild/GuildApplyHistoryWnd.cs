/*
 * Keeps a local list of guilds that follows the server's events. Opening the window empties the
 * list and sends a query; the reply replaces the contents, and GUILD_DELETEAPPLY removes one guild
 * by its ID. Each change ends in UpdateGrid, which switches between the grid and the empty notice.
 */
using static Client.Event;

namespace Client;

/// <summary>Lists the guilds that have not answered the player's application yet.</summary>
public sealed partial class GuildApplyHistoryWnd : BaseWnd
{
    [Node] Node GridTitle;
    [Node] Node Content;
    [Node("Content/Node")] QorGridList m_grid;
    [Node] Node NoneNode;

    readonly List<GuildBaseData> m_applyList = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_JOINGUILD_STR");

    protected override void init()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildApplyHistoryCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        Subscribe(GUILD_APPLYHISTORYLIST, list =>
        {
            m_applyList.Clear();
            m_applyList.AddRange(list.Select(static info => new GuildBaseData(info)));
            UpdateGrid();
        });
        Subscribe(GUILD_DELETEAPPLY, guildid =>
        {
            m_applyList.RemoveAll(guild => guild.p_guildid == guildid);
            UpdateGrid();
        });
    }

    protected override void initWnd()
    {
        // Drops entries from an earlier opening, so the empty notice shows until the reply
        // arrives.
        m_applyList.Clear();
        UpdateGrid();
        GuildManager.Instance.send_guild_query_applied_c2s();
    }

    void UpdateGrid()
    {
        GridTitle.Active = m_applyList.Count > 0;
        Content.Active = m_applyList.Count > 0;
        NoneNode.Active = m_applyList.Count == 0;
        // The grid gets a copy, and is left alone while Content is hidden.
        if (m_applyList.Count > 0) m_grid.SetData([.. m_applyList], 0, false, false);
    }
}
