namespace StandIn;

/// <summary>The world that all roles share. One request is answered at a time.</summary>
public sealed partial class Game(Store store, GameData data, TimeProvider machine)
{
    public Store Store => store;
    public Registry Registry => store.Get<Registry>(Registry.Name);

    public LoginQueue Door => store.Get<LoginQueue>(LoginQueue.Name);

    public Content Content => data.Content;

    /// <summary>Somebody has played here with newer content, perhaps in another copy of the game.</summary>
    internal bool IsOutdated { get; private set; }

    internal void NoteContent()
    {
        var latest = store.GetSpare<LatestContent>(nameof(LatestContent));
        IsOutdated = string.CompareOrdinal(Content.Version, latest.Version) < 0;
        if (!IsOutdated) latest.Version = Content.Version;
    }
    public string Folder => data.Folder;
    internal Ports Ports => store.GetSpare<Ports>(Ports.Name);

    /// <summary>Whose request is being answered.</summary>
    internal RequestContext? Asker { get; set; }

    /// <summary>A time of a season that counts as the present one while it ends.</summary>
    internal (Season Season, int Number)? Recalled { get; set; }

    /// <summary>All features, in the order in which they greet.</summary>
    internal List<IFeature> Features { get; } = [];

    /// <summary>One feature that another needs.</summary>
    internal T Get<T>() where T : IFeature => Features.OfType<T>().Single();

    /// <summary>The roles whose clients listen to the push channel.</summary>
    internal Dictionary<long, PushChannel> Channels { get; } = [];

    readonly Dictionary<long, ResponseCache> answers = [];
    readonly MessageThrottle shouting = new();

    FeatureFailures Standstills => field ??= new(this);

    /// <summary>A table of the game's data, apart from the one that a client in this process may use.</summary>
    /// <param name="language">The code of a language, for the texts that the table has in it.</param>
    public T Table<T>(string language = "") where T : Iproto, new() => data.Table<T>(language);

    /// <summary>One of the texts that clients show, in English where the language lacks it.</summary>
    public string Text(string key, string language) => Table<localization>(language).Find(key)?.word is { Length: > 0 } word ? word : Table<localization>().Find(key)!.word;

    internal HashSet<string> Voices => data.Voices;

    /// <summary>What a row of <see cref="server_prize"/> gives.</summary>
    public rw[] Prizes(string row) => RewardLists.All((Table<server_prize>().Find(row) ?? throw new InvalidDataException($"{nameof(server_prize)} lacks \"{row}\"")).prizes);

    /// <summary>The rules of battles look their rows up by themselves: in a client's tables, or in ours where there is no client.</summary>
    internal void ShareTables()
    {
        if (Client.Global.gameProtoMgr is not null) return;
        Proto.TablesConfig.getTable = data.Table;
    }

    public Role Role(long id) => new(this, id);

    /// <summary>The roles of players, without the neighbours.</summary>
    internal long[] Players => [.. Registry.Roles.Values.Where(static id => !BotPlayers.Is(id))];

    public Account NewAccount(string uid)
    {
        var account = Store.Get<Account>(Account.DocumentOf(uid));
        account.Uid = uid;
        return account;
    }

    /// <summary>Ends the session of an account: it is used elsewhere now, or whatever else the client has a text for.</summary>
    internal void SendOut(Account account, int reason = LoginService.UsedElsewhere)
    {
        if (Channels.Remove(account.Role, out var channel)) channel.Close(new user_exit_s2c(reason));
        (account.FormerSession, account.Session, account.Role) = (reason == LoginService.UsedElsewhere ? account.Session : "", "", 0);
    }

    /// <summary>The role is out of the game, while its account may choose another one.</summary>
    internal void Leave(Role role)
    {
        if (Channels.Remove(role.Id, out var channel)) channel.Close();
        role.Account.Role = 0;
        if (Asker?.Role?.Id == role.Id) Asker.Leave();
    }

    public Role NewRole(Account account, string name, int classType)
    {
        // The registry may be a little older than the roles.
        while (Store.Has($"roles/{++Registry.LastRole}/{nameof(RoleRecord)}")) { }
        var role = Role(Registry.LastRole);
        var record = role.State<RoleRecord>();
        (record.Account, record.Class, record.Created, record.CreatedIn) = (account.Uid, classType, Now, Zone);
        record.Texts[RoleKey.Name] = name;
        record.Texts[RoleKey.Signature] = "";
        Registry.Roles.Take(name, role.Id);
        account.Roles.Add(role.Id);
        return role;
    }

    /// <summary>Lets every feature know that time has passed for a role, and when it is seen for the first time on a day.</summary>
    internal void CatchUp(Role role)
    {
        foreach (var feature in Features) Standstills.Try(role, feature, feature.CatchUp);
        var record = role.State<RoleRecord>();
        if (!IsOver(record.LastDay, Today)) return;
        record.LastDay = Today;
        foreach (var feature in Features) Standstills.Try(role, feature, feature.NewDay);
    }

    /// <summary>Tells a role that enters all that its client has to know.</summary>
    internal void Greet(Role role)
    {
        foreach (var feature in Features) Standstills.Greet(role, feature);
    }

    public static T Any<T>(IReadOnlyList<T> choices) => choices[GameRandom.Next(choices.Count)];

    internal PushQueue PushQueueOf(long role) => store.GetSpare<PushQueue>($"roles/{role}/{SavedName<PushQueue>.Value}");

    /// <summary>A message is on its way to a role's client, or in the answer that is being made.</summary>
    internal bool IsUnderWay(Role role, base_message message)
    {
        var frame = MessageFraming.Encode(message);
        return PushQueueOf(role.Id).Items.Exists(item => item.Frame.SequenceEqual(frame)) || Asker is { } asker && asker.Role?.Id == role.Id
            && asker.Answer.Exists(one => one.msgid == message.msgid && MessageFraming.Encode(one).SequenceEqual(frame));
    }

    /// <summary>How far the client of a role has got with what it asks.</summary>
    internal ResponseCache AnswerTo(long role) => answers.TryGetValue(role, out var answer) ? answer : answers[role] = new ResponseCache();

    /// <summary>A role that is not in the game learns the state of things when it enters.</summary>
    internal void Send(Role role, base_message message)
    {
        if (Asker?.Role?.Id == role.Id)
        {
            PushQueueOf(role.Id).Overtake();
            Asker.Send(message);
        }
        else if (role.IsPlaying)
        {
            Refusal.If(Asker is { IsFromRequest: true, Role.Id: var speaker } && shouting.IsTooMuch(speaker, role.Id, Now), Refusal.Failed);
            Keep(role, message);
        }
    }

    /// <summary>Whoever has missed very much begins anew, and is told how all stands. Others could fill the answer until no client can read it.</summary>
    void Keep(Role role, base_message message)
    {
        const int max = 2000;
        var news = PushQueueOf(role.Id);
        if (news.Items.Count < max)
        {
            news.Add(message);
            return;
        }
        news.Items.Clear();
        SendOut(role.Account, LoginService.SessionEnded);
    }
}
