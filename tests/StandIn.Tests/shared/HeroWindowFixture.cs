using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// The base class for tests that open windows in the town and click in them. Like players, the tests wait until the game accepts clicks.
/// </summary>
public abstract class HeroWindowFixture : ClientFixture
{
    protected HeroWindowFixture() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(() => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected Hand Finger => new(World);

    string missedClick = "";
    protected override string State => missedClick + base.State;

    /// <summary>Whether clicks are accepted. They are not while something loads or a response is pending.</summary>
    protected static bool IsScreenUnlocked => !LoadingManager.Instance.ActiveTypes.Any();

    protected Node Open(string window, params object?[] arguments)
    {
        Assert.True(Windows.open(window, arguments));
        return WaitForWindow(window);
    }

    protected Node WaitForWindow(string window)
    {
        SpinUntil(() => Windows.IsFullyOpen(window) && IsScreenUnlocked, $"{window} does not open");
        World.Run(35);
        SpinUntil(static () => IsScreenUnlocked, "the screen stays locked");
        return Windows.getWndByname(window)!.Node;
    }

    protected void CloseWindow(string window)
    {
        Windows.hide(window, true);
        SpinUntil(() => !Windows.isOpen(window), $"{window} did not close");
        World.Run(10);
    }

    protected void Tap(Node window, string path) => Tap(window.Child(path));

    protected void Tap(Node button)
    {
        SpinUntil(static () => IsScreenUnlocked, "the screen stays locked");
        Click(button);
    }

    void Click(Node button)
    {
        var reached = World.Ui.Touch.Pick(Hand.Middle(button));
        missedClick = reached == button ? "" : $"the last click on {button.Name} reached {reached?.Path ?? "nothing"}; ";
        Finger.Click(button);
    }

    protected void Tap(string window, string path) => Tap(() => Windows.getWndByname(window)?.Node.Find(path), $"{path} in {window}");

    protected void Tap(Func<Node?> find, string what = "element to click")
    {
        SpinUntil(IsThere, $"there is no {what}");
        World.Run(30);
        SpinUntil(IsThere, $"there is no {what} any more");
        Click(find()!);

        bool IsThere() => IsScreenUnlocked && find() is { ActiveInHierarchy: true };
    }

    protected void CloseRewardWindow()
    {
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), "the reward window did not open");
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        World.Run(30);
    }

    /// <summary>Moves the server's clock, and lets the client fetch the changes.</summary>
    protected void AdvanceClock(TimeSpan time, Func<bool> until)
    {
        Servers.Clock.Ahead += time;
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(until, "the expected change did not happen after the clock was moved");
        World.Run(5);
    }

    protected static long ClientGold => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD);

    protected void SetGold(long gold)
    {
        Change(role => role[RoleKey.Gold] = gold);
        // Waits until the client knows the new amount. In this edition of the game, the amount of purchased gold is always the same as the total
        // amount.
        SpinUntil(() => ClientGold == gold && MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PAY_GOLD) == gold, "the client did not receive the new amount of gold");
    }

    protected void ConfirmDialog()
    {
        SpinUntil(() => DialogManager.Instance.CommonDialog is not null, "the question did not appear");
        World.Run(20);
        var question = DialogManager.Instance.CommonDialog!;
        Tap(question.Node, "actionnode/shownode/Bottom/BtnOK");
        SpinUntil(() => DialogManager.Instance.CommonDialog != question, "the question did not close");
        World.Run(10);
    }

    protected void ExpectTip(Action touch)
    {
        var before = FlyWordManager.Instance.SystemTips.Count;
        touch();
        SpinUntil(() => FlyWordManager.Instance.SystemTips.Count > before, "the click showed no message");
    }

    protected static string Text(Node window, string path) => window.Child(path).Get<UILabel>()!.Text;
}
