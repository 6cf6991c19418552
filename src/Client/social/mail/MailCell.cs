/*
 * Draws one mail in a list and passes clicks to p_OnChooseFunc, so the owner of the list decides
 * what choosing a mail does. The icon depends on whether the mail has been read and whether it
 * holds items, and it alone is redrawn when MAIL_READ arrives.
 */
namespace Client;

[Template("Mail/MailCell")]
public sealed partial class MailCell : NewQorBaseCell<MailVo>
{
    const string m_readitemstr = "youjian_zhengzaidu1", m_readstr = "youjian_zhengzaidu", m_unreaditemstr = "youjian_weidu1", m_unreadstr = "youjian_weidu";
    const int PreviewLength = 5;

    [Node] UISprite iconSp;
    [Node] UILabel titleLb;
    [Node] UILabel fromLb;
    [Node] Node peopleNode;
    [Node("peopleNode/peoplenameLb")] UILabel peoplenameLb;
    [Node] UILabel TimeLb;
    [Node] UILabel LeftTimeLb;

    [NotForScripts]
    public Action<MailCell>? p_OnChooseFunc { get; set; }

    public override object? GetDataId() => m_data?.p_mailId;

    public string getTitleStr() => m_data?.getTitle() ?? "";

    /// <summary>
    /// Shortens the content to five characters: "abcdefg" becomes "abcde...", while "abcde" stays
    /// as it is. Without data or content the result is empty.
    /// </summary>
    [ForScripts] public string getContentStr() => m_data?.getContent() is { } text ? text.Length > PreviewLength ? text[..PreviewLength] + "..." : text : "";

    public override void OnCellClick() => p_OnChooseFunc?.Invoke(this);

    protected override void registEvent()
    {
        Node.OnClick(OnCellClick);
        Subscribe(Event.MAIL_READ, mailId =>
        {
            // The event carries only a mail ID, so other cells skip it. MailData marks the mail as
            // read before publishing, which lets the icon pick up the new state.
            if (m_data?.p_mailId == mailId) UpdateiconSpState();
        });
    }

    protected override void initCell()
    {
        LeftTimeLb.Text = Text("MAIL_LEVELTIME_STR", ServerDataTimeManager.Instance.getDateTimeShortestShowStr(MailManager.Instance.getlevelTime(m_data.p_type)));
        TimeLb.Text = ServerDataTimeManager.Instance.formatTime("yyyy-MM-dd", m_data.p_send_time);
        UpdateiconSpState();
        titleLb.Text = getTitleStr();
        var isFromPlayer = m_data.p_type == (int)MailType.PROPLE;
        (peopleNode.Active, fromLb.Node.Active) = (isFromPlayer, !isFromPlayer);
        // Both labels get the sender, but only one is visible: the one in peopleNode for mail from
        // players, fromLb for the rest.
        peoplenameLb.Text = fromLb.Text = m_data.getFromStr();
    }

    void UpdateiconSpState() => iconSp.SpriteName = (m_data.IsRead, m_data.HasItems) switch
    {
        (true, true) => m_readitemstr,
        (true, false) => m_readstr,
        (false, true) => m_unreaditemstr,
        _ => m_unreadstr,
    };
}
