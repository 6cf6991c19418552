using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Clicks on windows whose assets are still loading. Until they have arrived, the player can only close the window.</summary>
public sealed class EarlyClickTests : WindowWalk
{
    const int MaxClicks = 14, MinUnfilledWindows = 60;

    /// <summary>The number of frames after which a click no longer counts as the second half of a double click.</summary>
    const int Pause = 21;

    [Fact]
    public void Early_clicks_cause_no_errors()
    {
        List<string> wrong = [];
        var unfilled = 0;
        foreach (var name in AllWindows().Except(ExitWindows))
        {
            if (Open(name) is not { } first) continue;
            Windows.hide(name, false);
            Run(8);
            var errors = Errors.Count;
            if (OpenWithoutAssets(name, first.Arguments) is { } window && !window.GetIsBaseWndTriggerComplete())
            {
                unfilled++;
                ClickButtons(window);
            }
            DeliverAssets();
            wrong.AddRange(Errors.Skip(errors).Distinct().Select(error => $"{name}: {error}"));
            if (!WaitUntilFree()) wrong.Add($"{name}: {State}");
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(unfilled >= MinUnfilledWindows, $"only {unfilled} windows were clicked");
    }

    /// <summary>Opens a window, but only loads its template.</summary>
    BaseWnd? OpenWithoutAssets(string name, object?[] arguments)
    {
        Assets.IsHoldingBack = true;
        Windows.open(name, arguments);
        Assets.Deliver(1);
        for (var frame = 0; frame < 20 && Windows.getWndByname(name) is null; frame++) World.Step();
        return Windows.getWndByname(name);
    }

    void DeliverAssets()
    {
        Assets.IsHoldingBack = false;
        // Assets that have arrived can request others.
        for (var times = 0; times < 5; times++) Assets.Deliver();
        Run(12);
    }

    void ClickButtons(BaseWnd window)
    {
        World.Run(Pause);
        foreach (var node in window.Node.GetAll<HitBox>().Select(static box => box.Node).Where(static node => !node.Path.Contains("close", StringComparison.OrdinalIgnoreCase)).Take(MaxClicks).ToArray())
        {
            if (window.IsDestroyed || DialogManager.Instance.TopDialog is not null) return;
            if (node is not { IsDestroyed: false, ActiveInHierarchy: true } || !RandomClicker.CanClick(World, node)) continue;
            new Hand(World).Click(node);
            World.Run(Pause);
        }
    }
}
