using System.Text.Json;

namespace StandIn;

/// <summary>Replaces the saved steps of completed lessons with the lessons' numbers, which never change.</summary>
sealed class LessonsByNumber : IRoleUpdate
{
    const int StepIdsPerLesson = 100, RallyLesson = 12, RallyGold = 50;

    public void Apply(Role role)
    {
        var done = role.State<Lessons.StepsDone>();
        if (DocumentFormat.TakeFormerField(done, "Ids")?.Deserialize<int[]>() is not { Length: > 0 } steps) return;
        done.CompletedLessons.UnionWith(steps.Select(static step => step / StepIdsPerLesson));
        // Gives the player the reward for the lesson "Rally" if the player has not received this reward yet. Earlier versions only gave the reward
        // after the lesson's first step, but the lesson could also be completed with its second step.
        if (done.CompletedLessons.Contains(RallyLesson) && !steps.Contains(RallyLesson * StepIdsPerLesson + 1)) done.UnpaidGold += RallyGold;
    }
}
