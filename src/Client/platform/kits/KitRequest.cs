namespace Client;

/// <summary>
/// A question whose caller gets the result and the SDK's message. No answer within a minute counts as a failure, but a later result is reported as
/// well. Answers do not say which question they belong to, so there is no new question as long as an answer may come.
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
        // The SDK outlives the session, and somebody else may play in the next one.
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

    /// <summary>Reports the result. Returns false if nobody has asked for it.</summary>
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
