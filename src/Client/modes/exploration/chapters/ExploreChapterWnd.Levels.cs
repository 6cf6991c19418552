namespace Client;

public sealed partial class ExploreChapterWnd
{
    [Node("infonode/recyclenode")] Node recyclenode;
    [Node("infonode/contentview/choosevisible/LevelChoosePosNode")] Node choosePos;
    [Node("ExploreLevelCell")] Node levelTemplate;

    /// <summary>Unused level cells, which are reused for other chapters.</summary>
    readonly Stack<ExploreLevelCell> m_recyclelevelCells = [];
    ExploreChapterCurLevelChooseUI m_curLevelChooseUI = null!;
    ExploreLevelCell? m_curchooseLevel;

    ExploreChapterInfoCell? PageOf(int chapter) => m_chapterinfogrid.GetCellById(chapter) as ExploreChapterInfoCell;

    void onCreateContentCallback(ExploreChapterInfoCell page)
    {
        (page.p_createLevelCell, page.p_recycleLevelCell) = (CreateLevelCell, RecycleLevelCell);
        (page.p_getCurDifficulty, page.p_ChangeDifficultyActionEnd) = (GetCurDifficulty, DoChooseLevelWhenMoveEnd);
    }

    ExploreLevelCell CreateLevelCell(Node parent)
    {
        if (m_recyclelevelCells.TryPop(out var cell)) cell.Node.SetParent(parent, keepWorldPose: false);
        else
        {
            cell = levelTemplate.Clone(parent).Add<ExploreLevelCell>();
            cell.p_doChooseCall = DoChooseLevel;
        }
        cell.Node.Active = true;
        return cell;
    }

    void RecycleLevelCell(ExploreLevelCell cell)
    {
        cell.Node.Active = false;
        cell.Node.SetParent(recyclenode, keepWorldPose: false);
        m_recyclelevelCells.Push(cell);
    }

    /// <param name="endCall">Called when the marker has reached the level, or immediately if there is no such level.</param>
    public void DoChooseLevel(int levelId, Action? endCall)
    {
        m_curchooseLevel?.SetIsChoose(false);
        m_curchooseLevel = PageOf(m_currentChooseChapterId)?.GetLevelCell(levelId);
        if (m_curchooseLevel is null)
        {
            endCall?.Invoke();
            return;
        }
        m_curchooseLevel.SetIsChoose(true);
        m_curLevelChooseUI.Node.Active = true;
        m_curLevelChooseUI.Node.Position = m_curchooseLevel.Node.Position;
        m_curLevelChooseUI.SetData(levelId, endCall);
    }

    void SetUnChooseLevel()
    {
        m_curLevelChooseUI.Node.Active = false;
        m_curchooseLevel?.SetIsChoose(false);
        m_curchooseLevel = null;
    }

    /// <summary>Selects the last open level of the chapter's current task.</summary>
    void DoChooseLevelWhenMoveEnd()
    {
        SetUnChooseLevel();
        if (CurrentTask is not { } task || (TaskDefine.TaskType)task.desType is not (TaskDefine.TaskType.EXPLORE_SETION or TaskDefine.TaskType.PROP)) return;
        if (task.param.FindLast(Explore.GetLevelIsOpen) is not 0 and var level) DoChooseLevel(level, null);
    }
}
