namespace StandIn;

/// <summary>Who comes when somebody rings at the tavern: by the chances that players are shown, and by what they are promised.</summary>
public sealed class Guests
{
    public const int Ten = 10;
    /// <summary>So many guests after the last one of five stars comes the next, at the latest.</summary>
    public const int LongestWait = 60;
    const int Usual = 3, Rare = 4, Rarest = 5;

    static readonly (int Star, string Row)[] rates = [(Usual, BarDefine.COMMON_3STAR_LIMIT_KEY), (Rare, BarDefine.COMMON_4STAR_LIMIT_KEY), (Rarest, BarDefine.COMMON_5STAR_LIMIT_KEY)];

    readonly (int Value, int Weight)[] stars;
    readonly Dictionary<int, (int Value, int Weight)[]> heroes;
    readonly (int Value, int Weight)[] onStage;

    public Guests(Game game, bar_card_pool_protoItem pool) : this(game, pool.card_pools, pool.show_diff) { }

    /// <param name="stage">Heroes with how many times as often as others of their stars they come.</param>
    public Guests(Game game, IEnumerable<int> pool, IEnumerable<IntegerList> stage)
    {
        stars = Stars(game);
        var shown = stage.ToDictionary(static show => show.list[0], static show => show.list[1]);
        heroes = pool.GroupBy(hero => game.Table<servant_hero_proto>().FindById(hero)!.star)
            .ToDictionary(static group => group.Key, group => group.Select(hero => (hero, shown.GetValueOrDefault(hero, 1))).ToArray());
        onStage = [.. heroes[Rarest].Where(hero => shown.ContainsKey(hero.Value))];
    }

    /// <summary>How often things of each number of stars come, as players are told.</summary>
    internal static (int Value, int Weight)[] Stars(Game game) => [.. rates.Select(rate => (rate.Star, game.Table<bar_common_proto>().Find(rate.Row)!.value))];

    /// <summary>Ten guests in a row bring at least one of four stars, however they were called.</summary>
    public int[] Ring(Tavern tavern, int count)
    {
        var guests = new int[count];
        for (var i = 0; i < count; i++)
        {
            tavern.SinceRarest++;
            tavern.SinceRare++;
            var isDue = tavern.SinceRarest >= LongestWait;
            var star = isDue ? Rarest : Any(stars);
            if (tavern.SinceRare >= Ten && star == Usual) star = Rare;
            guests[i] = Any(isDue && tavern.IsEnhanced && onStage.Length > 0 ? onStage : heroes[star]);
            if (star != Usual) tavern.SinceRare = 0;
            if (star == Rarest) tavern.SinceRarest = 0;
        }
        return guests;
    }

    /// <summary>Draws one of several, some more often than others.</summary>
    internal static int Any((int Value, int Weight)[] choices)
    {
        var at = GameRandom.Next(choices.Sum(static choice => choice.Weight));
        foreach (var (value, weight) in choices)
        {
            at -= weight;
            if (at < 0) return value;
        }
        return choices[^1].Value;
    }
}
