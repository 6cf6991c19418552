namespace Client;

/// <summary>What the columns of buff_proto mean.</summary>
public static class BuffDefine
{
    // combintype: what a second one of the same kind does.
    public const int BUFF_COMBINTYPE_ADD = 1;
    public const int BUFF_COMBINTYPE_NODUP = 2;
    public const int BUFF_COMBINTYPE_REPLACE = 3;
    public const int BUFF_COMBINTYPE_DURATIONADD = 4;
    public const int BUFF_COMBINTYPE_LEVEL_ADD = 5;
    public const int BUFF_COMBINTYPE_TIMEMAX = 6;

    // Where a skill puts it: on each target, or on the commander.
    public const int BUFF_TYPE_ADD_SIGLE = 1;
    public const int BUFF_TYPE_ADD_TEAM = 2;

    public const int BUFF_TYPE_BUFF = 1;
    public const int BUFF_TYPE_DEBUFF = 2;
    public const int BUFF_TYPE_CANFORCECLEAR = 1;

    // duration_type: rounds, rounds and a value, once, a value.
    public const int BUFF_DURATION_TYPE_TIME = 1;
    public const int BUFF_DURATION_TYPE_TIME_CONTENT = 2;
    public const int BUFF_DURATION_TYPE_ONCE = 3;
    public const int BUFF_DURATION_TYPE_CONTENT = 4;

    public const int BUFF_DESTROY_TYPE_DESTROY = 1;
    public const int BUFF_DESTROY_TYPE_UNUDESTROY = 2;
}
