namespace Shared;

public static class GroupChallengeDefine
{
    /// <summary>The ID of the row in group_challenge_common_proto that contains the maximum number of heroes that a member can bring.</summary>
    public const string GROUP_CHALLENGE_COMMON_TEAMNUMLIMIT_KEY = "1";
    /// <summary>The ID of the row in group_challenge_common_proto that says after how many seconds an invitation expires.</summary>
    public const string GROUP_CHALLENGE_COMMON_INVITE_TIME_KEY = "11";
    /// <summary>The ID of the row in group_challenge_common_proto that contains the number of Team Marks for a victory.</summary>
    public const string GROUP_CHALLENGE_COMMON_MARKS_KEY = "21";
    /// <summary>The entrance to fights that are as hard as late exploration levels. Victories there bring more rewards.</summary>
    public const int LastEntrance = 4;
    const int ExtraMarksAtLastEntrance = 10;
    public const int GROUP_CHALLENGE_NUMS = 3;
    /// <summary>The maximum number of heroes in a battle that belong to the same member.</summary>
    public const int GROUP_ONE_TEAM_SEND_MAX = 2;

    /// <summary>Returns the number of Team Marks (the currency of Undertown's shop) for a victory.</summary>
    public static int MarksPerVictory(group_challenge_common_proto settings, int entrance) =>
        settings.Find(GROUP_CHALLENGE_COMMON_MARKS_KEY)!.value + (entrance == LastEntrance ? ExtraMarksAtLastEntrance : 0);

    /// <summary>The stages of a group: no group, preparation, countdown to the start, and fights for the outposts.</summary>
    public enum Stage { NULL = 0, PREPARE = 1, LOADING = 2, CHALLENGE = 3 }

    public enum BeKickOutReason { BY_LEADER = 1, BY_OVERTIME = 2 }

    /// <summary>How to join a group. FORCE means that the player has agreed to leave their current group.</summary>
    public enum ChallengeStartType { NORMAL = 0, FORCE = 1 }
}
