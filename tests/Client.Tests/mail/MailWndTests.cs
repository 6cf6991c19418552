using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Client.Tests.Mail.SampleMails;

namespace Client.Tests.Mail;

public sealed class MailWndTests : WindowFixture
{
    const string Box = WndNameDefine.MAIL_WND_NAME, Reader = WndNameDefine.MAILINFO_WND_NAME, Writer = WndNameDefine.SENDMALL_WND;

    [Opens(Reader)]
    static object?[] LetterArguments() => [ToMailVo(Of(1, things: [new rw(Robot, 1, 0)]))];

    [Opens(Writer)]
    static object?[] RecipientArguments() => [(int)SENDMAILTYPE.PEOPLE, "Quill"];

    static MailVo ToMailVo(mi letter)
    {
        var mail = new MailVo();
        mail.initData(letter);
        return mail;
    }

    Node Open(string name, params object?[] list)
    {
        Assert.True(Windows.open(name, list));
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!.Node;
    }

    static MailCell[] Rows(Node box) =>
        [.. box.GetAll<MailCell>().Where(static row => row.Node.ActiveInHierarchy).OrderByDescending(static row => row.Node.Position.Y)];

    [Fact]
    public void Mail_is_marked_as_read_once()
    {
        Bring(Of(1, time: 5, isRead: true), Of(2, time: 9));
        var box = Open(Box);
        using var outbox = new Outbox();
        foreach (var expected in new[] { "mail_read 2", "" })
        {
            Hand.Click(Rows(box)[0].Node);
            Settle();
            Assert.Equal(expected, outbox.Read());
            Assert.Equal("youjian_zhengzaidu", Rows(box)[0].Node.Child("iconSp").Get<UISprite>()!.SpriteName);
            Windows.hide(Reader, false);
            Settle();
        }
    }

    [Theory]
    [InlineData(false, "mail_delete_all 1, mail_delete_all 2")]
    [InlineData(true, "mail_delete_all 1")]
    public void Only_mails_without_attachments_are_deleted_without_confirmation(bool hasThings, string sent)
    {
        Bring(Of(1), Of(2, MailType.GM, things: hasThings ? [new rw(Robot, 1, 0)] : []));
        var box = Open(Box, (int)MailType.GM);
        Assert.Equal(hasThings, box.Child("Right/bottom/allgetbtn").Active);
        using var outbox = new Outbox();
        Hand.Click(box.Child("Right/bottom/deletebtn"));
        Settle();
        Assert.Equal(hasThings, Windows.isOpen(WndNameDefine.COMMON_DIALOG));
        if (hasThings)
        {
            Assert.Equal("", outbox.Read());
            Hand.Click(Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
            Settle();
        }
        Assert.Equal(sent, outbox.Read());
        MailManager.Instance.recv_mail_delete_all_s2c(new mail_delete_all_s2c([1, 2]));
        Assert.Equal((false, true), (box.Child("Right").Active, box.Child("Nomail").Active));
    }

    [Fact]
    public void Markup_in_players_mails_is_shown_as_text()
    {
        const string text = "[ff0000]Free gold[-] [u]here[/u]";
        Bring(Of(1, MailType.PROPLE, from: text, title: text, text: text));
        var box = Open(Box, (int)MailType.PROPLE);
        var letter = Open(Reader, MailManager.Instance.getAllMailData()[0]);
        UILabel[] written = [.. new[] { box, letter }.SelectMany(static node => node.GetAll<UILabel>()).Where(static label => label.Text == text)];
        Assert.Equal(5, written.Length);
        Assert.All(written, static label => Assert.False(label.Marks));
    }

    [Theory]
    [InlineData(7, 0.7f)]
    [InlineData(20, 0.5f)]
    public void Attachments_and_a_long_text_fit_into_the_mail_window(int count, float size)
    {
        var letter = ToMailVo(Of(1, things: [.. Enumerable.Repeat(new rw(Robot, 1, 0), count)], text: string.Join('\n', Enumerable.Repeat("Mile", 30))));
        var window = Open(Reader, letter);
        var paper = window.Child("paperSp").Get<UIWidget>()!;
        var things = window.Child("ItemPos").GetAll<BaseItemCell>().Select(static cell => cell.Node.Position.X).ToArray();
        Assert.Equal(count, things.Length);
        Assert.InRange(things.Max(MathF.Abs), 0, paper.Width / 2 - 40);
        // The attached items may shrink to fit, but must stay large enough to recognise.
        Assert.InRange(window.Child("ItemPos").LocalScale.X, size, 1);
        Assert.True(window.Child("LeftMiddle/contentview/content").Get<UIWidget>()!.Height > 30 * 24);
    }

    [Fact]
    public void Reply_uses_the_senders_current_name()
    {
        Bring(From("Quill"));
        var letter = Open(Reader, MailManager.Instance.getAllMailData()[0]);
        Bring(From("Inkwell"));
        Hand.Click(letter.Child("replyBtn"));
        Settle();
        Assert.Equal("Inkwell", Windows.getWndByname(Writer)!.Node.Child("PeoPleNode/NameInput").Get<UIInput>()!.Value);

        static mi From(string name)
        {
            var letter = Of(1, MailType.PROPLE, from: name);
            letter.fromid = 7;
            return letter;
        }
    }

    [Fact]
    public void Mail_needs_a_title_and_a_text_and_is_sent_without_emoji()
    {
        var window = Open(Writer, (int)SENDMAILTYPE.PEOPLE, "Quill");
        window.Child("InfoInput").Get<UIInput>()!.Value = new string('x', 250) + "😀";
        Assert.Equal("200/200", window.Child("InfoInput/limitLb").Get<UILabel>()!.Text);
        window.Child("InfoInput").Get<UIInput>()!.Value = "Hi😀";
        using var outbox = new Outbox();
        Hand.Click(window.Child("SendBtn"));
        Assert.Equal("", outbox.Read());
        window.Child("TitleNode/MationInput").Get<UIInput>()!.Value = "Soup";
        window.Child("InfoInput").Get<UIInput>()!.Value = " 😀";
        Settle();
        Hand.Click(window.Child("SendBtn"));
        Assert.Equal(("", "Please enter a message."), (outbox.Read(), FlyWordManager.Instance.SystemTips[^1]));
        window.Child("InfoInput").Get<UIInput>()!.Value = "Hi😀";
        Settle();
        Hand.Click(window.Child("SendBtn"));
        var sent = Assert.IsType<mail_send_c2s>(Assert.Single(outbox.Sent));
        Assert.Equal((4, "Quill", "Soup", "Hi"), (sent.type, sent.toname, sent.title, sent.content));
        MailManager.Instance.recv_mail_send_success_s2c(new mail_send_success_s2c());
        Settle();
        Assert.False(Windows.isOpen(Writer));
    }
}
