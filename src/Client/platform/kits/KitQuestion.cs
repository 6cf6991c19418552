namespace Client;

/// <summary>
/// A call to a publisher's SDK that needs an answer. A failure is reported immediately, and a missing answer after a minute. An answer that comes
/// later still counts.
/// </summary>
[NotForScripts]
public sealed class KitQuestion(WoxComponent edition)
{
    /// <summary>Seconds without an answer before the player can go on.</summary>
    public const float Patience = 60;

    Action? onFailure;
    int number;

    /// <summary>Calls the SDK, and forgets any earlier question.</summary>
    /// <param name="onSilence">Called if there is no answer in time. If null, <c>onFailure</c> is called instead.</param>
    public void Ask(Action call, Action onFailure, Action? onSilence = null, float patience = Patience)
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

    public void Answered() => onFailure = null;

    /// <summary>Reports a failure to the caller, because no readable answer will come.</summary>
    public void Fail()
    {
        CallOnce(ref onFailure);
    }
}
