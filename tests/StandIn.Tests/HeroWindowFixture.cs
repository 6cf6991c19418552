/*
 * Gives tests of windows the touches of a player, each with the waiting that it needs. The
 * constructor returns once the city stands. Open goes through Standing, which hands out the node
 * of a window only after it has settled, and Tap takes such a node, or a path below it. Agree and
 * Tells wrap what the game does in answer: a question, or words that float by.
 */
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

    protected Node Open(string window, params object?[] arguments)
    {
        Assert.True(Windows.open(window, arguments));
        return Standing(window);
    }

    protected Node Standing(string window)
    {
        // Also of use for windows that the game opens by itself, since nothing is opened here.
        // Running on for a while lets the window settle before its node is used.
        SpinUntil(() => Windows.IsStanding(window) && !LoadingManager.Instance.Jobs.Any(), $"{window} does not open");
        World.Run(35);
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
        // A touch while a request is under way would meet a locked screen, so the tap waits until
        // no job is left.
        SpinUntil(() => !LoadingManager.Instance.Jobs.Any(), "the screen stays locked");
        Finger.Click(button);
    }

    /// <summary>Says yes to what the game asks.</summary>
    protected void Agree()
    {
        SpinUntil(() => DialogManager.Instance.CommonDialog is not null, "nobody asks");
        World.Run(20);
        Tap(DialogManager.Instance.CommonDialog!.Node, "actionnode/shownode/Bottom/BtnOK");
        SpinUntil(() => DialogManager.Instance.CommonDialog is null, "the question stays");
        World.Run(10);
    }

    /// <summary>The game tells the player something that floats by.</summary>
    protected void Tells(Action touch)
    {
        // The count is taken before the touch, so tips that were there already do not pass for an
        // answer.
        var before = FlyWordManager.Instance.SystemTips.Count;
        touch();
        SpinUntil(() => FlyWordManager.Instance.SystemTips.Count > before, "nothing answers the touch");
    }

    protected static string Text(Node window, string path) => window.Child(path).Get<UILabel>()!.Text;
}
