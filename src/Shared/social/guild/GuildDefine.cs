namespace Shared;

/// <summary>When a guild's data changes, the server identifies each changed attribute by one of these keys.</summary>
public static class GuildDefine
{
    public const int GUILD_LANGUAGE = 1001, MEMBER_COUNT = 1002, GUILD_LEVEL = 1003, POSITION = 1004, SILL = 1005;
    public const int GUILD_EXP = 3001, GUILD_ACHIEVE = 3002, GUILD_SCORE = 3003, NEEDHELP_COUNT = 3004, GUILD_PROSPERITY = 3005, GUILD_INSPIRE = 3006, GUILD_MATERIALS = 3007,
        HUNT_END = 3008, PLOTS = 3009;
    public const int GUILD_ID = 4001, SYMBOL = 4002;
    public const int GUILD_NAME = 5001, GUILD_CODE = 5002, NOTICE = 5003;
}

/// <summary>IDs of rows in <see cref="guild_common_proto"/>, the table of general settings for guilds.</summary>
public static class GUILD_COMMAND
{
    public const string GOLD_NUM = "1", NAME_MIN_NUM = "2", NAME_MAX_NUM = "3", CODE_NUM = "4", MEMBERNUM = "7", MAXAPPLYNUM = "8", NAMEPRICE = "10", CODEPRICE = "11", ONCEHELP = "13";

    public static int Value(string row) => guild_common_proto.Instance.Find(row)?.value ?? 0;
}

public enum GuildLimit
{
    CHANGE_SET = 1, CHANGE_NOTICE = 2, GUILD_MAIL = 3, GUILD_LEAVE = 4, GUILD_BREAK = 5, GUILD_REMOVE = 6, GUILD_ADD = 7, GUILD_LEVELUP = 8,
    GUILD_HELPPEOPLE = 9, GUILD_UPMANOR = 10, GUILD_KICK_TERRITORY = 11, GUILD_LEVELDOWN = 12, GUILD_MYSTER_SINGUP = 15, GUILD_GIVECAPTAIN = 999,
}

/// <summary>
/// The purpose for which a list of guilds is opened. With GUILD_APPLY, the player can join a guild. With GUILD_LIST, the player can only look at the
/// guilds. The client never opens a list with GUILD_REQUEST.
/// </summary>
public enum GuildApplyOpenType { GUILD_APPLY = 0, GUILD_REQUEST = 1, GUILD_LIST = 2 }

public static class GuildJoinRules
{
    public const int Open = 1, ByApplication = 2, Closed = 3;
}
