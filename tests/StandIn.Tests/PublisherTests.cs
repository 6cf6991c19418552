/*
 * Checks which requests and logins the servers grant to publishers' editions. Every test starts
 * servers of its own, reads their secrets from the host and digests them together with the
 * request's fields, as a publisher would. One test sends web requests, the other login messages,
 * and both judge by the answer alone.
 */
using System.Text.Json.Nodes;

namespace StandIn.Tests;

/// <summary>What publishers' editions ask of the servers.</summary>
public sealed class PublisherTests
{
    [Fact]
    public async Task Signed_requests_alone_are_granted()
    {
        await using var servers = await Servers.Start();
        var secrets = servers.Host.Server.Secrets;
        var player = new Player(servers);

        var first = await LogIn("marl-1");
        // The same name gives the same content twice and another name gives another, so the
        // content can stand for the player.
        Assert.Equal(first, await LogIn("marl-1"));
        Assert.NotEqual(first, await LogIn("marl-2"));
        Assert.Equal("refused", (string?)JsonNode.Parse(await player.Web($"/api/channel/ucenter/login?username=marl-1&type=guest&sign={new string('0', 32)}"))!["result"]);

        var sign = Secrets.Digest($"app&5&desktop&{secrets.PurchaseKey}");
        var check = $"/?package_name=app&time=5&type=desktop&sign={sign}&string=pack.7/n1";
        Assert.Equal("""{"result":"ok","contents":"pack.7"}""", await player.Web(check));
        // A purchase counts once.
        Assert.Equal("""{"result":"refused"}""", await player.Web(check));
        // The sign was made over "app&5&desktop", so with time=6 the digest no longer fits the
        // query.
        Assert.Equal("""{"result":"refused"}""", await player.Web(check.Replace("time=5", "time=6")));

        var push = Secrets.Digest("a@t@1@100" + secrets.WebSignSalt);
        Assert.Equal("ok", await player.Web($"/push/regist/index?account=a&token=t&type=1&time=100&sign={push}"));
        // The sign covers account a; sent with account b it gets an empty body instead of "ok".
        Assert.Equal("", await player.Web($"/push/regist/index?account=b&token=t&type=1&time=100&sign={push}"));

        async Task<string> LogIn(string name)
        {
            var proof = Secrets.Digest($"{name}@guest{secrets.AccountSalt}");
            return (string)JsonNode.Parse(await player.Web($"/api/channel/ucenter/login?username={name}&type=guest&sign={proof}"))!["content"]!;
        }
    }

    [Theory]
    [InlineData("GooglePlay", false, true)]
    [InlineData("Orrin", false, true)]
    [InlineData("Brindle", true, true)]
    // These have accounts that the servers know already.
    [InlineData("Marl", true, false)]
    [InlineData("Test", true, false)]
    public async Task Publishers_players_have_an_account_from_their_first_login(string edition, bool isTimed, bool isLetIn)
    {
        await using var servers = await Servers.Start();
        Assert.Equal(isLetIn, await Enter("publisher-player-1"));
        // The proof is reckoned for this uid too, so a wrong digest is not what keeps it out.
        Assert.False(await Enter("../publisher-player-1"));

        async Task<bool> Enter(string uid)
        {
            // Timed editions digest the time sent in field 5023 between uid and password:
            // "publisher-player-1" is followed by "100", then the password. The others leave the
            // time out of the digest, though it is still sent.
            var proof = Secrets.Digest(uid + (isTimed ? "100" : "") + servers.Host.Server.Secrets.LoginPassword);
            var login = new user_auth_c2s([Player.Text(5001, uid), Player.Text(5003, edition), Player.Text(5012, "1"), Player.Text(5023, "100"), Player.Text(5024, proof)]);
            return (await new Player(servers).Ask(login, needsKey: false))[0] is user_auth_succese_s2c;
        }
    }
}
