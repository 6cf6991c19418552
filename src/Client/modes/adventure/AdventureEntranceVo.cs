namespace Client;

/// <summary>The way into a tower: whether it is open, and how far the player has climbed.</summary>
public sealed class AdventureEntranceVo
{
    const byte ForAWhile = 1, Always = 2;

    Countdown left;

    public AdventureEntranceVo(adventure_entrance entrance)
    {
        (p_id, p_last_adventure_id) = (entrance.id, entrance.last_adventure_id);
        UpdateEntranceState(entrance);
    }

    public int p_id { get; }
    public byte p_is_open { get; private set; }
    /// <summary>The last floor that was passed; 0 for none.</summary>
    public int p_last_adventure_id { get; private set; }

    public bool GetIsOpen() => p_is_open == ForAWhile;
    public bool GetIsOftenOpen() => p_is_open == Always;
    public bool GetIsRealOpen() => GetIsOpen() || GetIsOftenOpen();

    /// <summary>The seconds until it closes or, when it is closed, until it opens.</summary>
    public int GetLeftTime() => left.Value;

    public void UpdateEntranceState(adventure_entrance entrance) => (p_is_open, left) = (entrance.is_open, new Countdown(entrance.left_sec));

    public void UpdateProgress(int last_adventure_id) => p_last_adventure_id = last_adventure_id;
}
