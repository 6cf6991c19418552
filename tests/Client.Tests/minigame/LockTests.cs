using System.Numerics;
using Engine;

namespace Client.Tests.MiniGames;

public sealed class LockTests : GamesFixture
{
    static readonly Vector2 outsidePoint = new(-300, -300);

    OpenBoxGameWnd Play(string parts, int turns = 5)
    {
        LoadTable(openboxgame_proto.Instance, $$"""{ "1": { "level": 1, "count": {{turns}}, "lockrange": [{{parts}}] } }""");
        return Open<OpenBoxGameWnd>(WndNameDefine.OPENBOXGAME_WND, "1");
    }

    void TapAt(OpenBoxGameWnd game, float angle)
    {
        var hand = game.Node.Child("PointNode");
        for (var frame = 0; frame < 300 && MathF.Abs(hand.LocalAngles.Z - angle) > 3; frame++) World.Step();
        Hand.Click(outsidePoint);
    }

    static string Colours(OpenBoxGameWnd game) => string.Concat(game.Node.GetAll<OpenBoxGameCell>().Select(static cell => cell.Node.Get<UISprite>()!.Color switch
    {
        { G: > 200, R: > 200 } => 'y', { G: > 200 } => 'g', _ => 'r',
    }));

    [Fact]
    public void Lock_parts_open_under_the_hand_and_the_last_one_wins()
    {
        var game = Play("[40, 40], [200, 100]");
        TapAt(game, 60);
        Assert.Equal("gr", Colours(game));
        RunSeconds(0.4f);
        Assert.Equal("gy", Colours(game));
        // A click on a part that is already open is a miss, and closes the part that was opened last. Otherwise, players could win by clicking
        // blindly.
        TapAt(game, 60);
        RunSeconds(0.4f);
        Assert.Equal((2, "yy"), (game.m_data.m_sumTime, Colours(game)));
        TapAt(game, 60);
        TapAt(game, 260);
        Assert.False(game.Node.FindDescendant("LockSp")!.Active);
        // The game ends only once, however many clicks follow.
        Hand.Click(outsidePoint);
        Assert.Equal("explore_mini_game_open_box_result 1", WaitForEnd());
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Theory]
    [InlineData(18, 2)]
    [InlineData(21, 0)]
    public void Misses_and_elapsed_time_end_the_lock_game(int passed, int misses)
    {
        var game = Play("[100, 30]");
        RunSeconds(passed);
        for (var i = 0; i < misses; i++) TapAt(game, 300);
        RunSeconds(1.1f);
        Assert.Equal("00:00:00", game.Node.FindDescendant("TimeLb")!.Get<UILabel>()!.Text);
        Assert.Equal("explore_mini_game_open_box_result 2", WaitForEnd());
    }

    [Fact]
    public void Clocks_of_lock_and_pipes_stop_while_the_computer_sleeps()
    {
        LoadGameTables();
        var time = 0.0;
        using var world = new World(new Clock(() => time));
        var (@lock, pipes) = (new OpenBoxData("1"), new UnionMapData(unionmap_proto.Instance._table[0].maps, 0));
        @lock.GameStart();
        pipes.GameStart();
        time += 8 * 3600;
        world.Run(5 * Clock.FramesPerSecond);
        var left = (@lock.getLeftTime(), pipes.getLeftTime());
        World.Enter();
        Assert.Equal((@lock.m_allgameTime - 5, pipes.m_allgameTime - 5), left);
    }

    /// <summary>A different window may cover the game when it ends.</summary>
    [Fact]
    public void Result_of_a_covered_game_is_sent_later()
    {
        var game = Play("[0, 360]");
        Hand.Click(outsidePoint);
        game.Node.Active = false;
        Assert.Equal("", WaitForEnd());
        game.Node.Active = true;
        Assert.Equal("explore_mini_game_open_box_result 1", WaitForEnd());
    }

    [Fact]
    public void No_lock_part_extends_beyond_a_full_turn() =>
        Assert.All(openboxgame_proto.Instance._table, static board => Assert.All(board.lockrange, part => Assert.True(part.list[0] >= 0 && part.list[0] + part.list[1] <= 360, board.id)));

    [Fact]
    public void Lock_game_can_be_started_or_declined_in_the_window_before_it()
    {
        var manager = MiniGameManager.Instance;
        manager.recv_explore_mini_game_open_box_s2c(new());
        Settle();
        var start = Windows.getWndByname(WndNameDefine.MINIGAME_WND)!.Node;
        Hand.Click(start.Child("ContentNode/RewardBtn"));
        Settle();
        var lines = Windows.getWndByname(WndNameDefine.PREVIEW_WND)!.Node.GetAll<PreviewCell>();
        Assert.Equal(["If you lose 1", "If you win 3"], lines.Select(static line => $"{line.Node.Child("TitleSp/Label").Get<UILabel>()!.Text} {line.Node.GetAll<BaseItemCell>().Count}"));
        Windows.OnCurWndBackClose();
        Settle();
        Hand.Click(start.Child("TopNode/CloseBtn"));
        Settle();
        Assert.Equal("", outbox.Read());
        Hand.Click(DialogManager.Instance.CommonDialog!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        Settle();
        Assert.Equal(("explore_mini_game_open_box_quit", false), (outbox.Read(), Windows.isHaveOpenWnd()));

        manager.recv_explore_mini_game_open_box_s2c(new());
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.MINIGAME_WND)!.Node.Child("ContentNode/StartBtn"));
        Settle();
        Assert.Equal((WndNameDefine.OPENBOXGAME_WND, ""), (Windows.getCurrentWnd(), outbox.Read()));
        Assert.Equal([], Errors);
    }
}
