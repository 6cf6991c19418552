/*
 * Delivers letters of several kinds to the player on the server, and opens the mailbox or a single
 * letter on the client. The single letter has to be one with items, which is why Prepare also
 * writes mail that carries rewards.
 */
namespace StandIn;

public sealed class SamplePost : IWindowSetup
{
    public bool CanOpen(string window) => window is WndNameDefine.MAIL_WND_NAME or WndNameDefine.MAILINFO_WND_NAME;

    public void Prepare(Role role)
    {
        Mail.Deliver(role, new Letter { Type = (byte)MailType.PROPLE, From = 1, FromName = "Wilhelmina Featherstone", Title = "[ff0000]The goose[-] is back",
            Text = "She has brought friends.\nPlease come and count them, I keep falling asleep." });
        Mail.Deliver(role, new Letter { Type = (byte)MailType.GUILD, From = 1, FromName = "Quill", Title = "Soup at eight", Text = "Bring spoons, not swords." });
        // This letter is marked as read, unlike the two above, and its text runs over twelve
        // lines.
        Mail.Deliver(role, new Letter
        {
            Type = Letter.FromOperators, Title = "Road works on the Lamp Road, again", IsRead = true,
            Text = string.Join('\n', Enumerable.Range(1, 12).Select(static mile => $"Mile {mile}: closed, since the road has gone to look for itself.")),
        });
        role.Write(Mail.NoRoom, [new rw(ResourceTypeDefine.GOLD, 200, 0), new rw(Things.HoneyCake, 3, 0), new rw(Things.Kettle, 1, 0)]);
        role.Write(Mail.NoRoom, [new rw(Things.BuildersMinute, 8, 0)]);
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        // Takes the first letter with items in the client's list, so the mail must have reached
        // the client before this call.
        if (window == WndNameDefine.MAILINFO_WND_NAME)
            PopWindowManager.Instance.open(window, [MailManager.Instance.getAllMailData().Find(static mail => mail.HasItems)]);
        else WindowSetups.Open(window, arguments);
    }
}
