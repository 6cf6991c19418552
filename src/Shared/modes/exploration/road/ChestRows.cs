using System.Text.Json;
using static Shared.ResourceTypeDefine;

namespace Shared;

/// <summary>
/// The chests of each level. Their contents differ between levels, so that players have a reason to choose a level. Every third level has robot
/// materials.
/// </summary>
static class ChestRows
{
    const int PowerPerStamina = 100, MaterialsPerStamina = 20, SparksPerStamina = 5, StaminaPerItem = 6;
    const int SecondGradeStart = 6, ThirdGradeStart = 12;
    /// <summary>
    /// For every StaminaPerItem points of stamina that a level costs, its three chests together can contain this many plain bandages. With fewer
    /// bandages, a chest would be worth too little.
    /// </summary>
    const int PlainBandages = 9;
    const int Gift = Things.HoneyCake, Bandage = Things.Bandage, FirstBreakThroughItem = Things.Whetstone, ClassIdStep = 10;

    /// <param name="turn">The number of the level, counted over all chapters. Neighbouring levels get different chests.</param>
    /// <param name="stretch">The number of the chapter (counted from 0), plus three for each higher difficulty.</param>
    /// <param name="worth">The stamina that the level costs, or twice as much for the last level of a chapter.</param>
    /// <param name="remedies">The items that chests of this chapter can hold instead of a bandage.</param>
    /// <returns>The rewards that a chest can contain. Each amount is the total for the level's three chests, so a single chest contains a third of the amount.</returns>
    public static object[][] Of(int turn, int stretch, int worth, JsonElement remedies)
    {
        var things = worth / StaminaPerItem;
        var grade = stretch < SecondGradeStart ? 0 : stretch < ThirdGradeStart ? 1 : 2;
        var others = remedies.EnumerateArray().Select(remedy => new object[] { remedy, things });
        return (turn % 6) switch
        {
            3 => grade == 0 ? [[Bandage, PlainBandages * things], .. others]
                // In later chapters, the chests with bandages can also contain Sparks. By then, players have large infirmaries and need few bandages,
                // but they always need Sparks for their robots.
                : [[Bandage + grade, things], .. others, [ENERGY, SparksPerStamina * worth]],
            5 => [.. Enumerable.Range(Gift, 3).Select(gift => new object[] { gift + 3 * (stretch % 2), things })],
            // The highest grade of these items is never in a chest, since one such item would be worth more than the whole chest.
            0 => [.. Enumerable.Range(0, 3).Select(kind => new object[] { FirstBreakThroughItem + kind * ClassIdStep + Math.Min(grade, 1), things })],
            2 => [[ELECTOR, PowerPerStamina * worth]],
            _ => [[ALPHA, MaterialsPerStamina * worth], [BETA, MaterialsPerStamina * worth], [GAMMA, MaterialsPerStamina * worth]],
        };
    }
}
