using System.Numerics;
using Engine;

namespace Client.Tests.MiniGames;

public sealed class StoneTests : GamesFixture
{
    const float CatchHeight = -203, RightEdge = 500;

    static readonly Vector2 left = new(-580, -300), right = new(580, -300);

    readonly StoneFallWnd game;

    public StoneTests() => game = Open<StoneFallWnd>(WndNameDefine.STONEFALL_WND, 1);

    StoneFallData Data => game.m_data;
    Node Bram => game.Node.Child("RoleGo");
    StoneCell[] FallingStones => [.. game.Node.GetAll<StoneCell>()];

    /// <summary>Drops one stone on Bram's head, and moves all others away from him.</summary>
    void Catch(StoneData stone)
    {
        while (FallingStones.Length == 0) World.Step();
        foreach (var other in FallingStones) other.Node.LocalPosition = new Vector3(2000, 300, 0);
        var cell = FallingStones[0];
        cell.SetData(stone);
        cell.Node.LocalPosition = new Vector3(Bram.LocalPosition.X + 100, CatchHeight + 1, 0);
        World.Step();
        Assert.False(cell.Node.Active);
        Data.m_allStone.Clear();
        Data.AddStone(new NormalStone(1));
        RunSeconds(0.6f);
    }

    /// <summary>Removes all stones from the air. Also fills the game's list of stones, so that no new ones fall.</summary>
    void StopStones()
    {
        foreach (var stone in FallingStones) stone.Node.Active = false;
        while (Data.NeedCreateStone()) Data.AddStone(new NormalStone(1));
    }

    [Fact]
    public void First_stone_falls_immediately_and_the_others_at_intervals()
    {
        Assert.Single(FallingStones);
        World.Run(16);
        // At the start of the game, stones fall half as often as later.
        Assert.Single(FallingStones);
        World.Run(16);
        Assert.Equal(2, FallingStones.Length);
        StopStones();
        RunSeconds(1.2f);
        Assert.Empty(FallingStones);
    }

    [Fact]
    public void Bram_walks_while_a_side_is_held_and_stays_on_the_screen()
    {
        Hand.Press(right);
        World.Run(14);
        Assert.Equal(250, Bram.LocalPosition.X, 1f);
        RunSeconds(2);
        Assert.Equal(RightEdge, Bram.LocalPosition.X);
        Hand.Release(right);
        Hand.Press(left);
        World.Run(5);
        Hand.Release(left);
        var position = Bram.LocalPosition;
        World.Run(5);
        Assert.Equal((position, true), (Bram.LocalPosition, position.X < RightEdge && position.Y is > -290 and < -277));
    }

    [Fact]
    public void Shield_absorbs_the_damage_of_one_hit_but_not_its_slowdown()
    {
        var speed = Data.m_movespeed;
        Catch(new DefenceStone());
        Catch(new BigStone(500, 60, 1));
        Assert.Equal((100, speed - 60), (Data.m_hp, Data.m_movespeed));
        Catch(new NormalStone(15));
        Assert.Equal(85, Data.m_hp);
    }

    /// <summary>
    /// The game updates the remaining time of an effect only every half second, and then subtracts only the length of one frame. An effect of one
    /// second therefore lasts about 16 seconds.
    /// </summary>
    [Fact]
    public void Slowdowns_of_player_and_stones_end()
    {
        var (speed, fall) = (Data.m_movespeed, Data.p_fallSpeed);
        Catch(new BigStone(0, 900, 1));
        Catch(new ClockStone(1, 900));
        Assert.Equal(0, StoneFallManager.Instance.GetStoneFallSpeed());
        Hand.Press(right);
        World.Run(5);
        Assert.Equal(0, Bram.LocalPosition.X);
        Hand.Release(right);
        StopStones();
        RunSeconds(13);
        Assert.Equal(speed - 900, Data.m_movespeed);
        RunSeconds(5);
        Assert.Equal((speed, fall, 0), (Data.m_movespeed, Data.p_fallSpeed, Data.m_effectStone.Count));
    }

    [Fact]
    public void Bomb_clears_all_stones_once_when_its_button_is_clicked()
    {
        var button = game.Node.Child("EffectGo");
        Assert.False(button.Active);
        Catch(new PropertyStone());
        Assert.True(button.Active);
        World.Run(40);
        Assert.NotEmpty(FallingStones);
        Hand.Click(button);
        Assert.Equal((0, false), (FallingStones.Length, button.Active));
        Assert.True(Data.NeedCreateStone());
    }

    [Theory]
    [InlineData(0, 1000)]
    [InlineData(37, 630)]
    [InlineData(100, 0)]
    public void Player_standing_at_the_end_wins_the_remaining_points(int lost, int result)
    {
        if (lost > 0) Catch(new NormalStone(lost));
        Data.m_startTime -= 30;
        World.Step();
        StopStones();
        Assert.Equal($"explore_mini_game_stone_fall_result {result}", WaitForEnd());
        Assert.False(Windows.isHaveOpenWnd());
    }

    [Fact]
    public void Stones_that_fall_after_the_end_do_not_count()
    {
        Catch(new NormalStone(90));
        Data.m_startTime -= 30;
        World.Step();
        Data.subHp(50);
        StopStones();
        Assert.Equal("explore_mini_game_stone_fall_result 0", WaitForEnd());
    }

    /// <summary>The countdown uses real time, but must not count the time in which the game is covered or not drawn.</summary>
    [Fact]
    public void Hidden_game_does_not_count_down()
    {
        (Data.m_startTime, Data.m_lastUpdateTime) = (Data.m_startTime - 100, Data.m_lastUpdateTime - 100);
        World.Run(3);
        Assert.InRange(Data.getLeftTime(), 28, 30);
    }

    [Fact]
    public void Loss_by_a_single_hit_never_looks_like_a_victory()
    {
        Catch(new NormalStone(100));
        Assert.Equal(0, game.Node.Child("BarNode").Get<UIProgressBar>()!.Value);
        RunSeconds(1);
        Assert.Equal("", outbox.Read());
        Catch(new NormalStone(1));
        StopStones();
        Assert.Equal("explore_mini_game_stone_fall_result -10", WaitForEnd());
    }
}
