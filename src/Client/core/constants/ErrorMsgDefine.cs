namespace Client;

/// <summary>The error numbers to which the client reacts. They come from the server or from the battle's rules.</summary>
public static class ErrorMsgDefine
{
    public const int ERROR_COMMON_OTHER_LOGIN = 10020;
    public const int ERROR_SKILL_CAST_ISDEAD = 10101;
    public const int ERROR_SKILL_CAST_ERROR_STUN = 10102;
    public const int ERROR_SKILL_CAST_NOTARGET = 10104;
    public const int ERROR_SKILL_CAST_BUFF_CANNOT = 10105;
    public const int ERROR_SKILL_CAST_JUMP_ROUND = 10106;
    public const int ERROR_SKILL_CAST_JUMP_ROUND_BYCOSTBUFFLEVEL = 10107;
    public const int ERROR_SKILL_CAST_ERROR_COMA = 10108;
    public const int ERROR_SKILL_CAST_ERROR_HOCUS = 10109;
}
