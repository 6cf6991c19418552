namespace StandIn;

/// <summary>The game server without its network access. Requests are processed and saved one at a time.</summary>
public sealed class GameServer
{
    /// <summary>Requests that need no handler, since the code for logins, batches or the push channel processes them.</summary>
    static readonly Type[] handledElsewhere = [typeof(user_auth_c2s), typeof(user_request_info_c2s), typeof(tcp_connect_c2s), typeof(tcp_serial_number_ack_c2s), typeof(heart_beat_c2s)];

    readonly Lock gate = new();
    readonly Game game;
    readonly CommandServer commands;
    bool hasEnded;

    public GameServer(Store store, GameData data, IBattleSource battles, TimeProvider clock, Action<string> log)
    {
        (Log, Data) = (log, data);
        Secrets = store.Get<Secrets>(Secrets.Name);
        game = new Game(store, data, battles, clock);
        game.Features.AddRange(FindFeatures().OrderBy(feature => feature.Order));
        foreach (var feature in game.Features) feature.Register(Routes);
        Logins = new LoginService(game, Secrets);
        commands = new CommandServer(game, Routes, Logins, log);
        if (store.WasRestored) RegistryRepair.Run(game, log);
        BotPlayers.Register(game);
        Store.SkipIfDamaged(() => RoleDeletion.EraseDeletedRoles(game), log);
        foreach (var id in game.Players) Store.SkipIfDamaged(() => Prepare(game.Role(id)), log);
        game.RecordContentVersion();
        store.Save();
    }

    public Action<string> Log { get; }

    /// <summary>The folder for everything that the servers save.</summary>
    public string Folder => Data.Folder;
    public GameData Data { get; }
    public Secrets Secrets { get; }
    public Routes Routes { get; } = new();
    internal LoginService Logins { get; }

    /// <summary>The types of requests that no feature handles.</summary>
    public IEnumerable<Type> Unanswered => typeof(base_message).Assembly.GetTypes()
        .Where(type => type.Name.EndsWith("_c2s", StringComparison.Ordinal) && type.IsSubclassOf(typeof(base_message)))
        .Except(handledElsewhere)
        .Where(type => !Routes.HasHandler(((base_message)Activator.CreateInstance(type)!).msgid));

    /// <summary>Returns the response to a batch of requests, or null if the body is not a batch.</summary>
    public byte[]? Answer(byte[] body) => Run(_ => commands.Answer(body)).Body;

    /// <summary>
    /// Returns the response. Waits until the client has confirmed earlier pushed messages, since the response must not arrive before them.
    /// </summary>
    public async Task<byte[]?> AnswerInOrder(byte[] body)
    {
        var (answer, channel) = Run(_ => commands.Answer(body));
        if (channel is not null) await channel.WaitForConfirmation();
        return answer;
    }

    /// <summary>
    /// Runs an action and saves all its changes. If the action fails, undoes the changes instead. Messages for other players are pushed after the
    /// changes have been saved.
    /// </summary>
    /// <param name="canSaveLater">Whether the changes can wait for the next call, unless there are messages to push.</param>
    public T Run<T>(Func<Game, T> work, bool canSaveLater = false)
    {
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(hasEnded, this);
            try
            {
                // Saves what earlier calls have left, since a refused request undoes all unsaved changes.
                if (!canSaveLater) game.Store.Save();
                game.FollowClockCorrection();
                var result = work(game);
                var pushes = game.Channels.Values.Where(channel => !game.AnswerTo(channel.Role).IsUnderWay).Select(channel => (channel, frames: game.PushQueueOf(channel.Role).Push())).ToArray();
                game.SaveClock();
                if (!canSaveLater || Array.Exists(pushes, static push => push.frames.Length > 0)) game.Store.Save();
                foreach (var (channel, frames) in pushes) channel.Push(frames);
                return result;
            }
            catch (Exception e)
            {
                Log($"NOTHING WAS CHANGED: {e}");
                game.Store.Undo(includeDeferred: true);
                throw;
            }
        }
    }

    public void Run(Action<Game> work, bool canSaveLater = false) => Run(game =>
    {
        work(game);
        return true;
    }, canSaveLater);

    /// <summary>
    /// Ends the server after the current request. Nothing may be saved after that, since the next server may already use the folder.
    /// </summary>
    public void End()
    {
        lock (gate)
        {
            hasEnded = true;
            game.Store.Dispose();
        }
    }

    /// <summary>Converts a role of an earlier version. Tells the player what happened to the saved game.</summary>
    void Prepare(Role role)
    {
        RoleUpdates.Run(role);
        if (game.Store.Notice is { } notice) role.Write(notice, []);
    }

    IEnumerable<IFeature> FindFeatures() => typeof(IFeature).Assembly.GetTypes()
        .Where(type => type is { IsClass: true, IsAbstract: false, IsNested: false } && type.IsAssignableTo(typeof(IFeature)))
        .Select(type => (IFeature)(type.GetConstructor([typeof(Game)]) is { } constructor ? constructor.Invoke([game]) : Activator.CreateInstance(type)!));
}
