namespace Client;

/// <summary>
/// Something asked of a publisher's kit. Whoever waits hears of a failure at once and of silence after a minute. An
/// answer that comes later still counts.
/// </summary>
[NotForScripts]
public sealed class KitQuestion(WoxComponent edition)
{
    /// <summary>Seconds of silence before the player may go on.</summary>
    public const float Patience = 60;

    Action? onFailure;
    int number;

    /// <summary>Asks, and forgets whatever was asked before.</summary>
    /// <param name="onSilence">If that is no failure.</param>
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

    /// <summary>There will be no answer that can be read.</summary>
    public void Fail()
    {
        var waiting = onFailure;
        onFailure = null;
        waiting?.Invoke();
    }
}
