namespace Client;

public sealed partial class MailManager : BaseManager<MailManager>
{
    const int SecondsPerDay = 24 * 60 * 60;

    readonly MailData m_data = new();
    bool m_hadnewmail;

    public MailManager()
    {
        regist<MailWnd>(WndNameDefine.MAIL_WND_NAME);
        regist<MailInfoWnd>(WndNameDefine.MAILINFO_WND_NAME);
        regist<SocialWnd>(WndNameDefine.SOCIAL_WND);
        regist<SendMailWnd>(WndNameDefine.SENDMALL_WND);
    }

    public List<MailVo> getAllMailData() => m_data.getAllMailData();
    public List<MailVo> getMailDataByDetailType(int detailtype) => m_data.getMailDataByDetailType(detailtype);
    public bool getMailHaveRewardByType(MailType type) => m_data.getMailHaveRewardByType(type);
    public bool getHaveNewMailbyType(MailType type) => m_data.getHaveNewMailbyType(type);

    public bool getHaveNewMail() => m_data.getHaveNewMail();

    /// <summary>Returns the mails of a tab. The system tab also contains those from game masters.</summary>
    public List<MailVo> getAllMailWithType(MailType type) =>
        type == MailType.SYSTEM ? [.. m_data.getMailWithType(type), .. m_data.getMailWithType(MailType.GM)] : m_data.getMailWithType(type);

    public bool MailhaveItem(List<MailVo> list) => list.Exists(static mail => mail.HasItems);

    public int CompareFunc(object? data1, object? data2) =>
        data1 is not MailVo one || data2 is not MailVo two ? 0 : (two.p_send_time, two.p_mailId).CompareTo((one.p_send_time, one.p_mailId));

    /// <summary>Returns the time in seconds after which a mail of this type is deleted.</summary>
    public int getlevelTime(int p_type) => SecondsPerDay * (MailType)p_type switch
    {
        MailType.SYSTEM => MailDefine.SYSTEMTIME,
        MailType.GM => MailDefine.GM,
        MailType.GUILD => MailDefine.GUILD,
        _ => MailDefine.PEOPLE,
    };

    public void setMailHadRead(long mailId)
    {
        m_data.setMailHadRead(mailId);
        if (!getHaveNewMail()) SetNoticeHadNew(false);
    }

    public bool GetNeedNoticeShow() => m_hadnewmail;

    public void SetNoticeHadNew(bool hadnewmail)
    {
        if (m_hadnewmail == hadnewmail) return;
        m_hadnewmail = hadnewmail;
        Event.MAIL_NOTICE_CHANGE.Publish();
    }

    /// <summary>Returns the first tab with unread mail. If there is none, returns the system tab.</summary>
    public MailType getNewMalType()
    {
        if (getHaveNewMailbyType(MailType.SYSTEM) || getHaveNewMailbyType(MailType.GM)) return MailType.SYSTEM;
        if (getHaveNewMailbyType(MailType.GUILD)) return MailType.GUILD;
        return getHaveNewMailbyType(MailType.PROPLE) ? MailType.PROPLE : MailType.SYSTEM;
    }

    /// <summary>Opens a form for writing a mail.</summary>
    /// <param name="name">The recipient. Empty if the player has to enter one.</param>
    /// <param name="title">The title. Empty if the player has to enter one.</param>
    public void Write(string name = "", string title = "") => PopWindowManager.Instance.open(WndNameDefine.SENDMALL_WND, [SENDMAILTYPE.PEOPLE, name, title]);

    /// <summary>
    /// Opens a form for replying to a mail. Puts "Re:" before the title, unless the title already starts with "Re:" or would become too long.
    /// </summary>
    public void Reply(MailVo letter)
    {
        var (title, mark) = (letter.getTitle(), Text("MAIL_ANSWER_STR", ""));
        var answer = Text("MAIL_ANSWER_STR", title);
        Write(m_data.Latest(letter).p_from, title.StartsWith(mark, StringComparison.Ordinal) || UIUtils.GetStringByteLength(answer) > SendMailWnd.MAXTITLE ? title : answer);
    }

    public void recv_mail_info_init_s2c(mail_info_init_s2c msg)
    {
        m_data.initMailData(msg.mail_infos);
        m_hadnewmail = getHaveNewMail();
    }

    public void recv_mail_arrived_s2c(mail_arrived_s2c msg)
    {
        var mail = m_data.addMailData(msg.mail_info);
        SetNoticeHadNew(true);
        Event.MAIL_ARRIVE.Publish(mail);
    }

    public void recv_mail_send_success_s2c(mail_send_success_s2c msg)
    {
        Notify("MAIL_SEND_SUCCESS");
        Event.MAIL_SENDSUC.Publish();
    }

    /// <summary>Shows the claimed items. The mail stays in the list until the server deletes it.</summary>
    public void recv_mail_obtain_success_s2c(mail_obtain_success_s2c msg)
    {
        ItemManager.Instance.OpenRewards(msg.add_itmes, (int)RewardGetDefine.RewardGetType.FROM_EMAIL);
        Event.MAIL_RECIVE.Publish(msg.mailid);
    }

    public void recv_mail_obtain_all_success_s2c(mail_obtain_all_success_s2c msg) =>
        ItemManager.Instance.ShowRewards(msg.rewards, (int)RewardGetDefine.RewardGetType.FROM_EMAIL);

    public void recv_mail_delete_s2c(mail_delete_s2c msg)
    {
        m_data.deleteMailData(msg.mailid);
        Event.MAIL_DELETE.Publish(msg.mailid);
        SetNoticeHadNew(false);
    }

    public void recv_mail_delete_all_s2c(mail_delete_all_s2c msg)
    {
        foreach (var mailId in msg.mailids) m_data.deleteMailData(mailId);
        Event.MAIL_DELETEALL.Publish();
        SetNoticeHadNew(false);
    }
}
