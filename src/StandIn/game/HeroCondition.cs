namespace StandIn;

/// <summary>The health and wounds of the player's own heroes. Both carry over from one fight to the next.</summary>
static class HeroCondition
{
    /// <summary>The health of a slightly hurt hero, compared to the maximum health.</summary>
    public const int SlightlyHurtPerMille = 900;

    public static long MaxHealth(Role role, Hero hero) =>
        Convert.ToInt64(Array.Find(HeroAttributes.Of(role, hero), static number => number.key == AttrKeyDefine.ATTR_HPMAX)!.value);

    public static bool Stands(Role role, long hero) => role.Hero(hero) is var one && one.LostHealth < MaxHealth(role, one);

    public static byte MoodOf(Hero hero, int[] lucky) =>
        (byte)(lucky.Contains(hero.Proto) ? ExploreDefine.HERO_MOOD_STATU.LUCK : ExploreDefine.HERO_MOOD_STATU.NORMAL);

    /// <summary>Returns the heroes' status for the client. Contains no attributes, since the client already knows them.</summary>
    public static battle_hero_status[] ToWire(IEnumerable<Hero> heroes, int[] lucky) =>
        [.. heroes.Select(hero => new battle_hero_status(hero.Id, MoodOf(hero, lucky), new display_hero(), []))];

    public static void SetHealth(Role role, Hero hero, long left) =>
        role.Change(hero, each => each.LostHealth = Math.Clamp(MaxHealth(role, each) - left, 0, MaxHealth(role, each)));

    /// <param name="share">The health after the revival, in thousandths of the maximum health.</param>
    public static void Revive(Role role, Hero hero, int share) =>
        role.Change(hero, each => each.LostHealth = MaxHealth(role, each) * (Units.PerMille - share) / Units.PerMille);

    public static void Recover(Role role, Hero hero) => role.Change(hero, static each =>
    {
        each.LostHealth = 0;
        each.Wounds = [];
    });

    /// <summary>
    /// Heals a hero at home while the town has no infirmary. Leaves a slight injury, so that there is somebody to treat once the infirmary is built.
    /// </summary>
    public static void Rest(Role role, Hero hero)
    {
        if (!Treatment.NeedsCure(hero)) return;
        var before = hero.LostHealth;
        Recover(role, hero);
        Revive(role, hero, SlightlyHurtPerMille);
        // Resting leaves the hero with a slight injury. If the hero had lost less health before, restores this smaller loss. Heroes who had wounds
        // but full health are an exception: the slight injury replaces their wounds.
        if (before > 0 && before < hero.LostHealth) role.Change(hero, each => each.LostHealth = before);
    }

    /// <summary>Adds wounds. A wound that the hero already has gets worse, up to the maximum severity.</summary>
    public static void Wound(Role role, Hero hero, IEnumerable<byte> wounds) => role.Change(hero, each =>
    {
        foreach (var wound in wounds) each.Wounds[wound] = (byte)Math.Min(Shared.WoundRows.Levels, each.Wounds.GetValueOrDefault(wound) + 1);
    });
}
