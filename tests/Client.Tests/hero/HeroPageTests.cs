/*
 * Opens the hero detail, equipment and profile windows in their various modes and checks that they
 * raise no errors and that their buttons can be reached. The methods marked Opens supply arguments
 * by window name, which OpensAttribute.For looks up. The coverage test visits one window after
 * another through its local function Look, using the geometry helpers at the end of the class. Two
 * further tests click through the lock button and the change to the next hero.
 */
using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Heroes;

public sealed class HeroPageTests : WindowFixture
{
    [Opens("HeroInfoWnd")]
    static object?[] DetailArguments() => [OpenHeroInfotype.Normal, Pages.AddHeroes(), 0];

    [Opens("HeroDollInfoWnd")]
    static object?[] GearArguments() => [OpenHeroInfotype.Normal, Pages.AddHeroes(), 0, true, 1];

    [Opens("HeroMationWnd")]
    static object?[] ProfileArguments() => [Pages.AddHeroes()[0]];

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Profile_opens_on_each_page(int page)
    {
        Windows.open("HeroMationWnd", [Pages.AddHeroes()[0], page]);
        Settle();
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }

    [Fact]
    public void No_button_is_covered()
    {
        var covered = new List<string>();
        var heroes = Pages.AddHeroes();
        Look("HeroInfoWnd", OpenHeroInfotype.Normal, heroes, 1);
        Look("HeroInfoWnd", OpenHeroInfotype.HeroInfo, heroes, 0);
        Look("HeroInfoWnd", OpenHeroInfotype.Proto, new List<BaseData> { BaseData.OfHero(50101) }, 0);
        Look("HeroInfoWnd", OpenHeroInfotype.OtherPlayer, heroes[0], Pages.OtherPlayersRobot, Array.Empty<kvobject>(), Array.Empty<magic_skill>());
        Look("HeroDollInfoWnd", OpenHeroInfotype.Normal, heroes, 0, true, 1);
        Look("HeroDollInfoWnd", OpenHeroInfotype.OtherPlayer, heroes, 0, true, 1, Pages.OtherPlayersRobot, Array.Empty<kvobject>());
        for (var page = 0; page < 3; page++) Look("HeroMationWnd", heroes[0], page);
        // Runs through the modes in the order of the enum, with both ends included.
        for (var mode = OpenHeroUpType.BREAK; mode <= OpenHeroUpType.UPDATESPECIAL; mode++) Look("HeroUpLevelWnd", mode, heroes[1]);
        // These windows get the arguments declared for them by an Opens method, or none if there
        // is no such method.
        foreach (var name in (string[])["HeroListWnd", "HeroBatchDecWnd", "ChoseHeroWnd", "ChoseSpecialWnd", "HeroUpSucWnd", "GuideListWnd"])
            Look(name, OpensAttribute.For(name) ?? []);
        // Everything found is joined into one text, so a failure lists all covered buttons, hidden
        // labels and errors at once.
        Assert.Equal("", string.Join("\n", covered.Concat(Errors)));

        void Look(string name, params object?[] arguments)
        {
            Windows.open(name, arguments);
            World.Run(40);
            var window = Windows.getWndByname(name)!;
            // A button counts here if it is live and accepts a touch at its own middle; others
            // could not be pressed there anyway.
            foreach (var button in window.Node.GetAll<HitBox>().Where(static box => box.IsLive && box.Accepts(Hand.Middle(box.Node))))
            {
                // Asks what a touch on the middle of the button would hit. A parent or child of
                // the button is no obstacle, and neither is a node that overlaps just a part of
                // it.
                if (World.Ui.Touch.Pick(Hand.Middle(button.Node)) is { } touched && !IsPartOf(touched, button.Node) && !IsPartOf(button.Node, touched) && Covers(touched, button.Node))
                    covered.Add($"{touched.Path} covers the button {button.Node.Path}");
            }
            // A label without a sprite on its parent is skipped, since comparing a missing depth
            // yields false.
            foreach (var label in window.Node.GetAll<UILabel>().Where(static label => label.Text.Length > 0 && label.Node.Parent?.Get<UISprite>()?.Depth > label.Depth))
                covered.Add($"{label.Node.Path} is drawn behind its background");
            // The window has to be gone before the next call, or it could lie over the next
            // window's buttons.
            Windows.hideAll();
            World.Run(20);
        }
    }

    [Fact]
    public void Double_click_on_the_lock_counts_once()
    {
        Windows.open("HeroInfoWnd", DetailArguments());
        Settle();
        // Opened after the window has settled, so that requests sent while opening stay out of the
        // count.
        using var outbox = new Exploration.Outbox();
        var button = Windows.getWndByname("HeroInfoWnd")!.Node.GetAll<HeroInfoPanel>().Single().Node.Child("RoleInfo/lockBtn");
        Hand.Click(button);
        // Nothing runs between the two clicks, so the second arrives before any answer and must
        // send no further request.
        Hand.Click(button);
        Assert.Equal("hero_lock 1", outbox.Read());
    }

    [Fact]
    public void Next_hero_with_one_robot_slot_shows_the_first_slot()
    {
        // Starts on the second slot of the first hero. The next hero has no second slot, so the
        // choice must fall back to the first.
        Windows.open("HeroDollInfoWnd", [OpenHeroInfotype.Normal, Pages.AddHeroes(), 0, true, 2]);
        Settle();
        var window = Windows.getWndByname("HeroDollInfoWnd")!.Node;
        Assert.Equal((false, true), Chosen());
        Hand.Click(window.Child("mainPanel/arrowBtnCon/rightArrowBtn"));
        Settle();
        Assert.Equal((true, false), Chosen());

        (bool, bool) Chosen() => (window.Child("mainPanel/LeftNode/1/chosenSp").Active, window.Child("mainPanel/LeftNode/2/chosenSp").Active);
    }

    /// <summary>
    /// Climbs from the node to the root. A node is part of itself, and passing the root without a
    /// match gives false.
    /// </summary>
    static bool IsPartOf(Node node, Node other) => node == other || (node.Parent is { } parent && IsPartOf(parent, other));

    /// <summary>
    /// Shared edges count as covered. An upper box from 0 to 100 covers a lower one from 10 to 100,
    /// but not one from 10 to 110.
    /// </summary>
    static bool Covers(Node upper, Node lower)
    {
        var ((left, bottom), (right, top)) = Corners(upper);
        var ((otherLeft, otherBottom), (otherRight, otherTop)) = Corners(lower);
        return left <= otherLeft && bottom <= otherBottom && right >= otherRight && top >= otherTop;
    }

    /// <summary>
    /// Both corners are converted to world coordinates, because boxes under different parents
    /// cannot be compared in local ones. The node must have a HitBox.
    /// </summary>
    static ((float, float), (float, float)) Corners(Node node)
    {
        var area = node.Get<HitBox>()!.Area;
        var (low, high) = (node.ToWorld(new Vector3(area.Left, area.Bottom, 0)), node.ToWorld(new Vector3(area.Right, area.Top, 0)));
        return ((low.X, low.Y), (high.X, high.Y));
    }
}
