namespace Client;

/// <summary>The IDs of rows in linkage_common_proto.</summary>
public static class LinkageCommonData
{
    /// <summary>Used instead of a task's ID for daily slots that only the pass unlocks.</summary>
    public const int NONE_PROTO_ID = 0;

    /// <summary>
    /// The IDs of two rows: the number of daily tasks for everybody (DayTaskNum), and the number of additional daily tasks for owners of the pass
    /// (DayAdvanceNum).
    /// </summary>
    public const string DayTaskNum = "1", DayAdvanceNum = "2";
    /// <summary>The ID of a row. Its value is the price for replacing a daily task.</summary>
    public const string DayTaskSpeed = "3";
    /// <summary>
    /// The IDs of two rows. After the last level, players receive gold (MAXLEVELGOLD) each time they have earned a certain score (MAXLEVEEXP).
    /// </summary>
    public const string MAXLEVEEXP = "5", MAXLEVELGOLD = "6";

    public static int Value(string row) => linkage_common_proto.Instance.Find(row)?.value ?? 0;
}

/// <summary>The state of a chapter of the story.</summary>
public enum LINKAGE_COMICS_TYPE { CLOSE, OPEN, COMPLETE, HaveReward }

public enum LinkageTaskType { DayTask, StageTask }
