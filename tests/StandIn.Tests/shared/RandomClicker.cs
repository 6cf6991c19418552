using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Clicks at random, once or several times, and sometimes presses the back key. Keeps the last clicks for error messages.</summary>
sealed class RandomClicker : IDisposable
{
    const int ClicksPerBackKey = 8;

    readonly Random dice;
    readonly List<string> clickLog = [];

    public RandomClicker(Random dice)
    {
        this.dice = dice;
        Log.Received += RecordError;
    }

    public string LastTouches => string.Join("\n", clickLog.TakeLast(15));

    /// <summary>Clicks a random point, or the middle of a random node.</summary>
    /// <param name="window">The name of the topmost window, for error messages.</param>
    public void Touch(World world, string window)
    {
        Node[] boxes = [.. UIManager.Instance.uiRoot!.GetAll<HitBox>().Where(static box => box.Node.ActiveInHierarchy).Select(static box => box.Node)];
        dice.Shuffle(boxes);
        var box = dice.Next(3) == 0 ? null : Array.Find(boxes, box => CanClick(world, box));
        var point = box is null ? new Vector2(dice.Next(-660, 660), dice.Next(-370, 370)) : Hand.Middle(box);
        clickLog.Add($"{window}: {world.Ui.Touch.Pick(point)?.Path}");
        for (var times = dice.Next(1, 4); times > 0; times--) new Hand(world).Click(point);
        if (dice.Next(ClicksPerBackKey) == 0 && Global.isSessionOpen) PressBack(world);
    }

    /// <summary>
    /// Whether a player can click on the middle of a node. Nodes outside the screen, such as markers in the town, do not count, although a simulated
    /// click would reach them.
    /// </summary>
    public static bool CanClick(World world, Node node)
    {
        var (point, view) = (Hand.Middle(node), world.Ui.View);
        return Math.Abs(point.X) <= view.Width / 2 && Math.Abs(point.Y) <= view.Height / 2 && world.Ui.Touch.Pick(point) == node;
    }

    /// <summary>Closes open tips with a click outside them, since they would cover every window that opens later.</summary>
    public static void CloseTips(World world)
    {
        const int max = 8;
        Vector2 beside = new(-660, -370);
        for (var i = 0; i < max && world.Ui.Touch.Pick(beside)?.Name.Equals("clickArea", StringComparison.OrdinalIgnoreCase) == true; i++)
        {
            new Hand(world).Click(beside);
            world.Run(Clock.FramesPerSecond);
        }
    }

    /// <summary>Presses the back key. If the game asks whether to quit, closes this dialog.</summary>
    void PressBack(World world)
    {
        clickLog.Add("the back key");
        var wasAsked = PopWindowManager.Instance.isOpen(WndNameDefine.TOP_DIALOG);
        world.Ui.Input.ReportBack();
        world.Step();
        if (!wasAsked && Global.isSessionOpen) PopWindowManager.Instance.hide(WndNameDefine.TOP_DIALOG, false);
    }

    void RecordError(string message, string stack, LogKind kind)
    {
        if (kind is LogKind.Error or LogKind.Exception) clickLog.Add($"{message}\n{stack}");
    }

    public void Dispose() => Log.Received -= RecordError;
}
