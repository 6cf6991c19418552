/*
 * Holds compile-time constants from 1 to 6, without gaps or repeats, so they can serve as case
 * labels.
 */
namespace Client;

/// <summary>The types of conditions in effect_condition_proto.</summary>
public static class SpellEffectConditonType
{
    public const int HAD_BUFF = 1;
    public const int HAD_BUFF_NUM = 2;
    public const int ROUND_MUL = 3;
    public const int SELF_TARGET_HP = 4;
    public const int MEMBERCOUND_MUL = 5;
    public const int ATTR_COMPARE = 6;
}
