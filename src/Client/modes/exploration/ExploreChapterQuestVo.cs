using static Shared.ExploreDefine;

namespace Client;

/// <summary>The player's progress in a chapter at one difficulty.</summary>
public sealed class ExploreChapterQuestVo(explore_chapter_quest quest)
{
    const int FullProgress = 1000;

    public int p_chapter { get; } = quest.chapter;
    public byte p_difficulty { get; } = quest.difficulty;
    /// <summary>The ID of the chapter's current task. 0 when all tasks are done.</summary>
    public int p_cur_quest { get; private set; } = quest.cur_quest;
    public byte p_pass_reward_recv_tag { get; private set; } = quest.pass_reward_recv_tag;

    public void UpdateCurQuest(int quest) => p_cur_quest = quest;
    public void UpdateChapterPassRecvTag(byte tag) => p_pass_reward_recv_tag = tag;

    public bool GetPassRewardIshadGot() => p_pass_reward_recv_tag == (byte)EXPLORE_CHAPTER_PASSREEARD_RECV_TAG.RECV;
    public bool GetChapterPassRewardCanGet() => p_cur_quest == 0;
    public int GetChapterCurrentTaskId() => p_cur_quest;

    /// <summary>Returns how much of the chapter's tasks is done, in thousandths.</summary>
    public int GetChapterPassRewardProgress()
    {
        if (p_cur_quest == 0) return FullProgress;
        var row = explore_chapter_proto.Instance.FindById(p_chapter);
        var weights = row?.task_progress.ElementAtOrDefault(p_difficulty - 1)?.list ?? [];
        return TasksOf(row).TakeWhile(task => task != p_cur_quest).Zip(weights, static (_, weight) => weight).Sum();
    }

    public bool GetIsTaskFinishId(int taskId) => taskId == 0 || p_cur_quest == 0 || TaskManager.Instance.GetTaskIsFinish(taskId);

    /// <summary>
    /// Returns true for tasks of the previous chapter at the same difficulty. They are all completed, since this chapter would still be locked
    /// otherwise.
    /// </summary>
    [ForScripts] public bool GetIsLastChapterTaskFinished(int taskId)
    {
        var index = explore_chapter_proto.Instance.FindById(p_chapter)?.index - 1;
        return TasksOf(explore_chapter_proto.Instance._table.LastOrDefault(row => row.index == index)).Contains(taskId);
    }

    IEnumerable<int> TasksOf(explore_chapter_protoItem? row) => row?.tasks.ElementAtOrDefault(p_difficulty - 1)?.list ?? [];
}
