/*
 * Lists the members of the player's own guild and keeps the list current while it is open. Opening
 * it requests the members, and the GUILD_MEMBERLIST answer fills m_memeberList. Later events
 * change single entries of that list, and ShowMembers then hands the whole list to the grid again.
 * The member count comes from GuildManager's data instead, so it is refreshed separately on
 * GUILD_UPDATE. Each GuildMemberCell draws one entry and opens the action menu for it.
 */
using static Client.Event;

namespace Client;

[Template("Guild/GuildMemberPanel")]
public sealed partial class GuildmemberPanel : BaseWnd
{
    [Node("TopNode/AllnumGo/Label")] UILabel countLb;
    [Node("TopNode/ContralBtn")] Node ContralBtn;
    [Node("TopNode/ApplyBtn")] Node ApplyBtn;
    [Node("TopNode/ApplyBtn/ApplyTips")] Node ApplyTips;
    [Node("TopNode/ApplyBtn/ApplyTips/TipsLb")] UILabel TipsLb;
    [Node("ContentNode/Node")] QorGridList m_grid;

    readonly List<GuildMemberData> m_memeberList = [];
    int m_applyDataNum;

    static GuildManager Manager => GuildManager.Instance;
    static GuildData Data => Manager.getData();

    protected override void init()
    {
        // Attached before the grid's init, so that the grid can already create its cells with this
        // handler.
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildMemberCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        ContralBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_LIMIT_WND));
        ApplyBtn.OnClick(() =>
        {
            // Hides the badge as soon as the applications are opened. It comes back when
            // ShowApplicationCount next receives a count above 0.
            ApplyTips.Active = false;
            PopWindowManager.Instance.open(WndNameDefine.GUILD_APPLY_WND);
        });
        Subscribe(GUILD_MEMBERLIST, (waiting, members) =>
        {
            // The answer holds the full list, so the old entries must go first or members would
            // appear twice after another request.
            m_memeberList.Clear();
            m_memeberList.AddRange(members.Select(static info => new GuildMemberData(info)));
            ShowApplicationCount(waiting);
            ShowMembers();
        });
        Subscribe(GUILD_MEMBERUPDATE, info =>
        {
            // An update for a member who is not in the list changes nothing, and the grid is
            // merely filled again with the same entries.
            m_memeberList.Find(member => member.p_roleId == info.roleid)?.UpdateData(info);
            ShowMembers();
        });
        Subscribe(GUILD_MEMBERDELETE, role =>
        {
            m_memeberList.RemoveAll(member => member.p_roleId == role);
            ShowMembers();
        });
        Subscribe(GUILD_MEMBERADD, info =>
        {
            m_memeberList.Add(new GuildMemberData(info));
            ShowMembers();
        });
        Subscribe(GUILD_APPLYUNM, ShowApplicationCount);
        Subscribe(ShowCount, GUILD_UPDATE);
    }

    protected override void initWnd()
    {
        // Shows the count straight away from the data at hand, before the member list has arrived.
        ShowCount();
        Manager.send_guild_query_members_c2s(Data.p_guildid);
    }

    void ShowMembers()
    {
        // The grid gets a copy of the list, so adding or removing entries in m_memeberList shows
        // up only after this method has run.
        m_grid.SetData([.. m_memeberList], 0, false, false);
        ShowCount();
    }

    void ShowApplicationCount(int count)
    {
        m_applyDataNum = count;
        // The badge needs both a position that IsAgree accepts and at least one application. With
        // 0 applications it stays hidden even for a leader.
        ApplyTips.Active = Manager.IsAgree(Data.p_position) && m_applyDataNum > 0;
        TipsLb.Text = $"{m_applyDataNum}";
    }

    /// <summary>
    /// Uses the guild's own member count, not the length of m_memeberList, which is empty until the
    /// server answers. The maximum is 0 if there is no level row.
    /// </summary>
    void ShowCount() => countLb.Text = Text("GUILD_MEMBERNUMVALUE_STR", Data.p_member_count, Manager.GetLevelRow()?.maxpeople ?? 0);
}

[Template("Guild/GuildMemberCell")]
public sealed partial class GuildMemberCell : NewQorBaseCell<GuildMemberData>
{
    [Node("bg")] UISprite bg;
    [Node("bg/IconNode")] Node IconNode;
    [Node("bg/IconNode/Icon")] UISprite Icon;
    [Node("bg/IconNode/IconBg")] UISprite IconBg;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/TitleNode/Label")] UILabel titleLb;
    [Node("bg/PostLb")] UILabel PostLb;
    [Node("bg/LevelLb")] UILabel LevelLb;
    [Node("bg/ScoreLb")] UILabel ScoreLb;
    [Node("bg/TodayScoreLb")] UILabel TodayScoreLb;
    [Node("bg/BtnNode")] Node BtnNode;
    [Node("bg/MySeflLb")] UILabel MySeflLb;

    /// <summary>
    /// Identifies the row by role ID, or by null while the cell has no data.
    /// </summary>
    public override object? GetDataId() => m_data?.p_roleId;

    protected override void registEvent()
    {
        IconNode.OnClick(() => RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data.p_roleId));
        BtnNode.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILD_MEMBERCONTRAL_WND, [m_data]));
    }

    protected override void initCell()
    {
        var role = m_data.p_roleinfo;
        RoleUtil.SetPortrait(Icon, IconBg, role);
        (nameLb.Text, LevelLb.Text) = (role.rolename, Text("COMMON_BIG_LEVEL_STR", role.rolelevel));
        (titleLb.Text, PostLb.Text) = (Text(title_proto.Instance.FindById(role.title)?.name), Text($"GUILD_POSNAME_{m_data.p_position}"));
        (ScoreLb.Text, TodayScoreLb.Text) = ($"{m_data.p_score}", $"{m_data.p_scoretoday}");
        var isSelf = MainCharManager.Instance.getIsSelf(m_data.p_roleId);
        MySeflLb.Node.Active = isSelf;
        // Players get no action menu for themselves. Their own row shows a label and a different
        // background instead.
        BtnNode.Active = !isSelf;
        bg.SpriteName = isSelf ? "tray_ember" : "tray";
    }
}
