using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>The base class for tests with a real client, logged in to real servers. The player usually has many items and resources.</summary>
public abstract class ClientFixture : ServedFixture
{
    protected ClientFixture(params (string Table, string Rows)[] ownTables) : this(null, ownTables) { }

    /// <param name="prepare">Runs before the login, when all tables are loaded.</param>
    protected ClientFixture(Action? prepare, params (string Table, string Rows)[] ownTables) : this(prepare, SampleLogin.Begin, ownTables) { }

    protected ClientFixture(Action? prepare, Func<StandInHost, Action<Role>?, SampleLogin> login, params (string Table, string Rows)[] ownTables) : base(ownTables) =>
        RoleId = LogIn(prepare, login);

    protected ClientFixture(Servers servers, Action? prepare, Func<StandInHost, Action<Role>?, SampleLogin> login) : base(servers) =>
        RoleId = LogIn(prepare, login);

    long LogIn(Action? prepare, Func<StandInHost, Action<Role>?, SampleLogin> login)
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        Entry.Node.GetOrAdd<WebLoader>();
        prepare?.Invoke();
        var role = login(Servers.Host, null).RoleId;
        SpinUntil(() => SampleLogin.IsDone, "the login did not finish");
        return role;
    }

    protected long RoleId { get; }

    protected void Change(Action<Role> change) => Servers.Host.Server.Run(game => change(game.Role(RoleId)));

    /// <summary>Runs the game until a message of type T arrives, and returns the message.</summary>
    /// <param name="deed">Causes the message. Called after the handler has been added, since the server may respond immediately.</param>
    protected T Next<T>(Action? deed = null) where T : base_message, new()
    {
        T? found = null;
        NetMsgDispatch.NetMsgHandler take = message => found = (T)message;
        NetWorkManager.Instance.AddHandler(new T().msgid, take);
        deed?.Invoke();
        SpinUntil(() => found is not null, $"{typeof(T).Name} did not arrive");
        NetWorkManager.Instance.RemoveHandler(new T().msgid, take);
        return found!;
    }
}
