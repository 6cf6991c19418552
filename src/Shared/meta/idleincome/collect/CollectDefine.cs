namespace Shared;

public static class CollectDefine
{
    /// <summary>The reason why the latest deliveries have changed.</summary>
    public enum COLLECT_RECENT_REWARD_UPDATE_TYPE
    {
        /// <summary>A boat has delivered rewards, or a new hour has begun.</summary>
        REFRESH_TIME = 1,
        REFRESH_GETALL = 2,
        REFRESH_GETSINGLE = 3,
    }
}
