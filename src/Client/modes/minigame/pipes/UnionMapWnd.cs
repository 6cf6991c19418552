/*
 * Links the plates on screen to the board data and decides when the game is won. The position
 * index ties everything together: the named child of PointNode, the cell and the data point with
 * the same index belong to one another. A tap on a plate reaches MoveAction, which updates the
 * stored connections, recolours the plates and tests for a win. That test asks the cells, so a
 * pipe end that faces the edge of the board prevents a win.
 */
using static Shared.BattleDefine;

namespace Client;

/// <summary>The pipe game: the player turns plates until every pipe end meets another one.</summary>
public sealed partial class UnionMapWnd : RoadGameWnd
{
    public const int NONE_ID = 0;

    [Argument] string puzzle;
    [Node("ContentNode/PointNode")] Node PointNode;
    [Node("ContentNode/CellGo")] Node CellGo;

    readonly List<UnionMapCell> m_allCells = [];
    internal UnionMapData m_data = null!;

    protected override MINIGFAMETYPE Kind => MINIGFAMETYPE.UNIONMAP;
    protected override float LeftTime => m_data.getLeftTime();
    protected override BATTLE_RESULT TimeoutResult => BATTLE_RESULT.LOSE;
    /// <summary>
    /// Tests the plates again instead of using the result with which the game ended.
    /// </summary>
    protected override void Report() => MiniGameManager.Instance.send_explore_mini_game_union_map_result_c2s((byte)(TestAllLineConnect() ? BATTLE_RESULT.WIN : BATTLE_RESULT.LOSE));

    protected override void OnArguments()
    {
        if (m_data is not null) return;
        var row = unionmap_proto.Instance.Find(puzzle)!;
        m_data = new UnionMapData(row.maps, row.randomnum);
    }

    protected override void init()
    {
        CellGo.Active = false;
        for (var index = 0; index < PointNode.Children.Count; index++)
        {
            // Looks up the child by its name, "0", "1" and so on, so the order of the children
            // does not matter.
            var cell = CellGo.Clone(PointNode.Child(index.ToString(CultureInfo.InvariantCulture))).Add<UnionMapCell>();
            cell.SetAction(MoveAction);
            cell.SetFunc(TestCellFunc);
            m_allCells.Add(cell);
        }
        base.init();
    }

    protected override void initWnd()
    {
        // If the window is opened again during a game, the running game continues.
        if (m_data.IsStarted) return;
        m_data.GameStart();
        foreach (var (cell, point) in m_allCells.Zip(m_data.m_allPoint))
        {
            cell.Node.Active = point.id != NONE_ID;
            // A cell without a plate gets no data, and Allconnect then returns true, so empty
            // positions do not block the win.
            if (point.id == NONE_ID) continue;
            cell.UpdateGameState(true);
            cell.SetData(point);
        }
        // Has to wait until all cells have their points, because a pipe's sprite depends on the
        // rotation of the neighbouring plate.
        UpdateLockState();
        StartPlay();
    }

    bool TestCellFunc(MapPoint relation) => m_data.m_allPoint[relation.targetindex].IsConnect(relation.value);

    void MoveAction(int position)
    {
        m_data.UpdateConnect(position);
        // Recolours all plates, since a turn also changes whether the neighbours' pipe ends are
        // connected.
        UpdateLockState();
        if (TestAllLineConnect()) GameOverFunc(BATTLE_RESULT.WIN);
    }

    void UpdateLockState()
    {
        foreach (var cell in m_allCells)
        {
            if (cell.Node.Active) cell.UpdateLockSp();
        }
    }

    public bool TestAllLineConnect() => m_allCells.TrueForAll(static cell => cell.Allconnect());

    protected override void OnGameOver(bool isWon)
    {
        // Further taps are ignored, so the finished board cannot change.
        foreach (var cell in m_allCells) cell.UpdateGameState(false);
    }
}
