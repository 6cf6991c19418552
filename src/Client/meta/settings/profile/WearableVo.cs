namespace Client;

/// <summary>A portrait, frame or title that the player owns permanently, for a limited time or not yet.</summary>
public abstract class WearableVo(int id)
{
    public int p_id { get; } = id;
    /// <summary>The remaining seconds at <see cref="p_nowtime"/>. Below 1 if it is owned permanently.</summary>
    public int p_lefttime { get; private set; }
    /// <summary>The time of the last update, in Unix seconds of this device.</summary>
    public int p_nowtime { get; private set; }
    /// <summary>Whether the player does not own it.</summary>
    public bool p_lock { get; private set; } = true;
    /// <summary>The achievement that gives it, or 0.</summary>
    public int p_achieveid { get; protected init; }

    public abstract string Name { get; }
    public abstract string Description { get; }

    /// <summary>Returns the seconds that remain now.</summary>
    public int getLimittime() => Math.Max(0, p_lefttime - (TimeUtils.GetTime() - p_nowtime));

    protected void Update(bool isLocked, int lefttime)
    {
        (p_lock, p_lefttime, p_nowtime) = (isLocked, lefttime, TimeUtils.GetTime());
        OwnedManager.Instance.Changed();
    }
}
