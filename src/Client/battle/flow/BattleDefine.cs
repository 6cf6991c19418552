namespace Client;

public static class BattleDefine
{
    // How a blow or a cure came about.
    public const int HP_EFFECT_TYPE_MISS = 2;
    public const int HP_EFFECT_TYPE_CRITICAL = 3;
    public const int HP_EFFECT_TYPE_CURE_CRITICAL = 5;
    public const int HP_EFFECT_TYPE_SHIELD_SUCK = 102;

    public static bool GetIsRecoverHpType(int hpchangetype) => hpchangetype is 4 or 5 or 15 or 101 or 102;
}
