using System.IO.Compression;
using Client;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>
/// Tests that updates lose no data. The saved games of two players come from an older version, and must stay readable whenever the format changes.
/// The first player, the captain, is in the middle of a fight, on a Friday when the fair is open. The second player, the deckhand, has level 10.
/// </summary>
public sealed class OldSaveTests : IAsyncLifetime
{
    const string CaptainUid = "0e936f91a1905cdd24d02812d1f5f245", DeckhandUid = "861da036283145f0cc1fdff26038cc0d";
    const long CaptainsRole = 10_001, DeckhandsRole = 10_002;
    const int SaveTime = 1_800_579_600;

    Servers servers = null!;

    public async ValueTask InitializeAsync()
    {
        Global.isSessionOpen = false;
        servers = await Servers.Start();
        await servers.WhileDown(CopyOldSave);
    }

    void CopyOldSave()
    {
        Directory.Delete(servers.StateFolder, recursive: true);
        ZipFile.ExtractToDirectory(Path.Combine(SourceTree.Top, "tests/StandIn.Tests/saves/first-guild.zip"), servers.StateFolder);
        servers.Clock.Ahead = DateTimeOffset.FromUnixTimeSeconds(SaveTime + 60) - DateTimeOffset.UtcNow;
    }

    public ValueTask DisposeAsync() => servers.DisposeAsync();

    T WithRole<T>(long role, Func<Role, T> read) => servers.Host.Server.Run(game => read(game.Role(role)));

    async Task<(Player Player, base_message[] Greeting)> EnterGame(string uid, long role)
    {
        var player = Player.FromUid(servers, uid);
        await player.LogIn();
        return (player, await player.Enter(role));
    }

    [Fact]
    public async Task Old_saved_game_keeps_everything()
    {
        var (player, greeting) = await EnterGame(CaptainUid, CaptainsRole);
        Assert.Single(greeting.OfType<init_role_finish_s2c>());
        Assert.Equal(("Captain", 22, "Soup Society"), WithRole(CaptainsRole, static role => (role.Name, role[RoleKey.Level], role.Guild!.Name)));
        Assert.Equal((8, 7, 20), WithRole(CaptainsRole, static role => (role.Company.Heroes.Count, role.Count(3101), role.Count(9001))));
        Assert.True(WithRole(CaptainsRole, static role => role.TownLevel) >= 5);
        Assert.True(WithRole(CaptainsRole, static role => role.State<ErrandBoard>().Slots[1].IsGoing));
        Assert.Contains(WithRole(CaptainsRole, static role => role.State<Mailbox>().Letters), static letter => letter.Items is [{ count: 70 }]);
        // The player can finish the saved fight, and wins it.
        servers.Host.Server.Run(static game => game.ShareTables());
        var battle = WithRole(CaptainsRole, static role => role.State<Battles.RoleBattles>().CurrentBattle!.ReadStart());
        Assert.Equal(1, Assert.Single((await player.Ask(Fighter.Report(battle))).OfType<battle_result_common_s2c>()).result.result);
        Assert.DoesNotContain(servers.Lines, static line => line.Contains("FAILED") || line.Contains("cannot be read"));
    }

    /// <summary>
    /// The lists of all players and guilds are damaged. The previous versions are from before the two players, or from when they were in another guild.
    /// </summary>
    [Fact]
    public async Task Names_and_IDs_that_a_damaged_file_contained_stay_in_use()
    {
        var before = servers.Host.Server.Run(static game => (Players: game.Players.Order().ToArray(), string.Join(' ', game.Registry.Accounts.Keys.Order()), game.Registry.LastRoleId));
        await servers.WhileDown(() =>
        {
            CopyOldSave();
            foreach (var (file, former) in ((string, string)[])[("registry.json", "{}"), ("guilds.json", $$"""{"Homes": {"{{CaptainsRole}}": 1, "{{DeckhandsRole}}": 1} }""")])
            {
                File.WriteAllText(Path.Combine(servers.StateFolder, file), "{oh");
                File.WriteAllText(Path.Combine(servers.StateFolder, $"{file}.former"), former);
            }
        });
        var after = servers.Host.Server.Run(static game => (Players: game.Players.Order().ToArray(), string.Join(' ', game.Registry.Accounts.Keys.Order()), game.Registry.LastRoleId));
        Assert.Equivalent(before, after);
        Assert.Equal(("Soup Society", default(string)), (WithRole(CaptainsRole, static role => role.Guild?.Name), WithRole(DeckhandsRole, static role => role.Guild?.Name)));
        Assert.All(before.Players, id => Assert.True(WithRole(id, static role => role.Town.Buildings.Max(static building => building.Id) <= role.Game.Registry.LastBuildingId)));
    }

    /// <summary>
    /// The player may open the saved game with an older version of the game, for example on a friend's computer. This version does not know one of
    /// the player's heroes.
    /// </summary>
    [Fact]
    public async Task Older_version_of_the_game_asks_for_an_update()
    {
        await servers.ChangeSaved(
            ($"roles/{CaptainsRole}/Company", static company => company["Heroes"]!.AsArray().First(static hero => (int)hero!["Proto"]! == 20101)!["Proto"] = 98765),
            (nameof(LatestContent), static latest => latest["Version"] = "8"));
        var (_, greeting) = await EnterGame(CaptainUid, CaptainsRole);
        Assert.Equal(Refusal.IsOutdated, Assert.Single(greeting.OfType<join_map_failed_s2c>()).errno);
        // The older version still accepts players if it knows everything that they own.
        Assert.Single((await EnterGame(DeckhandUid, DeckhandsRole)).Greeting.OfType<init_role_finish_s2c>());
    }

    [Fact]
    public async Task Fair_in_an_old_saved_game_continues_and_pays_once()
    {
        var before = servers.Host.Server.Run(static game => game.Role(CaptainsRole).State<Fair>().Tasks.ConvertAll(static task => (task.Id, task.Value, task.IsClaimed)));
        Assert.Contains(before, static task => task.IsClaimed);
        var (player, greeting) = await EnterGame(CaptainUid, CaptainsRole);
        Assert.Single(greeting.OfType<special_action_init_s2c>(), static fair => fair.quests.Length > 0);
        Assert.Equal(before, WithRole(CaptainsRole, static role => role.State<Fair>().Tasks.ConvertAll(static task => (task.Id, task.Value, task.IsClaimed))));
        Assert.Empty((await player.Ask(new special_action_recv_c2s(before.Find(static task => task.IsClaimed).Id))).OfType<special_action_recv_suc_s2c>());
    }

    /// <summary>In the older version, players unlocked the towers at level 10, the Night Watch at level 9, and meals at level 3.</summary>
    [Fact]
    public async Task Unlocked_functions_stay_unlocked()
    {
        int[] functions = [FunctionOpenDefine.FUNC_ADVENTURE, FunctionOpenDefine.FUNC_ZOMBIE, FunctionOpenDefine.FUNC_GAINPHYSICAL];
        var (_, greeting) = await EnterGame(DeckhandUid, DeckhandsRole);
        Assert.Equal(functions[..2], greeting.OfType<function_ctrl_keep_s2c>().Single().keys);
        Assert.All(functions, function => Assert.True(WithRole(DeckhandsRole, role => role.Has(function))));
        // New players must reach the levels that the current version requires for these functions.
        var newcomer = await Player.CreateInGame(servers, "Newcomer");
        WithRole(newcomer.RoleId, static role => role[RoleKey.Level] = 10);
        Assert.False(WithRole(newcomer.RoleId, static role => role.Has(FunctionOpenDefine.FUNC_ADVENTURE)));
    }
}
