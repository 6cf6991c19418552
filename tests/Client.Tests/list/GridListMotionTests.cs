using System.Numerics;
using Engine;

namespace Client.Tests.Lists;

public class GridListMotionTests : ListFixture
{
    static readonly Vector2 up = new(0, 30);

    static void MakeHorizontal(QorGridList list) => (list.direction, list.cellW) = (QorGridList.ScrollDirection.HORIZONTAL, 300);

    QorGridList Show(int count, Action<QorGridList>? set = null, int width = 600)
    {
        var list = Make(set, width);
        list.SetData(Numbers(count));
        list.OnPosChangeEndCall += () => Events.Add("rest");
        Events.Clear();
        return list;
    }

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(2668, 1500)]
    [InlineData(1000, 750)]
    public void List_stays_under_the_finger(int width, int height)
    {
        World.Ui.View.SetPixels(width, height);
        UIScreen.Instance.adaptiveUI();
        var list = Show(10000);
        Pull(up, 20, frame => Assert.Equal(30 * frame, At(list), 0.01));
        // Each of these finger movements is too small to scroll the list. Added up, they must scroll it.
        var hand = new Hand(World);
        for (var i = 1; i <= 40; i++) hand.MoveTo(up * 20 + new Vector2(0, i * 0.6f));
        Assert.InRange(At(list), 621.5f, 624.01f);
        World.Run(5);
        Release(up * 20 + new Vector2(0, 24));
        Assert.Equal("rest", Events[^1]);
        var rest = At(list);
        World.Run(5);
        Assert.Equal(rest, At(list));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void List_coasts_after_a_flick(bool isMirrored)
    {
        World.Ui.View.IsMirrored = isMirrored;
        var list = Show(10000, MakeHorizontal);
        Release(Pull(new Vector2(-60, 0), 12));
        // The list begins to coast in the same frame in which the finger lifts.
        var offsets = new List<float> { At(list) };
        for (var frame = 2; frame <= 32; frame++)
        {
            World.Step();
            offsets.Add(At(list));
        }
        Assert.Equal(-15, offsets[14] - offsets[13], 0.01);
        Assert.Equal(offsets[^2], offsets[^1]);
        Assert.Equal(["rest"], Events);
    }

    [Fact]
    public void List_resists_beyond_its_start_and_returns()
    {
        var list = Show(20);
        var end = Pull(-up, 4, frame => Assert.Equal(-15 * frame, At(list), 0.01));
        World.Run(4);
        Release(end);
        World.Run(4);
        Assert.Equal(0, At(list));
        Assert.Equal(["rest"], Events);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(200, -40)]
    public void List_passes_its_end_only_slightly(int startdis, int riskdis)
    {
        var list = Show(8, made => (made.m_startdis, made.m_riskdis) = (startdis, riskdis));
        var end = 800 - 450 - riskdis + startdis;
        // The list follows the finger without resistance up to its end.
        list.MoveRelative(end - 100);
        Pull(up, 3, frame => Assert.Equal(end - 100 + 30 * frame, At(list), 0.01));
        Release(up * 3);
        var farthest = 0f;
        for (var frame = 0; frame < 60; frame++)
        {
            World.Step();
            farthest = MathF.Max(farthest, At(list));
        }
        Assert.InRange(farthest, end, end + 100);
        Assert.Equal(end, At(list));
        Assert.True(list.GetIsMoveToEnd);
    }

    [Theory]
    [InlineData(-40, 0, 1)]
    [InlineData(-60, -300, 2)]
    [InlineData(-340, -300, 2)]
    [InlineData(-360, -600, 3)]
    public void List_snaps_to_pages(int finger, int offset, int page)
    {
        var list = Show(10, made =>
        {
            MakeHorizontal(made);
            (made.smoothDrag, made.changePageDis) = (true, 100);
        }, width: 300);
        var end = Pull(new Vector2(finger / 10f, 0), 10);
        World.Run(4);
        Release(end);
        World.Run(6);
        Assert.Equal((offset, page), (At(list), list.CrtPage));
    }

    /// <summary>Touchpads report a fraction of a notch in each frame.</summary>
    [Theory]
    [InlineData(-1, 1, 1)]
    [InlineData(-1, 3, 3)]
    [InlineData(-3, 1, 3)]
    [InlineData(-0.25f, 3, 0)]
    [InlineData(-0.25f, 8, 2)]
    [InlineData(-1, 20, 9)]
    public void Paged_list_turns_one_page_for_each_notch_of_the_wheel(float notches, int frames, int pages)
    {
        var list = Show(10, made =>
        {
            MakeHorizontal(made);
            made.smoothDrag = true;
        }, width: 300);
        new Hand(World).MoveTo(Vector2.Zero);
        Scroll(notches);
        Assert.Equal(1 + pages, list.CrtPage);
        Scroll(-notches);
        Assert.Equal(1, list.CrtPage);

        void Scroll(float step)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                World.Ui.Input.ReportWheel(step);
                World.Step();
            }
            World.Run(6);
        }
    }

    [Fact]
    public void Paged_list_caught_in_motion_still_stops_at_a_page()
    {
        var list = Show(50, made =>
        {
            MakeHorizontal(made);
            made.smoothDrag = true;
        }, width: 300);
        Release(Pull(new Vector2(-60, 0), 5));
        World.Run(5);
        new Hand(World).Press(Vector2.Zero);
        var caught = At(list);
        World.Run(5);
        Assert.Equal(caught, At(list));
        Release(Vector2.Zero);
        World.Run(6);
        Assert.Equal(0, At(list) % 300, 0.01);
    }

    [Fact]
    public void List_caught_while_returning_stays_under_the_finger()
    {
        var list = Show(20);
        var end = Pull(-up, 12);
        World.Run(4);
        Release(end);
        var caught = At(list);
        Assert.InRange(caught, -170, -20);
        new Hand(World).Press(Vector2.Zero);
        Assert.Equal(caught, At(list));
        Release(Vector2.Zero);
        World.Run(6);
        Assert.Equal(0, At(list));
    }

    [Fact]
    public void List_returns_after_its_dragged_cell_was_destroyed()
    {
        var list = Show(20, made => made.OnCreateCell += cell =>
        {
            var link = new Node("link", cell);
            link.Add<UISprite>().SetSize(600, 100);
            link.Add<QorDragScrollView>();
        });
        Pull(-up, 4);
        Assert.Equal(-60, At(list));
        // Hides all links, including the one that the player is dragging, as happens when a new message rebuilds all texts.
        foreach (var cell in list.getAllCells()) cell.Child("link").Active = false;
        World.Run(60);
        Assert.Equal(0, At(list));
    }

    [Fact]
    public void List_hidden_while_dragged_returns_to_its_start()
    {
        var list = Show(20);
        Pull(-up, 4);
        Assert.Equal(-60, At(list));
        list.Node.Parent!.Active = false;
        list.Node.Parent.Active = true;
        Assert.Equal(0, At(list));
    }

    [Fact]
    public void List_slides_or_jumps_to_a_page()
    {
        var list = Show(10, made => made.rowNum = 1, width: 300);
        list.TweentoPage(13, 0.15f, callback: () => Events.Add("there"));
        World.Run(4);
        Assert.Equal(["rest", "there"], Events);
        Assert.Equal(550, At(list));
        list.DirectSetPage(0);
        Assert.Equal((0, 1, "rest"), (At(list), list.CrtPage, Events[^1]));
        list.TweentoPage(4, 0.3f, needback: true);
        World.Run(12);
        Assert.Equal(300, At(list), 0.01);
        list.TweentoEnd(0.15f);
        World.Run(4);
        Assert.True(list.GetIsMoveToEnd);
        list.TweenMoveRelative(false, 0.15f);
        World.Run(4);
        Assert.Equal(450, At(list));
    }

    [Fact]
    public void List_reports_its_position()
    {
        var list = Show(10);
        var events = new List<(float, int, bool)>();
        list.OnPosChangePercent += (percent, index, isself) => events.Add((percent, index, isself));
        list.DragToPercent(2.5f);
        Assert.Equal((2.5f, 2, false), events[^1]);
        list.DragToPercent(3.5f);
        Assert.Equal((3.5f, 4, false), events[^1]);
        list.MoveRelative(250);
        list.DirectSetPage(3);
        Assert.Equal((2, 2, true), events[^1]);
    }

    [Theory]
    [InlineData(450, 5)]
    [InlineData(700, 8)]
    public void List_knows_its_current_page(int offset, int page)
    {
        var list = Make(height: 300);
        list.SetData(Numbers(10));
        list.MoveRelative(offset);
        list.ClearInertiaMove(true);
        Assert.Equal(page, list.CrtPage);
    }

    [Fact]
    public void Buttons_in_cells_can_be_clicked_and_dragged()
    {
        var list = Show(20, made => made.OnCreateCell += cell =>
        {
            cell.Get<UIWidget>()!.SetSize(600, 100);
            cell.OnClick(() => Events.Add("button"));
        });
        new Hand(World).Click(Vector2.Zero);
        Assert.Contains("button", Events);
        Events.Clear();
        var end = Pull(up, 5);
        Assert.Equal(150, At(list), 0.01);
        World.Run(4);
        Release(end);
        Assert.Equal(["rest"], Events);

        World.Ui.Input.ReportWheel(-1);
        World.Run(5);
        Assert.Equal(250, At(list), 0.01);
        list.canDrag = false;
        World.Ui.Input.ReportWheel(-1);
        World.Run(5);
        Assert.Equal(250, At(list), 0.01);
    }

    [Fact]
    public void Lists_without_overflow_can_refuse_to_move()
    {
        var list = Show(3, made => made.IsUnOverCanDrag = false);
        Release(Pull(up, 4));
        Assert.Equal(0, At(list));
        list.SetData(Numbers(20));
        Pull(up, 4);
        Assert.Equal(120, At(list), 0.01);
    }

    [Fact]
    public void One_finger_can_move_two_lists()
    {
        var second = Show(20);
        var view = new Node("view");
        view.Add<UIPanel>().ClipRegion = new Vector4(0, 0, 600, 450);
        var first = new Node("list", view).Add<QorGridList>();
        first.direction = QorGridList.ScrollDirection.VERTICAL;
        first.init(othergrid: second);
        first.setContainerSize(600, 2000);
        Pull(up, 4);
        Assert.Equal((120, 120), (At(first), At(second)));
    }

    [Fact]
    public void Tutorial_waits_for_a_list_that_slides_in()
    {
        StartLesson();
        var list = Make(made => made.IsNeedFirstInMove = true);
        list.SetData(Numbers(20));
        Assert.Equal((-2000, false), (At(list), IsGuideShown));
        World.Run(12);
        Assert.Equal((0, true), (At(list), IsGuideShown));

        var closed = Make(made => made.IsNeedFirstInMove = true);
        closed.SetData(Numbers(20));
        Assert.False(IsGuideShown);
        closed.Node.Parent!.DestroyNow();
        Assert.True(IsGuideShown);
    }

    [Fact]
    public void List_momentum_is_smoothed_and_runs_out()
    {
        var move = new DampenMove(1);
        move.updateDampen(new Vector2(10, 0));
        move.updateDampen(new Vector2(10, 0));
        move.Start();
        // After smoothing, the finger's last movement is 8.911 units. A movement of 120 units would let the list coast for one second, so this
        // movement lets it coast for 8.911 / 120 seconds.
        var factor = 1 - 1 / 30f / (8.911f / 120);
        Assert.Equal(8.911f * factor * factor, move.updateDempenMove().X, 0.001);
        Assert.True(move.IsDampenning);
        move.updateDempenMove();
        Assert.False(move.IsDampenning);
    }
}
