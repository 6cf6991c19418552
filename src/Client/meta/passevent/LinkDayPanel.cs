using static Client.Event;

namespace Client;

/// <summary>The daily tasks of the Lamp Pass. The last slots are only for owners of the pass.</summary>
public sealed partial class LinkDayPanel : BaseWnd
{
    [Node("LevelInfo")] Node m_levelNode;
    [Node("Content/Node")] QorGridList m_grid;

    LinkageLevelInfo m_level = null!;

    static LinkageData m_data => LinkageManager.Instance.getData();

    protected override void init()
    {
        m_level = m_levelNode.Add<LinkageLevelInfo>();
        m_grid.InitWith<LinkageTaskCell>(static cell => cell.SetCellType(LinkageTaskType.DayTask, 0));
    }

    protected override void registEvent() => Subscribe(ShowTasks, LINKAGE_UPDATEDAYTASK, LINKAGE_ADDDAYTASK, LINKAGE_UPDATEALLTASK);

    protected override void initWnd()
    {
        m_level.UpdateLevel();
        ShowTasks();
    }

    void ShowTasks() => m_grid.SetData([.. getAllTaskData()]);

    /// <summary>
    /// Returns the daily tasks, with the claimable ones first. For players without the pass, the slots that the pass would unlock are added at the
    /// end.
    /// </summary>
    public static List<linkage_q> getAllTaskData()
    {
        List<linkage_q> tasks = [.. m_data.p_dayTask];
        LinkageData.Sort(tasks);
        var more = m_data.p_advanced_tag ? 0 : LinkageCommonData.Value(LinkageCommonData.DayAdvanceNum);
        var last = tasks.Select(static task => task.index).DefaultIfEmpty().Max();
        tasks.AddRange(Enumerable.Range(1, more).Select(i => new linkage_q((byte)(last + i), 0, LinkageCommonData.NONE_PROTO_ID, 0, 0)));
        return tasks;
    }
}
