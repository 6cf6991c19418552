namespace StandIn;

/// <summary>Draws the heroes that join at the tavern, by the chances that players are shown.</summary>
public sealed class Guests
{
    public const int Ten = 10;
    /// <summary>The maximum number of draws for the next hero with five stars.</summary>
    public const int LongestWait = 60;
    const int Usual = 3, Rare = 4, Rarest = 5;

    static readonly (int Star, string Row)[] rates = [(Usual, BarDefine.COMMON_3STAR_LIMIT_KEY), (Rare, BarDefine.COMMON_4STAR_LIMIT_KEY), (Rarest, BarDefine.COMMON_5STAR_LIMIT_KEY)];

    readonly (int Value, int Weight)[] stars;
    readonly Dictionary<int, (int Value, int Weight)[]> heroes;
    readonly (int Value, int Weight)[] onStage;

    public Guests(Game game, bar_card_pool_protoItem pool) : this(game, pool.card_pools, pool.show_diff) { }

    /// <param name="stage">Pairs of a featured hero and its weight, compared to other heroes with as many stars.</param>
    public Guests(Game game, IEnumerable<int> pool, IEnumerable<IntegerList> stage)
    {
        stars = Stars(game);
        var shown = stage.ToDictionary(static show => show.list[0], static show => show.list[1]);
        heroes = pool.GroupBy(hero => game.Table<servant_hero_proto>().FindById(hero)!.star)
            .ToDictionary(static group => group.Key, group => group.Select(hero => (hero, shown.GetValueOrDefault(hero, 1))).ToArray());
        onStage = [.. heroes[Rarest].Where(hero => shown.ContainsKey(hero.Value))];
    }

    /// <summary>Returns the chances of each number of stars, as players are shown them.</summary>
    internal static (int Value, int Weight)[] Stars(Game game) => [.. rates.Select(rate => (rate.Star, game.Table<bar_common_proto>().Find(rate.Row)!.value))];

    /// <summary>Draws heroes. Ten draws in a row include at least one hero with four or more stars, also over several calls.</summary>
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

    /// <summary>Returns a random value, by weight.</summary>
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
