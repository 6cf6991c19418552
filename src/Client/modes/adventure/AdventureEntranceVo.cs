namespace Client;

/// <summary>A tower: whether it is open, and the player's progress in it.</summary>
public sealed class AdventureEntranceVo
{
    const byte OpenTemporarily = 1, AlwaysOpen = 2;

    Countdown left;

    public AdventureEntranceVo(adventure_entrance entrance)
    {
        (p_id, p_last_adventure_id) = (entrance.id, entrance.last_adventure_id);
        UpdateEntranceState(entrance);
    }

    public int p_id { get; }
    public byte p_is_open { get; private set; }
    /// <summary>The ID of the last floor that was passed, or 0.</summary>
    public int p_last_adventure_id { get; private set; }

    public bool GetIsOpen() => p_is_open == OpenTemporarily;
    public bool GetIsOftenOpen() => p_is_open == AlwaysOpen;
    public bool GetIsRealOpen() => GetIsOpen() || GetIsOftenOpen();

    /// <summary>The seconds until the tower closes or, if it is closed, until it opens.</summary>
    public int GetLeftTime() => left.Value;

    public void UpdateEntranceState(adventure_entrance entrance) => (p_is_open, left) = (entrance.is_open, new Countdown(entrance.left_sec));

    public void UpdateProgress(int last_adventure_id) => p_last_adventure_id = last_adventure_id;
}
