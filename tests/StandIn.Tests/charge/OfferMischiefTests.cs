/*
 * Plays random input in the shop and offer windows, repeatable through the seed. Each case first
 * brings the game into a state where the window has something to show, then opens it and leaves
 * the rest to Play.
 */
using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class OfferMischiefTests : RandomInputFixture
{
    /// <summary>Days pass during these tests, so monthly cards expire and weekly offers end.</summary>
    [Theory(Explicit = true)]
    [InlineData(1, MALL_WND)]
    [InlineData(2, FIRST_CHARGE_WND_NAME)]
    [InlineData(3, CHARGEFEEDBACK_WND)]
    [InlineData(4, CHARGEONCEBACK_WND)]
    [InlineData(5, ACC_COST_WND)]
    public void Random_clicks_in_offers(int seed, string window) => Play(seed, () =>
    {
        Prepare();
        var season = window == ACC_COST_WND ? EventCalendar.Spending : EventCalendar.Rebates;
        // Adds nothing if the season is already running. Otherwise goes to 60 seconds after its
        // next start, since a closed offer would leave little to click.
        if (window is CHARGEFEEDBACK_WND or CHARGEONCEBACK_WND or ACC_COST_WND)
            Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(game => season.At(game).State == Season.Running ? 0 : season.UntilNext(game) + 60));
        Change(static role => role.Pay(ResourceTypeDefine.GOLD, 10));
        Global.httpClietnMgr.ForceHeartBeat();
        World.Run(30);
        PopWindowManager.Instance.open(window, window == MALL_WND ? [OPENMALLTYPE.MONTHCARD] : []);
        World.Run(30);
    }, "Charge", "Mall", "AccCost", "Success", "Gift");
}
