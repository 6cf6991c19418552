namespace Client;

public sealed partial class GuildChangeNoticeWnd : BaseWnd
{
    const int MaxLength = 200;

    [Node] UILabel TipsLabel;
    [Node] UIInput InfoInput;
    [Node] Node BtnNode;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_LOG_STR", GuildManager.HostSprite);

    protected override void init()
    {
        // Sets a limit of twice the maximum length, because the text field counts wide characters twice. Shorten applies the exact limit.
        (InfoInput.Limit, InfoInput.Placeholder) = (2 * MaxLength, Text("GUILD_EXCHANGENOTICE_STR"));
    }

    protected override void initFixLb() => TipsLabel.Text = Text("GUILD_INPUTNOTICE_STR", MaxLength);

    protected override void registEvent()
    {
        InfoInput.Changed += Shorten;
        BtnNode.OnClick(() => GuildManager.Instance.send_guild_modify_notice_c2s(InfoInput.Value));
        Subscribe(Event.GUILD_CHANGENOTICE, () => CloseWnd(false));
    }

    /// <summary>
    /// Cuts the text to its maximum length, without splitting a surrogate pair. Wide characters, such as Chinese ones, count as much as narrow ones.
    /// </summary>
    void Shorten(string text)
    {
        if (text.Length > MaxLength) InfoInput.Value = text[..(char.IsHighSurrogate(text[MaxLength - 1]) ? MaxLength - 1 : MaxLength)];
    }

    protected override void initWnd() => InfoInput.Value = GuildManager.Instance.getData().p_notice;
}
