namespace Client;

/// <summary>The time slots of each day in which plunder wars can take place.</summary>
static class PlunderTimes
{
    const string ActivityId = "6";

    static activity_protoItem Row => activity_proto.Instance.Find(ActivityId)!;

    /// <summary>The hour and minute at which each time slot begins. Slots are numbered from 1.</summary>
    public static IReadOnlyList<IntegerList> All => Row.time;

    public static string TextOf(IntegerList slot)
    {
        var start = StartOf(slot);
        return Text("GUILD_TERRITORY_ROBOT_TIME", TimeUtils.formatShotHMTime(start), TimeUtils.formatShotHMTime(start + Row.duration));
    }

    /// <summary>Returns the number of the time slot that begins at a given time. 0 if there is none.</summary>
    public static int IndexOf(int timestamp)
    {
        if (timestamp == 0) return 0;
        var begun = ServerDataTimeManager.Instance.getDateTime(timestamp);
        return All.TakeWhile(slot => !StartsAt(slot, begun)).Count() is var before && before < All.Count ? before + 1 : 0;
    }

    static bool StartsAt(IntegerList slot, DateTime time) => slot.list[0] == time.Hour && slot.list[1] == time.Minute;
    static int StartOf(IntegerList slot) => slot.list[0] * 60 * 60 + slot.list[1] * 60;
}
