/*
 * Fills the button window of its base class from the powers in the table row of the player's
 * position. For each power, ActionOf returns what the button does, or null, in which case no
 * button is added. An action either opens another window or, for leaving and breaking up the
 * guild, asks the player first and then sends the request.
 */
using static Client.Event;

namespace Client;

/// <summary>Shows buttons for the actions that the player's position in the guild allows.</summary>
public sealed partial class GuildContralWnd : GuildActionsWnd
{
    static GuildManager Manager => GuildManager.Instance;

    protected override int StartX => 150;

    /// <summary>
    /// Closes on these events rather than on the click, so the window stays until the request has
    /// taken effect.
    /// </summary>
    protected override void registEvent() => Subscribe(() => CloseWnd(false), GUILD_LEAVE, GUILD_BERAK);

    protected override void AddActions()
    {
        var position = Manager.getData().p_position;
        Headline = Text("GUILD_YOURDUTY_STR") + Text($"GUILD_POSNAME_{position}");
        // A position without a table row gives an empty list and so no buttons.
        foreach (var power in guild_pos_proto.Instance.FindById(position)?.power ?? [])
        {
            if (ActionOf((GuildLimit)power) is { } action) Add($"GUILD_CONTRAL_{power}", action);
        }
    }

    static Action? ActionOf(GuildLimit power) => power switch
    {
        GuildLimit.CHANGE_SET => static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_CAHNGEGUILD_WND),
        GuildLimit.CHANGE_NOTICE => static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_CHANGENOTICE_WND),
        GuildLimit.GUILD_MAIL => static () => PopWindowManager.Instance.open(WndNameDefine.SENDMALL_WND, [SENDMAILTYPE.GUIDL]),
        GuildLimit.GUILD_LEAVE => static () => DialogManager.Instance.AskBeforeLoss(Text("GUILD_LEVELGUILDTIPS_STR"), static () => Manager.send_guild_quit_c2s()),
        GuildLimit.GUILD_BREAK => static () => DialogManager.Instance.AskBeforeLoss(Text("GUILD_BREAKGUILDTIPS_STR"), static () => Manager.send_guild_disband_c2s()),
        _ => null,
    };
}
