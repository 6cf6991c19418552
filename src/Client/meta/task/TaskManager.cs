namespace Client;

/// <summary>Tasks. No hero has one yet.</summary>
public sealed partial class TaskManager : BaseManager<TaskManager>
{
    /// <summary>Whether a window of this kind counts for a task that the hero has still to finish.</summary>
    public bool testFavorTask(BaseData hero, int type) => false;

    /// <summary>An achievement is complete, or its reward waits.</summary>
    public bool GetAchieveMentTipShow() => false;

    /// <summary>What a hero had asked for is done.</summary>
    public bool haveHeroTaskComplete() => false;

    /// <summary>The stage of the story that is being played, counted from 1; 0 when all are over.</summary>
    public int GetCurrentStage() => 1;

    /// <summary>Leads to where something can be done, by the table of jumps.</summary>
    public void openOtherWnd(int jump, object?[] args) => FlyWordManager.Instance.showNotOpen();
}
