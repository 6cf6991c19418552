namespace Client;

/// <summary>How long the road is, and how its levels are numbered. The first chapter is short.</summary>
public static class Road
{
    public const int Difficulties = 3;

    public static int LevelsOf(int chapter) => chapter == 1 ? 3 : 5;

    /// <summary>The row of instance_proto for the battles of a chapter. A level that has a place of its own has it in the row of its number on the first road.</summary>
    public static int PlaceOf(int chapter) => 10 + chapter;

    /// <param name="difficulty">From 1.</param>
    public static int Level(int difficulty, int chapter, int number) => (difficulty - 1) * 10_000 + chapter * 1_000 + number;
}
