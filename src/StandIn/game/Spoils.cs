namespace StandIn;

/// <summary>What a victory away from the road pays, from the list that the player was shown.</summary>
static class Spoils
{
    /// <summary>The first of them is always there, and one of the others.</summary>
    public static rw[] Of(IReadOnlyList<IntegerList> finds) => [.. finds.Take(1).Concat(finds.Count > 1 ? [Game.Any([.. finds.Skip(1)])] : []).Select(static find => new rw(find.list[0], find.list[1], 0))];

    public static rw[] All(IEnumerable<IntegerList> prizes) => [.. prizes.Select(static prize => new rw(prize.list[0], prize.list[1], 0))];
}
