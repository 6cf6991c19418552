using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class CompanyMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, MIRROR_WND)]
    [InlineData(2, GROUP_CHALLENGE_ENTRANCE_WND)]
    [InlineData(3, GROUP_CHALLENGE_PREPARE_WND)]
    [InlineData(4, GROUP_CHALLENGE_CHOOSE_WND)]
    public void Random_clicks_in_arena_and_group_windows(int seed, string window) => Play(seed, window, "Mirror", "Group", "Place", "Battle", "Shop", "Reward");
}
