namespace Client;

/// <summary>The IDs of rows in linkage_common_proto.</summary>
public static class LinkageCommonData
{
    /// <summary>Used instead of a task's ID for daily slots that only the pass unlocks.</summary>
    public const int NONE_PROTO_ID = 0;

    /// <summary>The number of daily tasks, and the number of additional ones for owners of the pass.</summary>
    public const string DayTaskNum = "1", DayAdvanceNum = "2";
    /// <summary>The price for replacing a task.</summary>
    public const string DayTaskSpeed = "3";
    /// <summary>
    /// After the last level, players receive gold each time they have earned a certain score. These are the rows with the score and with the amount
    /// of gold.
    /// </summary>
    public const string MAXLEVEEXP = "5", MAXLEVELGOLD = "6";

    public static int Value(string row) => linkage_common_proto.Instance.Find(row)?.value ?? 0;
}

/// <summary>The state of a chapter of the story.</summary>
public enum LINKAGE_COMICS_TYPE { CLOSE, OPEN, COMPLETE, HaveReward }

public enum LinkageTaskType { DayTask, StageTask }
