namespace Client;

public static class GroupChallengeDefine
{
    /// <summary>A row of group_challenge_common_proto: the heroes whom each member brings.</summary>
    public const string GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY = "1";
    /// <summary>The same: the seconds that an invitation holds.</summary>
    public const string GROUP_CHALLENGE_COMMON_INVITE_TIME_KEY = "11";
    /// <summary>The same: the Team Marks for a victory that is paid.</summary>
    public const string GROUP_CHALLENGE_COMMON_MARKS_KEY = "21";
    public const int GROUP_CHALLENGE_NUMS = 3;
    /// <summary>The most heroes of one member in a battle.</summary>
    public const int GROUP_ONE_TEAM_SEND_MAX = 2;

    /// <summary>Members gather, the start is near, outposts are fought.</summary>
    public enum Stage { NULL = 0, PREPARE = 1, LOADING = 2, CHALLENGE = 3 }

    public enum BeKickOutReason { BY_LEADER = 1, BY_OVERTIME = 2 }

    /// <summary>Whoever is in a group already is asked first.</summary>
    public enum ChallengeStartType { NORMAL = 0, FORCE = 1 }
}
