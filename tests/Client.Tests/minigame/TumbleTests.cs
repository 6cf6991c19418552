using System.Numerics;
using Engine;
using static Client.FallManWnd;

namespace Client.Tests.MiniGames;

public sealed class TumbleTests : GamesFixture
{
    static readonly Vector2 left = new(-500, -250), right = new(500, -250);

    readonly FallManWnd game;

    public TumbleTests() => game = Open<FallManWnd>(WndNameDefine.FALLMAN_WND);

    FallManPlayer Player => game.m_player;
    bool IsOver => game.Node.Child("gameover").Active;
    int Hearts => game.Node.FindDescendant("lifepos")!.Children.Count(static heart => heart.Active);

    /// <summary>Drops the player onto a board of the given type, without any other boards.</summary>
    FallManBaseBoard LandOn(BOARD_TYPE type, float x = 0)
    {
        foreach (var other in game.m_boards) other.SetDisAppear();
        var board = game.CreateBoardByType((int)type);
        board.Node.LocalPosition = Player.Node.LocalPosition with { X = x } - new Vector3(0, 60, 0);
        game.m_boards.Add(board);
        Player.SetPosition(Player.Node.LocalPosition with { X = x }, true);
        Player.ProcDrop();
        for (var frame = 0; frame < 60 && Player.m_statu == FallManPlayer.Statu.DROP; frame++) World.Step();
        return board;
    }

    [Fact]
    public void Player_lands_on_the_first_board_and_rises_with_it()
    {
        RunSeconds(0.5f);
        Assert.Equal(FallManPlayer.Statu.STAND, Player.m_statu);
        Assert.Equal(game.m_boards[0].Node.LocalPosition.Y - 6, Player.Node.LocalPosition.Y, 0.01f);
        var height = Player.Node.Position.Y;
        World.Run(10);
        Assert.Equal(10 * game.Speed, Player.Node.Position.Y - height, 0.1f);
    }

    [Theory]
    [InlineData(BOARD_TYPE.NORMAL, "STAND, 3 hearts, moved 0")]
    [InlineData(BOARD_TYPE.CAN_DIS, "DROP, 3 hearts, moved 0")]
    [InlineData(BOARD_TYPE.CAN_TURE, "STAND, 3 hearts, moved 90")]
    [InlineData(BOARD_TYPE.CAN_HURT, "STAND, 2 hearts, moved 0")]
    public void Each_kind_of_board_has_its_effect(BOARD_TYPE type, string result)
    {
        LandOn(type);
        World.Run(30);
        Assert.Equal(result, $"{Player.m_statu}, {Hearts} hearts, moved {MathF.Round(Player.Node.LocalPosition.X / 10) * 10}");
    }

    [Fact]
    public void Spring_throws_the_player_through_the_board_above()
    {
        var spring = LandOn(BOARD_TYPE.CAN_JUMP);
        var above = game.CreateBoardByType(1);
        above.Node.LocalPosition = spring.Node.LocalPosition + new Vector3(0, 50, 0);
        game.m_boards.Insert(0, above);
        RunSeconds(0.2f);
        Assert.True(spring.GetBoxCollider().Node.LocalScale.Y < 0.9f);
        RunSeconds(1);
        Assert.Equal(FallManPlayer.Statu.STAND, Player.m_statu);
        Assert.Equal(above.Node.LocalPosition.Y - 6, Player.Node.LocalPosition.Y, 0.1f);
        Assert.Equal(Vector3.One, spring.GetBoxCollider().Node.LocalScale);
    }

    /// <summary>
    /// The game compares the player's last two positions to find boards that the player has crossed in a fast fall. This must also work if the player
    /// runs to the side at the same time.
    /// </summary>
    [Fact]
    public void Player_who_runs_while_falling_still_lands()
    {
        foreach (var other in game.m_boards) other.SetDisAppear();
        var board = game.CreateBoardByType(1);
        board.Node.LocalPosition = Player.Node.LocalPosition + new Vector3(100, -330, 0);
        game.m_boards.Add(board);
        Hand.Press(right);
        for (var frame = 0; frame < 60 && Player.m_statu != FallManPlayer.Statu.STAND; frame++)
        {
            Player.Node.LocalPosition = Player.Node.LocalPosition with { X = Math.Min(Player.Node.LocalPosition.X, board.Node.LocalPosition.X) };
            World.Step();
        }
        Assert.Equal(FallManPlayer.Statu.STAND, Player.m_statu);
        Hand.Release(right);
    }

    [Fact]
    public void Side_buttons_move_the_player_up_to_the_edge()
    {
        game.m_boards.Clear();
        LandOn(BOARD_TYPE.NORMAL);
        Hand.Press(left);
        World.Run(3);
        var face = game.Node.FindDescendant("playersp")!;
        Assert.Equal((-1, true), (face.LocalScale.X, Player.Node.LocalPosition.X < 0));
        for (var i = 0; i < 100; i++) Player.ChangePos(new Vector3(-20, 0, 0));
        Assert.Equal(-607, Player.Node.LocalPosition.X);
        Hand.Release(left);
        Assert.Equal(1, face.LocalScale.X);
    }

    [Fact]
    public void Spikes_cost_one_heart_and_falling_costs_all()
    {
        LandOn(BOARD_TYPE.NORMAL);
        for (var frame = 0; frame < 800 && Hearts == 3; frame++) World.Step();
        Assert.Equal(2, Hearts);
        foreach (var board in game.m_boards) board.SetDisAppear();
        RunSeconds(4);
        Assert.Equal((0, true, "Floor 1, and still in one piece."), (Hearts, IsOver, game.Node.Child("gameover/resultLb").Get<UILabel>()!.Text));
        Hand.Click(new Vector2(0, 300));
        Settle();
        Assert.Equal((false, ""), (Windows.isHaveOpenWnd(), outbox.Read()));
    }

    [Fact]
    public void Six_boards_make_a_floor_and_old_boards_are_reused()
    {
        Assert.Equal([1, 1], game.m_boards.Take(2).Select(static board => board.GetBoardType()));
        var speed = game.Speed;
        for (var frame = 0; frame < 6000 && game.Node.FindDescendant("floorLb")!.Get<UILabel>()!.Text != "5"; frame++)
        {
            Player.SetPosition(game.m_boards[2].Node.LocalPosition with { X = 0 } + new Vector3(0, 30, 0), true);
            World.Step();
        }
        Assert.Equal(speed + MiniGameDefance.Value(MiniGameDefance.FALLMAN_GAME_ADD_SPEED), game.Speed);
        Assert.Equal(10, game.m_boards.Count);
        Assert.InRange(game.Node.GetAll<FallManBaseBoard>(includeInactive: true).Count, 10, 26);
    }
}
