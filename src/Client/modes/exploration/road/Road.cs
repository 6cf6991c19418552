namespace Client;

/// <summary>How long the road is, and how its levels are numbered. The first chapter is short.</summary>
static class Road
{
    public const int Difficulties = 3;

    public static int LevelsOf(int chapter) => chapter == 1 ? 3 : 5;

    /// <param name="difficulty">From 1.</param>
    public static int Level(int difficulty, int chapter, int number) => (difficulty - 1) * 10_000 + chapter * 1_000 + number;
}
