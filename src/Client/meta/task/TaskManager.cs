namespace Client;

/// <summary>Tasks. No hero has one yet.</summary>
public sealed partial class TaskManager : BaseManager<TaskManager>
{
    /// <summary>Whether a window of this kind counts for a task that the hero has still to finish.</summary>
    public bool testFavorTask(BaseData hero, int type) => false;
}
