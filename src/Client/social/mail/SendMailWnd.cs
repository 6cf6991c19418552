namespace Client;

[Template("Mail/SendMaliWnd")]
public sealed partial class SendMailWnd : BaseWnd
{
    /// <summary>The maximum length of a mail's text and of its title. Each Latin letter counts as 1, and wider characters count more.</summary>
    public const int MAXCOUNT = MailDefine.MaxLength, MAXTITLE = MailDefine.MaxTitleLength;

    [Argument] SENDMAILTYPE m_type;
    [Argument] string m_sendname = "";
    [Argument] string m_title = "";

    [Node("PeoPleNode/NameInput")] UIInput nameInput;
    [Node("TitleNode/MationInput")] UIInput titleInput;
    [Node] UIInput InfoInput;
    [Node("InfoInput/limitLb")] UILabel limitLb;
    [Node] Node SendBtn;

    public override void SetFrame(Template frame) => AddFrame(frame, "MAIL_TITLE_STR");

    protected override void init()
    {
        nameInput.Placeholder = Text("FRINED_SEARCH_STR");
        (titleInput.Limit, titleInput.Placeholder) = (MAXTITLE, Text("MAIL_SNEDTITLEDEFAULT_STR"));
        (InfoInput.Limit, InfoInput.Placeholder) = (MAXCOUNT, Text("MAIL_NORMALINFO_WND"));
    }

    protected override void registEvent()
    {
        InfoInput.Changed += _ => OnClickChange();
        SendBtn.OnClick(ClickSendBtn);
        Subscribe(Event.MAIL_SENDSUC, () => CloseWnd(false));
    }

    protected override void initWnd()
    {
        nameInput.Value = m_type == SENDMAILTYPE.GUIDL ? Text("GUILD_MAILNAME_STR") : m_sendname;
        nameInput.Node.Get<HitBox>()!.Enabled = nameInput.Value.Length == 0;
        titleInput.Value = m_title;
        OnClickChange();
    }

    void OnClickChange()
    {
        var count = UIUtils.GetStringByteLength(InfoInput.Value);
        limitLb.Text = Text("COMMON_FENHAO_STR", count, MAXCOUNT);
        limitLb.Color = count <= MAXCOUNT ? ColorDefine.NORMAL_WHITE : ColorDefine.UnFinishConditionColor;
    }

    void ClickSendBtn()
    {
        var text = StringUtils.StripEmojiSymbols(InfoInput.Value);
        if (nameInput.Value.Length == 0) NotifyError("MAIL_NOBODY_STR");
        else if (string.IsNullOrWhiteSpace(titleInput.Value)) NotifyError("MAIL_NOMATION_STR");
        else if (string.IsNullOrWhiteSpace(text)) NotifyError("MAIL_NOTEXT_STR");
        else MailManager.Instance.send_mail_send_c2s((byte)m_type, nameInput.Value, titleInput.Value, text);
    }
}
