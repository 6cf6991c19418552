namespace Client;

/// <summary>Constants for the columns of buff_proto.</summary>
public static class BuffDefine
{
    // The column "combintype": how a new buff combines with an existing one.
    public const int BUFF_COMBINTYPE_ADD = 1;
    public const int BUFF_COMBINTYPE_NODUP = 2;
    public const int BUFF_COMBINTYPE_REPLACE = 3;
    public const int BUFF_COMBINTYPE_DURATIONADD = 4;
    public const int BUFF_COMBINTYPE_LEVEL_ADD = 5;
    public const int BUFF_COMBINTYPE_TIMEMAX = 6;

    // The receiver of a skill's buff: each target, or the team's commander.
    public const int BUFF_TYPE_ADD_SIGLE = 1;
    public const int BUFF_TYPE_ADD_TEAM = 2;

    public const int BUFF_TYPE_BUFF = 1;
    public const int BUFF_TYPE_DEBUFF = 2;
    public const int BUFF_TYPE_CANFORCECLEAR = 1;

    // The column "duration_type" defines when a buff ends.

    /// <summary>The buff ends after some rounds.</summary>
    public const int BUFF_DURATION_TYPE_TIME = 1;
    /// <summary>The buff ends after some rounds, or earlier if its value is used up.</summary>
    public const int BUFF_DURATION_TYPE_TIME_CONTENT = 2;
    /// <summary>The buff acts once, immediately, and does not last.</summary>
    public const int BUFF_DURATION_TYPE_ONCE = 3;
    /// <summary>The buff only ends when its value is used up.</summary>
    public const int BUFF_DURATION_TYPE_CONTENT = 4;

    public const int BUFF_DESTROY_TYPE_DESTROY = 1;
    public const int BUFF_DESTROY_TYPE_UNUDESTROY = 2;
}
