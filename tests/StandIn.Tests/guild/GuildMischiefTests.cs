using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class GuildMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, GUILD_INFO_WND)]
    [InlineData(2, GUILD_CONTRAL_WND)]
    [InlineData(3, GUILD_DONATELIST_WND)]
    public void Random_clicks_in_a_guild(int seed, string window) => Play(seed, () =>
    {
        Prepare();
        Change(static role => new SampleGuild().Prepare(role));
        PopWindowManager.Instance.open(GuildManager.Instance.isHaveGuild() ? window : GUILD_NOTICE_WND);
        World.Run(30);
    }, "Guild", "Donate", "Mirror", "Success", "Language");
}
