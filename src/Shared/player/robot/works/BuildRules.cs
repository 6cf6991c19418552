namespace Shared;

/// <summary>The amounts of materials for a robot, and the duration and price of its production.</summary>
[PartOf("BuildManager")]
public static class BuildRules
{
    const int SecondsPerUnit = 4;

    public const int MIN_NUM = 100, MAX_NUM = 999;

    public const int MinMaterialSum = 3 * MIN_NUM, MaxMaterialSum = 3 * MAX_NUM;

    /// <param name="speed">By how much the building speeds up the production, in thousandths.</param>
    public static int ProductionSeconds(int units, int speed) => SecondsPerUnit * units * Units.PerMille / (Units.PerMille + speed);

    /// <param name="secondsOfOne">The number of seconds that can be skipped for one gold.</param>
    public static int GoldFor(int seconds, int secondsOfOne) => secondsOfOne == 0 ? 0 : (seconds + secondsOfOne - 1) / secondsOfOne;
}
