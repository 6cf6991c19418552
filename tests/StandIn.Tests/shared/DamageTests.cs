namespace StandIn.Tests;

/// <summary>Files that something has damaged, and requests that nobody understands: the player hears of it, or nothing is lost.</summary>
public sealed class DamageTests : RoleFixture
{
    [Theory]
    [InlineData("RoleRecord")]
    [InlineData("Town")]
    public async Task A_damaged_role_is_told_at_the_login(string document)
    {
        await Servers.Without(() => File.WriteAllText(Path.Combine(Servers.Folder, $"state/roles/{Player.RoleId}/{document}.json"), "{oh"));
        var login = await Player.LogIn();
        var refusal = login.OfType<user_auth_fail_s2c>().SingleOrDefault()?.reasonid ?? (await Player.Enter(Player.RoleId)).OfType<join_map_failed_s2c>().Single().errno;
        Assert.Equal(Refusal.IsDamaged, refusal);
        Assert.Contains(Servers.Lines, line => line.Contains($"{document}.json"));
    }

    [Fact]
    public async Task What_only_helps_is_made_anew()
    {
        await Servers.Without(() =>
        {
            string[] spare = [Path.Combine(Servers.Folder, "state/ports.json"), .. Directory.GetFiles(Path.Combine(Servers.Folder, "state/answers"))];
            Assert.Equal(2, spare.Length);
            foreach (var file in spare) File.WriteAllText(file, "{oh");
        });
        Assert.Empty((await Player.Ask(new client_back_home_c2s())).OfType<request_proc_error_s2c>());
        await Servers.Restart();
        Assert.Empty(await Player.Ask(null));
    }

    [Fact]
    public async Task A_message_that_nobody_knows_is_answered_by_its_number() => Assert.Empty(await Player.Ask(new mail_send_success_s2c()));
}
