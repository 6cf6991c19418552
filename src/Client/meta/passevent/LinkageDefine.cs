namespace Client;

/// <summary>The rows of linkage_common_proto that code asks for.</summary>
public static class LinkageCommonData
{
    /// <summary>Stands in the day's list for a task that comes with the pass.</summary>
    public const int NONE_PROTO_ID = 0;

    /// <summary>Tasks a day, and how many more the pass adds.</summary>
    public const string DayTaskNum = "1", DayAdvanceNum = "2";
    /// <summary>The price of another task.</summary>
    public const string DayTaskSpeed = "3";
    /// <summary>Beyond the last level so much score is worth so much gold.</summary>
    public const string MAXLEVEEXP = "5", MAXLEVELGOLD = "6";

    public static int Value(string row) => linkage_common_proto.Instance.Find(row)?.value ?? 0;
}

/// <summary>How far a chapter of the story is.</summary>
public enum LINKAGE_COMICS_TYPE { CLOSE, OPEN, COMPLETE, HaveReward }

public enum LinkageTaskType { DayTask, StageTask }
