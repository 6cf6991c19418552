using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class PassMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, LINKAGE_INFO_WND)]
    [InlineData(2, LINKAGE_STAGE_WND, "3")]
    [InlineData(3, LINKAGE_INTEGRAL_WND)]
    public void Random_clicks_in_the_pass(int seed, string window, string arguments = "") => Play(seed, () =>
    {
        Prepare();
        Change(SamplePass.SetProgress);
        World.Run(30);
        if (Client.LinkageManager.Instance.getActiveType() == Shared.ActivityOpenTag.OPEN) WindowSetups.Of(window)!.Open(Servers.Host, window, arguments);
        World.Run(30);
    }, "Link", "Reward", "Success");
}
