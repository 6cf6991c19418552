using Client;

namespace StandIn.Tests;

public sealed class ClientTests : ClientFixture
{
    [Fact]
    public void Client_enters_the_game_and_receives_updates()
    {
        Assert.Equal(RoleId, Global.mainCharMgr.getAttrValue(AttrKeyDefine.ATTR_ID));
        var team = HeroListManager.Instance.getAllHeroData();
        Assert.Equal([20101, 20201, 50101], team.Select(hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)));
        Assert.Equal("Cut", SkillManager.Instance.GetSkillByHeroId(team[2].getValueInt64(AttrKeyDefine.ATTR_ID), 5010101)?.m_skillname);
        // Waits until the client has connected to the push channel, whose address it received during the login.
        Next<tcp_connect_success_s2c>();
        var gold = MainCharManager.Instance.getAttrValueInt64(ResourceTypeDefine.getTabType(ResourceTypeDefine.GOLD));
        Change(role => role.Give(ResourceTypeDefine.GOLD, 7));
        Assert.Equal(gold + 7, Convert.ToInt64(Next<object_update_s2c>().attrs[0].value));
        SpinUntil(() => Servers.Host.Server.Run(game => game.PushQueueOf(RoleId).Items.Count == 0), "the client did not confirm the push messages");
        Assert.Empty(Errors);
    }
}
