namespace Shared;

/// <summary>IDs of rows in guild_mystery_com_proto, the settings of the Storm Hunt.</summary>
public static class GuildMysterDefine
{
    public const string COMMON_WEAK_OPEN_TIMES_KEY = "1";
    public const string COMMON_INIT_CHALLENGE_TIMES_KEY = "3";
    public const string COMMON_TOADY_OPEN_TIMES_KEY = "8";

    /// <summary>The points that the guild earns for a victory over the boss, and for a victory over the boss's followers.</summary>
    public const int BossPoints = 30, FollowerPoints = 10;

    public static int Value(string key) => guild_mystery_com_proto.Instance.Find(key)?.value ?? 0;
}
