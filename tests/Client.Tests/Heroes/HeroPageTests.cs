/*
 * Declares arguments for three windows about single heroes, made from the list of Pages.Grown, and
 * opens the profile on each of its pages. The first two windows take the whole list and an index
 * into it, the profile takes one hero.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using static Client.AttrKeyDefine;

namespace Client.Tests.Heroes;

/// <summary>The pages of single heroes: values and skills, robots, story, colours, comments.</summary>
public sealed class HeroPageTests : WindowFixture
{
    [Opens("HeroInfoWnd")]
    static object?[] Detail() => [OpenHeroInfotype.Normal, Pages.Grown(), 0];

    [Opens("HeroDollInfoWnd")]
    static object?[] Gear() => [OpenHeroInfotype.Normal, Pages.Grown(), 0, true, 1];

    [Opens("HeroMationWnd")]
    static object?[] Profile() => [Pages.Grown()[0]];

    /// <summary>
    /// The page is an optional second argument, which Profile leaves out. The check is only that
    /// opening and settling raise no error.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Profile_opens_on_each_page(int page)
    {
        Windows.open("HeroMationWnd", [Pages.Grown()[0], page]);
        Settle();
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}
