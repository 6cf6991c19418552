using System.Reflection;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Checks that each window is up to date after the server's response to a click. An outdated window would offer goods that are sold out.
/// </summary>
public sealed class ResponseTests : StoppedClockWalk
{
    const int MinRequests = 100;

    /// <summary>
    /// Windows that look different when they open. The achievement chests scroll to the next one, the pool's light moves for some seconds, and the list
    /// of friends selects the first one. In the other two, each click adds a hero to the team.
    /// </summary>
    static readonly string[] excludedWindows =
    [
        .. ExitWindows, WndNameDefine.ACHIEVEREWARD_WND, WndNameDefine.WISH_POOL_WND, WndNameDefine.FRIEND_WND, WndNameDefine.AUTO_BENEFIT_CHANGEMEMBER_WND, WndNameDefine.SALLY_INFO_WND,
    ];

    readonly List<(MethodInfo Send, object?[] Arguments)> requests = [];
    bool hasClosed;

    [Fact]
    public void Window_shows_the_result_of_each_request()
    {
        List<string> old = [];
        HashSet<string> tested = [];
        foreach (var view in AllWindows().Except(excludedWindows).SelectMany(ViewsOf))
        {
            if (Open(view) is null) continue;
            foreach (var button in TabsOf(view.Window))
            {
                if (Find(view.Window, button) is null && Open(view) is null) break;
                if (Click(view.Window, button) is not { Length: > 0 } names || !tested.Add($"{view.Window} {names}")) continue;
                // Clicks again in a new window, without the selections that earlier clicks have made.
                if (Open(view) is not { } window) break;
                var before = DescribeWindow(window);
                if (Click(view.Window, button) != names) continue;
                Send();
                old.AddRange(OldLines(window, view, before).Take(6).Select(line => $"{view} was not updated after {names}: {line}"));
            }
        }
        Assert.True(old.Count == 0, string.Join('\n', old));
        Assert.True(tested.Count >= MinRequests, $"only {tested.Count} requests were sent");
    }

    /// <summary>
    /// Returns the lines that only the old window has ("-") and those that only a newly opened one has ("+"). Leaves out what the player has selected.
    /// </summary>
    IEnumerable<string> OldLines(BaseWnd window, View view, HashSet<string> before)
    {
        foreach (var other in Windows.OpenWindowNames.Except([view.Window]).ToArray()) Windows.hide(other, false);
        Run(20);
        if (Windows.getWndByname(view.Window) != window) return [];
        var shown = DescribeWindow(window);
        HashSet<string>? lines = null;
        // Opens the window twice, since some parts look different each time.
        for (var i = 0; i < 2 && lines is not { Count: 0 }; i++)
        {
            if (Reopen(view, window.Arguments) is not { } next) return [];
            var fresh = DescribeWindow(next);
            var found = before.Intersect(shown).Except(fresh).Select(static line => $"- {line}").Concat(fresh.Except(before).Except(shown).Select(static line => $"+ {line}"));
            lines = [.. lines?.Intersect(found) ?? found];
        }
        return lines!;
    }

    BaseWnd? Reopen(View view, object?[] arguments)
    {
        Windows.hide(view.Window, false);
        Run(8);
        Windows.open(view.Window, arguments);
        Run(50);
        return Windows.getWndByname(view.Window) is { } window && (view.Button.Length == 0 || SwitchView(view.Window, view.Button)) ? window : null;
    }

    /// <summary>
    /// Clicks a button and confirms what the game asks. Keeps the requests instead of sending them, and returns their names. Returns none if the
    /// click closes the window.
    /// </summary>
    string Click(string window, string button)
    {
        requests.Clear();
        hasClosed = false;
        var slots = blockedMethods.SelectMany(static each => MethodSlots.Of(each.Owner, each.Method)).ToArray();
        foreach (var slot in slots) slot.Fill((_, arguments) => Record(slot.Method, arguments));
        try
        {
            if (Find(window, button) is { } node) new Hand(World).Click(node);
            Run(20);
        }
        finally
        {
            foreach (var slot in slots) slot.Fill(null);
        }
        TipsManager.Instance.CloseAll();
        return hasClosed ? "" : string.Join(' ', requests.Select(static request => request.Arguments[0]!.GetType().Name).Distinct());
    }

    object? Record(MethodInfo method, object?[] arguments)
    {
        hasClosed |= method.Name.StartsWith("hide", StringComparison.Ordinal);
        if (method.Name == nameof(NetWorkManager.SendMsg) && arguments[0] is not null) requests.Add((method, arguments));
        if (method.Name == nameof(PopWindowManager.open) && requests.Count == 0)
        {
            switch (arguments[1])
            {
                case object?[] and [DialogVo question]: (question.btnLeftFunc ?? question.btnMidFunc)?.Invoke(new MessageResult()); break;
                case object?[] and [MallInfoData purchase]: purchase.p_cickAction?.Invoke(Math.Max(1, purchase.p_maxcount)); break;
            }
        }
        return method.ReturnType == typeof(bool) ? false : null;
    }

    void Send()
    {
        foreach (var (send, arguments) in requests) send.Invoke(NetWorkManager.Instance, arguments);
        Run(40);
    }
}
