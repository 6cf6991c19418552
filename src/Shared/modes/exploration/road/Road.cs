namespace Shared;

/// <summary>Defines how many levels each chapter has, and calculates the levels' IDs.</summary>
public static class Road
{
    public const int Difficulties = 3;

    public static int LevelsOf(int chapter) => chapter == 1 ? 3 : 5;

    /// <summary>Returns the ID of the battle scene (in instance_proto) for all levels of a chapter that have no scene of their own.</summary>
    public static int SceneOf(int chapter) => 10 + chapter;

    /// <param name="difficulty">The number of the difficulty (counted from 1).</param>
    public static int Level(int difficulty, int chapter, int number) => (difficulty - 1) * 10_000 + chapter * 1_000 + number;
}
