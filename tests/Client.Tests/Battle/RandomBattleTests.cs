/*
 * Fights 3000 drawn battles of one type twice and compares seed, winner, rounds and checksum.
 * Fight derives the whole battle from its seed, and in the first run it also holds the replay
 * against the battle itself.
 */
using Bench;
using BattleType = Client.BattleManager.BattleType;

namespace Client.Tests.Battle;

public class RandomBattleTests : BattleFixture
{
    const int Count = 3000;

    /// <summary>The second time backwards, so that no battle can owe anything to the one before it.</summary>
    [Theory(Explicit = true)]
    [InlineData(BattleType.MAIN_QUEST)]
    [InlineData(BattleType.MIRROR)]
    public void Thousands_end_alike_in_two_runs_and_in_their_replays(BattleType type)
    {
        var seeds = Enumerable.Range(1, Count).ToArray();
        var first = seeds.Select(seed => Fight(type, seed, withReplay: true)).ToArray();
        // Seeds start at 1, so the result of seed 3000 lies at index 2999. Replays were compared
        // in the first run and are left out here.
        foreach (var seed in seeds.Reverse()) Assert.Equal(first[seed - 1], Fight(type, seed, withReplay: false));
        Assert.Empty(Errors);
    }

    static (int Seed, BattleCore.AttackStatu Winner, int Rounds, ulong Checksum) Fight(BattleType type, int seed, bool withReplay)
    {
        // A new Random from the seed makes both runs draw the same lineup.
        var data = Lineups.Draw(new Random(seed), isDuel: type == BattleType.MIRROR);
        var way = Way(BattleRun.Fight(data, type));
        if (withReplay) Assert.Equal(way, Way(BattleRun.Replay(data, type)));
        // The seed is part of the result, so a failed comparison names the battle to repeat.
        return way;

        (int, BattleCore.AttackStatu, int, ulong) Way(BattleOutcome outcome) => (seed, outcome.winner, outcome.rounds, outcome.checksum);
    }
}
