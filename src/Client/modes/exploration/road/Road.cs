namespace Client;

/// <summary>The number of levels in each chapter, and their IDs.</summary>
public static class Road
{
    public const int Difficulties = 3;

    public static int LevelsOf(int chapter) => chapter == 1 ? 3 : 5;

    /// <summary>
    /// The row of instance_proto with the battle scene of a chapter. A level can have a scene of its own, in a row with the ID of the level at the
    /// first difficulty.
    /// </summary>
    public static int PlaceOf(int chapter) => 10 + chapter;

    /// <param name="difficulty">The difficulty, from 1.</param>
    public static int Level(int difficulty, int chapter, int number) => (difficulty - 1) * 10_000 + chapter * 1_000 + number;
}
