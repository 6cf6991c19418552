namespace Shared;

/// <summary>Chooses the visual effects of a skill. Their colour shows the skill's element, and their type shows how strong the skill is.</summary>
/// <param name="Weapon">The ranged weapon. Empty for fighters who run to their targets.</param>
readonly record struct SkillLook(string Element, string Weapon = "", bool IsBoss = false)
{
    const string Healing = "leaf", Anger = "blood", Dust = "ash";

    static readonly Dictionary<string, string> projectileEffects = new()
    {
        ["bow"] = "arrow", ["gun"] = "bullet", ["cannon"] = "shell", ["rings"] = "hoop", ["wrench"] = "nut", ["staff"] = "bolt",
    };

    public bool IsRanged => Weapon.Length > 0;

    public int MissileEffect => EffectRows.IdOf(projectileEffects[Weapon], Element);

    /// <summary>
    /// Returns the visual effect that is shown while the caster runs to the target: dust, or a warning before a boss's stronger skills.
    /// </summary>
    public int ApproachEffect(int beads) => IsBoss && beads > 0 ? EffectRows.IdOf("threat", Anger) : EffectRows.IdOf("dust", Dust);

    /// <summary>
    /// Returns the visual effects on the caster before the skill. Skills that cost more beads have stronger effects, and skills without beads have
    /// none.
    /// </summary>
    public int[] Before(int beads, int buff) => beads switch
    {
        _ when buff == SharedBuffs.Taunted => [],
        0 => [],
        _ when IsBoss => [EffectRows.IdOf("menace", Anger)],
        1 => [EffectRows.IdOf("cast", Element)],
        _ => [EffectRows.IdOf("gather", Element)],
    };

    /// <summary>Returns the visual effects on the caster at each hit.</summary>
    /// <param name="isWide">Whether the skill can hit more than one target.</param>
    public int[] Swing(bool isBlow, bool isWide, int buff) =>
        buff == SharedBuffs.Taunted ? [EffectRows.IdOf("shout", Anger)] : isBlow && !IsRanged ? [EffectRows.IdOf(isWide ? "sweep" : "slash", Element)] : [];

    /// <summary>Returns the ID of the visual effect on each target. 0 if there is none.</summary>
    public int Hit(int beads, bool isCure, bool isBlow) => Kind(beads, isCure) switch
    {
        "heal" => EffectRows.IdOf("heal", Healing),
        _ when !isBlow => 0,
        "blast" => EffectRows.SmallBlastOf(Element),
        var kind => EffectRows.IdOf(kind, Element),
    };

    /// <summary>Returns a row of effect_display_proto that shows a skill's own visual effect together with the usual one.</summary>
    public object CombinedEffectRow(int beads, bool isCure, string effect) => EffectRows.CombinedRow(Kind(beads, isCure), effect, isCure ? Healing : Element);

    /// <summary>
    /// Returns the visual effect for one of several hits. Hits from above and from below alternate, and the last hit has a stronger effect.
    /// </summary>
    public int EffectOfHit(int blow, int blows, int beads) =>
        blow == blows ? Hit(beads, isCure: false, isBlow: true) : EffectRows.IdOf(blow % 2 == 1 ? "upper" : "under", Element);

    /// <param name="effect">A type of visual effect, optionally followed by "_" and an element. If no element is given, the caster's element is used.</param>
    public int CasterEffect(string effect) => effect.Split('_') is [var kind, var element] ? EffectRows.IdOf(kind, element) : EffectRows.IdOf(effect, Element);

    static string Kind(int beads, bool isCure) => isCure ? "heal" : beads switch { 0 => "hit", 1 => "strike", _ => "blast" };
}
