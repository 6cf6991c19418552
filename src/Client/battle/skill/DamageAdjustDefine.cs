namespace Client;

/// <summary>
/// The types of adjustments to damage and healing. ATTACK means damage that the fighter deals, BEDAMAGE means damage that the fighter takes, and CULE
/// means healing. The adjustments A, B, C and D are separate factors, which are multiplied together.
/// </summary>
public static class DamageAdjustDefine
{
    /// <summary>Adjustment type: increases the percentage of the attack that the skill deals as damage. The value is in thousandths.</summary>
    public const int DAMAGE_ADJUST_SKILL_PERCENT = 1;
    public const int DAMAGE_ADJUST_SKILL_ADD = 2;

    public const int DAMAGE_ADJUST_ATTACK_ADD_A = 3;
    public const int DAMAGE_ADJUST_ATTACK_ADD_B = 4;
    public const int DAMAGE_ADJUST_ATTACK_ADD_C = 5;
    public const int DAMAGE_ADJUST_ATTACK_ADD_D = 6;

    public const int DAMAGE_ADJUST_ATTACK_REDUCE_A = 7;
    public const int DAMAGE_ADJUST_ATTACK_REDUCE_B = 8;
    public const int DAMAGE_ADJUST_ATTACK_REDUCE_C = 9;
    public const int DAMAGE_ADJUST_ATTACK_REDUCE_D = 10;

    public const int DAMAGE_ADJUST_CULE_ADD_A = 11;
    public const int DAMAGE_ADJUST_CULE_ADD_B = 12;
    public const int DAMAGE_ADJUST_CULE_ADD_C = 13;
    public const int DAMAGE_ADJUST_CULE_ADD_D = 14;

    public const int DAMAGE_ADJUST_CULE_REDUCE_A = 15;
    public const int DAMAGE_ADJUST_CULE_REDUCE_B = 16;
    public const int DAMAGE_ADJUST_CULE_REDUCE_C = 17;
    public const int DAMAGE_ADJUST_CULE_REDUCE_D = 18;

    public const int DAMAGE_ADJUST_BEDAMAGE_ADD_A = 19;
    public const int DAMAGE_ADJUST_BEDAMAGE_ADD_B = 20;
    public const int DAMAGE_ADJUST_BEDAMAGE_ADD_C = 21;
    public const int DAMAGE_ADJUST_BEDAMAGE_ADD_D = 22;

    public const int DAMAGE_ADJUST_BEDAMAGE_REDUCE_A = 23;
    public const int DAMAGE_ADJUST_BEDAMAGE_REDUCE_B = 24;
    public const int DAMAGE_ADJUST_BEDAMAGE_REDUCE_C = 25;
    public const int DAMAGE_ADJUST_BEDAMAGE_REDUCE_D = 26;
}
