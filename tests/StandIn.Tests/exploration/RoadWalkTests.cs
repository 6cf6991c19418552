using Client;
using Client.Tests.Windows;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class RoadWalkTests : ClientFixture
{
    const int StrongLevel = 70;

    readonly Wanderer player;

    public RoadWalkTests() : base(Interface.Build)
    {
        player = new Wanderer(World);
        SpinUntil(static () => Wanderer.IsInCity, "the city did not load");
    }

    /// <param name="isFit">Whether the heroes are strong and healthy. If not, one hit defeats each of them.</param>
    void Set(string level, bool isFit)
    {
        Change(role => role.Company.Heroes.ForEach(hero =>
        {
            role.Change(hero, each => each.Level = isFit ? StrongLevel : 1);
            if (!isFit) role.Change(hero, each => each.LostHealth = HeroCondition.MaxHealth(role, each) - 1);
        }));
        new SampleRoad().Open(Servers.Host, EXPLORE_ENTERSECTION_WND, level);
    }

    [Theory]
    [InlineData("1003", true)]
    [InlineData("2003", true)]
    [InlineData("3005", false)]
    public void Level_can_be_played_from_start_to_end_and_leads_home(string level, bool isWon)
    {
        Set(level, isWon);
        player.PlayUntil(static () => Wanderer.Top == EXPLORE_FIN_WND);
        Assert.Equal(isWon, ExploreManager.Instance.m_sectiondata!.GetIsPassedSuc());
        player.PlayUntil(static () => !ExploreManager.Instance.GetIsInExplore());
        // A window with an offer may still cover the city. PlayUntil closes this window.
        player.PlayUntil(static () => Wanderer.IsInCity);
        Assert.Empty(Errors);
    }
}
