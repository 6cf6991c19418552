namespace Client;

/// <summary>Subscribes a cell to the record that it shows. Null ends the subscription.</summary>
public sealed class RecordSubscriptions(params (int Key, AttrListener Listener)[] listeners)
{
    BaseData? heard;

    public void To(BaseData? record)
    {
        if (heard == record) return;
        foreach (var (key, listener) in listeners)
        {
            heard?.removeUpdateListener(key, listener);
            record?.addUpdateListener(key, listener);
        }
        heard = record;
    }
}
