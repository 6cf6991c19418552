namespace Shared;

public static class ActivityDefine
{
    public const int SEVEN_CHECKIN_DAYS = 7;

    /// <summary>Where an activity is offered. Normal activities are listed in the hub, and special ones have their own entrance.</summary>
    public enum ActivityType { NORMAL = 0, Special = 1 }

    public enum RewardState { CannotGet = 1, CanAndNotGet = 2, HadGet = 3 }

    /// <summary>The IDs of the rows of <see cref="activity_proto"/>.</summary>
    public enum ActivityId
    {
        NOTICE = 1, FUNC_OPEN = 2, PRE_DRAW = 3, GROUPCHALLENGE = 4, LINKAGE = 5, GUILDTERRITORY = 6, SEVEN_CHECKIN = 7, BAR_SCORE = 8,
        THREE_CHECKIN = 9, GAINPHYSICAL = 10, CHARGEFREEBACK = 11, CHARGEONCEBACK = 12, GAMESHARE = 13,
        MONTH_SIGN = 19, ACC_COST = 20, CARNIVAL = 21,
    }
}

public enum ActivityOpenTag { CLOSE, OPEN, PRE, TRIGGER }
