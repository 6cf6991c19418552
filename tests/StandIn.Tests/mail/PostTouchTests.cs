using Client;
using Engine;

namespace StandIn.Tests;

public sealed class PostTouchTests : ClientFixture
{
    const string Box = WndNameDefine.MAIL_WND_NAME, Letter = WndNameDefine.MAILINFO_WND_NAME, Prize = WndNameDefine.BOX_REWARD_SUCCESS_WND;
    const int Robot = 14001;

    public PostTouchTests() : base(Client.Tests.Windows.Interface.Build) => SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static Node Shown(string window, string path) => PopWindowManager.Instance.getWndByname(window)!.Node.Child(path);

    void Tap(Func<Node?> find, string what)
    {
        SpinUntil(() => find() is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"{what} is not there");
        World.Run(30);
        new Hand(World).Click(find()!);
    }

    void ClaimFirstMail()
    {
        Tap(static () => PopWindowManager.Instance.getWndByname(Box)?.Node.GetAll<MailCell>().FirstOrDefault(static cell => cell.Node.ActiveInHierarchy)?.Node, "the letter");
        Tap(static () => PopWindowManager.Instance.getWndByname(Letter)?.Node.Child("getBtn"), "the letter's button");
    }

    long Robots()
    {
        long count = 0;
        Change(role => count = role.Count(Robot));
        return count;
    }

    [Fact]
    public void Mailed_items_are_received_once_when_there_is_room()
    {
        Change(static role =>
        {
            while (role.HasRoomFor([new rw(Robot, 1, 0)])) role.Give(Robot, 1);
            role.Receive(Mail.NoRoom, new rw(Robot, 2, 0));
        });
        var before = Robots();
        SpinUntil(static () => MailManager.Instance.getHaveNewMail(), "the mail did not arrive");
        Tap(static () => UICenterManager.Instance.p_mainWnd!.Node.FindDeep("emailtip"), "the notice");

        ClaimFirstMail();
        SpinUntil(() => Servers.Lines.ToArray().Any(static line => line.Contains($"refused with error {Refusal.BagIsFull}")), "the items were not refused");
        Assert.Equal((before, 1), (Robots(), MailManager.Instance.getAllMailData().Count));

        Change(static role => role.Pay(Robot, 2));
        ClaimFirstMail();
        SpinUntil(static () => PopWindowManager.Instance.isOpen(Prize) && Shown(Box, "Nomail").Active, "the mail did not disappear");
        Assert.Equal(before, Robots());
        Assert.Equal([], Errors);
    }
}
