namespace Client;

/// <summary>A room of the infirmary.</summary>
public sealed class TreatVo
{
    const int Locked = -1;

    int m_startTime;

    public TreatVo(cure_room room) => UpdateData(room);

    /// <summary>A room that has not been opened yet.</summary>
    public TreatVo(int buildingid, int index) => (p_buildingid, p_buildindex, p_heroid) = (buildingid, index, Locked);

    public int p_buildingid { get; private set; }

    /// <summary>From 1; of a room that is locked, the level that opens it.</summary>
    public int p_buildindex { get; private set; }

    /// <summary>0 while the room is free, -1 while it is locked.</summary>
    public long p_heroid { get; private set; }

    /// <summary>The seconds of cure that were left when the servers last told.</summary>
    public int p_leftsec { get; private set; }

    public void UpdateData(cure_room room) =>
        (p_buildingid, p_buildindex, p_heroid, p_leftsec, m_startTime) = (room.building_id, room.index, room.heroid, room.left_sec, TimeUtils.GetTime());

    public int getSurplusTime() => TimeUtils.getLeftTime(m_startTime, p_leftsec);
}
