namespace StandIn.Tests;

public sealed class LoginQueueTests
{
    [Fact]
    public async Task Login_queue_keeps_the_places_of_waiting_players()
    {
        await using var servers = await Servers.Start();
        var (first, second) = (await Player.CreateRegistered(servers, "first_one"), await Player.CreateRegistered(servers, "second_one"));
        Door(queue => queue.MaxPlayers = 0);
        Assert.Equal((1, 2, 1), (await Place(first), await Place(second), await Place(first)));
        servers.Clock.Ahead += TimeSpan.FromSeconds(60);
        Assert.Equal(2, await Place(second));
        // The first player has stopped sending requests, and loses the place in the queue.
        servers.Clock.Ahead += TimeSpan.FromSeconds(40);
        Assert.Equal(1, await Place(second));
        Door(queue => queue.MaxPlayers = 1);
        Assert.IsType<player_role_list_s2c>((await second.LogIn())[^1]);

        Door(queue => (queue.State, queue.Notice) = (2, "New roofs"));
        Assert.IsType<user_auth_fail_s2c>((await second.LogIn()).Single());
        Assert.Contains("New roofs", await second.PostForm("/servers"));

        void Door(Action<LoginQueue> change) => servers.Host.Server.Run(game => change(game.LoginQueue));
        static async Task<int> Place(Player player) => Assert.IsType<join_game_wait_queue_s2c>((await player.LogIn()).Single()).index;
    }

    [Fact]
    public async Task New_players_do_not_push_out_an_advanced_one()
    {
        await using var servers = await Servers.Start();
        var captain = await Player.CreateInGame(servers, "Captain");
        servers.Host.Server.Run(game =>
        {
            game.Role(captain.RoleId)[RoleKey.Level] = 9;
            game.LoginQueue.MaxPlayers = 0;
        });
        for (var i = 0; i < 3; i++) Assert.IsType<join_game_wait_queue_s2c>((await (await Player.CreateRegistered(servers, $"crowd{i}")).LogIn()).Single());
        servers.Host.Server.Run(static game => game.LoginQueue.MaxPlayers = 1);
        Assert.IsType<player_role_list_s2c>((await captain.LogIn())[^1]);
        Assert.Equal(4, Assert.IsType<join_game_wait_queue_s2c>((await (await Player.CreateRegistered(servers, "crowd4")).LogIn()).Single()).index);
    }

    [Fact]
    public async Task Deleted_role_is_removed_after_a_week_unless_it_is_restored()
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Leaver");
        Assert.Equal(7 * 24 * 3600, Assert.IsType<role_deleting_s2c>((await player.Ask(new role_delete_c2s()))[0]).countdown);
        await Return();
        Assert.Single((await player.Ask(new client_back_home_c2s())).OfType<role_deleting_s2c>());
        Assert.Empty((await player.Ask(new client_back_home_c2s())).OfType<role_deleting_s2c>());
        await player.Ask(new role_undo_delete_c2s(player.RoleId));
        await Return();
        Assert.Empty((await player.Ask(new client_back_home_c2s())).OfType<role_deleting_s2c>());

        await player.Ask(new role_delete_c2s());
        servers.Clock.Ahead += TimeSpan.FromDays(8);
        await Return();
        Assert.Single((await player.Ask(new client_back_home_c2s())).OfType<role_delete_suc_s2c>());
        Assert.Empty(Assert.IsType<player_role_list_s2c>((await player.LogIn())[^1]).roles);
        // The player was told that everything is deleted. Only the name may remain, since other players' lists refer to it.
        await servers.Restart();
        Assert.Equal([Role.DocumentOf<DeletionRequest>(player.RoleId), Role.DocumentOf<RoleRecord>(player.RoleId)], servers.ReadSaved($"roles/{player.RoleId}/").Keys);
        Assert.Equal("Leaver", servers.Host.Server.Run(game => game.Role(player.RoleId).Display().rolename));

        async Task Return()
        {
            await player.LogIn();
            await player.Enter(player.RoleId);
        }
    }

    /// <summary>Most players who delete their role never return, and some cannot, because the publisher has deleted their account.</summary>
    [Fact]
    public async Task Deleted_role_is_removed_even_if_the_player_never_returns()
    {
        await using var servers = await Servers.Start();
        // The player leads a guild, which needs a new leader after the deletion. The player also guards the guild's land, where other members see the
        // player.
        var (leaver, stayer) = (await servers.CreateSettledPlayer("Leaver", new SampleGuild(), new SampleLand()), await servers.CreateSettledPlayer("Stayer"));
        await leaver.Ask(new role_delete_c2s());
        servers.Clock.Ahead += TimeSpan.FromDays(8);
        await stayer.LogIn();
        await stayer.Enter(stayer.RoleId);
        servers.Host.Server.Run(game => Assert.Equal((false, null), (game.Registry.Roles.ContainsValue(leaver.RoleId), game.Role(leaver.RoleId).Guild?.Name)));
        Assert.Empty(Assert.IsType<player_role_list_s2c>((await leaver.LogIn())[^1]).roles);
    }
}
