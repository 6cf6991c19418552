using Client.Tests;
using Client.Tests.Windows;

namespace StandIn.Tests;

/// <summary>
/// Touches each button of each window to which the doors of the main screen lead, and names those after which nothing happens, or an error does.
/// Run with "--long"; each part takes one door in so many.
/// </summary>
public sealed class EveryButtonTests
{
    const int Parts = 1;

    [Theory(Explicit = true)]
    [InlineData(0)]
    public async Task Each_button_does_something(int part)
    {
        await using var servers = await Servers.Start();
        var doors = new Doors(part, Parts);
        // Some buttons lead away for good: into a fight, to another town or out of the game. Somebody else goes on then, until there is nothing new.
        for (var before = -1; doors.Touches > before;)
        {
            before = doors.Touches;
            using var visit = new ButtonVisit(servers, doors);
            visit.Walk();
        }
        await File.WriteAllLinesAsync(Path.Combine(Directory.CreateDirectory(Path.Combine(SourceTree.Top, "artifacts/buttons")).FullName, $"{part}.txt"), doors.Report, TestContext.Current.CancellationToken);
        Assert.Empty(doors.Faults);
        Assert.True(doors.Touched > 50, $"only {doors.Touched} buttons were found");
    }
}

/// <summary>What has been touched, and what came of it.</summary>
/// <param name="part">Of the doors in the main screen, these are tried.</param>
sealed class Doors(int part, int parts)
{
    /// <summary>Alike buttons of a list, such as its heroes, are tried so often, and on as long as they lead somewhere new.</summary>
    const int EnoughOfOneKind = 2, MostOfOneKind = 30, MostLosses = 3;

    readonly SortedDictionary<string, string> results = [];
    readonly Dictionary<string, int> kinds = [], newsOf = [];
    readonly List<string> mainDoors = [];
    readonly HashSet<string> windows = [];
    readonly List<string> lost = [];

    public int Touched => results.Count;
    public int Touches { get; private set; }
    public IEnumerable<string> Faults => results.Where(static result => result.Value.Length > 0 && !result.Value.StartsWith('(')).Select(static result => $"{result.Key}: {result.Value}");
    public IEnumerable<string> Report => results.Select(static result => $"{result.Key}: {result.Value}").Concat(lost).Append($"{results.Count} buttons in {windows.Count} windows: {string.Join(' ', windows.Order())}");

    public bool IsWanted(Button button)
    {
        if (results.ContainsKey(button.Name) || kinds.GetValueOrDefault(button.Kind) is var tried && (tried >= MostOfOneKind || tried >= EnoughOfOneKind + newsOf.GetValueOrDefault(button.Kind))) return false;
        if (button.Window.Length > 0) return true;
        if (!mainDoors.Contains(button.Kind)) mainDoors.Add(button.Kind);
        return mainDoors.IndexOf(button.Kind) % parts == part;
    }

    public void Begin(Button button)
    {
        Touches++;
        kinds[button.Kind] = kinds.GetValueOrDefault(button.Kind) + 1;
        results[button.Name] = "(leads away)";
    }

    public void End(Button button, string fault) => results[button.Name] = fault;

    /// <summary>The way back to a window has gone, so the rest of it waits until somebody comes there again.</summary>
    public void Lose(string window, Button door, string why)
    {
        lost.Add($"{window}: {why}");
        if (lost.Count(line => line.StartsWith($"{window}: ", StringComparison.Ordinal)) >= MostLosses) return;
        windows.Remove(window);
        results.Remove(door.Name);
        kinds[door.Kind]--;
    }

    /// <summary>True for one that nobody has seen yet.</summary>
    public bool Enter(string window, Button door)
    {
        if (!windows.Add(window)) return false;
        newsOf[door.Kind] = newsOf.GetValueOrDefault(door.Kind) + 1;
        return true;
    }
}
