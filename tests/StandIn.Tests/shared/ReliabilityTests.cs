using System.Net;
using System.Net.Sockets;
using SQLitePCL;

namespace StandIn.Tests;

public sealed class ReliabilityTests
{
    [Fact]
    public async Task Repeated_request_gets_the_same_response_and_has_no_further_effect()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "player");
        await player.LogIn();
        Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s("Only One", 1)))[0]);
        var answer = player.LastAnswer;

        await player.Post(player.LastBatch);
        Assert.Equal(answer, player.LastAnswer);
        // The servers may restart between a request and its repetition.
        await servers.Restart();
        await player.Post(player.LastBatch);
        Assert.Equal(answer, player.LastAnswer);
        Assert.Single(Assert.IsType<player_role_list_s2c>((await player.LogIn())[1]).roles);
    }

    /// <summary>A client that was killed still counts as playing, so messages for it keep piling up.</summary>
    [Fact]
    public async Task Client_that_missed_too_many_messages_must_restart()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Sleeper");
        Flood(1900);
        Assert.Equal(1900, (await player.Ask(null)).OfType<friend_delete_apply_s2c>().Count());
        Flood(70_000);
        Assert.Single((await player.Ask(null)).OfType<request_proc_error_s2c>());
        await player.LogIn();
        Assert.Single((await player.Enter(player.RoleId)).OfType<init_role_finish_s2c>());

        void Flood(int count) => servers.Host.Server.Run(game =>
        {
            for (var i = 0; i < count; i++) game.Role(player.RoleId).Send(new friend_delete_apply_s2c(i));
        });
    }

    /// <summary>
    /// A feature that fails in its regular updates would fail again with each request. If this stopped the request, the player would be locked out
    /// for good.
    /// </summary>
    [Theory]
    [InlineData(nameof(IFeature.CatchUp))]
    [InlineData(nameof(IFeature.NewDay))]
    [InlineData(nameof(IFeature.OnLogin))]
    public async Task Failing_feature_does_not_block_the_player(string method)
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Unlucky");
        var gold = servers.Host.Server.Run(game => game.Role(player.RoleId).Count(Shared.ResourceTypeDefine.GOLD));
        servers.Host.Server.Run(game => game.Features.Add(new Faulty(method)));
        servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Single((await player.Ask(new signature_modify_c2s("Still here"))).OfType<signature_modify_success_s2c>());
        await player.LogIn();
        Assert.Single((await player.Enter(player.RoleId)).OfType<init_role_finish_s2c>());
        // The feature's changes are undone, and the error is in the log.
        Assert.Equal(gold, servers.Host.Server.Run(game => game.Role(player.RoleId).Count(Shared.ResourceTypeDefine.GOLD)));
        Assert.Single(servers.Lines, static line => line.Contains("Faulty FAILED"));
    }

    /// <summary>The servers also write other files than the saved game, such as the tables when they are first needed.</summary>
    [Fact]
    public async Task Full_disk_during_a_request_is_reported()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Unlucky");
        servers.Host.Server.Run(static game => game.Features.Add(new Faulty(nameof(IFeature.CatchUp), new IOException("", unchecked((int)0x80070070)))));
        var error = await Assert.ThrowsAsync<HttpRequestException>(() => player.Ask(new signature_modify_c2s("Lost")));
        Assert.Equal(HttpStatusCode.InsufficientStorage, error.StatusCode);
    }

    sealed class Faulty(string method, Exception? error = null) : IFeature
    {
        public void CatchUp(Role role) => Fail(role, nameof(CatchUp));
        public void NewDay(Role role) => Fail(role, nameof(NewDay));
        public void OnLogin(Role role) => Fail(role, nameof(OnLogin));

        void Fail(Role role, string now)
        {
            if (now != method) return;
            role.Give(Shared.ResourceTypeDefine.GOLD, 7);
            throw error ?? new OverflowException();
        }
    }

    /// <summary>
    /// The player's client fetches no messages for a moment, for example while it loads the town. Spam from other players in this time must not
    /// disconnect the client, and an honest player's request must still arrive.
    /// </summary>
    [Theory]
    [InlineData(1, 80)]
    [InlineData(6, 15)]
    public async Task Spam_does_not_disconnect_a_player(int shouters, int times)
    {
        await using var servers = await Servers.Start();
        var (player, honest) = (await Player.CreateInGame(servers, "Sleeper"), await Player.CreateInGame(servers, "Whisper"));
        var (ask, ignore, forget) = (new add_friend_c2s((byte)Shared.FriendType.FRIEND, player.RoleId), new add_friend_c2s((byte)Shared.FriendType.BLACKLIST, player.RoleId),
            new delete_friend_c2s(player.RoleId, (byte)Shared.FriendType.BLACKLIST));
        List<Player> strangers = [];
        for (var i = 0; i < shouters; i++)
        {
            strangers.Add(await Player.CreateInGame(servers, $"Shouter{(char)('a' + i)}"));
            for (var time = 0; time < times; time++)
                await strangers[i].AskAll([.. Enumerable.Repeat<base_message[]>([ask, ignore, forget], 16).SelectMany(static each => each)]);
        }
        await honest.Ask(ask);
        var requests = (await player.Ask(null)).OfType<friend_be_apply_s2c>().ToArray();
        Assert.InRange(requests.Length, 1, 500);
        Assert.Single(requests, message => message.relation.roleid == honest.RoleId);
        // After a pause, requests from the same players get through again.
        servers.Clock.Ahead += TimeSpan.FromMinutes(1);
        await strangers[0].Ask(ask);
        Assert.Single((await player.Ask(null)).OfType<friend_be_apply_s2c>());
    }

    [Fact]
    public async Task Practice_battles_at_startup_save_nothing()
    {
        await using var servers = await Servers.Start();
        for (var fight = 0; fight < BattleWarmUp.BattleCount; fight++) servers.Host.Server.Run(game => BattleWarmUp.Fight(game, fight));
        Assert.Empty(servers.ReadSaved("roles/"));
    }

    /// <summary>
    /// The market has closed since the player's last visit. The server must notice this before it handles the first request. Otherwise, players who
    /// enter, buy and leave in a single batch could use the market all year.
    /// </summary>
    [Fact]
    public async Task Time_passes_before_the_first_request_after_entering()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Sleepless");
        servers.Host.Server.Run(game => game.Role(player.RoleId)[RoleKey.Level] = 30);
        while (servers.Host.Server.Run(static game => EventCalendar.EventDungeon.At(game).State) != Season.Running) servers.Clock.Ahead += TimeSpan.FromDays(1);
        await player.Ask(null);
        servers.Host.Server.Run(game => game.Role(player.RoleId).Give(Shared.ResourceTypeDefine.FLEXIBLE_SCORE, 500));
        Assert.Single((await player.Ask(new flexible_ins_buy_c2s(4, 1))).OfType<flexible_ins_buy_success_s2c>());
        await player.Ask(new user_exit_c2s());
        servers.Clock.Ahead += TimeSpan.FromDays(13);
        base_message[] batch = [new role_join_game_c2s(player.RoleId, "device"), new flexible_ins_buy_c2s(4, 1), new user_exit_c2s()];
        Assert.Empty((await player.AskAll(batch)).OfType<flexible_ins_buy_success_s2c>());
        Assert.Single((await player.Enter(player.RoleId)).OfType<init_role_finish_s2c>());
    }

    /// <summary>
    /// A table may be needed for the first time at the very moment when new content replaces the old content, or while another program locks the
    /// file.
    /// </summary>
    [Fact]
    public async Task Temporarily_missing_content_is_read_later()
    {
        await using var servers = await Servers.Start();
        var content = Path.Combine(servers.Folder, "content");
        var data = new GameData(new Content(content), Directory.CreateDirectory(Path.Combine(servers.Folder, "other")).FullName);
        Directory.Move(content, content + ".away");
        Assert.ThrowsAny<IOException>(() => data.Table<mall_proto>());
        Directory.Move(content + ".away", content);
        Assert.NotEmpty(data.Table<mall_proto>()._table);
    }

    /// <summary>The ranking contains sixty simulated teams, which take a while to compute. The result must be reused.</summary>
    [Fact]
    public async Task Arena_ranking_is_slow_only_the_first_time()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Curious");
        var (first, others) = (await TimeOf(1), await TimeOf(49));
        Assert.True(others < 10 * first, $"49 later rankings took {others}, the first one {first}");

        async Task<TimeSpan> TimeOf(int looks)
        {
            var watch = System.Diagnostics.Stopwatch.StartNew();
            Assert.Equal(looks, (await player.AskAll([.. Enumerable.Repeat(new rank_infos_c2s((byte)Shared.RankDefine.RankType.MIRROR), looks)])).OfType<rank_infos_s2c>().Count());
            return watch.Elapsed;
        }
    }

    /// <summary>While the server processes a batch, all other players have to wait.</summary>
    [Fact]
    public async Task Batch_with_thousands_of_requests_is_refused()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Greedy");
        Assert.NotNull(servers.Host.Server.Answer(Batch(10)));
        Assert.Null(servers.Host.Server.Answer(Batch(3000)));

        byte[] Batch(int count) => new HttpMsgWriter()
            .Writer([.. Enumerable.Repeat(new friend_query_recommend_c2s(), count), new user_request_info_c2s(player.Uid, "key", Secrets.Digest($"key#{player.Session}"), 1000)])!;
    }

    [Fact]
    public async Task Request_that_could_not_be_saved_counts_once()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateRegistered(servers, "player");
        await player.LogIn();
        servers.BlockSaving(raw.SQLITE_FULL);
        await Assert.ThrowsAsync<HttpRequestException>(() => player.Ask(new create_role_request_c2s("Only One", 1)));
        await Assert.ThrowsAsync<HttpRequestException>(() => player.Post(player.LastBatch));
        servers.AllowSaving();
        var role = Assert.IsType<create_role_succese_s2c>((await player.Post(player.LastBatch))[0]).roleid;
        Assert.Equal(role, Assert.IsType<player_role_list_s2c>((await player.LogIn())[1]).roles.Single().roleid);
    }

    /// <summary>Players on other computers cannot connect until they get the new configuration file.</summary>
    [Fact]
    public async Task Changed_ports_are_reported()
    {
        await using var servers = await Servers.Start();
        using var other = new TcpListener(IPAddress.Loopback, servers.Host.Ports.Web);
        await servers.WhileDown(other.Start);
        Assert.Single(servers.Lines, static line => line.Contains("PORTS", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Changes_by_another_role_arrive_once_with_the_next_response()
    {
        await using var servers = await Servers.Start();
        var (giver, taker) = (await Player.CreateInGame(servers, "Giver"), await Player.CreateInGame(servers, "Taker"));
        servers.Host.Server.Run(game => game.Role(taker.RoleId).Give(2, 25));

        Assert.Empty(await giver.Ask(null));
        var message = Assert.IsType<object_update_s2c>((await taker.Ask(null)).Single());
        Assert.Equal((RoleKey.Gold, 525), (message.attrs[0].key, (int)message.attrs[0].value!));
        Assert.Empty(await taker.Ask(null));
    }

    [Fact]
    public async Task New_day_is_announced_once()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "NightOwl");
        Assert.Empty(await player.Ask(null));
        servers.Clock.Ahead += TimeSpan.FromDays(1);
        var messages = await player.Ask(null);
        Assert.Contains(messages, message => message is server_day_change_s2c);
        Assert.Contains(messages, message => message is role_login_days_update_s2c { login_days: 2 });
        Assert.Empty(await player.Ask(null));
    }

    [Fact]
    public async Task Late_copy_of_an_old_request_has_no_effect()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Runner");
        await player.Ask(new init_module_c2s());
        var (old, answer) = (player.LastBatch, player.LastAnswer);
        for (var i = 0; i < 4; i++) await player.Ask(null);
        using var web = new HttpClient();
        var late = await (await web.PostAsync(servers.Host.Ports.WebAddress + "/web_cmd", new ByteArrayContent(old))).Content.ReadAsByteArrayAsync();
        Assert.True(answer.Length > late.Length);
        Assert.IsType<user_request_info_s2c>(Player.Decode(Assert.Single(HttpFrames.getFrames(late)!)));
    }

    [Fact]
    public async Task Counters_restart_with_each_day_week_or_month()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Buyer");
        // Moves the clock to a Monday that is also the first day of a month.
        servers.Clock.Ahead = new DateTimeOffset(2035, 10, 1, 0, 0, 0, default) - DateTimeOffset.UtcNow + TimeSpan.FromHours(1);
        Assert.Equal((1, 1, 1), Count());
        Assert.Equal((2, 2, 2), Count());
        foreach (var (days, expected) in new[] { (1, (1, 3, 3)), (5, (1, 4, 4)), (1, (1, 1, 5)), (24, (1, 1, 1)) })
        {
            servers.Clock.Ahead += TimeSpan.FromDays(days);
            await servers.Restart();
            Assert.Equal(expected, Count());
        }

        (int, int, int) Count()
        {
            var count = (0, 0, 0);
            servers.Host.Server.Run(game =>
            {
                var role = game.Role(player.RoleId);
                count = (++role.Today<Counter>().Value, ++role.Week<Counter>().Value, ++role.Month<Counter>().Value);
            });
            return count;
        }
    }

    [Fact]
    public async Task Refused_request_changes_nothing()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Buyer");
        Assert.Throws<Refusal>(() => servers.Host.Server.Run(game =>
        {
            var role = game.Role(player.RoleId);
            role.Give(5001, 3);
            role.Pay(2, 400);
            role.Pay(2, 400);
        }));
        servers.Host.Server.Run(game => Assert.Equal((500, 0), (game.Role(player.RoleId).Count(2), game.Role(player.RoleId).Count(5001))));
        Assert.Empty(await player.Ask(null));
    }

    [Fact]
    public async Task Unknown_request_is_refused_with_the_features_own_message()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Asker");
        var open = servers.Host.Server.Unanswered.Select(type => DefaultLoginMessages.CreateDefault(type))
            .FirstOrDefault(request => RefusalMessages.For(request, Refusal.NotFound) is not null);
        if (open is null) Assert.Skip("The server handles every request.");
        var error = RefusalMessages.For(open, Refusal.NotFound)!;
        Assert.Equivalent(error, (await player.Ask(open)).Single());
        Assert.Contains(servers.Lines, line => line.Contains(open.GetType().Name));
    }

    [Theory]
    [InlineData("")]
    [InlineData("no batch")]
    public async Task Invalid_batch_is_refused(string body)
    {
        await using var servers = await Servers.Start();
        using var web = new HttpClient();
        using var answer = await web.PostAsync(servers.Host.Ports.WebAddress + "/web_cmd", new StringContent(body));
        Assert.Equal(400, (int)answer.StatusCode);
    }

    [Fact]
    public async Task Oversized_request_is_refused()
    {
        await using var servers = await Servers.Start();
        using var web = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Post, servers.Host.Ports.WebAddress + "/web_cmd") { Content = new ByteArrayContent(new byte[2_000_000]) };
        // Sends the headers first, and the content only if the server agrees. The server can therefore refuse the request immediately.
        request.Headers.ExpectContinue = true;
        using var answer = await web.SendAsync(request);
        Assert.Equal(413, (int)answer.StatusCode);
    }

    public sealed class Counter
    {
        public int Value;
    }
}
