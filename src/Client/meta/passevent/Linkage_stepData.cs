/*
 * Copies a story step into fields and tells from its tasks' statuses whether the chapter is
 * complete or has a reward to collect.
 */
namespace Client;

/// <summary>An unlocked chapter of the story with its tasks.</summary>
public sealed class Linkage_stepData(linkage_step_q step)
{
    public int p_stage = step.step;
    public bool p_comic_checked = step.comic_checked == 1;
    public List<linkage_q> p_StageTask = [.. step.quests];

    /// <summary>
    /// Also true for a chapter without tasks.
    /// </summary>
    public bool TaskIsComplete() => p_StageTask.TrueForAll(static task => task.status == (int)TASK_STATE.HISTORY);

    public bool HaveRewardStageTask() => p_StageTask.Exists(static task => task.status == (int)TASK_STATE.UNRECEIVED);

    public void UpdateTask(List<linkage_q> list) => p_StageTask = list;

    public void UpdateOnceTask(linkage_q quest)
    {
        var place = p_StageTask.FindIndex(task => task.protoid == quest.protoid);
        if (place < 0) return;
        // The updated task moves to the end of the list, whatever its position was before.
        p_StageTask.RemoveAt(place);
        p_StageTask.Add(quest);
    }
}
