using Client.Tests;

namespace StandIn.Tests;

/// <summary>
/// Touches each button of each window to which the doors of the town lead, and names those after which nothing happens, or an error does.
/// Run with "--long"; artifacts/buttons tells what came of each.
/// </summary>
public sealed class EveryButtonTests
{
    const int Expected = 600;

    /// <param name="isAlone">Nobody knows him. Else he has a guild with land, friends, letters, and much to claim.</param>
    [Theory(Explicit = true)]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Each_one_does_something(bool isAlone)
    {
        await using var servers = await Servers.Start();
        var doors = new Doors();
        // Some lead away for good: into a fight, to another town or out of the game. Somebody else goes on then, until there is nothing new.
        for (var before = -1; doors.Touches > before;)
        {
            before = doors.Touches;
            using var visit = new ButtonVisit(servers, doors, isAlone || before > 0 ? null : Befriend);
            visit.Walk();
        }
        var folder = Directory.CreateDirectory(Path.Combine(SourceTree.Top, "artifacts/buttons")).FullName;
        await File.WriteAllLinesAsync(Path.Combine(folder, isAlone ? "alone.txt" : "in-company.txt"), doors.Report, TestContext.Current.CancellationToken);
        var faults = string.Join('\n', doors.Faults);
        Assert.True(faults.Length == 0, faults);
        Assert.True(doors.Count >= Expected, $"only {doors.Count} buttons were found");
    }

    static void Befriend(Role role)
    {
        foreach (var trial in (ITrial[])[new SampleGuild(), new SampleLand(), new SampleFriends(), new SamplePost(), new SamplePass(), new SampleTasks()]) trial.Prepare(role);
    }
}
