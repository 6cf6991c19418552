using Client;

namespace StandIn.Tests;

/// <summary>Tests damaged files and unknown requests. If something cannot be restored, the player must see an error message.</summary>
public sealed class DamageTests : RoleFixture
{
    [Theory]
    [InlineData("RoleRecord")]
    [InlineData("Town")]
    public async Task Damaged_role_is_reported_at_the_login(string document)
    {
        await Servers.WhileDown(() =>
        {
            foreach (var file in Directory.GetFiles(Path.Combine(Servers.Folder, $"state/roles/{Player.RoleId}"), $"{document}.json*")) File.WriteAllText(file, "{oh");
        });
        var login = await Player.LogIn();
        var refusal = login.OfType<user_auth_fail_s2c>().SingleOrDefault()?.reasonid ?? (await Player.Enter(Player.RoleId)).OfType<join_map_failed_s2c>().Single().errno;
        Assert.Equal(Refusal.IsDamaged, refusal);
        Assert.Contains(Servers.Lines, line => line.Contains($"{document}.json"));
    }

    /// <summary>Gives a plot an unknown crop, so that the farm fails when it computes how much has grown.</summary>
    [Fact]
    public async Task Failing_mode_does_not_block_the_others()
    {
        WithRole(static role => role.State<Farm>().Fields.Values.First()[0].Type = 999);
        var stock = WithRole(static role => role.Town.Buildings.Sum(static building => building.Stock));
        for (var times = 0; times < 2; times++)
        {
            Servers.Lines.Clear();
            await Player.LogIn();
            Servers.Clock.Ahead += TimeSpan.FromHours(2);
            var greeting = await Player.Enter(Player.RoleId);
            Assert.Single(greeting.OfType<init_role_finish_s2c>());
            Assert.Empty(Assert.Single(greeting.OfType<farmland_init_s2c>()).list);
            Assert.Single(Servers.Lines, static line => line.Contains("Farming FAILED"));
            await Player.Ask(null);
        }
        Assert.True(WithRole(static role => role.Town.Buildings.Sum(static building => building.Stock)) > stock);
        Assert.NotEmpty(WithRole(static role => role.State<Farm>().Fields));
    }

    /// <summary>
    /// Damages each file in turn. A full disk or a power failure cuts a file in half, and a virus scanner removes it. Backup programs may leave a
    /// folder or a broken link in its place.
    /// </summary>
    [Theory]
    [InlineData("half")]
    [InlineData("gone")]
    [InlineData("misplaced")]
    public async Task One_damaged_file_neither_blocks_the_player_nor_loses_anything(string damage)
    {
        // Changes the files more than once, as in a game that has been played for a while.
        for (var i = 0; i < 2; i++)
        {
            WithRole(static role => role.Give([new rw(ResourceTypeDefine.GOLD, 10, 0), new rw(ResourceTypeDefine.PHYSICAL, 1, 0)]));
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            await Enter();
        }
        var state = Path.Combine(Servers.Folder, "state");
        var files = Directory.GetFiles(state, "*.json", SearchOption.AllDirectories).ToArray();
        Assert.InRange(files.Length, 50, 200);
        var heroes = WithRole(static role => role.Company.Heroes.Count);
        var unread = new List<string>();
        foreach (var (number, file) in files.Index())
        {
            await Servers.WhileDown(() =>
            {
                if (damage == "half") File.WriteAllBytes(file, File.ReadAllBytes(file)[..(int)(new FileInfo(file).Length / 2)]);
                else File.Delete(file);
                if (damage != "misplaced") return;
                // On Windows, always creates a folder, since few users may create links there.
                if (number % 2 == 0 || OperatingSystem.IsWindows()) Directory.CreateDirectory(Path.Combine(file, "lost+found"));
                else File.CreateSymbolicLink(file, Path.Combine(state, "nowhere/at/all"));
            });
            if (!(await Enter()).OfType<init_role_finish_s2c>().Any()) unread.Add(Path.GetRelativePath(state, file));
        }
        Assert.Empty(unread);
        Assert.Equal(520, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)), 20.0);
        Assert.Equal(heroes, WithRole(static role => role.Company.Heroes.Count));
        Assert.Contains(WithRole(static role => role.State<Mailbox>().Letters), static letter => letter.Text.Length > 0 && letter.Items.Length == 0);

        async Task<base_message[]> Enter()
        {
            await Player.LogIn();
            return await Player.Ask(new role_join_game_c2s(Player.RoleId, "device")) is [] ? [] : await Player.Ask(new init_module_c2s());
        }
    }

    /// <summary>
    /// A damaged file is replaced by its previous version. If a player has just joined or left a guild, the list of guilds and the guild itself
    /// therefore disagree.
    /// </summary>
    [Theory]
    [InlineData("GuildRecord", false)]
    [InlineData("guilds", true)]
    public async Task Player_with_contradicting_guild_records_can_join_a_guild(string document, bool hasLeft)
    {
        UnlockFeature(FunctionOpenDefine.FUNC_GUILD);
        const byte anyLanguage = 255;
        long[] open = [.. (await Ask<guild_list_s2c>(new guild_query_list_c2s(anyLanguage, 1))).list.Where(static guild => guild.sill == GuildJoinRules.Open).Select(static guild => guild.guildid)];
        await Ask<guild_join_success_s2c>(new guild_join_c2s(open[0]));
        if (hasLeft) await Ask<guild_quit_success_s2c>(new guild_quit_c2s());
        await Servers.WhileDown(() =>
        {
            foreach (var file in Directory.GetFiles(Path.Combine(Servers.Folder, "state"), $"{document}.json", SearchOption.AllDirectories)) File.WriteAllText(file, "{oh");
        });
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        if (WithRole(static role => role.Guild) is not null) await Ask<guild_quit_success_s2c>(new guild_quit_c2s());
        await Ask<guild_join_success_s2c>(new guild_join_c2s(open[1]));
    }

    /// <summary>
    /// Players may replace folders with links, which the servers must follow. However, the name of a document must not lead out of the folder, as
    /// "../ports" would.
    /// </summary>
    [Fact]
    public async Task Part_of_the_data_folder_can_be_on_another_disk()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        var (roles, other) = (Path.Combine(Servers.Folder, "state/roles"), Path.Combine(Servers.Folder, "another disk"));
        await Servers.WhileDown(() =>
        {
            Directory.Move(roles, other);
            Directory.CreateSymbolicLink(roles, other);
        });
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 20));
        await Servers.Restart();
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.Equal(520, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
        Assert.False(WithRole(static role => role.Game.Store.Has("accounts/../registry") || role.Game.Store.Has("../ports")));
    }

    /// <summary>The saved games may be on a memory stick that is not connected at the moment.</summary>
    [Fact]
    public async Task Disconnected_disk_loses_no_data()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        var (roles, other) = (Path.Combine(Servers.Folder, "state/roles"), Path.Combine(Servers.Folder, "another disk"));
        await Servers.WhileDown(() =>
        {
            Directory.Move(roles, other + " at home");
            Directory.CreateSymbolicLink(roles, other);
        });
        Assert.Equal(Refusal.IsDamaged, Assert.IsType<user_auth_fail_s2c>((await Player.LogIn())[0]).reasonid);
        await Servers.WhileDown(() => Directory.Move(other + " at home", other));
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Damaged_journal_does_not_block_the_login(bool isFolder)
    {
        await Servers.WhileDown(() =>
        {
            var journal = Path.Combine(Servers.Folder, "state/journal.json");
            if (isFolder) Directory.CreateDirectory(Path.Combine(journal, "lost+found"));
            else File.WriteAllText(journal, "{oh");
        });
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
    }

    [Fact]
    public async Task Damaged_auxiliary_files_are_created_again()
    {
        await Servers.WhileDown(() =>
        {
            string[] spare = [Path.Combine(Servers.Folder, "state/ports.json"), .. Directory.GetFiles(Path.Combine(Servers.Folder, "state/answers"), "*.json")];
            Assert.Equal(2, spare.Length);
            foreach (var file in spare) File.WriteAllText(file, "{oh");
        });
        Assert.Empty((await Player.Ask(new client_back_home_c2s())).OfType<request_proc_error_s2c>());
        await Servers.Restart();
        Assert.Empty(await Player.Ask(null));
    }

    /// <summary>The saved port may be unavailable: Windows reserves different ports after each start, and Linux those below 1024.</summary>
    [Theory]
    [InlineData(99_999)]
    [InlineData(1)]
    public async Task Unavailable_port_is_replaced_by_another(int port)
    {
        await Servers.WhileDown(() => File.WriteAllText(Path.Combine(Servers.Folder, "state/ports.json"), $$"""{"Web":{{port}},"Push":{{port + 1}}}"""));
        Assert.Empty((await Player.Ask(new client_back_home_c2s())).OfType<request_proc_error_s2c>());
    }

    [Fact]
    public async Task Unknown_message_gets_an_empty_response() => Assert.Empty(await Player.Ask(new mail_send_success_s2c()));
}
