namespace Shared;

/// <summary>The bonus on the score of daily tasks.</summary>
public static class LinkageRules
{
    public static float DayRate(linkage_step_proto steps, int complete) =>
        Enumerable.Range(1, complete).Sum(step => steps.FindById(step)?.dayrate ?? 0) / (float)Units.PerMille;

    public static int Extra(float rate, int score) => (int)MathF.Round(rate * score);
}
