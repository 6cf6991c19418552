namespace StandIn;

static class RewardLists
{
    /// <summary>Returns the first reward of a list and a random one of the others.</summary>
    public static rw[] Of(IReadOnlyList<IntegerList> finds) =>
        [.. finds.Take(1).Concat(finds.Count > 1 ? [Game.Any([.. finds.Skip(1)])] : []).Select(static find => new rw(find.list[0], find.list[1], 0))];

    public static rw[] Pack(List<int> things, List<int> counts) => [.. things.Zip(counts, static (proto, count) => new rw(proto, count, 0))];

    /// <summary>Merges rewards of the same item into one.</summary>
    public static rw[] Together(IEnumerable<rw> all) =>
        [.. all.GroupBy(static thing => thing.protoid).Select(static same => new rw(same.Key, same.Sum(static thing => thing.count), 0))];

    public static rw[] All(IEnumerable<IntegerList> prizes) => [.. prizes.Select(static prize => new rw(prize.list[0], prize.list[1], 0))];
}
