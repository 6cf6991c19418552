namespace StandIn;

/// <summary>Heroes who are out together. What a fight has cost them stays with them.</summary>
static class FieldTeam
{
    /// <summary>What somebody has left of his health who is hardly hurt, in thousandths.</summary>
    public const int Scratched = 900;

    public static long MaxHealth(Role role, Hero hero) => Convert.ToInt64(Array.Find(HeroNumbers.Of(role, hero), static number => number.key == AttrKeyDefine.ATTR_HPMAX)!.value);

    public static bool Stands(Role role, long hero) => role.Hero(hero) is var one && one.Hurt < MaxHealth(role, one);

    public static byte MoodOf(Hero hero, int[] lucky) => (byte)(lucky.Contains(hero.Proto) ? ExploreDefine.HERO_MOOD_STATU.LUCK : ExploreDefine.HERO_MOOD_STATU.NORMAL);

    /// <summary>Heroes as they travel: their health is known from their own records.</summary>
    public static battle_hero_status[] ToWire(IEnumerable<Hero> heroes, int[] lucky) =>
        [.. heroes.Select(hero => new battle_hero_status(hero.Id, MoodOf(hero, lucky), new display_hero(), []))];

    /// <summary>After a fight that has left the hero so much health.</summary>
    public static void Suffer(Role role, Hero hero, long left) => role.Change(hero, each => each.Hurt = Math.Clamp(MaxHealth(role, each) - left, 0, MaxHealth(role, each)));

    /// <summary>Back to life with a share of the health, in thousandths.</summary>
    public static void Revive(Role role, Hero hero, int share) => role.Change(hero, each => each.Hurt = MaxHealth(role, each) * (Units.PerMille - share) / Units.PerMille);

    public static void Recover(Role role, Hero hero) => role.Change(hero, static each =>
    {
        each.Hurt = 0;
        each.Wounds = [];
    });

    /// <summary>A night at home leaves a scratch of whatever it was: somebody has to be the first in the infirmary, or nobody learns what it is for.</summary>
    public static void Rest(Role role, Hero hero)
    {
        if (!Treatment.NeedsCure(hero)) return;
        var before = hero.Hurt;
        Recover(role, hero);
        Revive(role, hero, Scratched);
        // Whoever came home with less than a scratch keeps that: nights make nobody worse.
        if (before > 0 && before < hero.Hurt) role.Change(hero, each => each.Hurt = before);
    }

    /// <summary>What a fight leaves behind gets worse with the next one, up to a point.</summary>
    public static void Wound(Role role, Hero hero, IEnumerable<byte> wounds) => role.Change(hero, each =>
    {
        foreach (var wound in wounds) each.Wounds[wound] = (byte)Math.Min(Client.WoundRows.Levels, each.Wounds.GetValueOrDefault(wound) + 1);
    });
}
