namespace Client;

/// <summary>A room of the infirmary.</summary>
public sealed class TreatVo
{
    const int Locked = -1;

    Countdown left;

    public TreatVo(cure_room room) => UpdateData(room);

    /// <summary>Creates a room that is still locked.</summary>
    public TreatVo(int buildingid, int index)
    {
        p_buildingid = buildingid;
        p_buildindex = index;
        p_heroid = Locked;
    }

    public int p_buildingid { get; private set; }

    /// <summary>The room's number (counted from 1). The infirmary unlocks the room when it reaches the level with the same number.</summary>
    public int p_buildindex { get; private set; }

    /// <summary>The ID of the hero in the room. 0 if the room is free, -1 if it is locked.</summary>
    public long p_heroid { get; private set; }

    /// <summary>The remaining seconds of the treatment at the last update.</summary>
    public int p_leftsec { get; private set; }

    public void UpdateData(cure_room room)
    {
        p_buildingid = room.building_id;
        p_buildindex = room.index;
        p_heroid = room.heroid;
        p_leftsec = room.left_sec;
        left = new Countdown(p_leftsec);
    }

    public int getSurplusTime() => left.Value;
}
