using System.Diagnostics;

namespace StandIn;

/// <summary>The game server without its network access. Requests are processed and saved one at a time.</summary>
public sealed class GameServer
{
    /// <summary>Requests that need no handler, since the code for logins, batches or the push channel processes them.</summary>
    static readonly Type[] handledElsewhere = [typeof(user_auth_c2s), typeof(user_request_info_c2s), typeof(tcp_connect_c2s), typeof(tcp_serial_number_ack_c2s), typeof(heart_beat_c2s)];

    /// <summary>
    /// The interval, in seconds, at which the server checks whether the saved files have been replaced by files from another machine. Players need
    /// longer than this to switch from one machine to another.
    /// </summary>
    const int CheckInterval = 5;

    /// <summary>
    /// After each check of the saved files, the server waits for at least this many times the duration of the check. Requests cannot be handled
    /// during a check, so slow checks must be rare.
    /// </summary>
    const int MinPauseFactor = 50;

    readonly TaskCompletionSource failure = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly Lock gate = new();
    readonly Game game;
    readonly CommandServer commands;
    bool hasEnded;
    int nextCheck;

    public GameServer(Store store, GameData data, TimeProvider clock, Action<string> log)
    {
        (Log, Data) = (log, data);
        Secrets = store.Get<Secrets>(Secrets.Name);
        game = new Game(store, data, clock);
        game.Features.AddRange(FindFeatures().OrderBy(feature => feature.Order));
        foreach (var feature in game.Features) feature.Register(Routes);
        Logins = new LoginService(game, Secrets);
        commands = new CommandServer(game, Routes, Logins, log);
        BotPlayers.Register(game);
        IndexRepair.Run(game, log);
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

    /// <summary>Completes after an error that only a restart of the servers can solve.</summary>
    public Task Failure => failure.Task;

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
    public T Run<T>(Func<Game, T> work)
    {
        lock (gate)
        {
            ObjectDisposedException.ThrowIf(hasEnded, this);
            try
            {
                CheckForNewerFiles();
                var result = work(game);
                var pushes = game.Channels.Values.Where(channel => !game.AnswerTo(channel.Role).IsUnderWay).Select(channel => (channel, game.PushQueueOf(channel.Role).Push())).ToArray();
                game.SaveClock();
                game.Store.Save();
                foreach (var (channel, frames) in pushes) channel.Push(frames);
                return result;
            }
            catch (Exception e)
            {
                Log($"NOTHING WAS CHANGED: {e}");
                game.Store.Undo(includeDeferred: true);
                if (game.Store.HasUnfinishedSave) failure.TrySetResult();
                throw;
            }
        }
    }

    public void Run(Action<Game> work) => Run(game =>
    {
        work(game);
        return true;
    });

    void CheckForNewerFiles()
    {
        if (game.Now < nextCheck) return;
        var look = Stopwatch.StartNew();
        game.Store.DropStaleDocuments();
        nextCheck = game.Now + CheckInterval + (int)(look.Elapsed.TotalSeconds * MinPauseFactor);
    }

    /// <summary>
    /// Ends the server after the current request. Nothing may be saved after that, since the next server may already use the folder.
    /// </summary>
    public void End()
    {
        lock (gate) hasEnded = true;
    }

    IEnumerable<IFeature> FindFeatures() => typeof(IFeature).Assembly.GetTypes()
        .Where(type => type is { IsClass: true, IsAbstract: false, IsNested: false } && type.IsAssignableTo(typeof(IFeature)))
        .Select(type => (IFeature)(type.GetConstructor([typeof(Game)]) is { } constructor ? constructor.Invoke([game]) : Activator.CreateInstance(type)!));
}
