/*
 * Shows the players who have applied to join the guild, with buttons to accept or refuse each one.
 * Opening the window asks the server for the list, and the reply fills m_data and the grid. A
 * cell's buttons just send a request; the row goes away when GUILD_PEOPLEAPPLYDELETE arrives with
 * that role's ID. The header shows the member count against the limit for the guild's level and
 * follows GUILD_UPDATE.
 */
using static Client.Event;

namespace Client;

public sealed partial class GuildApplyWnd : BaseWnd
{
    [Node("AllNumNode/Label")] UILabel countLb;
    [Node] Node Content;
    [Node("Content/Node")] QorGridList m_grid;
    [Node] Node NoneGo;

    readonly List<g_be_applied> m_data = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_APPLYLIST_STR", GuildManager.HostSprite);

    protected override void init()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildApplyCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        Subscribe(GUILD_PEOPLEAPPLYLIST, list =>
        {
            m_data.Clear();
            m_data.AddRange(list);
            ShowList();
        });
        Subscribe(GUILD_PEOPLEAPPLYDELETE, role =>
        {
            m_data.RemoveAll(waiting => waiting.role.roleid == role);
            ShowList();
        });
        Subscribe(UpdateGuildNum, GUILD_UPDATE);
        // Requests the list of applicants again when another player has applied.
        Subscribe(GUILD_APPLYUNM, waiting =>
        {
            // With 3 rows shown, a count of 4 sends a new query, while 3 or 2 does not.
            if (waiting > m_data.Count) GuildManager.Instance.send_guild_query_be_applied_c2s();
        });
    }

    protected override void initWnd()
    {
        UpdateGuildNum();
        GuildManager.Instance.send_guild_query_be_applied_c2s();
    }

    /// <summary>
    /// Leaves the grid untouched when nobody is waiting, because Content is hidden then and NoneGo
    /// takes its place.
    /// </summary>
    void ShowList()
    {
        (Content.Active, NoneGo.Active) = (m_data.Count > 0, m_data.Count == 0);
        if (m_data.Count > 0) m_grid.SetData([.. m_data], 0, false, false);
    }

    /// <summary>
    /// The limit shows as 0 if the guild's level has no table row.
    /// </summary>
    void UpdateGuildNum() =>
        countLb.Text = Text("GUILD_MEMBERNUMVALUE_STR", GuildManager.Instance.getData().p_member_count, GuildManager.Instance.GetLevelRow()?.maxpeople ?? 0);
}

[Template("Guild/GuildApplyCell")]
public sealed partial class GuildApplyCell : NewQorBaseCell<g_be_applied>
{
    [Node("bg/IconNode")] Node IconNode;
    [Node("bg/IconNode/Icon")] UISprite Icon;
    [Node("bg/IconNode/IconBg")] UISprite IconBg;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/TimeLb")] UILabel TimeLb;
    [Node("bg/LevelLb")] UILabel LevelLb;
    [Node("bg/AgreeBtn")] Node AgreeBtn;
    [Node("bg/DenyBtn")] Node DenyBtn;

    /// <summary>
    /// The handlers read m_data when clicked, so a cell that has been given other data sends the
    /// current applicant's ID.
    /// </summary>
    protected override void registEvent()
    {
        IconNode.OnClick(() => RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data.role.roleid));
        AgreeBtn.OnClick(() => GuildManager.Instance.send_guild_agree_apply_c2s(m_data.role.roleid));
        DenyBtn.OnClick(() => GuildManager.Instance.send_guild_refuse_apply_c2s(m_data.role.roleid));
    }

    protected override void initCell()
    {
        RoleUtil.SetPortrait(Icon, IconBg, m_data.role);
        (nameLb.Text, LevelLb.Text) = (m_data.role.rolename, Text("COMMON_BIG_LEVEL_STR", m_data.role.rolelevel));
        TimeLb.Text = ServerDataTimeManager.Instance.getofflineTimeByTimeStamp(m_data.timestamp);
    }
}
