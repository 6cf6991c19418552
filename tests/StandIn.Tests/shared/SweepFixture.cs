using Client;

namespace StandIn.Tests;

/// <summary>The base class for tests that send many requests. The servers' clock only moves when the test moves it.</summary>
public abstract class SweepFixture : IAsyncLifetime
{
    internal static readonly Type[] sessionEndingRequests =
        [typeof(role_delete_c2s), typeof(user_exit_c2s), typeof(role_join_game_c2s), typeof(init_module_c2s), typeof(create_role_request_c2s)];

    private protected Servers servers = null!;

    public async ValueTask InitializeAsync()
    {
        Global.isSessionOpen = false;
        servers = await Servers.Start();
        servers.Clock.Stop();
    }

    public async ValueTask DisposeAsync()
    {
        await servers.DisposeAsync();
        GC.SuppressFinalize(this);
    }
}
