/*
 * Fills the action menu of GuildActionsWnd for the member passed in as m_data. AddActions sets the
 * header, adds two entries that are open to everyone, and adds the others through AddDuty, which
 * asks GuildManager about each one. The entries only send requests or open dialogs, and the window
 * closes itself when an event reports a result.
 */
using static Client.Event;

namespace Client;

/// <summary>A menu of actions for another guild member, such as a promotion.</summary>
[Template("Guild/GuildContralWnd")]
public sealed partial class GuildmemberContralWnd : GuildActionsWnd
{
    const int TownImageCount = 5;

    [Argument] GuildMemberData m_data;
    [Node] UISprite viewSp;
    [Node] Node crownSp;
    [Node] Node faceNode;
    [Node("faceNode/faceSp")] UISprite faceSp;

    static GuildManager Manager => GuildManager.Instance;

    protected override int StartX => 163;

    protected override void registEvent()
    {
        Subscribe(() =>
        {
            Notify("GUILD_CONTRAL_SUC");
            CloseWnd(false);
        }, GUILD_LEVELUP, GUILD_LEVELDOWN, GUILD_EXPEL);
        // A transfer of leadership closes the window without the success message that the other
        // three results show.
        Subscribe(() => CloseWnd(false), GUILD_TRANSFERLEADER);
    }

    protected override void AddActions()
    {
        var (role, name) = (m_data.p_roleId, m_data.p_roleinfo.rolename);
        Headline = $"{Text($"GUILD_POSNAME_{m_data.p_position}")} {name}";
        crownSp.Active = false;
        faceNode.Active = true;
        // Picks one of five pictures from the role ID, so a member has the same one each time: ID
        // 12 gives 12 % 5 + 1 = 3, hence home_3.
        viewSp.SpriteName = $"home_{role % TownImageCount + 1}";
        RoleUtil.SetRoleIconById(faceSp, m_data.p_roleinfo.icon);
        Add("GUILD_INFO_STR", () => RoleManager.Instance.send_inspect_role_base_generic_c2s(role));
        Add("GUILD_SENDMALL_STR", () => MailManager.Instance.Write(name));
        AddDuty(GuildLimit.GUILD_LEVELUP, "GUILD_LEVELUP_STR", () => Manager.send_guild_promotion_c2s(role));
        AddDuty(GuildLimit.GUILD_LEVELDOWN, "GUILD_LEVELDOWN_STR", () => Manager.send_guild_demotion_c2s(role));
        // Expelling a member and handing over leadership ask for confirmation first, while
        // promotion and demotion are sent at once.
        AddDuty(GuildLimit.GUILD_REMOVE, "GUILD_EXPEL_STR",
            () => DialogManager.Instance.AskBeforeLoss(Text("GUILD_EXPEL_TIP_STR", name), () => Manager.send_guild_kick_member_c2s(role)));
        AddDuty(GuildLimit.GUILD_GIVECAPTAIN, "GUILD_GIVECAPTAIN_STR",
            () => DialogManager.Instance.AskBeforeLoss(Text("GUILD_TRANSFERLEADER_STR", name), () => Manager.send_guild_transfer_leader_c2s(role)));
    }

    void AddDuty(GuildLimit duty, string caption, Action action)
    {
        // Leaves the entry out altogether, rather than showing it disabled, if the duty is not
        // allowed towards a member in this position.
        if (Manager.GetGuildDutyToPos(m_data.p_position, duty)) Add(caption, action);
    }
}
