namespace Client;

/// <summary>Numbers of the guild's land.</summary>
public static class GuildTerritoryDefine
{
    // Rows of guild_common_proto. Times are seconds.
    public const string COMMON_ROLE_GUARD_TOTAL_TIME = "15";
    public const string COMMON_ROLE_GUARD_COST = "16";
    public const string COMMON_DRIVE_PROTOID = "20";
    public const string COMMON_DRIVE_COST_GOLD = "21";
    /// <summary>How many neighbours must be open before a plot can be.</summary>
    public const string COMMON_OPEN_CONNECT_NUMS = "25";
    public const string COMMON_EXPAND_PARAM_1 = "26";
    public const string COMMON_EXPAND_PARAM_2 = "27";
    public const string COMMON_EXPAND_PARAM_3 = "28";
    /// <summary>How long the chest of a duty waits.</summary>
    public const string COMMON_ROLE_GUARD_REWARD_TIME = "29";
    public const string COMMON_TERRITORYNUM_KEY = "30";
    public const string COMMON_INSPIRE_COST_KEY = "31";
    public const string COMMON_SET_TIME_COOL_TIME = "32";

    public const int GuildTerritoryEmptyFacilityType = 0;

    // Rows of territory_facility_bonus_proto that the client computes with.
    public const int GuildTerritoryBonusType_Income = 4;
    public const int GuildTerritoryBonusType_Rate = 5;
    public const int GuildTerritoryBonusType_InSpire = 6;

    /// <summary>How the floor of a plot looks.</summary>
    public enum GuildTerritoryState
    {
        UN_OPEN = 0,
        UN_AND_CAN_OPEN = 1,
        NORMAL = 2,
    }

    public enum GuildTerritoryRecordState : byte
    {
        GOING = 1,
        /// <summary>The duty is over, and its chest waits.</summary>
        FINISH = 2,
        BEROBED = 3,
    }
}
