namespace Client;

/// <summary>A gift offer with a time limit.</summary>
public sealed class ActiveChargeVo(trigger_gift gift)
{
    public int p_chargeid { get; } = gift.chargeid;
    internal int starttime { get; } = gift.appear_timestamp;

    /// <summary>The gift's row. Null if this edition does not have the gift.</summary>
    public trigger_gift_protoItem? Row => MallManager.Instance.getTriggerProto(p_chargeid);

    /// <summary>Returns the remaining seconds.</summary>
    public int getlefttime() => Math.Max(0, starttime + (Row?.lefttime ?? 0) - ServerDataTimeManager.Instance.getCurrentTimeStamp());
}

/// <summary>The current gift offers, newest last.</summary>
public sealed class ActiveChargeData
{
    public List<ActiveChargeVo> m_list { get; } = [];

    public void initData(trigger_gift[] list)
    {
        m_list.Clear();
        addData(list);
    }

    public void addData(trigger_gift[] list) => m_list.AddRange(list.Select(static gift => new ActiveChargeVo(gift)).Where(static gift => gift.Row is not null));

    public void removeData(int[] chargeids) => m_list.RemoveAll(gift => chargeids.Contains(gift.p_chargeid));
}
