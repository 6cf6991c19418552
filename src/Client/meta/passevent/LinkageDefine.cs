namespace Client;

/// <summary>The IDs of rows in linkage_common_proto.</summary>
public static class LinkageCommonData
{
    /// <summary>Marks a slot in the daily tasks that only the pass unlocks.</summary>
    public const int NONE_PROTO_ID = 0;

    /// <summary>The number of daily tasks, and how many more the pass adds.</summary>
    public const string DayTaskNum = "1", DayAdvanceNum = "2";
    /// <summary>The price for replacing a task.</summary>
    public const string DayTaskSpeed = "3";
    /// <summary>After the last level, players receive gold for their score: the score needed each time, and the amount of gold.</summary>
    public const string MAXLEVEEXP = "5", MAXLEVELGOLD = "6";

    public static int Value(string row) => linkage_common_proto.Instance.Find(row)?.value ?? 0;
}

/// <summary>The state of a chapter of the story.</summary>
public enum LINKAGE_COMICS_TYPE { CLOSE, OPEN, COMPLETE, HaveReward }

public enum LinkageTaskType { DayTask, StageTask }
