namespace Shared;

/// <summary>Formulas for the strength of heroes.</summary>
public static class HeroRules
{
    /// <summary>Returns a hero's overall strength.</summary>
    public static long ForceOf(long attack, long defence, long health) => 2 * attack + 2 * defence + health / 5;

    /// <summary>
    /// Returns how much a hero on guard adds to a building's output or durability, in thousandths. The servers use the same formula.
    /// </summary>
    public static int GarrisonBonus(long fightforce, int? rate) => (int)(MathF.Sqrt(fightforce) * (rate ?? 0) / 1000);
}
