using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class FriendMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, FRIEND_WND)]
    [InlineData(2, SOCIAL_WND)]
    [InlineData(3, ROLE_INFO_WND)]
    public void Random_clicks_among_friends(int seed, string window) => Play(seed, window, "Friend", "Social", "RoleInfo", "Success");
}
