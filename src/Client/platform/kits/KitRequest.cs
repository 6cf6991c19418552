namespace Client;

/// <summary>
/// A request to a publisher's SDK, such as a purchase. The caller receives the result and the SDK's message. After a minute without an answer, the
/// request counts as failed, but a later result is still reported. Answers do not say which request they belong to, so new requests are refused while
/// an old answer may still come.
/// </summary>
/// <param name="noAnswerKey">The key of the message for requests without an answer.</param>
[NotForScripts]
public sealed class KitRequest(WoxComponent edition, string noAnswerKey)
{
    /// <summary>If the SDK does not answer a request, new requests are refused for this many seconds.</summary>
    internal const float LateAnswerSeconds = 300;

    readonly KitQuestion question = new(edition);
    Action<(bool IsDone, string? Message)>? callback;
    bool isAwaitingAnswer;

    public bool IsOpen => callback is not null;

    public void Ask(Action call, Action<bool, string> callback)
    {
        if (isAwaitingAnswer)
        {
            callback(false, Text(noAnswerKey));
            return;
        }
        // Ignores the answer if it arrives in a later session. The SDK keeps running when the game restarts, and a different player may be logged in
        // by then.
        var end = GameStart.Instance.InThisSession<(bool IsDone, string? Message)>(answer => callback(answer.IsDone, answer.Message ?? Text(noAnswerKey)));
        this.callback = end;
        question.Ask(() =>
        {
            call();
            isAwaitingAnswer = true;
        }, () => end((false, null)));
        edition.DelayCall(LateAnswerSeconds, () => isAwaitingAnswer &= this.callback != end);
    }

    /// <summary>Stops the timeout. Called when the SDK has answered, even if the result is only known after further steps.</summary>
    public void OnAnswered() => question.OnAnswered();

    public void Fail() => question.Fail();

    /// <summary>Reports the result to the caller. Returns false if no caller is waiting for a result.</summary>
    public bool End(bool isDone, string message = "")
    {
        question.OnAnswered();
        isAwaitingAnswer = false;
        var waiting = callback;
        callback = null;
        waiting?.Invoke((isDone, message));
        return waiting is not null;
    }
}

/// <summary>
/// A call to a publisher's SDK that needs an answer. The caller is notified immediately if the call fails, and after a minute if there is no answer.
/// An answer that comes even later still counts.
/// </summary>
[NotForScripts]
public sealed class KitQuestion(WoxComponent edition)
{
    public const float TimeoutSeconds = 60;

    Action? onFailure;
    int number;

    /// <summary>Calls the SDK. If an earlier call is still waiting for an answer, a failure of that call is no longer reported.</summary>
    /// <param name="onSilence">Called if there is no answer in time. If null, <c>onFailure</c> is called instead.</param>
    public void Ask(Action call, Action onFailure, Action? onSilence = null, float patience = TimeoutSeconds)
    {
        this.onFailure = onFailure;
        var mine = ++number;
        try
        {
            call();
        }
        catch (JavaException e)
        {
            LoggerHelper.Error(e.Message);
            Fail();
            return;
        }
        edition.DelayCall(patience, () =>
        {
            if (mine != number || this.onFailure is null) return;
            this.onFailure = onSilence ?? onFailure;
            Fail();
        });
    }

    public void OnAnswered() => onFailure = null;

    /// <summary>Reports a failure to the caller. Called if the SDK's answer is missing or cannot be read.</summary>
    public void Fail()
    {
        var waiting = onFailure;
        onFailure = null;
        waiting?.Invoke();
    }
}
