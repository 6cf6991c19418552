namespace Client;

/// <summary>Offers players without a guild to create or join one.</summary>
public sealed partial class GuildNoticeWnd : BaseWnd
{
    [Node] UILabel TitleLb;
    [Node("desNode/{0..3}/Label")] UILabel[] promises;
    [Node] Node CreateBtn;
    [Node] Node JoinBtn;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_NOTICE_STR", GuildManager.Host);

    protected override void initFixLb()
    {
        for (var i = 0; i < promises.Length; i++) promises[i].Text = Text($"GUILD_NOTICE_DES{i + 1}_STR");
    }

    protected override void registEvent()
    {
        CreateBtn.OnClick(() => GoOn(WndNameDefine.GUILD_CREATE_WND));
        JoinBtn.OnClick(() => GoOn(WndNameDefine.GUILD_JOIN_WND, GuildApplyOpenType.GUILD_APPLY));
    }

    void GoOn(string window, params object?[] about)
    {
        CloseWnd(false);
        PopWindowManager.Instance.open(window, about);
    }
}
