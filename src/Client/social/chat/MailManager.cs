namespace Client;

public enum MailType { SYSTEM = 1, GUILD = 3, PROPLE = 4 }

/// <summary>The post. Nobody has written yet.</summary>
public sealed partial class MailManager : BaseManager<MailManager>
{
    bool hadNew;

    /// <summary>Some mail is unread.</summary>
    public bool getHaveNewMail() => false;

    /// <summary>The main screen tells of mail that has come.</summary>
    public bool GetNeedNoticeShow() => hadNew;

    public void SetNoticeHadNew(bool flag)
    {
        if (hadNew == flag) return;
        hadNew = flag;
        EventCenterManager.Instance.disPatch(EventCenterType.MAIL_NOTICE_CHANGE);
    }

    /// <summary>The tab with the news.</summary>
    public MailType getNewMalType() => MailType.SYSTEM;
}
