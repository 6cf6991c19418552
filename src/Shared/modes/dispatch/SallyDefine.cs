namespace Shared;

/// <summary>Constants for errands. The client and the servers both use them.</summary>
public static class SallyDefine
{
    // Keys of rows in sally_common_proto. The values are in thousandths, except for COMMON_SALLY_COST_GOLD.
    /// <summary>
    /// The key of a row. Its value is the minimum duration of an errand, as a share of the normal duration. The team's skills cannot shorten the
    /// errand further.
    /// </summary>
    public const string COMMON_SALLY_REDUCE_TIME_LIMIT_KEY = "1";
    /// <summary>
    /// The key of the row in sally_common_proto that limits how far a team's skills can reduce an errand's price. The row contains the minimum price,
    /// in thousandths of the normal price.
    /// </summary>
    public const string COMMON_SALLY_REDUCE_RES_LIMIT_KEY = "2";
    public const string COMMON_SALLY_TASK_RATE_LIMIT_KEY = "3";
    public const string COMMON_SALLY_REDUCE_HELP_TIME_LIMIT_KEY = "4";
    /// <summary>The key of the row in sally_common_proto that defines how many seconds of waiting the player can skip for one gold.</summary>
    public const string COMMON_SALLY_COST_GOLD = "5";

    public enum SallyStatus : byte
    {
        Idle = 1,
        Going = 2,
        Finish = 3,
        /// <summary>The player has chosen heroes for the errand, but has not sent them yet. Only the client uses this status.</summary>
        Predestine = 4,
    }

    public enum SallyGrade : byte
    {
        Important = 1,
        General = 2,
        /// <summary>Conditions of this grade are not shown to the player.</summary>
        UnImportant = 3,
    }

    public enum SallyHelptag : byte { UnSend = 0, HadSended = 1 }

    public enum SallyEffectType { ReduceTime = 1, ReduceCost = 2, TaskAddRate = 3, TaskExtraAddRate = 4 }

    /// <summary>The reason why the server has sent new errands.</summary>
    public enum SallyUpdateType : byte { Server_Time = 1, Self_Refresh = 2, Check_Result = 3 }
}
