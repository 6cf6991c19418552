namespace Shared;

/// <summary>The IDs of rows in linkage_common_proto.</summary>
public static class LinkageCommonData
{
    /// <summary>Used instead of a task's ID for daily slots that only the pass unlocks.</summary>
    public const int NONE_PROTO_ID = 0;

    /// <summary>
    /// The IDs of two rows: the one with the number of daily tasks for everybody, and the one with the number of additional daily tasks for owners of
    /// the pass.
    /// </summary>
    public const string DayTaskNum = "1", DayAdvanceNum = "2";
    /// <summary>The ID of the row with the price for replacing a daily task.</summary>
    public const string DayTaskSpeed = "3";
    /// <summary>
    /// After the last level, players receive gold each time they have earned a certain score. These are the IDs of the rows with this score and with
    /// the amount of gold.
    /// </summary>
    public const string MAXLEVEEXP = "5", MAXLEVELGOLD = "6";

    public static int Value(string row) => linkage_common_proto.Instance.Find(row)?.value ?? 0;
}

/// <summary>The state of a chapter of the story.</summary>
public enum LINKAGE_COMICS_TYPE { CLOSE, OPEN, COMPLETE, HaveReward }

public enum LinkageTaskType { DayTask, StageTask }
