using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

sealed class Wanderer(World world)
{
    const int TimeoutFrames = 20 * Clock.FramesPerSecond, MaxFightFrames = 20_000, FramesBetweenClicks = 6;
    const string City = "city";

    static readonly Vector2 outsidePoint = new(-660, -370);

    readonly Hand hand = new(world);

    /// <summary>The names of the windows in which the simulated player has clicked, in order.</summary>
    public List<string> ClickedWindows { get; } = [];

    /// <summary>The name of the top window. If no window is open, this is <see cref="City"/> in the city, and empty everywhere else.</summary>
    public static string Top => PopWindowManager.Instance.OpenWindowNames.LastOrDefault(PopWindowManager.Instance.IsFullyOpen) ?? (IsInCity ? City : "");

    public static bool IsInCity => ExplorationBot.IsInCity && SceneManager.Instance.P_IsInMainCity && !PopWindowManager.Instance.isHaveOpenWnd();

    /// <summary>The text of the open dialog, if there is one. For error messages.</summary>
    public static string Question =>
        string.Concat((DialogManager.Instance.TopDialog ?? DialogManager.Instance.CommonDialog)?.Node.GetAll<UILabel>().Select(static label => $"; {label.Text}") ?? []);

    public void PlayUntil(Func<bool> isDone)
    {
        var fought = 0;
        for (var (frame, stillSince) = (0, 0); !isDone(); frame++)
        {
            world.Step();
            if (!BattleManager.Instance.IsInbattle) fought = 0;
            else
            {
                Assert.True(++fought < MaxFightFrames, $"a fight did not end: {BattleManager.Instance.p_statu}, top window {Top}, paused: {Global.schedulerMgr.GetIsPause()}, level {ExploreManager.Instance.GetLastEnterSection()}");
                UICenterManager.Instance.SetIsAuto(true);
                stillSince = frame;
                if (Top.Length == 0) continue;
            }
            Thread.Sleep(1);
            if (frame % FramesBetweenClicks != 0 || isDone()) continue;
            var before = Top;
            // If there is nothing to click, clicks outside the window. This closes rewards, results and announcements.
            if (ExplorationBot.Next() is { } target) hand.Click(target);
            else if (PopWindowManager.Instance.isHaveOpenWnd()) hand.Click(outsidePoint);
            if (before.Length > 0 && before != ClickedWindows.LastOrDefault())
            {
                ClickedWindows.Add(before);
                stillSince = frame;
            }
            Assert.True(frame - stillSince < TimeoutFrames, $"the game is stuck at \"{Top}\" after {string.Join(", ", ClickedWindows.TakeLast(8))}; level {ExploreManager.Instance.GetLastEnterSection()}{Question}");
        }
    }
}
