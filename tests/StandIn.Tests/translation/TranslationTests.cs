/*
 * Sends signed requests to a running server's translation address, and expects "ok" with a
 * translation for known texts, and "unknown" without content otherwise.
 */
using System.Text.Json.Nodes;

namespace StandIn.Tests;

public sealed class TranslationTests
{
    [Theory]
    [InlineData("thank you", 7, "Danke")]
    [InlineData("Danke", 1, "Thank you")]
    [InlineData("My new roof keeps the rain in.", 7, "Mein neues Dach hält den Regen drin.")]
    [InlineData("Danke", 99, null)]
    [InlineData("See you at the gate", 7, null)]
    [InlineData("Danke", 1, null, "wrong")]
    public async Task Only_known_texts_are_translated(string text, int language, string? expected, string salt = "")
    {
        await using var servers = await Servers.Start();
        // The signature covers the account, the time and the server's salt, so "tom" and 5 must
        // match the query. The last data row spoils only the salt, since its text and language
        // succeed in the second row.
        var sign = Secrets.Digest($"tom@5{servers.Host.Server.Secrets.WebSignSalt}{salt}");
        using var web = new HttpClient();
        var answer = JsonNode.Parse(await web.GetStringAsync(
            $"{servers.Host.Ports.WebAddress}/translate/index?account=tom&target_language={language}&source_message={Uri.EscapeDataString(text)}&source_language=0&time=5&sign={sign}"))!;
        Assert.Equal((expected is null ? "unknown" : "ok", expected), ($"{answer["result"]}", answer["content"]?.ToString()));
    }
}
