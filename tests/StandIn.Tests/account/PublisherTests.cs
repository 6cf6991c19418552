using System.Text.Json.Nodes;

namespace StandIn.Tests;

/// <summary>Tests what the publishers' editions need from the server: signed requests, accounts and receipts.</summary>
public sealed class PublisherTests
{
    [Fact]
    public async Task Only_signed_requests_are_accepted()
    {
        await using var servers = await Servers.Start();
        var secrets = servers.Host.Server.Secrets;
        var player = new Player(servers);

        var first = await LogIn("marl-1");
        Assert.Equal(first, await LogIn("marl-1"));
        Assert.NotEqual(first, await LogIn("marl-2"));
        Assert.Equal("refused", (string?)JsonNode.Parse(await player.PostForm($"/api/channel/ucenter/login?username=marl-1&type=guest&sign={new string('0', 32)}"))!["result"]);

        var push = Secrets.Digest("a@t@1@100" + secrets.WebSignSalt);
        Assert.Equal("ok", await player.PostForm($"/push/regist/index?account=a&token=t&type=1&time=100&sign={push}"));
        Assert.Equal("", await player.PostForm($"/push/regist/index?account=b&token=t&type=1&time=100&sign={push}"));

        async Task<string> LogIn(string name)
        {
            var proof = Secrets.Digest($"{name}@guest{secrets.AccountSalt}");
            return (string)JsonNode.Parse(await player.PostForm($"/api/channel/ucenter/login?username={name}&type=guest&sign={proof}"))!["content"]!;
        }
    }

    [Fact]
    public async Task Players_with_the_same_ID_at_two_publishers_have_separate_games()
    {
        await using var servers = await Servers.Start();
        List<(Player, long)> players = [];
        foreach (var edition in (string[])["GooglePlay", "Orrin"])
        {
            var player = Player.FromUid(servers, "10012345");
            Assert.Empty((await player.LogIn(edition: edition)).OfType<player_role_list_s2c>().Single().roles);
            players.Add((player, Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s(edition, 1)))[0]).roleid));
        }
        // The second player's login must not end the first player's session. Each player must keep their own game.
        foreach (var (player, role) in players) await player.Enter(role);
        Assert.Equal(players[1].Item2, (await players[1].Item1.LogIn(edition: "Orrin")).OfType<player_role_list_s2c>().Single().roles.Single().roleid);
    }

    [Fact]
    public async Task Publisher_IDs_of_any_form_can_play()
    {
        await using var servers = await Servers.Start();
        foreach (var uid in (string[])["1234567", "user_12345", "a.b@example.org"])
        {
            var player = Player.FromUid(servers, uid);
            await player.LogIn(edition: "Orrin");
            var made = Assert.IsType<create_role_succese_s2c>((await player.Ask(new create_role_request_c2s($"Orrin{uid[..3].Replace('.', 'x')}", 1)))[0]);
            await player.Enter(made.roleid);
            Assert.Equal(made.roleid, (await player.OnAnotherDevice().LogIn(edition: "Orrin")).OfType<player_role_list_s2c>().Single().roles.Single().roleid);
        }
    }

    /// <summary>Every player can read the launch configuration. It may therefore only contain the secrets that this edition needs.</summary>
    [Theory]
    [InlineData("Test", false)]
    [InlineData("GPTest", false)]
    // The GooglePlay edition supports payments, but has no products. It therefore needs no key for receipts.
    [InlineData("GooglePlay", false)]
    [InlineData("Marl", true)]
    [InlineData("Brindle", true)]
    [InlineData("Orrin", true)]
    public void Only_editions_that_take_money_receive_the_key_for_receipts(string edition, bool takesMoney)
    {
        var (file, secrets) = (Path.GetTempFileName(), new Secrets());
        LaunchConfiguration.Write(file, $"[SETTING]\nCONFIG_OF_PLATFORM_NAME = {edition};", "http://127.0.0.1:1", secrets);
        var text = File.ReadAllText(file);
        File.Delete(file);
        Assert.Equal(takesMoney, text.Contains(secrets.StoreKey));
        Assert.DoesNotContain(secrets.RandomSecret, text);
    }

    [Fact]
    public async Task Receipt_delivers_its_goods_once_to_the_buyer()
    {
        await using var servers = await Servers.Start();
        var (payer, other) = (await Player.CreateInGame(servers, "Payer"), await Player.CreateInGame(servers, "Other"));
        var key = servers.Host.Server.Secrets.StoreKey;
        var sound = Receipt("tinholm.pack.2", "n1", $"1,2,{payer.RoleId}");
        for (var time = 0; time < 3; time++)
        {
            // The client sends the receipt again if the response was lost, or if the servers have restarted.
            Assert.Equal("""{"result":"ok","contents":"tinholm.pack.2"}""", await Show(sound));
            Assert.Equal((2, time == 0 ? 600 : 0), (await payer.Ask(null)).OfType<charge_success_s2c>().Select(static message => (message.chargeid, message.change_gold)).Single());
            await servers.Restart();
        }
        // The second purchase of the same pack brings no bonus, since the bonus is only for the first one. The month card must be activated after its
        // purchase.
        await Show(Receipt("tinholm.pack.2", "n2", $"1,2,{payer.RoleId}"));
        await Show(Receipt("tinholm.pack.1001", "n3", $"1,1001,{payer.RoleId}"));
        Assert.Single((await payer.Ask(null)).OfType<card_update_s2c>());

        foreach (var strange in new[]
        {
            sound.Replace($",{payer.RoleId}", $",{other.RoleId}"), sound.Replace("n1", "n4"), "", "tinholm.pack.2/n5",
            // These receipts are invalid. The first one is for a small pack but asks for a large one. The second one names an unknown player, and the
            // third one an unknown product.
            Receipt("tinholm.pack.1", "n6", $"1,8,{other.RoleId}"), Receipt("tinholm.pack.1", "n7", "1,1,77"), Receipt("tinholm.pack.9", "n8", $"1,9,{other.RoleId}"),
        }) Assert.Equal("""{"result":"refused"}""", await Show(strange));
        Assert.Equal("""{"result":"refused"}""", await Show(sound, time: 6));
        servers.Host.Server.Run(game => Assert.Equal((500 + 600 + 300 + 60, 500), (game.Role(payer.RoleId).Count(2), game.Role(other.RoleId).Count(2))));

        string Receipt(string product, string number, string info) => $"{product}/{number}/{info}/{Secrets.Digest($"{product}&{number}&{info}&{key}")}";
        Task<string> Show(string receipt, int time = 5) =>
            payer.PostForm($"/?package_name=app&time={time}&type=desktop&sign={Secrets.Digest($"app&5&desktop&{key}")}&string={Uri.EscapeDataString(receipt)}");
    }

    [Theory]
    [InlineData("GooglePlay", false, true)]
    [InlineData("Orrin", false, true)]
    [InlineData("Brindle", true, true)]
    // In the Marl and Test editions, players need an account that the server already knows.
    [InlineData("Marl", true, false)]
    [InlineData("Test", true, false)]
    public async Task Publishers_players_have_an_account_from_their_first_login(string edition, bool isTimed, bool isLetIn)
    {
        await using var servers = await Servers.Start();
        Assert.Equal(isLetIn, await Enter("publisher-player-1"));
        Assert.False(await Enter("../publisher-player-1"));

        async Task<bool> Enter(string uid)
        {
            var proof = Secrets.Digest(uid + (isTimed ? "100" : "") + servers.Host.Server.Secrets.LoginPassword);
            var login = new user_auth_c2s([Player.Text(5001, uid), Player.Text(5003, edition), Player.Text(5012, "1"), Player.Text(5023, "100"), Player.Text(5024, proof)]);
            return (await new Player(servers).Ask(login, needsKey: false))[0] is user_auth_succese_s2c;
        }
    }
}
