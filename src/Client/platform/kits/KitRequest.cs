namespace Client;

/// <summary>
/// A question whose end its caller hears, with what the kit says of it. After a minute of silence that is a failure; the
/// true end is told as well when it comes.
/// </summary>
[NotForScripts]
public sealed class KitRequest(WoxComponent edition)
{
    readonly KitQuestion question = new(edition);
    Action<bool, string>? callback;

    public bool IsOpen => callback is not null;

    public void Ask(Action call, Action<bool, string> callback)
    {
        this.callback = callback;
        question.Ask(call, () =>
        {
            if (Global.isSessionOpen) callback(false, Text("PLATFORM_NO_ANSWER_STR"));
        });
    }

    /// <summary>The kit has answered, and the rest does not depend on it.</summary>
    public void Answered() => question.Answered();

    public void Fail() => question.Fail();

    /// <summary>False when nobody had asked.</summary>
    public bool End(bool isDone, string message = "")
    {
        question.Answered();
        var waiting = callback;
        callback = null;
        if (Global.isSessionOpen) waiting?.Invoke(isDone, message);
        return waiting is not null;
    }
}
