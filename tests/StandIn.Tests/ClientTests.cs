using Client;
using Client.Tests;
using Engine;

namespace StandIn.Tests;

/// <summary>The client's own network against the servers.</summary>
public sealed class ClientTests : GameFixture
{
    readonly Servers servers = Servers.Start().Result;
    readonly Player player;

    public ClientTests()
    {
        WebCall.Transport = new SocketsHttpHandler();
        player = Player.Registered(servers, "real_client").Result;
    }

    [Fact]
    public void The_client_logs_in_enters_the_game_and_hears_news()
    {
        LoadGameTables();
        LoginData.Instance.uid = player.Uid;
        ConfigFileParser.Instance.addValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.IS_DEBUG, "1");
        NetWorkManager.Instance.SetHttpServer("127.0.0.1", $"{servers.Host.Ports.Web}");
        Global.gameState = GameState.LOGIN;

        NetWorkManager.Instance.SendMsg(player.LoginRequest(), isLock: true, needKey: false);
        Global.httpClietnMgr.SetSession(Next<user_auth_succese_s2c>().session);
        NetWorkManager.Instance.SendMsg(new create_role_request_c2s("Realm", 1), isLock: true, needKey: true);
        var role = Next<create_role_succese_s2c>().roleid;
        NetWorkManager.Instance.SendMsg(new role_join_game_c2s(role, "device"), isLock: true, needKey: true);
        Next<role_join_game_success_s2c>();
        NetWorkManager.Instance.SendMsg(new init_module_c2s(), isLock: true, needKey: true);
        Next<init_role_finish_s2c>();
        Assert.Equal(role, Global.mainCharMgr.getAttrValue(AttrKeyDefine.ATTR_ID));
        var team = HeroListManager.Instance.getAllHeroData();
        Assert.Equal([20101, 20201, 50101], team.Select(hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)));
        Assert.Equal("Cut", SkillManager.Instance.GetSkillByHeroId(team[2].getValueInt64(AttrKeyDefine.ATTR_ID), 5010101)?.m_skillname);

        // The servers named the push channel on the way, and the client went there by itself.
        Next<tcp_connect_success_s2c>();
        servers.Host.Server.Run(game => game.Role(role).Give(2, 7));
        Assert.Equal(507, Next<object_update_s2c>().attrs[0].value);
        SpinUntil(() => servers.Host.Server.Run(game => game.NewsOf(role).Items.Count == 0), "the news are not confirmed");
        Assert.Empty(Errors);
    }

    public override void Dispose()
    {
        base.Dispose();
        servers.DisposeAsync().AsTask().Wait();
    }

    T Next<T>() where T : base_message, new()
    {
        T? found = null;
        NetMsgDispatch.NetMsgHandler take = message => found = (T)message;
        NetWorkManager.Instance.AddHandler(new T().msgid, take);
        SpinUntil(() => found is not null, $"no {typeof(T).Name} came");
        NetWorkManager.Instance.RemoveHandler(new T().msgid, take);
        return found!;
    }

    /// <summary>Runs the game at its own speed, since the servers do not hurry.</summary>
    void SpinUntil(Func<bool> isDone, string otherwise)
    {
        for (var frame = 0; frame < 20 * Clock.FramesPerSecond && !isDone(); frame++)
        {
            World.Step();
            Thread.Sleep(5);
        }
        Assert.True(isDone(), $"{otherwise}; {string.Join("\n", Errors.Concat(servers.Lines))}");
    }
}
