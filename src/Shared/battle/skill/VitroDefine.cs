namespace Shared;

/// <summary>Values of the columns in vitro_display_proto, which describe a projectile's path and destination.</summary>
public static class VitroDefine
{
    public const int VITRO_TYPE_FIX = 1;
    public const int VITRO_TYPE_FLYVITRO = 2;
    public const int VITRO_TYPE_LASER = 3;
    public const int VITRO_TYPE_ARC = 4;
    public const int VITRO_TYPE_PAO = 5;
    public const int VITRO_TYPE_FIX_DIR = 6;
    public const int VITRO_TYPE_GO_AND_BACK = 7;

    public const int TARGET_DIR_NORMAL = 1;
    public const int TARGET_DIR_REVERSE = 2;

    public const int TARGET_TYPE_NORMAL = 1;
    public const int TARGET_TYPE_SPINE = 2;
    public const int TARGET_TYPE_TEAMCENTER = 3;
    public const int TARGET_TYPE_HIGHT_TEAMCENTER = 4;
    public const int TARGET_TYPE_RADIUS_NORMAL = 5;
    public const int TARGET_TYPE_RADIUS_SPINE = 6;

    public const int VITRO_POSTYPE_RELATIVE_CASTER = 1;
    public const int VITRO_POSTYPE_RELATIVE_TARGET = 2;
    public const int VITRO_POS_MODELSELF = 1;
    public const int VITRO_POS_TEAMCENTER = 2;
}
