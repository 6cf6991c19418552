namespace Client;

/// <summary>What a cell hears of the record that it shows: of one at a time, and of none once it is told so.</summary>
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
