using static Client.ResourceTypeDefine;

namespace Client;

/// <summary>What the chests of a level hold. Levels differ, so that it matters where one goes: every third has something for robots.</summary>
static class ChestRows
{
    const int Power = 100, Materials = 20, StaminaOfThing = 6, GreatThings = 6, GreatestThings = 12;
    /// <summary>Plain bandages of a level: three to a chest, which are worth a better one.</summary>
    const int PlainBandages = 9;
    const int Gift = Things.HoneyCake, Bandage = Things.Bandage, BreakThrough = Things.Whetstone, Class = 10;

    /// <param name="turn">Of the level, along the road.</param>
    /// <param name="stretch">How far up the road it lies, from 0.</param>
    /// <param name="worth">In gold.</param>
    /// <param name="remedy">Against the wounds that heroes bring home from there.</param>
    /// <returns>A chest holds one of these, and a third of it.</returns>
    public static int[][] Of(int turn, int stretch, int worth, int remedy)
    {
        var things = worth / StaminaOfThing;
        var grade = stretch < GreatThings ? 0 : stretch < GreatestThings ? 1 : 2;
        return (turn % 6) switch
        {
            3 => [[Bandage + grade, grade == 0 ? PlainBandages * things : things], [remedy, things]],
            5 => [.. Enumerable.Range(Gift, 3).Select(gift => new[] { gift + 3 * (stretch % 2), things })],
            // The best of them are worth more than a whole chest.
            0 => [.. Enumerable.Range(0, 3).Select(kind => new[] { BreakThrough + kind * Class + Math.Min(grade, 1), things })],
            2 => [[ELECTOR, Power * worth]],
            _ => [[ALPHA, Materials * worth], [BETA, Materials * worth], [GAMMA, Materials * worth]],
        };
    }
}
