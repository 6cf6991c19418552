using Client;
using Engine;

namespace StandIn.Tests;

public sealed class PostTouchTests : ClientFixture
{
    const string MailboxWindow = WndNameDefine.MAIL_WND_NAME, LetterWindow = WndNameDefine.MAILINFO_WND_NAME, RewardWindow = WndNameDefine.BOX_REWARD_SUCCESS_WND;
    const int Robot = 14001;

    public PostTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static Node FindIn(string window, string path) => PopWindowManager.Instance.getWndByname(window)!.Node.Child(path);

    void Tap(Func<Node?> find, string what)
    {
        SpinUntil(() => find() is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"{what} is not there");
        World.Run(30);
        new Hand(World).Click(find()!);
    }

    void ClaimFirstMail()
    {
        Tap(static () => PopWindowManager.Instance.getWndByname(MailboxWindow)?.Node.GetAll<MailCell>().FirstOrDefault(static cell => cell.Node.ActiveInHierarchy)?.Node, "the letter");
        Tap(static () => PopWindowManager.Instance.getWndByname(LetterWindow)?.Node.Child("getBtn"), "the letter's button");
    }

    long CountRobots()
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
        var before = CountRobots();
        SpinUntil(static () => MailManager.Instance.getHaveNewMail(), "the mail did not arrive");
        Tap(static () => UICenterManager.Instance.p_mainWnd!.Node.FindDescendant("emailtip"), "the notice");

        ClaimFirstMail();
        SpinUntil(() => Servers.Lines.ToArray().Any(static line => line.Contains($"refused with error {Refusal.BagIsFull}")), "the items were not refused");
        Assert.Equal((before, 1), (CountRobots(), MailManager.Instance.getAllMailData().Count));

        Change(static role => role.Pay(Robot, 2));
        ClaimFirstMail();
        SpinUntil(static () => PopWindowManager.Instance.isOpen(RewardWindow) && FindIn(MailboxWindow, "Nomail").Active, "the mail did not disappear");
        Assert.Equal(before, CountRobots());
        Assert.Equal([], Errors);
    }
}
