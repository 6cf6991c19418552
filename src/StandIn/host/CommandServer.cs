using KtNetLib;

namespace StandIn;

/// <summary>
/// Processes batches of requests. A repeated batch gets the same response, but is not processed again. Each response ends with the number of its
/// batch, which the client needs before it sends the next one.
/// </summary>
public sealed class CommandServer(Game game, Routes routes, LoginService logins, Action<string> log)
{
    /// <summary>The maximum number of requests in a batch. A large batch would block all other players.</summary>
    const int MaxRequests = 50;

    /// <summary>
    /// Processes a batch. Returns the response, and the push channel of the role that has sent the batch. The response is null if the body is not a
    /// batch.
    /// </summary>
    public (byte[]? Body, PushChannel? Channel) Answer(byte[] body)
    {
        if (HttpFrames.getFrames(body) is not { Count: <= MaxRequests } frames) return default;
        if (frames.ConvertAll(MessageFraming.Decode) is not [.. var messages, user_request_info_c2s info]) return default;
        base_message[] requests = [.. messages.OfType<base_message>()];
        if (requests.Length < messages.Count)
        {
            log("A batch was IGNORED, since one of its messages is unknown or damaged");
            // Ignores the whole batch, because one of its requests is unknown. The response only contains the batch's number. Without this number,
            // the client would repeat the batch forever.
            return (Reply([], info.sn), null);
        }
        if (requests is [user_auth_c2s login]) return (Reply(LogIn(login).Select(MessageFraming.Encode), info.sn), null);
        if (logins.Find(info) is not { } account)
            return (Reply([MessageFraming.Encode(new request_proc_error_s2c(logins.EndReason(info), info.sn))], info.sn), null);

        var channel = game.Channels.GetValueOrDefault(account.ActiveRole);
        return (Answer(account, requests, info), channel);
    }

    byte[] Answer(Account account, base_message[] requests, user_request_info_c2s info)
    {
        var answers = game.Store.GetDeferred<ResponseCache>(ResponseCache.DocumentOf(account.Uid));
        game.AnswerTo(account.ActiveRole).Begin(account.Session, info.sn);
        if (answers.Find(account.Session, info.sn) is { } known)
        {
            game.AnswerTo(account.ActiveRole).MayBeOutdated = true;
            return known;
        }
        if (answers.IsOutdated(account.Session, info.sn)) return Reply([], info.sn);
        var frames = Handle(account, requests);
        // Reads the current role again, since the request may have logged a role in or out.
        var role = game.Store.Get<Account>(Account.DocumentOf(account.Uid)).ActiveRole;
        var reply = Reply(role == 0 ? frames : WithWaitingMessages(role, frames, info.sn), info.sn);
        answers.Add(account.Session, info.sn, reply);
        return reply;
    }

    /// <summary>
    /// Returns the messages of the complete response. The role's waiting messages come first, since they are older. The number that the client must
    /// confirm comes last.
    /// </summary>
    IEnumerable<byte[]> WithWaitingMessages(long role, List<byte[]> frames, uint sn) =>
        [.. game.PushQueueOf(role).TakeUnpushed(), .. frames, MessageFraming.Encode(new tcp_serial_number_s2c(ResponseDelivery.NumberOf(sn)))];

    IEnumerable<base_message> LogIn(user_auth_c2s login)
    {
        try
        {
            return logins.Enter(login);
        }
        catch (InvalidDataException e)
        {
            log($"A login FAILED: {e.Message}");
            game.Store.Undo();
            return [new user_auth_fail_s2c(Refusal.IsDamaged)];
        }
    }

    /// <summary>Processes a batch. If one of its requests fails, all changes of the batch are undone.</summary>
    List<byte[]> Handle(Account account, base_message[] requests)
    {
        var context = new RequestContext(game, account) { IsPoll = Array.TrueForAll(requests, static request => request is fetch_http_msg_c2s) };
        base_message? current = null;
        game.Request = context;
        try
        {
            if (context.Role is { } role) CatchUp(role);
            context.IsHandlingRequest = true;
            foreach (var (index, request) in requests.Index())
            {
                if (context.HasLeft) break;
                current = request;
                var (answer, hadRole) = (routes.Find(request.msgid) ?? throw new Refusal(Refusal.NotFound), context.Role is not null);
                var isRandom = GameRandom.Of(context.Role, request.msgid, () => answer(context, request));
                // Only the last request of a batch may use random numbers. A refused request undoes the whole batch, so players could otherwise undo
                // a bad random result by adding a request that is refused. Only the last request may log a role in, since CatchUp must run before the
                // role's next request.
                Refusal.If(index < requests.Length - 1 && (isRandom || !hadRole && context.Role is not null), Refusal.Failed);
            }
            return requests is [init_module_c2s] ? [.. context.Answer.Select(EncodeLoginMessage).OfType<byte[]>()] : context.Answer.ConvertAll(MessageFraming.Encode);
        }
        catch (FeatureFailedException e)
        {
            log(e.Message);
            game.Store.Undo();
            return Handle(game.Store.Get<Account>(Account.DocumentOf(account.Uid)), requests);
        }
        // A full disk is reported by the web server, since the player can do something about it.
        catch (Exception e) when (!FullDisk.IsCauseOf(e))
        {
            LogError(e, current);
            game.Store.Undo();
            // If no request was being processed, the error came from CatchUp itself. CatchUp is not repeated in that case.
            return [.. current is null ? [] : RepeatCatchUp(account.Uid), .. ErrorsFor(e, current ?? requests.FirstOrDefault()).Select(MessageFraming.Encode)];
        }
        finally
        {
            game.Request = null;
        }
    }

    void CatchUp(Role role) => GameRandom.Of(role, 0, () => game.CatchUp(role));

    /// <summary>Encodes a login message. Returns null if it is too large, since the player could not log in if it were sent.</summary>
    byte[]? EncodeLoginMessage(base_message message)
    {
        try
        {
            return MessageFraming.Encode(message);
        }
        catch (InvalidDataException e)
        {
            log($"A login message FAILED: {e.Message}");
            return null;
        }
    }

    void LogError(Exception e, base_message? request)
    {
        var name = request?.GetType().Name;
        log(e switch
        {
            Refusal { Number: Refusal.NotFound } => $"NOT FOUND: {name} has no handler or refers to something that does not exist",
            Refusal => $"{name}: {e.Message}",
            _ => $"{name} FAILED: {e}",
        });
    }

    /// <summary>Returns the error message for the request. If the player has too little gold, adds a message with the price.</summary>
    IEnumerable<base_message> ErrorsFor(Exception e, base_message? request)
    {
        var refusal = e as Refusal;
        var isShutOut = request is role_join_game_c2s or init_module_c2s;
        var number = isShutOut && game.IsOutdated ? Refusal.IsOutdated : e is InvalidDataException ? Refusal.IsDamaged : refusal?.Number ?? Refusal.Failed;
        if (request is not null && RefusalMessages.For(request, number) is { } error) yield return error;
        if (refusal?.NotEnoughGoldMessage is { } lack) yield return lack;
    }

    /// <summary>
    /// Repeats CatchUp, since its changes were undone together with those of the refused request. Otherwise, the client would not learn that an event
    /// has ended, and would send the same request again.
    /// </summary>
    List<byte[]> RepeatCatchUp(string uid)
    {
        var context = game.Request = new RequestContext(game, game.Store.Get<Account>(Account.DocumentOf(uid)));
        if (context.Role is { } role) CatchUp(role);
        return context.Answer.ConvertAll(MessageFraming.Encode);
    }

    static byte[] Reply(IEnumerable<byte[]> frames, uint sn) => HttpMsgWriter.Join([.. frames, MessageFraming.Encode(new user_request_info_s2c(sn))]);
}
