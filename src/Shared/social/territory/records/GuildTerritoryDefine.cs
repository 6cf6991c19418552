namespace Shared;

public static class GuildTerritoryDefine
{
    // IDs of rows in guild_common_proto, the table of general settings for guilds. Times are in seconds.
    public const string COMMON_ROLE_GUARD_TOTAL_TIME = "15";
    public const string COMMON_ROLE_GUARD_COST = "16";
    public const string COMMON_DRIVE_PROTOID = "20";
    public const string COMMON_DRIVE_COST_GOLD = "21";
    /// <summary>The ID of the row that says how many neighbouring plots the guild must own before it can buy a plot.</summary>
    public const string COMMON_OPEN_CONNECT_NUMS = "25";
    public const string COMMON_EXPAND_PARAM_1 = "26";
    public const string COMMON_EXPAND_PARAM_2 = "27";
    public const string COMMON_EXPAND_PARAM_3 = "28";
    /// <summary>The ID of the row that says for how long a reward can be claimed after a guard duty.</summary>
    public const string COMMON_ROLE_GUARD_REWARD_TIME = "29";
    public const string COMMON_TERRITORYNUM_KEY = "30";
    public const string COMMON_INSPIRE_COST_KEY = "31";
    public const string COMMON_SET_TIME_COOL_TIME = "32";

    public const int GuildTerritoryEmptyFacilityType = 0;

    // IDs of rows in territory_facility_bonus_proto that the client uses in calculations.
    public const int GuildTerritoryBonusType_Income = 4;
    public const int GuildTerritoryBonusType_Rate = 5;
    public const int GuildTerritoryBonusType_InSpire = 6;

    /// <summary>The state of a plot, which determines the look of its floor.</summary>
    public enum GuildTerritoryState
    {
        UN_OPEN = 0,
        UN_AND_CAN_OPEN = 1,
        NORMAL = 2,
    }

    public enum GuildTerritoryRecordState : byte
    {
        GOING = 1,
        FINISH = 2,
        BEROBED = 3,
    }
}
