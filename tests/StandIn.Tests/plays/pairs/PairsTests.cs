namespace StandIn.Tests;

/// <summary>
/// Whatever a captain has under way, and whatever happens to him meanwhile: he has no less than from the one and the other alone, and the servers refuse
/// nothing that a window offers. Run with "--long". A new feature adds a line to <see cref="Venture"/>, a new event one to <see cref="Accident"/>.
/// </summary>
public sealed class PairsTests : PairsFixture
{
    [Theory(Explicit = true)]
    [MemberData(nameof(Ventures))]
    public async Task Nothing_is_lost_between_two_things(string name)
    {
        var venture = Venture.All[name];
        List<string> faults = [];
        var calm = await Play(venture, null);
        var gain = Difference(calm.Worth, (await Alone("", venture.Hours)).Worth);
        faults.AddRange(calm.Faults);
        // A guild that chooses its members finds fewer of them meanwhile, and grows more slowly.
        string[] apart = venture.LeavesGuild ? ["guild"] : [];
        foreach (var (what, accident) in Accident.All)
        {
            var (both, without) = (await Play(venture, accident), await Alone(what, venture.Hours));
            faults.AddRange(both.Faults.Except(without.Faults).Select(fault => $"{what}: {fault}"));
            if (rightly.GetValueOrDefault(name, []).Contains(what)) continue;
            Compare(faults, what, Difference(both.Worth, without.Worth), gain, venture.IsLucky, [.. accident.Unlike, .. apart]);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
