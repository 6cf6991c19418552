using System.Text;

namespace StandIn.Tests;

/// <summary>Tests damaged data and unknown requests. If something cannot be restored, the player must see an error message.</summary>
public sealed class DamageTests : RoleFixture
{
    [Theory]
    [InlineData("RoleRecord", "Numbers")]
    [InlineData("Town", "Buildings")]
    public async Task Damaged_role_is_reported_at_the_login(string document, string field)
    {
        await Servers.ChangeSaved(($"roles/{Player.RoleId}/{document}", saved => saved[field] = "oh"));
        var login = await Player.LogIn();
        var refusal = login.OfType<user_auth_fail_s2c>().SingleOrDefault()?.reasonid ?? (await Player.Enter(Player.RoleId)).OfType<join_map_failed_s2c>().Single().errno;
        Assert.Equal(Refusal.IsDamaged, refusal);
        Assert.Contains(Servers.Lines, line => line.Contains($"{Player.RoleId}/{document}"));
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
    /// A power failure or a faulty disk empties a file, cuts it off or overwrites a part. Virus scanners remove files, and disk repair programs leave a
    /// folder in their place.
    /// </summary>
    [Theory]
    [InlineData("empty")]
    [InlineData("half")]
    [InlineData("overwritten")]
    [InlineData("one letter")]
    [InlineData("missing")]
    [InlineData("folder")]
    public async Task Damaged_database_is_replaced_by_its_backup(string damage)
    {
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 10));
        await Servers.WhileDown(() =>
        {
            var file = Path.Combine(Servers.StateFolder, "game.db");
            var content = File.ReadAllBytes(file);
            if (damage == "overwritten") content.AsSpan(content.Length / 2, 4096).Clear();
            // Replaces all occurrences, since the first one may belong to a deleted record.
            if (damage == "one letter") content = Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(content).Replace("\"Numbers\"", "\"Mumbers\""));
            File.Delete(file);
            if (damage == "folder") Directory.CreateDirectory(Path.Combine(file, "lost+found"));
            else if (damage != "missing") File.WriteAllBytes(file, damage switch { "empty" => [], "half" => content[..(content.Length / 2)], _ => content });
        });
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.Equal(510, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
        Assert.Single(WithRole(static role => role.State<Mailbox>().Letters), static letter => letter.Text == "MAIL_MENDED");
        Assert.Equal(damage == "missing" ? 0 : 1, Directory.GetFileSystemEntries(Servers.StateFolder, "game.db.aside*").Length);
        Assert.Single(Servers.Lines, static line => line.Contains("BACKUP", StringComparison.Ordinal));
    }

    [Fact]
    public async Task Players_get_a_mail_about_an_older_game_in_the_same_folder()
    {
        await Servers.WhileDown(() =>
        {
            Directory.CreateDirectory(Path.Combine(Servers.StateFolder, "accounts"));
            foreach (var file in (string[])["registry.json", "accounts/wren.json"]) File.WriteAllText(Path.Combine(Servers.StateFolder, file), "{}");
            Assert.Throws<SecondGameException>(() => new Store(Servers.StateFolder));
        });
        Assert.Single(WithRole(static role => role.State<Mailbox>().Letters), static letter => letter.Text == "MAIL_SECOND_GAME");
        Assert.Contains(Servers.Lines, static line => line.Contains("old-files"));
    }

    /// <summary>Players may replace the folder with a link, which the servers must follow.</summary>
    [Fact]
    public async Task Saved_game_can_be_on_another_disk()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Creating symbolic links on Windows needs special permissions.");
        await Servers.WhileDown(() =>
        {
            Directory.Move(Servers.StateFolder, Servers.Folder + "/another disk");
            Directory.CreateSymbolicLink(Servers.StateFolder, Servers.Folder + "/another disk");
        });
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 20));
        await Servers.Restart();
        Assert.Equal(520, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
    }

    /// <summary>The saved port may be unavailable: Windows reserves different ports after each start, and Linux those below 1024.</summary>
    [Theory]
    [InlineData(99_999)]
    [InlineData(1)]
    public async Task Unavailable_port_is_replaced_by_another(int port)
    {
        await Servers.ChangeSaved((Ports.Name, ports => (ports["Web"], ports["Push"]) = (port, port + 1)));
        Assert.Empty((await Player.Ask(new client_back_home_c2s())).OfType<request_proc_error_s2c>());
    }

    [Fact]
    public async Task Unknown_message_gets_an_empty_response() => Assert.Empty(await Player.Ask(new mail_send_success_s2c()));
}
