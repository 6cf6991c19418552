namespace Client;

/// <summary>The number of levels in each chapter, and their IDs.</summary>
public static class Road
{
    public const int Difficulties = 3;

    public static int LevelsOf(int chapter) => chapter == 1 ? 3 : 5;

    /// <summary>
    /// Returns the ID of the row in instance_proto that contains a chapter's battle scene. If a level has its own battle scene, the ID of that row is
    /// the level's ID at the first difficulty.
    /// </summary>
    public static int PlaceOf(int chapter) => 10 + chapter;

    /// <param name="difficulty">The number of the difficulty (counted from 1).</param>
    public static int Level(int difficulty, int chapter, int number) => (difficulty - 1) * 10_000 + chapter * 1_000 + number;
}
