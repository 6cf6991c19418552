namespace Client;

public static class GroupChallengeDefine
{
    /// <summary>The row of group_challenge_common_proto with the maximum number of heroes that a member can bring.</summary>
    public const string GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY = "1";
    /// <summary>The row of group_challenge_common_proto with the duration of an invitation, in seconds.</summary>
    public const string GROUP_CHALLENGE_COMMON_INVITE_TIME_KEY = "11";
    /// <summary>The row of group_challenge_common_proto with the Team Marks for each paid victory.</summary>
    public const string GROUP_CHALLENGE_COMMON_MARKS_KEY = "21";
    public const int GROUP_CHALLENGE_NUMS = 3;
    /// <summary>The maximum number of heroes of one member in a battle.</summary>
    public const int GROUP_ONE_TEAM_SEND_MAX = 2;

    /// <summary>The stages of a group: none, members gather, the start is near, and outposts are fought.</summary>
    public enum Stage { NULL = 0, PREPARE = 1, LOADING = 2, CHALLENGE = 3 }

    public enum BeKickOutReason { BY_LEADER = 1, BY_OVERTIME = 2 }

    /// <summary>FORCE replaces the group that the player is in, after a confirmation.</summary>
    public enum ChallengeStartType { NORMAL = 0, FORCE = 1 }
}
