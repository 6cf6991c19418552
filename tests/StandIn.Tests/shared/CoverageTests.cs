namespace StandIn.Tests;

public sealed class CoverageTests(ITestOutputHelper output)
{
    const uint LastOfSession = 50;

    /// <summary>Run with "-showLiveOutput" to read the list.</summary>
    [Fact]
    public async Task Requests_that_nobody_answers_yet_are_listed_and_refused_in_the_words_of_their_feature()
    {
        await using var servers = await Servers.Start();
        var open = servers.Host.Server.Unanswered.Select(type => (base_message)Activator.CreateInstance(type)!).OrderBy(request => request.msgid).ToArray();
        output.WriteLine($"{open.Length} requests have no answer yet:");
        foreach (var request in open) output.WriteLine($"{request.msgid} {request.GetType().Name}, refused by {Errors.For(request, Refusal.NotThere)?.GetType().Name ?? "nothing"}");

        Assert.DoesNotContain(open, request => request is init_module_c2s);
        Assert.Equal(nameof(item_error_s2c), Errors.For(new sell_item_c2s(), Refusal.NotThere)?.GetType().Name);
        Assert.All(open.Where(request => Errors.For(request, Refusal.NotThere) is null), request => Assert.InRange(request.msgid, 1u, LastOfSession));
    }
}
