namespace Client;

/// <summary>Something to wear that is owned for good, for a while or not yet.</summary>
public abstract class WearableVo(int id)
{
    public int p_id { get; } = id;
    /// <summary>Seconds that were left when the servers last said so; below 1 it is owned for good.</summary>
    public int p_lefttime { get; private set; }
    /// <summary>When they said so, in Unix seconds of this device.</summary>
    public int p_nowtime { get; private set; }
    /// <summary>The player does not own it.</summary>
    public bool p_lock { get; private set; } = true;
    /// <summary>The achievement that gives it; 0 for none.</summary>
    public int p_achieveid { get; protected init; }

    public abstract string Name { get; }
    public abstract string Description { get; }

    /// <summary>Seconds left now.</summary>
    public int getLimittime() => Math.Max(0, p_lefttime - (TimeUtils.GetTime() - p_nowtime));

    protected void Update(bool isLocked, int lefttime)
    {
        (p_lock, p_lefttime, p_nowtime) = (isLocked, lefttime, TimeUtils.GetTime());
        OwnedManager.Instance.Changed();
    }
}
