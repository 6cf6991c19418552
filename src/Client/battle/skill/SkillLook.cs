namespace Client;

/// <summary>What one sees of a skill: whose it is by its colour, how great it is by what comes before it and by how it strikes.</summary>
/// <param name="Weapon">What it is thrown with, or nothing for those who go and strike.</param>
readonly record struct SkillLook(string Element, string Weapon = "", bool IsBoss = false)
{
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
        _ when buff == SharedBuffs.Taunted => [],
        0 => [],
        _ when IsBoss => [EffectRows.IdOf("menace", Anger)],
        1 => [EffectRows.IdOf("cast", Element)],
        _ => [EffectRows.IdOf("gather", Element)],
    };

    /// <summary>On whoever casts, at each blow.</summary>
    /// <param name="isWide">It reaches more than the nearest.</param>
    public int[] Swing(bool isBlow, bool isWide, int buff) =>
        buff == SharedBuffs.Taunted ? [EffectRows.IdOf("shout", Anger)] : isBlow && !IsFar ? [EffectRows.IdOf(isWide ? "sweep" : "slash", Element)] : [];

    /// <summary>On everybody whom it reaches.</summary>
    public int Hit(int beads, bool isCure, bool isBlow) => Kind(beads, isCure) switch
    {
        "heal" => EffectRows.IdOf("heal", Healing),
        _ when !isBlow => 0,
        "blast" => EffectRows.SmallBlastOf(Element),
        var kind => EffectRows.IdOf(kind, Element),
    };

    /// <summary>The row of a skill that shows something of its own beside the usual.</summary>
    public object Joined(int beads, bool isCure, string own) => EffectRows.Joined(Kind(beads, isCure), own, isCure ? Healing : Element);

    /// <summary>One of several blows: high, low, and the last one stronger.</summary>
    public int OneOf(int blow, int blows, int beads) => blow == blows ? Hit(beads, isCure: false, isBlow: true) : EffectRows.IdOf(blow % 2 == 1 ? "upper" : "under", Element);

    /// <param name="own">A kind, and an element unless it is his.</param>
    public int OnSelf(string own) => own.Split('_') is [var kind, var element] ? EffectRows.IdOf(kind, element) : EffectRows.IdOf(own, Element);

    static string Kind(int beads, bool isCure) => isCure ? "heal" : beads switch { 0 => "hit", 1 => "strike", _ => "blast" };
}
