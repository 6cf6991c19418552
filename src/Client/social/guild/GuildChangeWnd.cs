/*
 * Extends the shared settings window to edit the guild the player is already in. OnArguments
 * starts the base class with the current emblem, sill and language, and OnCreateItem sends the
 * edited values to the server. Name and code are changed in pop-ups, whose success events update
 * the labels here, while GUILD_CHANGEINFO closes the window.
 */
using static Client.Event;

namespace Client;

/// <summary>Changes the guild's settings, except for its name and its short code, which have windows of their own.</summary>
public sealed partial class GuildChangeWnd : GuildSettingsWnd
{
    [Node("ContentNode/GuildName/InputNode/inputlb")] UILabel nameLb;
    [Node("ContentNode/GuildName/ChangeBtn")] Node changeNameBtn;
    [Node("ContentNode/GuildCode/InputNode/inputlb")] UILabel codeLb;
    [Node("ContentNode/GuildCode/ChangeBtn")] Node changeCodeBtn;

    /// <summary>
    /// Read again at each use, so the pop-ups open with the current name and code.
    /// </summary>
    static GuildData Data => GuildManager.Instance.getData();

    protected override string Code => codeLb.Text;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_CONTRAL_1", GuildManager.HostSprite);

    protected override void OnArguments() => Begin(GuildEmblem.Of(Data.p_symbol), Data.p_sill, Data.p_guild_language);

    protected override void registEvent()
    {
        base.registEvent();
        changeNameBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_CHANGENAME, [Data.p_guildname]));
        changeCodeBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILD_CHANGECODE, [Data.p_guildcode]));
        Subscribe(GUILD_CHANGEINFO, () => CloseWnd(false));
        Subscribe(GUILD_CHANGENAMESUC, name => nameLb.Text = name);
        Subscribe(GUILD_CHANGECODESUC, code => codeLb.Text = code);
    }

    protected override void initWnd()
    {
        (nameLb.Text, codeLb.Text) = (Data.p_guildname, Data.p_guildcode);
        // Runs after the labels are set, so that Code, which reads codeLb, already returns the
        // guild's code.
        base.initWnd();
    }

    protected override void OnCreateItem() => GuildManager.Instance.send_guild_modify_option_c2s(Language, JoinRule, Symbol);
}
