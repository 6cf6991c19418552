namespace Client;

/// <summary>
/// Subscribes a component to attributes of the object that it shows, such as a hero. When the component shows a different object, the subscriptions
/// move to that object. When it shows nothing, the subscriptions end.
/// </summary>
public sealed class RecordSubscriptions(params (int Key, AttrListener Listener)[] listeners)
{
    BaseData? subscribedRecord;

    public void SwitchTo(BaseData? record)
    {
        if (subscribedRecord == record) return;
        foreach (var (key, listener) in listeners)
        {
            subscribedRecord?.removeUpdateListener(key, listener);
            record?.addUpdateListener(key, listener);
        }
        subscribedRecord = record;
    }
}

public abstract partial class WoxComponent
{
    /// <summary>Creates subscriptions that end with the component. They start when the component gets an object to show.</summary>
    protected RecordSubscriptions ListenToRecord(params (int Key, AttrListener Listener)[] listeners)
    {
        var subscriptions = new RecordSubscriptions(listeners);
        AtEnd(() => subscriptions.SwitchTo(null));
        return subscriptions;
    }
}
