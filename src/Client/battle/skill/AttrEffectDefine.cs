namespace Client;

/// <summary>The attribute IDs in the data of skills, items and breakthroughs.</summary>
public static class AttrEffectDefine
{
    public const int ATTR_EFFECT_POWER = 1;
    public const int ATTR_EFFECT_DEFENSE = 2;
    public const int ATTR_EFFECT_HPMAX = 3;
    public const int ATTR_EFFECT_HIT = 4;
    public const int ATTR_EFFECT_DODGE = 5;
    public const int ATTR_EFFECT_CRITICAL = 6;
    public const int ATTR_EFFECT_DECRITICAL = 7;
    public const int ATTR_EFFECT_SPEED = 8;
    public const int ATTR_EFFECT_DAMAGE_ADD = 9;
    public const int ATTR_EFFECT_DAMAGE_REDUCE = 10;
    public const int ATTR_EFFECT_TREAT_RECOVER = 11;
    public const int ATTR_EFFECT_CRITICAL_DAMAGE = 17;
    public const int ATTR_EFFECT_CLOTH_DISPLAY = 21;
    public const int ATTR_EFFECT_ARM_DISPLAY = 22;

    /// <summary>IDs above this one, up to ATTR_EFFECT_FINNAL_INDEX, change an attribute by a factor in thousandths.</summary>
    public const int ATTR_EFFECT_PERSENT_INDEX = 100;

    /// <summary>The value that means 100 percent.</summary>
    public const int ATTR_EFFECT_PERCENT_RATE = 1000;
    public const int ATTR_EFFECT_POWER_PERSENT = 101;
    public const int ATTR_EFFECT_DEFENCE_PERSENT = 102;
    public const int ATTR_EFFECT_HPMAX_PERSENT = 103;

    /// <summary>IDs above this one change an attribute by a fixed amount.</summary>
    public const int ATTR_EFFECT_FINNAL_INDEX = 1000;
    public const int ATTR_EFFECT_FINNAL_POWER = 1001;
    public const int ATTR_EFFECT_FINNAL_DEFENSE = 1002;
    public const int ATTR_EFFECT_FINNAL_HPMAX = 1003;
    public const string RANDOM_ATTR_PRE = "*";

    public static readonly int[] ATTRS_PERCENT_KEYS =
        [ATTR_EFFECT_HIT, ATTR_EFFECT_CRITICAL, ATTR_EFFECT_DODGE, ATTR_EFFECT_CRITICAL_DAMAGE, ATTR_EFFECT_DECRITICAL, ATTR_EFFECT_SPEED];
}
