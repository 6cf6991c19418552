namespace Client;

/// <summary>
/// A question whose caller gets the result and the SDK's message. No answer within a minute counts as a failure, but a later result is reported as
/// well. Answers do not say which question they belong to, so new questions are refused while an old answer may still come.
/// </summary>
[NotForScripts]
public sealed class KitRequest(WoxComponent edition)
{
    /// <summary>Seconds after which an SDK that has not answered can be asked again.</summary>
    internal const float Memory = 300;

    readonly KitQuestion question = new(edition);
    Action<(bool IsDone, string? Message)>? callback;
    bool isExpected;

    public bool IsOpen => callback is not null;

    public void Ask(Action call, Action<bool, string> callback)
    {
        if (isExpected)
        {
            callback(false, Text("PLATFORM_NO_ANSWER_STR"));
            return;
        }
        // Drops the answer if the session has ended by then: the SDK keeps running, but somebody else may play in the next session.
        var end = GameStart.Instance.InThisSession<(bool IsDone, string? Message)>(answer => callback(answer.IsDone, answer.Message ?? Text("PLATFORM_NO_ANSWER_STR")));
        this.callback = end;
        question.Ask(() =>
        {
            call();
            isExpected = true;
        }, () => end((false, null)));
        edition.DelayCall(Memory, () => isExpected &= this.callback != end);
    }

    /// <summary>Stops the timeout, because the SDK has answered. The result may still need other steps.</summary>
    public void Answered() => question.Answered();

    public void Fail() => question.Fail();

    /// <summary>Reports the result to the caller. Returns false if no question is open.</summary>
    public bool End(bool isDone, string message = "")
    {
        question.Answered();
        isExpected = false;
        var waiting = callback;
        callback = null;
        waiting?.Invoke((isDone, message));
        return waiting is not null;
    }
}
