/*
 * Draws the hero detail, equipment and profile windows to picture files for viewing; the tests are
 * explicit and assert nothing themselves. Each test hands Draw a window name, its arguments and,
 * where needed, an action. Draw enters the world, opens the window, lets it run, performs the
 * action and runs again before the picture is written.
 */
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Heroes;

public sealed class HeroPagePictures : ContentFixture
{
    const int Sigrun = 40301;

    static BaseWnd Window(string name) => PopWindowManager.Instance.getWndByname(name)!;

    void Draw(string picture, string window, object?[] list, Action? then = null) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        PopWindowManager.Instance.open(window, list);
        // The window needs this time before the action, because Tap looks up nodes by path and
        // fails if they do not exist yet.
        screen.Run(60);
        then?.Invoke();
        screen.Run(60, PictureTest.FileOf(picture));
    });

    void Tap(string window, string path) => new Hand(World).Click(Window(window).Node.Find(path)!);

    /// <summary>
    /// A null path means that the page is drawn as it opens; the other rows first tap the named
    /// button.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData("values", null)]
    [InlineData("skills", "mainPanel/RightNode/Tab/1")]
    [InlineData("training", "mainPanel/BottomNode/TrainBtn/UpBtn")]
    [InlineData("picture", "mainPanel/BottomNode/3DBtn")]
    public void Screenshot_of_a_hero_page(string name, string? tap) => Draw($"hero-page-{name}", "HeroInfoWnd", [OpenHeroInfotype.Normal, Pages.AddHeroes(), 1], () =>
    {
        if (tap is not null) Tap("HeroInfoWnd", tap);
    });

    /// <summary>
    /// The hero is built from its type id alone, so no owned heroes have to be set up.
    /// </summary>
    [Fact(Explicit = true)]
    public void Screenshot_of_a_hero_whom_the_player_does_not_own() =>
        Draw("hero-page-proto", "HeroInfoWnd", [OpenHeroInfotype.Proto, new List<BaseData> { BaseData.OfHero(Sigrun) }, 0]);

    [Fact(Explicit = true)]
    public void Screenshot_of_the_equipment() => Draw("hero-page-gear", "HeroDollInfoWnd", [OpenHeroInfotype.Normal, Pages.AddHeroes(), 0, true, 1]);

    [Fact(Explicit = true)]
    public void Screenshot_of_another_players_equipment() =>
        Draw("hero-page-gear-other", "HeroDollInfoWnd", [OpenHeroInfotype.OtherPlayer, Pages.AddHeroes(), 0, true, 1, Pages.OtherPlayersRobot, Array.Empty<kvobject>()]);

    [Theory(Explicit = true)]
    [InlineData("story", 0)]
    [InlineData("colours", 1)]
    [InlineData("voices", 2)]
    public void Screenshot_of_a_hero_profile(string name, int tab) => Draw($"hero-page-{name}", "HeroMationWnd", [Pages.AddHeroes()[0], tab], () =>
    {
        // The third tab alone needs comments from the server. They arrive after the window has
        // opened, as Draw runs this action late.
        if (tab == 2) HeroInfoManager.Instance.recv_hero_assess_info_s2c(new hero_assess_info_s2c(Pages.Comments(7)));
    });
}
