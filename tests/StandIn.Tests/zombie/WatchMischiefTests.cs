/*
 * Passes five seed and window pairs to Play, each with the same three strings.
 */
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class WatchMischiefTests : RandomInputFixture
{
    /// <summary>
    /// Explicit keeps these cases from running unless a run asks for them.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData(1, "siege")]
    [InlineData(2, ZOMBIE_BOSS_WND)]
    [InlineData(3, ZOMBIE_FRIENDBOSS_WND)]
    [InlineData(4, ZOMBIE_TIDE_WND)]
    [InlineData(5, ZOMBIEBREAKOUTWND)]
    public void Random_clicks_during_the_watch(int seed, string window) => Play(seed, window, "Zom", "Battle", "Success");
}
