namespace Client;

/// <summary>What one sees of a skill: whose it is by its colour, how great it is by what comes before it and by how it strikes.</summary>
/// <param name="Weapon">What it is thrown with, or nothing for those who go and strike.</param>
readonly record struct SkillLook(string Element, string Weapon = "", bool IsBoss = false)
{
    const int Taunt = 116;
    const string Healing = "leaf", Anger = "blood", Dust = "ash";

    static readonly Dictionary<string, string> thrown = new()
    {
        ["bow"] = "arrow", ["gun"] = "bullet", ["cannon"] = "shell", ["rings"] = "hoop", ["wrench"] = "nut", ["staff"] = "bolt",
    };

    public bool IsFar => Weapon.Length > 0;

    public int Missile => EffectRows.IdOf(thrown[Weapon], Element);

    /// <summary>On his way to whom he strikes. Of a boss one sees what will come.</summary>
    public int OnTheWay(int beads) => IsBoss && beads > 0 ? EffectRows.IdOf("threat", Anger) : EffectRows.IdOf("dust", Dust);

    /// <summary>On whoever casts: nothing, a ring, or all the air rushes in.</summary>
    public int[] Before(int beads, int buff) => beads switch
    {
        _ when buff == Taunt => [],
        0 => [],
        _ when IsBoss => [EffectRows.IdOf("gather", Anger)],
        1 => [EffectRows.IdOf("cast", Element)],
        _ => [EffectRows.IdOf("gather", Element)],
    };

    /// <summary>On whoever casts, at each blow.</summary>
    public int[] Swing(bool isBlow, int buff) =>
        buff == Taunt ? [EffectRows.IdOf("shout", Anger)] : isBlow && !IsFar ? [EffectRows.IdOf("slash", Element)] : [];

    /// <summary>On everybody whom it reaches.</summary>
    public int Hit(int beads, bool isCure, bool isBlow) => (isCure, isBlow, beads) switch
    {
        (true, _, _) => EffectRows.IdOf("heal", Healing),
        (_, false, _) => 0,
        (_, _, 0) => EffectRows.IdOf("hit", Element),
        (_, _, 1) => EffectRows.IdOf("strike", Element),
        _ => EffectRows.SmallBlastOf(Element),
    };
}
