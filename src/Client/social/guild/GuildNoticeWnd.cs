/*
 * Offers a player two ways into a guild: creating one, or opening the guild list in its
 * GUILD_APPLY mode, where rows can send join requests. Both buttons close this window before the
 * next one opens.
 */
namespace Client;

/// <summary>Lets players who have no guild create or join one.</summary>
public sealed partial class GuildNoticeWnd : BaseWnd
{
    [Node] Node CreateBtn;
    [Node] Node JoinBtn;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_NOTICE_STR", GuildManager.HostSprite);

    protected override void registEvent()
    {
        CreateBtn.OnClick(() => SwitchTo(WndNameDefine.GUILD_CREATE_WND));
        JoinBtn.OnClick(() => SwitchTo(WndNameDefine.GUILD_JOIN_WND, GuildApplyOpenType.GUILD_APPLY));
    }

    void SwitchTo(string window, params object?[] about)
    {
        CloseWnd(false);
        PopWindowManager.Instance.open(window, about);
    }
}
