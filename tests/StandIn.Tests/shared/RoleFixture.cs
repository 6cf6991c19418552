namespace StandIn.Tests;

/// <summary>A player in the game, and what belongs to them on the servers.</summary>
public abstract class RoleFixture : IAsyncLifetime
{
    protected Servers Servers { get; private set; } = null!;
    protected Player Player { get; private set; } = null!;

    public async ValueTask InitializeAsync()
    {
        Servers = await Servers.Start();
        Servers.Clock.Stop();
        Player = await Player.InGame(Servers, "Captain");
    }

    public ValueTask DisposeAsync() => Servers.DisposeAsync();

    /// <summary>Asks for something that has one answer of this kind.</summary>
    protected async Task<T> Ask<T>(base_message request) => (await Player.Ask(request)).OfType<T>().Single();

    /// <summary>Asks for something that must be refused in the words of its feature.</summary>
    protected async Task Refused<T>(base_message request) => Assert.Single((await Player.Ask(request)).OfType<T>());

    protected T Own<T>(Func<Role, T> look) => Servers.Host.Server.Run(game => look(game.Role(Player.RoleId)));

    protected void Own(Action<Role> act) => Servers.Host.Server.Run(game => act(game.Role(Player.RoleId)));

    /// <summary>Comes far enough for a function of the game.</summary>
    /// <param name="function">One of <see cref="FunctionOpenDefine"/>.</param>
    protected void GrowUpTo(int function) => Own(role => role[RoleKey.Level] = role.Game.Table<funcopen_proto>().FindById(function)!.open_condition[0]);

    protected int Slot(int proto) => Own(role => role.Bag.Items.Find(item => item.Proto == proto)!.Slot);
}
