namespace StandIn;

/// <summary>The world that all roles share. Requests are processed one at a time.</summary>
public sealed partial class Game(Store store, GameData data, IBattleSource battles, TimeProvider machine)
{
    internal IBattleSource Battles => battles;
    public Store Store => store;
    public Registry Registry => store.Get<Registry>(Registry.Name);
    public GuildRegistry GuildRegistry => store.Get<GuildRegistry>(GuildRegistry.Name);

    public LoginQueue LoginQueue => store.Get<LoginQueue>(LoginQueue.Name);

    public Content Content => data.Content;

    /// <summary>Whether this world was last played with newer content, for example by a newer copy of the game.</summary>
    internal bool IsOutdated { get; private set; }

    internal void RecordContentVersion()
    {
        var latest = store.Get<LatestContent>(nameof(LatestContent));
        IsOutdated = string.CompareOrdinal(Content.Version, latest.Version) < 0;
        if (!IsOutdated) latest.Version = Content.Version;
    }
    public string Folder => data.Folder;
    internal Ports Ports => store.Get<Ports>(Ports.Name);

    internal RequestContext? Request { get; set; }

    /// <summary>The past run of an event that is treated as the current one while its end is processed. Null at all other times.</summary>
    internal (Season Season, int Number)? PastEvent { get; set; }

    /// <summary>All features, in the order in which their OnLogin is called.</summary>
    internal List<IFeature> Features { get; } = [];

    internal T Get<T>() where T : IFeature => Features.OfType<T>().Single();

    internal Dictionary<long, PushChannel> Channels { get; } = [];

    readonly Dictionary<long, ResponseDelivery> answers = [];
    readonly MessageThrottle throttle = new();

    FeatureFailures Failures => field ??= new(this);

    /// <summary>Returns a data table. A client in the same process has its own copies.</summary>
    /// <param name="language">The language code for translated texts; empty for English.</param>
    public T Table<T>(string language = "") where T : Iproto, new() => data.Table<T>(language);

    /// <summary>Returns a text that the client displays, in English if the translation is missing.</summary>
    public string Text(string key, string language) =>
        Table<localization>(language).Find(key)?.word is { Length: > 0 } text ? text : Table<localization>().Find(key)!.word;

    internal HashSet<string> SenderNames => data.SenderNames;

    public rw[] Prizes(string row) =>
        RewardLists.All((Table<server_prize>().Find(row) ?? throw new InvalidDataException($"{nameof(server_prize)} lacks \"{row}\"")).prizes);

    /// <summary>
    /// Gives the battle code the server's tables. Does nothing if a client runs in the same process, since the battle code then uses the client's
    /// tables.
    /// </summary>
    internal void ShareTables()
    {
        if (Proto.TablesConfig.HasClient()) return;
        Proto.TablesConfig.getTable = data.Table;
    }

    public Role Role(long id) => new(this, id);

    internal long[] Players => [.. Registry.Roles.Values.Where(static id => !BotPlayers.Is(id))];

    /// <summary>Returns an account, or null if there is none with this ID. The ID may come from a request and be invalid.</summary>
    internal Account? FindAccount(string uid) => Store.Has(Account.DocumentOf(uid)) ? Store.Get<Account>(Account.DocumentOf(uid)) : null;

    public Account NewAccount(string uid)
    {
        var account = Store.Get<Account>(Account.DocumentOf(uid));
        account.Uid = uid;
        return account;
    }

    /// <param name="reason">The reason that the client shows.</param>
    internal void EndSession(Account account, int reason = LoginService.UsedElsewhere)
    {
        if (Channels.Remove(account.ActiveRole, out var channel)) channel.Close(new user_exit_s2c(reason));
        account.PreviousSession = reason == LoginService.UsedElsewhere ? account.Session : "";
        account.Session = "";
        account.ActiveRole = 0;
    }

    /// <summary>Takes the role out of the game. The account stays logged in and can choose another role.</summary>
    internal void Leave(Role role)
    {
        if (Channels.Remove(role.Id, out var channel)) channel.Close();
        role.Account.ActiveRole = 0;
        if (Request?.Role?.Id == role.Id) Request.Leave();
    }

    public Role NewRole(Account account, string name, int classType)
    {
        var role = Role(++Registry.LastRoleId);
        var record = role.State<RoleRecord>();
        record.Version = RoleUpdates.Latest;
        record.Account = account.Uid;
        record.Class = classType;
        record.CreationTime = Now;
        record.CreationUtcOffset = Zone;
        record.Texts[RoleKey.Name] = name;
        record.Texts[RoleKey.Signature] = "";
        Registry.Roles.Take(name, role.Id);
        account.Roles.Add(role.Id);
        return role;
    }

    /// <summary>Runs each feature's CatchUp and, for the role's first request of the day, NewDay.</summary>
    internal void CatchUp(Role role)
    {
        var record = role.State<RoleRecord>();
        // Corrects the creation time once the machine's clock is right. With the old one, the events of the first days would be over.
        if (TownClock.IsUnknown(record.CreationTime) && !TownClock.IsUnknown(Now)) (record.CreationTime, record.CreationUtcOffset) = (Now, Zone);
        foreach (var feature in Features) Failures.Try(role, feature, feature.CatchUp);
        if (!IsOver(record.LastActiveDay, Today)) return;
        record.LastActiveDay = Today;
        foreach (var feature in Features) Failures.Try(role, feature, feature.NewDay);
    }

    /// <summary>Sends the client everything that it needs when its role enters the game.</summary>
    internal void OnLogin(Role role)
    {
        foreach (var feature in Features) Failures.OnLogin(role, feature);
    }

    public static T Any<T>(IReadOnlyList<T> choices) => choices[GameRandom.Next(choices.Count)];

    internal PushQueue PushQueueOf(long role) => store.Get<PushQueue>(StandIn.Role.DocumentOf<PushQueue>(role));

    /// <summary>Whether an identical message is already in the role's queue or in the current response.</summary>
    internal bool IsAlreadyQueued(Role role, base_message message)
    {
        var frame = MessageFraming.Encode(message);
        return PushQueueOf(role.Id).Items.Exists(item => item.Frame.SequenceEqual(frame)) || Request is { } context && context.Role?.Id == role.Id
            && context.Answer.Exists(one => one.msgid == message.msgid && MessageFraming.Encode(one).SequenceEqual(frame));
    }

    internal ResponseDelivery AnswerTo(long role) => answers.TryGetValue(role, out var answer) ? answer : answers[role] = new ResponseDelivery();

    /// <summary>
    /// Sends a message to a player. Does nothing if the player is offline, since the client gets the current state at the next login.
    /// </summary>
    internal void Send(Role role, base_message message)
    {
        if (Request?.Role?.Id == role.Id)
        {
            PushQueueOf(role.Id).MarkOvertaken();
            Request.Send(message);
        }
        else if (role.IsPlaying)
        {
            Refusal.If(Request is { IsHandlingRequest: true, Role.Id: var speaker } && throttle.ExceedsLimit(speaker, role.Id, Now), Refusal.Failed);
            Enqueue(role, message);
        }
    }

    /// <summary>
    /// Adds a message to the role's queue. If the queue is full, ends the session, and the client gets the current state at its next login. Without
    /// this limit, other players could cause so many messages that the client could not read the next response.
    /// </summary>
    void Enqueue(Role role, base_message message)
    {
        const int max = 2000;
        var queue = PushQueueOf(role.Id);
        if (queue.Items.Count < max)
        {
            queue.Add(message);
            return;
        }
        queue.Items.Clear();
        EndSession(role.Account, LoginService.SessionEnded);
    }
}
