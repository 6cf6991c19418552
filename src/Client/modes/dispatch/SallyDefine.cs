namespace Client;

/// <summary>Numbers of errands that clients and servers share.</summary>
public static class SallyDefine
{
    // Rows of sally_common_proto, in thousandths but for the last.
    /// <summary>The least that remains of an errand's time.</summary>
    public const string COMMON_SALLY_REDUCE_TIME_LIMIT_KEY = "1";
    /// <summary>The least that remains of its price.</summary>
    public const string COMMON_SALLY_REDUCE_RES_LIMIT_KEY = "2";
    public const string COMMON_SALLY_TASK_RATE_LIMIT_KEY = "3";
    public const string COMMON_SALLY_REDUCE_HELP_TIME_LIMIT_KEY = "4";
    /// <summary>The seconds of waiting that one gold saves.</summary>
    public const string COMMON_SALLY_COST_GOLD = "5";

    public enum SallyStatus : byte
    {
        Idle = 1,
        Going = 2,
        Finish = 3,
        /// <summary>Heroes have been chosen, but not sent. Only the client knows.</summary>
        Predestine = 4,
    }

    public enum SallyGrade : byte
    {
        Important = 1,
        General = 2,
        /// <summary>Nobody is told what it is.</summary>
        UnImportant = 3,
    }

    public enum SallyHelptag : byte { UnSend = 0, HadSended = 1 }

    public enum SallyEffectType { ReduceTime = 1, ReduceCost = 2, TaskAddRate = 3, TaskExtraAddRate = 4 }

    /// <summary>Why the servers send errands anew.</summary>
    public enum SallyUpdateType : byte { Server_Time = 1, Self_Refresh = 2, Check_Result = 3 }
}
