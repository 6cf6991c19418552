namespace StandIn.Tests;

static class SettledPlayer
{
    /// <summary>Creates a player who owns a lot, has something in progress in most modes, and sends requests without the network.</summary>
    public static async Task<Player> CreateSettledPlayer(this Servers servers, string name, params IWindowSetup[] trials)
    {
        var player = await Player.CreateRegistered(servers, name);
        player.SkipsNetwork = true;
        await player.LogIn();
        var id = servers.Host.Server.Run(game =>
        {
            game.ShareTables();
            return SampleLogin.PlayerOf(game, player.Uid, name);
        });
        foreach (var trial in (IWindowSetup[])[.. trials, new SampleArena(), new SampleTowers(), new SampleOffers(), new SampleRobots(), new SampleFarm()])
            servers.Host.Server.Run(game => trial.Prepare(game.Role(id)));
        await player.Enter(id);
        return player;
    }
}
