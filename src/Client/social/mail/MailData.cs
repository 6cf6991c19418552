namespace Client;

public sealed class MailData
{
    readonly Dictionary<long, MailVo> m_MailList = [];

    public void initMailData(mi[] mails)
    {
        m_MailList.Clear();
        foreach (var mail in mails) addMailData(mail);
    }

    public MailVo addMailData(mi mail)
    {
        var letter = new MailVo();
        letter.initData(mail);
        return m_MailList[letter.p_mailId] = letter;
    }

    public void deleteMailData(long mailId) => m_MailList.Remove(mailId);

    public List<MailVo> getAllMailData() => [.. m_MailList.Values];

    /// <summary>Returns the current version of a mail. Used by windows, which may still hold an outdated version.</summary>
    public MailVo Latest(MailVo letter) => m_MailList.GetValueOrDefault(letter.p_mailId, letter);

    public List<MailVo> getMailWithType(MailType type) => getAllMailData().FindAll(mail => mail.p_type == (int)type);

    public List<MailVo> getMailDataByDetailType(int detailtype) => getAllMailData().FindAll(mail => mail.p_detailtype == detailtype);

    /// <summary>Whether any mail of the given type contains items. Mails from the system and from game masters count as one type.</summary>
    public bool getMailHaveRewardByType(MailType type) => m_MailList.Values.Any(mail => mail.HasItems && Tab(mail.p_type) == Tab((int)type));

    [ForScripts] public bool getHaveMail(long mailId) => m_MailList.ContainsKey(mailId);

    public void setMailHadRead(long mailId)
    {
        if (!m_MailList.TryGetValue(mailId, out var mail)) return;
        mail.p_has_read = (int)MailDefine.MailIsHadRead.HADREAD;
        Event.MAIL_READ.Publish(mailId);
    }

    public bool getHaveNewMailbyType(MailType type) => m_MailList.Values.Any(mail => mail.p_type == (int)type && !mail.IsRead);

    public bool getHaveNewMail() => m_MailList.Values.Any(static mail => !mail.IsRead);

    static int Tab(int type) => type == (int)MailType.GM ? (int)MailType.SYSTEM : type;
}
