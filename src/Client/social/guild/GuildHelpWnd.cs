/*
 * Lists the members' requests for help and lets the player answer them together. Opening the
 * window sends a query, and UpdateData takes the day's score and the list from the reply. The
 * button sends a request, and HelpAll runs when GUILD_HELPSUC arrives: it raises the score and
 * shows a reward box, and closing that box closes this window too. GuildHelpCell draws one
 * request, with its progress measured against the guild's level row.
 */
using static Client.Event;

namespace Client;

/// <summary>Shows the guild members who need help with a building, a repair or an errand. One button helps them all.</summary>
public sealed partial class GuildHelpWnd : BaseWnd
{
    [Node("AchievePoint/RateNode")] UIProgressBar RateNode;
    [Node("AchievePoint/RateLb")] UILabel RateLb;
    [Node("BottomNode/AllhelpValueLb")] UILabel onceLb;
    [Node("BottomNode/HelpAllBtn")] Node HelpAllBtn;
    [Node] Node ContentNode;
    [Node("ContentNode/Node")] QorGridList m_grid;
    [Node] Node NoneGo;

    int m_todayscore;
    /// <summary>The members' requests for help. Null until the server has answered.</summary>
    g_help_data[]? m_help_list;

    /// <summary>
    /// 0 if the guild's level has no table row.
    /// </summary>
    static int MaxDailyPoints => GuildManager.Instance.GetLevelRow()?.daymaxhelp_point ?? 0;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_CONTRAL_9", GuildManager.HostSprite);

    protected override void init()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildHelpCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        HelpAllBtn.OnClick(OnclickAllHelp);
        Subscribe(GUILD_HELPLIST, UpdateData);
        Subscribe(GUILD_HELPSUC, HelpAll);
        // Requests the list again when another member needs help.
        Subscribe(GUILD_UPDATE, () =>
        {
            // A comparison with null is false, so nothing is sent before the first reply. With 2
            // requests listed, a count of 3 asks again and 2 does not.
            if (GuildManager.Instance.getData().p_needhelpCount > m_help_list?.Length) GuildManager.Instance.send_guild_help_list_c2s();
        });
    }

    protected override void initWnd()
    {
        UpdateHelpRate();
        GuildManager.Instance.send_guild_help_list_c2s();
    }

    void UpdateData(int today, int added, g_help_data[] asking)
    {
        (m_todayscore, m_help_list) = (today, asking);
        (ContentNode.Active, NoneGo.Active) = (m_help_list.Length > 0, m_help_list.Length == 0);
        if (m_help_list.Length > 0) m_grid.SetData([.. m_help_list], 0, false, false);
        UpdateHelpRate();
    }

    void UpdateHelpRate()
    {
        // The cast comes before the division, so 30 of 120 points give 0.25 and not 0. A maximum
        // of 0 leaves the bar empty instead of dividing by it.
        RateNode.Value = MaxDailyPoints > 0 ? (float)m_todayscore / MaxDailyPoints : 0;
        (RateLb.Text, onceLb.Text) = (Text("COMMON_FENHAO_STR", m_todayscore, MaxDailyPoints), $"+{GUILD_COMMAND.Value(GUILD_COMMAND.ONCEHELP)}");
    }

    void OnclickAllHelp()
    {
        // Before the first reply it is unknown whether anyone needs help, so the click does
        // nothing.
        if (m_help_list is null) return;
        if (m_help_list.Length > 0) GuildManager.Instance.send_guild_help_all_c2s();
        else Notify("GUILD_CANNOTHELP_STR");
    }

    /// <summary>Adds the points that the player gets for helping, up to the maximum per day. This maximum depends on the guild's level.</summary>
    void HelpAll(int points)
    {
        // With 95 of 100 points already earned, a gain of 20 pays 5. The inner Max keeps the
        // remainder at 0 if the score is above the maximum, for instance without a level row.
        var paid = Math.Min(points, Math.Max(0, MaxDailyPoints - m_todayscore));
        if (paid < 1)
        {
            // With nothing to pay there is no reward box whose closing could close this window, so
            // it closes here.
            CloseWnd(false);
            return;
        }
        m_todayscore += paid;
        UpdateHelpRate();
        var data = new BoxSuccessWndData((int)RewardGetDefine.RewardGetType.FROM_COMMON, [new rw(ResourceTypeDefine.GUILD_SCORE, paid, 0)]);
        PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.BOX_REWARD_SUCCESS_WND, _ =>
        {
            // The window can be destroyed while the reward box is open, and the callback still
            // runs then.
            if (!IsDestroyed) CloseWnd(false);
        }, [data]);
    }
}

[Template("Guild/GuildHelpCell")]
public sealed partial class GuildHelpCell : NewQorBaseCell<g_help_data>
{
    [Node("bg/IconNode/Icon")] UISprite Icon;
    [Node("bg/IconNode/IconBg")] UISprite IconBg;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/TaskNameLb")] UILabel TaskNameLb;
    [Node("bg/RateNode")] UIProgressBar RateNode;
    [Node("bg/RateLb")] UILabel RateLb;
    [Node("bg/thingSp")] UISprite thingSp;

    public string getGuildTitle(int type) => Text(KindOf(type).Name);

    protected override void initCell()
    {
        RoleUtil.SetPortrait(Icon, IconBg, m_data.role);
        nameLb.Text = m_data.role.rolename;
        TaskNameLb.Text = getGuildTitle(m_data.help_type);
        thingSp.SpriteName = KindOf(m_data.help_type).Thing;
        // Without a level row the maximum is 0, and the check below avoids dividing by it.
        var max = GuildManager.Instance.GetLevelRow()?.dayhelptimes ?? 0;
        (RateNode.Value, RateLb.Text) = (max > 0 ? (float)m_data.help_times / max : 0, Text("COMMON_FENHAO_STR", m_data.help_times, max));
    }

    /// <summary>
    /// Name is a text key and Thing a sprite name. Types other than 1, 2 and 3 share the last pair.
    /// </summary>
    static (string Name, string Thing) KindOf(int type) => type switch
    {
        1 => ("GUILD_HANUP_STR", "thing_page_ember"),
        2 => ("GUILD_BUILDHELP_STR", "thing_hammer_sky"),
        3 => ("GUILD_REPAITHELP_STR", "thing_gear_cream"),
        _ => ("GUILD_ROBOTHELP_STR", "thing_core_plum"),
    };
}
