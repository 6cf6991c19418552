namespace StandIn;

/// <summary>Draws the random heroes that players recruit at the tavern. Uses the same chances as the client displays.</summary>
public sealed class HeroDraw
{
    public const int DrawsPerBatch = 10;
    /// <summary>A hero with five stars is guaranteed within this many draws.</summary>
    public const int MaxDrawsToFiveStars = 60;
    const int ThreeStars = 3, FourStars = 4, FiveStars = 5;

    static readonly (int Star, string Row)[] rates = [(ThreeStars, BarDefine.COMMON_3STAR_LIMIT_KEY), (FourStars, BarDefine.COMMON_4STAR_LIMIT_KEY), (FiveStars, BarDefine.COMMON_5STAR_LIMIT_KEY)];

    readonly (int Value, int Weight)[] stars;
    readonly Dictionary<int, (int Value, int Weight)[]> heroes;
    readonly (int Value, int Weight)[] featuredHeroes;

    public HeroDraw(Game game, bar_card_pool_protoItem pool) : this(game, pool.card_pools, pool.show_diff) { }

    /// <param name="stage">The weights of featured heroes, as pairs of hero and weight. All other heroes have the weight 1.</param>
    public HeroDraw(Game game, IEnumerable<int> pool, IEnumerable<IntegerList> stage)
    {
        stars = StarChances(game);
        var shown = stage.ToDictionary(static show => show.list[0], static show => show.list[1]);
        heroes = pool.GroupBy(hero => game.Table<servant_hero_proto>().FindById(hero)!.star)
            .ToDictionary(static group => group.Key, group => group.Select(hero => (hero, shown.GetValueOrDefault(hero, 1))).ToArray());
        featuredHeroes = [.. heroes[FiveStars].Where(hero => shown.ContainsKey(hero.Value))];
    }

    /// <summary>Returns the chances for three, four and five stars. The client displays the same values.</summary>
    static (int Value, int Weight)[] StarChances(Game game) => [.. rates.Select(rate => (rate.Star, game.Table<bar_common_proto>().Find(rate.Row)!.value))];

    /// <summary>Returns a random hero. Of ten in a row, at least one has four or more stars.</summary>
    public int Draw(Tavern tavern)
    {
        tavern.GuestsSinceFiveStars++;
        tavern.GuestsSinceFourStars++;
        var star = tavern.GuestsSinceFiveStars >= MaxDrawsToFiveStars ? FiveStars : PickWeighted(stars);
        if (tavern.GuestsSinceFourStars >= DrawsPerBatch && star == ThreeStars) star = FourStars;
        if (star != ThreeStars) tavern.GuestsSinceFourStars = 0;
        if (star == FiveStars) tavern.GuestsSinceFiveStars = 0;
        // The switch also applies to a five-star hero who comes early by luck, since the wait for the promised hero would otherwise start again.
        return PickWeighted(star == FiveStars && tavern.PrefersFeaturedHeroes && featuredHeroes.Length > 0 ? featuredHeroes : heroes[star]);
    }

    /// <summary>Returns a random value. Values with a higher weight are more likely.</summary>
    internal static int PickWeighted((int Value, int Weight)[] choices)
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
