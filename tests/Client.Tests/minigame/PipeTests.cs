using Engine;

namespace Client.Tests.MiniGames;

public sealed class PipeTests : GamesFixture
{
    UnionMapWnd Play(string board = "1") => Open<UnionMapWnd>(WndNameDefine.UNIONMAP_WND, board);

    static UnionMapCell[] Cells(UnionMapWnd game) => [.. game.Node.GetAll<UnionMapCell>()];

    void TurnToSolution(UnionMapWnd game, MapPointData plate)
    {
        while (plate.roateindex != 0) Hand.Click(Cells(game)[plate.index].Node);
    }

    static string ConnectionsOf(UnionMapWnd game) =>
        string.Join(' ', Cells(game).Select(static cell => cell.Node.GetAll<UISprite>().Count(static sprite => sprite.SpriteName == "liantong")));

    [Fact]
    public void Machine_starts_when_all_pipes_are_connected()
    {
        var game = Play();
        Assert.All(game.m_data.m_allPoint, static plate => Assert.InRange(plate.roateindex, 1, 5));
        foreach (var plate in game.m_data.m_allPoint) TurnToSolution(game, plate);
        Assert.Equal(6, game.m_data.getGrade());
        Assert.Equal("3 1 1 2 1 2 2", ConnectionsOf(game));
        Hand.Click(Cells(game)[0].Node);
        Assert.Equal(0, game.m_data.m_allPoint[0].roateindex);
        Assert.Equal("explore_mini_game_union_map_result 1", WaitForEnd());
        Assert.False(Windows.isHaveOpenWnd());
    }

    /// <summary>The painted pipes must match the logic: an end that points up connects to the plate above.</summary>
    [Fact]
    public void Drawn_pipes_match_their_connections()
    {
        var game = Play();
        foreach (var plate in game.m_data.m_allPoint) TurnToSolution(game, plate);
        var cells = Cells(game);
        foreach (var plate in game.m_data.m_allPoint)
        {
            var ends = cells[plate.index].Node.Child("PointNode").Children.Select(static pipe => pipe.ToWorld(new(0, 106, 0))).ToArray();
            Assert.All(plate.m_allConect.Where(connection => plate.IsConnect(connection.myindex)), connection =>
                Assert.Contains(ends, end => (end - (cells[plate.index].Node.Position + cells[connection.targetindex].Node.Position) / 2).Length() < 6));
        }
    }

    [Fact]
    public void Timeout_loses_the_game()
    {
        var game = Play();
        RunSeconds(91.1f);
        Assert.Equal("explore_mini_game_union_map_result 2", WaitForEnd());
    }

    /// <summary>If a board had a second solution, the player could complete it by accident, and the game would end for no visible reason.</summary>
    [Fact]
    public void Each_board_has_one_solution()
    {
        Assert.True(unionmap_proto.Instance._table.Count > 9);
        Assert.All(unionmap_proto.Instance._table, static board => Assert.Equal(1, CountSolutions(new UnionMapData(board.maps, 0), 0)));
    }

    /// <summary>Tries each plate in every rotation that looks different and fits the plates before it.</summary>
    static int CountSolutions(UnionMapData board, int index)
    {
        if (index == UnionMapData.MAXPOINT) return board.TestAllLineConnect() ? 1 : 0;
        var plate = board.m_allPoint[index];
        var (found, seen) = (0, new HashSet<string>());
        for (plate.roateindex = 0; plate.roateindex < MapPointData.LINECOUNT; plate.roateindex++)
        {
            if (!seen.Add(string.Concat(Enumerable.Range(0, MapPointData.LINECOUNT).Select(plate.IsConnect)))) continue;
            if (!Enumerable.Range(0, MapPointData.LINECOUNT).Where(plate.IsConnect).All(side => plate.m_allConect.Exists(connection => connection.myindex == side)))
                continue;
            if (plate.m_allConect.TrueForAll(connection => connection.targetindex > index || plate.IsConnect(connection.myindex) == board.m_allPoint[connection.targetindex].IsConnect(connection.value)))
                found += CountSolutions(board, index + 1);
        }
        return found;
    }
}
