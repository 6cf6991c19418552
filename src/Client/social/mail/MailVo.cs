using static Shared.MailDefine;

namespace Client;

public sealed class MailVo : BaseTranslatVo
{
    public long p_mailId;
    public int p_type;
    public int p_detailtype;
    public long p_fromid;
    public string p_from = "";
    public long p_toid;
    public string p_toname = "";
    public string p_title = "";
    public msg_str p_msgtitle = new();
    public msg_str p_msgcontent = new();
    public List<rw> p_systemitems = [];
    public int p_send_time;
    public int p_has_read;

    [NotForScripts]
    public bool IsRead => p_has_read != (int)MailIsHadRead.UNREAD;

    [NotForScripts]
    public bool HasItems => p_systemitems.Count > 0;

    public void initData(mi mail)
    {
        p_mailId = mail.mailid;
        p_type = mail.type;
        p_detailtype = mail.detail_type;
        p_send_time = mail.send_time;
        p_has_read = mail.has_read;
        p_fromid = mail.fromid;
        p_from = mail.from;
        p_toid = mail.toid;
        p_toname = mail.toname;
        p_title = mail.title;
        p_msgtitle = mail.title_1;
        p_msgcontent = mail.content_1;
        p_systemitems = [.. mail.systemitems];
        initTranslat("", mail.content, TranslatTipsType.MAIL_CONTENT, 0);
    }

    public string getTitle() => TextOf(p_title, p_msgtitle);

    public string getContent() => TextOf(content, p_msgcontent);

    public string getFromStr() => SENDERS.ElementAtOrDefault(p_type - 1) is { } sender ? Text(sender) : p_from;

    static string TextOf(string plain, msg_str built)
    {
        if (plain.Length > 0 || built.str_id == 0) return plain;
        var words = built.args.Where(static arg => arg.key is (int)MailArgsKey.INTNUM or (int)MailArgsKey.STRING).Select(static arg => arg.value);
        return Text(server_language.Instance.FindById(built.str_id)?.wordkey, [.. words]);
    }
}
