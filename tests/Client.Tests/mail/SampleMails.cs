using static Shared.MailDefine;

namespace Client.Tests.Mail;

static class SampleMails
{
    public const int Robot = 14001;

    public static mi Of(long id, MailType type = MailType.SYSTEM, int time = 100, bool isRead = false, rw[]? things = null, string from = "Quill", string title = "Soup", string text = "At eight.") =>
        new()
        {
            mailid = id, type = (byte)type, send_time = time, has_read = isRead ? 1 : 0, systemitems = things ?? [], from = from, title = title, content = text,
            title_1 = new msg_str(0, []), content_1 = new msg_str(0, []),
        };

    public static kvobject Word(MailArgsKey key, object value) => new() { key = (uint)key, value = value };

    public static void Bring(params mi[] letters) => MailManager.Instance.recv_mail_info_init_s2c(new mail_info_init_s2c(letters));
}
