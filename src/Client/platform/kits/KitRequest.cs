namespace Client;

/// <summary>
/// A question whose end its caller hears, with what the kit says of it. After a minute of silence that is a failure; the
/// true end is told as well when it comes. Answers do not say what they are of: as long as one may come nothing else is asked.
/// </summary>
[NotForScripts]
public sealed class KitRequest(WoxComponent edition)
{
    /// <summary>Seconds after which a silent kit is asked again.</summary>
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
        // The kit outlives the session, and in the next one somebody else may play.
        var end = GameStart.Instance.InThisSession<(bool IsDone, string? Message)>(answer => callback(answer.IsDone, answer.Message ?? Text("PLATFORM_NO_ANSWER_STR")));
        this.callback = end;
        question.Ask(() =>
        {
            call();
            isExpected = true;
        }, () => end((false, null)));
        edition.DelayCall(Memory, () => isExpected &= this.callback != end);
    }

    /// <summary>The kit has answered, and the rest does not depend on it.</summary>
    public void Answered() => question.Answered();

    public void Fail() => question.Fail();

    /// <summary>False when nobody had asked.</summary>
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
