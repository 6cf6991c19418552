using static Shared.MailDefine;
using static Client.Tests.Mail.SampleMails;

namespace Client.Tests.Mail;

public sealed class MailManagerTests : GameFixture
{
    static MailManager Mail => MailManager.Instance;

    [Theory]
    [InlineData("Plain", 7, "Plain")]
    [InlineData("", 0, "")]
    [InlineData("", 7, "7 geese from abc")]
    [InlineData("", 99, "")]
    public void Mail_text_is_plain_or_built_from_a_template(string plain, int row, string shown)
    {
        LoadGameTables();
        LoadTable(server_language.Instance, """{ "7": { "wordkey": "GEESE" } }""");
        LoadTable(localization.Instance, """{ "GEESE": { "word": "{0} geese from {1}" } }""");
        var letter = Of(1, title: plain);
        letter.title_1 = new msg_str(row, [Word(MailArgsKey.INTNUM, 7), Word(MailArgsKey.TIMEKEY, 99), Word(MailArgsKey.STRING, "abc")]);
        Bring(letter);
        Assert.Equal(shown, Mail.getAllMailData()[0].getTitle());
    }

    [Theory]
    [InlineData("2", MailType.SYSTEM)]
    [InlineData("3 4", MailType.GUILD)]
    [InlineData("4", MailType.PROPLE)]
    [InlineData("", MailType.SYSTEM)]
    public void Mail_badge_leads_to_the_first_tab_with_unread_mails(string unread, MailType tab)
    {
        Bring([.. Enumerable.Range(1, 4).Select(type => Of(type, (MailType)type, isRead: !unread.Contains($"{type}")))]);
        Assert.Equal((tab, unread.Length > 0), (Mail.getNewMalType(), Mail.GetNeedNoticeShow()));
    }

    [Fact]
    public void Town_and_support_mails_share_a_tab_with_the_latest_first()
    {
        Bring(Of(1, time: 5), Of(2, MailType.GM, 9, things: [new rw(Robot, 1, 0)]), Of(3, time: 9), Of(4, MailType.GUILD, 50));
        var mails = Mail.getAllMailWithType(MailType.SYSTEM);
        mails.Sort(Mail.CompareFunc);
        Assert.Equal([3, 2, 1], mails.Select(static mail => mail.p_mailId));
        Assert.Equal([2], Mail.getAllMailWithType(MailType.GM).Select(static mail => mail.p_mailId));
        Assert.Equal((true, true, false), (Mail.getMailHaveRewardByType(MailType.SYSTEM), Mail.getMailHaveRewardByType(MailType.GM), Mail.getMailHaveRewardByType(MailType.GUILD)));
        Assert.Equal([10, 10, 3, 3, 3], new[] { 1, 2, 3, 4, 7 }.Select(type => Mail.getlevelTime(type) / 86400));
    }

    [Fact]
    public void Mail_events_are_published_on_arrival_and_deletion()
    {
        var events = new List<EventCenterType>();
        foreach (var eventType in new[] { EventCenterType.MAIL_ARRIVE, EventCenterType.MAIL_DELETE, EventCenterType.MAIL_DELETEALL, EventCenterType.MAIL_NOTICE_CHANGE })
            EventCenterManager.Instance.register(eventType, _ => events.Add(eventType));
        Bring(Of(1));
        Mail.recv_mail_arrived_s2c(new mail_arrived_s2c(Of(2)));
        Assert.Equal([EventCenterType.MAIL_ARRIVE], events);
        Mail.recv_mail_delete_s2c(new mail_delete_s2c(2));
        Assert.Equal([EventCenterType.MAIL_ARRIVE, EventCenterType.MAIL_DELETE, EventCenterType.MAIL_NOTICE_CHANGE], events);
        Assert.True(Mail.getHaveNewMail());
        Mail.recv_mail_delete_all_s2c(new mail_delete_all_s2c([1, 77]));
        Assert.Equal((EventCenterType.MAIL_DELETEALL, 0), (events[^1], Mail.getAllMailData().Count));
    }

    [Fact]
    public void Player_texts_cannot_change_the_support_address()
    {
        Assert.EndsWith("&account=a%40b&roleid=123&rolename=%c3%89va&content=1+%26+2%3d3%0a~", Mail.getGmMailUrl("a@b", 123, "Éva", "1 & 2=3\n~"));
        var failed = 0;
        // No HTTPS address for messages to the support team is configured, so the game must not send anything.
        Mail.sendToGm("Help", null, () => failed++);
        Assert.Equal(1, failed);
        Assert.DoesNotContain("Help", string.Join('\n', Errors));
    }
}
