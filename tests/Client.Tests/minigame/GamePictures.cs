using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.MiniGames;

public sealed class GamePictures : ContentFixture
{
    void Draw(string name, string window, object?[] list, Action<BaseWnd> play, int every = 6)
    {
        World.Enter();
        BaseWnd? game = null;
        World.Draw += () =>
        {
            if (game is { IsDestory: false }) play(game);
        };
        Strip.Draw("game-" + name, World, () =>
        {
            PopWindowManager.Instance.open(window, list);
            for (var frame = 0; frame < 60 && game is null; frame++)
            {
                World.Step();
                game = PopWindowManager.Instance.getWndByname(window) as BaseWnd;
            }
        }, every, 16, 4, 0.45f);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Screenshot_of_the_stone_game() => Draw("stones", WndNameDefine.STONEFALL_WND, [1], static _ => { });

    [Fact]
    public void Screenshots_of_a_lost_stone_game()
    {
        var frame = 0;
        Draw("stones-lost", WndNameDefine.STONEFALL_WND, [1], game =>
        {
            var data = ((StoneFallWnd)game).m_data;
            frame++;
            if (frame == 5) new DefenceStone().effectStart(data);
            if (frame == 10) new PropertyStone().effectStart(data);
            if (frame == 40) data.m_useeffect();
            if (frame is 60 or 62) new NormalStone(101).effectStart(data);
            if (frame == 62) game.Node.GetAll<StoneCell>().FirstOrDefault()?.Node.Destroy();
        }, 8);
    }

    [Fact]
    public void Screenshots_of_a_won_pipe_game()
    {
        var frame = 0;
        Draw("pipes-won", WndNameDefine.UNIONMAP_WND, ["8"], game =>
        {
            if (++frame % 3 != 0 || ((UnionMapWnd)game).m_data.m_allPoint.Find(static point => point.roateindex != 0) is not { } turned) return;
            Tap(Hand.Middle(game.Node.GetAll<UnionMapCell>()[turned.index].Node));
        }, 10);
    }

    void Tap(Vector2 point)
    {
        World.Ui.Input.ReportPress(World.Ui.View.ToPixel(point));
        World.Ui.Input.ReportRelease(World.Ui.View.ToPixel(point));
    }

    [Fact]
    public void Screenshot_of_the_flight_game()
    {
        var frame = 0;
        Draw("flight", WndNameDefine.FLAPPYBIRD_WND, [], game =>
        {
            frame++;
            if (frame == 12) Tap(Hand.Middle(game.Node.Child("GameStartNode/StartBtn")));
            else if (frame is > 24 and < 200)
            {
                var gap = game.Node.GetAll<BarrierCell>().Where(static pole => pole.Node.LocalPosition.X > -420).MinBy(static pole => pole.Node.LocalPosition.X)?.Node.LocalPosition.Y ?? 0;
                if (frame == 26 || game.Node.FindDescendant("PlayerGo")!.LocalPosition.Y < gap - 30) Tap(new Vector2(0, 100));
            }
        }, 18);
    }

    [Fact]
    public void Screenshot_of_the_tumble_game() => Draw("tumble", WndNameDefine.FALLMAN_WND, [], game =>
    {
        var tumble = (FallManWnd)game;
        var player = tumble.m_player.Node.Position;
        if (tumble.m_boards.Find(board => board.Node.Position.Y < player.Y - 20)?.Node.Position.X is not { } next) return;
        World.Ui.Input.ReportRelease(World.Ui.View.ToPixel(new Vector2(0, -250)));
        if (player.Y > 60 && MathF.Abs(next - player.X) > 40)
            World.Ui.Input.ReportPress(World.Ui.View.ToPixel(new Vector2(next < player.X ? -500 : 500, -250)));
    }, 16);
}
