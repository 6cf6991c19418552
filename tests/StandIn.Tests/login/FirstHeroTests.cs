namespace StandIn.Tests;

public sealed class FirstHeroTests : RoleFixture
{
    const int Pim = 20101, Bram = 20201, Rowan = 50101, Aldous = 50201, Juniper = 40101, Morwen = 40201;

    [Theory]
    [InlineData(1, Rowan, Juniper)]
    [InlineData(2, Aldous, Juniper)]
    [InlineData(3, Morwen, Juniper)]
    [InlineData(4, Juniper, Morwen)]
    public async Task Chosen_hero_leads_the_team_and_the_first_recruit_is_another(int type, int hero, int guest)
    {
        var captain = await Player.CreateRegistered(Servers, "chooser");
        await captain.LogIn();
        await captain.Enter(Assert.IsType<create_role_succese_s2c>((await captain.Ask(new create_role_request_c2s("Chooser", type)))[0]).roleid);
        var (team, isPortrait) = Servers.Host.Server.Run(game =>
        {
            var role = game.Role(captain.RoleId);
            return (role.Company.Heroes.ConvertAll(static each => each.Proto), role[RoleKey.Icon] == role.PortraitOf(hero));
        });
        Assert.Equal([Pim, Bram, hero], team);
        Assert.True(isPortrait);
        Assert.Equal([guest], (await captain.Ask(new bar_draw_c2s(1, 0))).OfType<bar_draw_success_s2c>().Single().hero_protoids);
    }
}
