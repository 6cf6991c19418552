/*
 * Draws strips of screenshots of the tavern's animations, for a person to look at. The tests are
 * explicit, so they run only on request, and they assert nothing themselves. Each hands Strip.Draw
 * an action that starts the animation, together with the number of pictures and the frames between
 * them. Anything that should not be in the pictures has to happen before that call.
 */
using Client.Tests.Windows;
using Engine;
using Pictures;
using static Shared.BarDefine;

namespace Client.Tests.Recruit;

public sealed class TavernPictures : ContentFixture
{
    const int Odalys = 50601, Juniper = 40101, Linnet = 30101;

    /// <summary>
    /// Ten heroes for a full draw. Juniper and 50201 are also passed separately in TenRecruits, so
    /// both must stay in this list.
    /// </summary>
    static readonly int[] tenHeroes = [30101, 30201, Juniper, 30501, 30901, 30801, 50201, 30601, 31001, 30301];

    /// <summary>
    /// Opens a window and clicks the middle of the screen, where the door is, at the given times in seconds. Two clicks before the bell rings skip
    /// the animation.
    /// </summary>
    void Open(string window, object data, params float[] touches)
    {
        _ = BarManager.Instance;
        PopWindowManager.Instance.open(window, [data]);
        var input = World.Ui.Input;
        foreach (var time in touches)
        {
            // Times count from the opening of the window. A click lasts 0.1 seconds, so clicks
            // need a larger distance: 0.7 and 1 give releases at 0.8 and 1.1.
            GameStart.Instance.DelayCall(time, () => input.ReportPress(World.Ui.View.ToPixel(default)));
            GameStart.Instance.DelayCall(time + 0.1f, () => input.ReportRelease(World.Ui.View.ToPixel(default)));
        }
    }

    static BarDrawSuccessData TenRecruits => new(new bar_draw_success_s2c(0, 10, tenHeroes, [Juniper, 50201], 0));

    [Theory(Explicit = true)]
    [InlineData("gold", Odalys)]
    [InlineData("plum", Juniper)]
    [InlineData("sky", Linnet)]
    public void Screenshots_of_one_recruit_arriving(string name, int hero) =>
        Strip.Draw($"draw-one-{name}", World, () => Open(WndNameDefine.BAR_SINGLEDRAW_WND, new BarDrawSingleData(BarDrawFromType.BARDRAW, hero, true), 2.6f),
            every: 12, count: 20, columns: 4, scale: 0.3f);

    [Fact(Explicit = true)]
    public void Screenshots_of_ten_recruits_arriving() => Strip.Draw("draw-ten", World, () => Open(WndNameDefine.BAR_FIVEDRAW_WND, TenRecruits, 0.7f, 1), every: 9, count: 32, columns: 4, scale: 0.3f);

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(10)]
    public void Screenshot_of_the_recruiting_animation(byte times)
    {
        // The tavern needs its data before its window opens, and the window gets time to appear
        // before the first picture. The draw result is sent inside the action, since it starts the
        // animation.
        BarManager.Instance.recv_bar_init_s2c(new bar_init_s2c(1, 0, 0, 0, 0, 1, 50, []));
        PopWindowManager.Instance.open(WndNameDefine.BAR_UI_WND);
        World.Run(30);
        Strip.Draw($"tavern-bell-{times}", World, () => BarManager.Instance.recv_bar_draw_success_s2c(new bar_draw_success_s2c(0, times, tenHeroes, [], 0)), every: 5, count: 12, columns: 4, scale: 0.35f);
    }

    /// <summary>Takes screenshots of a group of guests that has just been called, and of a group that is already waiting.</summary>
    [Theory(Explicit = true)]
    [InlineData(true)]
    [InlineData(false)]
    public void Screenshots_of_a_group_of_five_guests(bool first) => Strip.Draw($"guest-list-{first}", World, () =>
    {
        _ = RecruitManager.Instance;
        // Takes five heroes from the middle of the list, from 30501 to 30601. Cards that still
        // have to turn need more time, so four pictures cover 180 frames instead of 80.
        PopWindowManager.Instance.open(WndNameDefine.RECRUITREWARD_WND, [1, (byte)1, false, tenHeroes.Skip(3).Take(5).ToList(), (Func<string>)(static () => "23:12:08"), first]);
    }, every: first ? 45 : 20, count: 4, columns: 2, scale: 0.5f);
}
