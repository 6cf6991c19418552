namespace StandIn.Tests;

public sealed class CoverageTests(ITestOutputHelper output)
{
    /// <summary>Run with "-showLiveOutput" to read the list of unhandled requests.</summary>
    [Fact]
    public async Task Unhandled_requests_are_listed_and_refused_with_the_features_own_message()
    {
        await using var servers = await Servers.Start();
        var open = servers.Host.Server.Unanswered.Select(type => (base_message)Activator.CreateInstance(type)!).OrderBy(request => request.msgid).ToArray();
        output.WriteLine($"{open.Length} requests have no handler yet:");
        foreach (var request in open)
            output.WriteLine($"{request.msgid} {request.GetType().Name}, refused with {RefusalMessages.For(request, Refusal.NotFound)?.GetType().Name ?? "no message"}");

        Assert.DoesNotContain(open, request => request is init_module_c2s);
        Assert.Equal(nameof(item_error_s2c), RefusalMessages.For(new sell_item_c2s(), Refusal.NotFound)?.GetType().Name);
        // The error message for this request is set explicitly. Otherwise, the request would get the error message with the closest message ID, which
        // may belong to a different feature.
        Assert.Equal(nameof(role_join_game_failed_s2c), RefusalMessages.For(new role_undo_delete_c2s(), Refusal.Failed)?.GetType().Name);
        Assert.Null(RefusalMessages.For(new user_logout_c2s(), Refusal.NotFound));
        string[] session = ["user_", "mono_", "server_", "tcp_", "heart_"];
        Assert.All(open.Where(request => RefusalMessages.For(request, Refusal.NotFound) is null),
            request => Assert.Contains(session, prefix => request.GetType().Name.StartsWith(prefix, StringComparison.Ordinal)));
    }
}
