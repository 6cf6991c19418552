/*
 * Lists the guild's log with a drop-down filter. initWnd asks the server for the log, and the
 * answer arrives as the GUILD_LOGS event, which stores the entries and applies the filter again.
 * The filter's callback then hands the matching entries to the grid, where each GuildLogCell turns
 * one entry into text and fits its height to it.
 */
namespace Client;

[Template("Guild/GuildLogPanel")]
public sealed partial class GuildLogPanel : BaseWnd
{
    [Asset("Base/DropDownMenu")] Template menuTemplate;
    [Node("ModeNode")] Node ModeNode;
    [Node("ModeNode/SortNode")] Node SortNode;
    [Node("ContentNode/Node")] QorGridList m_grid;

    WoxDropMenu m_dropmenu = null!;
    /// <summary>
    /// Holds the unfiltered entries of the last answer, so changing the filter needs no new
    /// request.
    /// </summary>
    g_log[] m_data = [];

    protected override void init()
    {
        // Attached before init, so that no cell is created without its GuildLogCell.
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildLogCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        m_dropmenu = menuTemplate.Create(ModeNode).Add<WoxDropMenu>();
        m_dropmenu.p_chooseIndexFunc = OnChoseMenuIndex;
        m_dropmenu.InitUI([Text("GUILD_LOG_0"), Text("GUILD_LOG_1"), Text("GUILD_LOG_2")], SortNode.Position);
        Subscribe(Event.GUILD_LOGS, list =>
        {
            m_data = [.. list];
            RestoreFilter();
        });
    }

    protected override void initWnd()
    {
        // Works on the entries already at hand, which are none at first. The server's answer
        // triggers it again.
        RestoreFilter();
        GuildManager.Instance.send_guild_query_logs_c2s();
    }

    /// <summary>Selects the filter that the player used last.</summary>
    void RestoreFilter() => m_dropmenu.RestoreOrder(DropMenuType.GUILDLOGPANEL);

    /// <summary>Shows the log entries of the selected type. The first filter shows all entries.</summary>
    void OnChoseMenuIndex(int index, bool asce) => m_grid.SetData([.. m_data.Where(log => index == 0 || log.kind == index)], 0, false, false);
}

[Template("Guild/GuildLogCell")]
public sealed partial class GuildLogCell : NewQorBaseCell<g_log>
{
    const int m_minHeight = 37, m_celladdheight = 20, m_addheight = 10;

    [Node] UISprite Bg;
    [Node("Bg/kindSp")] UISprite kindSp;
    [Node("Bg/ContentLb")] UILabel ContentLb;
    [Node("Bg/TimeLb")] UILabel TimeLb;

    /// <summary>
    /// Valid only after initCell has set the background's height. A background of 70 gives a cell
    /// of 80.
    /// </summary>
    public override int GetContentHeight() => Bg.Height + m_addheight;

    protected override void initCell()
    {
        (TimeLb.Text, kindSp.SpriteName) = (ServerDataTimeManager.Instance.getDateTimeStrYMD(m_data.timestamp), $"log_{m_data.type}");
        ContentLb.Text = Text($"GUILD_JOURNAL_{m_data.type}", (GuildLogType)m_data.type == GuildLogType.Promoted && m_data.args is [var name, var position]
            ? [name, Text($"GUILD_POSNAME_{position}")] : [.. m_data.args]);
        // Must follow the assignment of the text, which determines the label's height. A label of
        // 20 is raised to 37 and gives 57, while one of 50 gives 70.
        Bg.Height = (int)Math.Max(m_minHeight, ContentLb.Height) + m_celladdheight;
    }
}
