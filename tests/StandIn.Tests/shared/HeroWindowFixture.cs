using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A player in the city who opens windows, touches what is in them, and waits for the servers as players do.</summary>
public abstract class HeroWindowFixture : ClientFixture
{
    protected HeroWindowFixture() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(() => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city does not stand");

    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected Hand Finger => new(World);

    /// <summary>No touch counts while something loads or an answer is awaited.</summary>
    protected static bool IsFree => !LoadingManager.Instance.ActiveTypes.Any();

    protected Node Open(string window, params object?[] arguments)
    {
        Assert.True(Windows.open(window, arguments));
        return Standing(window);
    }

    protected Node Standing(string window)
    {
        SpinUntil(() => Windows.IsFullyOpen(window) && IsFree, $"{window} does not open");
        World.Run(35);
        SpinUntil(static () => IsFree, "the screen stays locked");
        return Windows.getWndByname(window)!.Node;
    }

    protected void Leave(string window)
    {
        Windows.hide(window, true);
        SpinUntil(() => !Windows.isOpen(window), $"{window} stays");
        World.Run(10);
    }

    protected void Tap(Node window, string path) => Tap(window.Child(path));

    protected void Tap(Node button)
    {
        SpinUntil(static () => IsFree, "the screen stays locked");
        Finger.Click(button);
    }

    protected void Tap(string window, string path) => Tap(() => Windows.getWndByname(window)?.Node.Find(path), $"{path} in {window}");

    /// <summary>Touches something as soon as it is there.</summary>
    protected void Tap(Func<Node?> find, string what = "place to touch")
    {
        SpinUntil(IsThere, $"there is no {what}");
        World.Run(30);
        SpinUntil(IsThere, $"there is no {what} any more");
        Finger.Click(find()!);

        bool IsThere() => IsFree && find() is { ActiveInHierarchy: true };
    }

    /// <summary>What was won is shown, and goes again.</summary>
    protected void TakeRewards()
    {
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), "no reward is shown");
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        World.Run(30);
    }

    /// <summary>Time passes on the servers, and the client hears of it.</summary>
    protected void Pass(TimeSpan time, Func<bool> until)
    {
        Servers.Clock.Ahead += time;
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(until, "that time does not come");
        World.Run(5);
    }

    protected static long Purse => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD);

    protected void SetGold(long gold)
    {
        Change(role => role[RoleKey.Gold] = gold);
        // All gold counts as bought.
        SpinUntil(() => Purse == gold && MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_PAY_GOLD) == gold, "the client does not hear of its gold");
    }

    /// <summary>Says yes to what the game asks.</summary>
    protected void Agree()
    {
        SpinUntil(() => DialogManager.Instance.CommonDialog is not null, "nobody asks");
        World.Run(20);
        var question = DialogManager.Instance.CommonDialog!;
        Tap(question.Node, "actionnode/shownode/Bottom/BtnOK");
        SpinUntil(() => DialogManager.Instance.CommonDialog != question, "the question stays");
        World.Run(10);
    }

    /// <summary>The game tells the player something that floats by.</summary>
    protected void Tells(Action touch)
    {
        var before = FlyWordManager.Instance.SystemTips.Count;
        touch();
        SpinUntil(() => FlyWordManager.Instance.SystemTips.Count > before, "nothing answers the touch");
    }

    protected static string Text(Node window, string path) => window.Child(path).Get<UILabel>()!.Text;
}
