namespace StandIn.Tests;

public abstract class RoleFixture : IAsyncLifetime
{
    protected Servers Servers { get; private set; } = null!;
    protected Player Player { get; private set; } = null!;

    public async ValueTask InitializeAsync()
    {
        Servers = await Servers.Start();
        Servers.Clock.Stop();
        Player = await Player.CreateInGame(Servers, "Captain");
    }

    public ValueTask DisposeAsync() => Servers.DisposeAsync();

    /// <summary>Sends a request, and returns the only response of the given type.</summary>
    protected async Task<T> Ask<T>(base_message request) => (await Player.Ask(request)).OfType<T>().Single();

    /// <summary>Sends a request that must be refused with the given type of error.</summary>
    protected async Task AssertRefused<T>(base_message request) => Assert.Single((await Player.Ask(request)).OfType<T>());

    protected T WithRole<T>(Func<Role, T> read) => Servers.Host.Server.Run(game => read(game.Role(Player.RoleId)));

    protected void WithRole(Action<Role> act) => Servers.Host.Server.Run(game => act(game.Role(Player.RoleId)));

    /// <summary>Gives the player the level at which a feature opens.</summary>
    /// <param name="function">One of <see cref="FunctionOpenDefine"/>.</param>
    protected void UnlockFeature(int function) =>
        WithRole(role => role[RoleKey.Level] = role.Game.Table<funcopen_proto>().FindById(function)!.open_condition[0]);

    protected int Slot(int proto) => WithRole(role => role.Bag.Items.Find(item => item.Proto == proto)!.Slot);
}
