/*
 * Plays seeded random input, starting from seven different exploration windows. The tests are
 * explicit, so an ordinary run leaves them out.
 */
using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class RoadMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, EXPLORE_ENTERSECTION_WND)]
    [InlineData(2, EXPLORE_CAMPINFO_WND)]
    [InlineData(3, EXPLORE_COLLECTINFO_WND)]
    [InlineData(4, EXPLORE_STARMALL_WND)]
    [InlineData(5, EXPLORE_FAVOR_WND)]
    [InlineData(6, EXPLORE_STUFFACTION_WND)]
    [InlineData(7, EXPLORE_FIN_WND)]
    public void Random_clicks_during_an_exploration(int seed, string sight) => Play(seed, () =>
    {
        Prepare();
        // A window is opened only if Prepare has not already put the player into an exploration;
        // otherwise the challenge is entered instead.
        if (ExploreManager.Instance.GetIsInExplore()) ExploreManager.Instance.OnGotoChallenge(1, 0);
        else WindowSetups.Of(sight)!.Open(Servers.Host, sight, "");
        World.Run(60);
    }, "Explore", "Treat", "Cure", "Prepare", "Retry", "Scenario");
}
