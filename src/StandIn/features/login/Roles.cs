namespace StandIn;

public sealed class Roles(Game game) : IFeature
{
    static readonly string[] firstNames = ["Ash", "Bram", "Cleo", "Dara", "Edda", "Finn", "Greta", "Hale", "Ines", "Joss", "Kit", "Lark", "Mara", "Nils",
        "Orla", "Pike", "Rue", "Sol", "Tamsin", "Wren"];
    static readonly string[] lastNames = ["Amber", "Brook", "Copper", "Drift", "Ember", "Flint", "Gale", "Hollow", "Kettle", "Lantern", "Moss", "Rivet", "Salt", "Tinker", "Vale", "Wick"];

    public void Register(Routes on)
    {
        on.Login<random_create_role_c2s>((context, ask) => context.Send(new random_create_role_s2c(RequireOpenClass(ask.classtype), CreateFreeName())));
        on.Login<create_role_request_c2s>(Create);
        on.Login<role_join_game_c2s>(Join);
        on.Msg<init_module_c2s>((role, _) => EnterGame(role));
        on.Msg<user_exit_c2s>((role, _) => role.Account.ActiveRole = 0);
        // Ignores notifications that need no action.
        on.Msg<map_complete_c2s>((_, _) => { });
        on.Msg<client_goto_background_c2s>((_, _) => { });
        on.Msg<client_goto_foreground_c2s>((_, _) => { });
        on.Msg<fetch_http_msg_c2s>((_, _) => { });
    }

    void Create(RequestContext context, create_role_request_c2s ask)
    {
        Refusal.If(context.Account.Roles.Count > 0, Refusal.Failed);
        var name = PlayerNames.Normalize(ask.name);
        PlayerNames.Check(name);
        Refusal.If(IsTaken(name), Refusal.NameIsTaken);
        context.Send(new create_role_succese_s2c(game.NewRole(context.Account, name, RequireOpenClass(ask.classtype)).Id));
    }

    void Join(RequestContext context, role_join_game_c2s ask)
    {
        Refusal.If(!context.Account.Roles.Contains(ask.roleid), Refusal.Failed);
        context.Enter(ask.roleid);
        DropWaitingMessages(ask.roleid);
        context.Send(new role_join_game_success_s2c());
    }

    /// <summary>Sends the client all data of its role and lets the role enter the game.</summary>
    void EnterGame(Role role)
    {
        DropWaitingMessages(role.Id);
        game.AnswerTo(role.Id).MayBeOutdated = false;
        game.Request!.Answer.Clear();
        game.OnLogin(role);
        role.Send(new tcp_connect_s2c("127.0.0.1", (ushort)game.Ports.Push, 1));
        var record = role.State<RoleRecord>();
        role.Send(new init_role_finish_s2c(record.HasPlayed ? (byte)0 : (byte)1, record.HasFinishedPrologue ? (byte)0 : (byte)1, 0));
        record.HasPlayed = true;
    }

    /// <summary>Removes the messages that the client has not received yet. The login messages already contain these changes.</summary>
    void DropWaitingMessages(long role) => game.PushQueueOf(role).Items.Clear();

    int RequireOpenClass(int type)
    {
        Refusal.If(game.Table<class_proto>().FindById(type) is not { isopen: not 0 }, Refusal.ClassIsClosed);
        return type;
    }

    string CreateFreeName()
    {
        var name = Game.Any(firstNames) + Game.Any(lastNames);
        while (IsTaken(name)) name = Game.Any(firstNames) + Game.Any(lastNames) + GameRandom.Next(1000);
        return name;
    }

    bool IsTaken(string name) => PlayerNames.IsReserved(game, name)
        || PlayerNames.IsTaken(name, entry => game.Registry.Roles.TryGetValue(entry, out var owner) ? game.Role(owner).Display().rolename : null);
}
