using System.Text.RegularExpressions;

namespace StandIn.Tests;

sealed partial class ButtonResults
{
    /// <summary>
    /// The number of similar buttons to click, such as the heroes in a list. Each click that opens a new window raises the number by one.
    /// </summary>
    const int MinOfOneKind = 2, MaxOfOneKind = 30;
    /// <summary>If the test fails to return to a window this many times, it skips the rest of the window's buttons.</summary>
    const int MaxLosses = 3;

    const string LeadsAway = "(leads away)";

    readonly SortedDictionary<string, (Button Button, Outcome Outcome)> results = [];
    readonly Dictionary<string, int> tries = [], newWindowCounts = [];
    readonly HashSet<string> windows = [];
    readonly List<(string Window, string Why)> lostWindows = [];

    public int Count => results.Count;
    public int Touches { get; private set; }

    /// <summary>
    /// Includes groups of similar buttons in which no button does anything. A single button that does nothing is no error, since it may be the
    /// selected one.
    /// </summary>
    public IEnumerable<string> Errors => results.Values.Where(static result => result.Outcome.IsError)
        .Concat(results.Values.GroupBy(static result => Digits().Replace(result.Button.Kind, "#")).Where(static alike => alike.All(static result => result.Outcome.IsNothing))
            .Select(static alike => alike.First()))
        .Select(static result => $"{result.Button.Name}: {result.Outcome}");

    public IEnumerable<string> Report =>
    [
        .. results.Values.Select(static result => $"{result.Button.Name}: {result.Outcome}"),
        .. lostWindows.Select(static loss => $"the test could not return to {loss.Window}: {loss.Why}"),
        $"{Count} buttons in {windows.Count} windows: {string.Join(' ', windows.Order())}",
    ];

    public bool IsWanted(Button button) =>
        !results.ContainsKey(button.Name) && tries.GetValueOrDefault(button.Kind) < Math.Min(MaxOfOneKind, MinOfOneKind + newWindowCounts.GetValueOrDefault(button.Kind));

    public void Begin(Button button)
    {
        Touches++;
        tries[button.Kind] = tries.GetValueOrDefault(button.Kind) + 1;
        results[button.Name] = (button, new Outcome(LeadsAway));
    }

    public void End(Button button, Outcome outcome) => results[button.Name] = (button, outcome);

    /// <summary>
    /// Records that the test could not return to a window. It clicks the window's remaining buttons when it reaches the window again.
    /// </summary>
    /// <param name="door">The button that last led to the window.</param>
    public void AddLostWindow(string window, Button door, string why)
    {
        lostWindows.Add((window, why));
        if (lostWindows.Count(loss => loss.Window == window) >= MaxLosses) return;
        windows.Remove(window);
        results.Remove(door.Name);
        tries[door.Kind]--;
    }

    /// <summary>Records that a button has opened a window. Returns whether the window is new.</summary>
    public bool AddWindow(string window, Button door)
    {
        if (!windows.Add(window)) return false;
        newWindowCounts[door.Kind] = newWindowCounts.GetValueOrDefault(door.Kind) + 1;
        return true;
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();
}

/// <param name="Text">The first change on the screen, or an error. Empty if nothing happened.</param>
readonly record struct Outcome(string Text, bool IsError = false)
{
    public bool IsNothing => Text.Length == 0;

    public override string ToString() => IsNothing ? "nothing happens" : Text;
}
