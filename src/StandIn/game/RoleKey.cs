namespace StandIn;

/// <summary>Keys of the player's record that the servers use. The thousands digit of a key decides the type of its value.</summary>
public static class RoleKey
{
    public const uint Level = ATTR_LEVEL;
    public const uint Gold = ATTR_SELF_GOLD;
    public const uint HeroCapacity = ATTR_SELF_HERO_PACKSIZE;
    public const uint Stamina = ATTR_SELF_PHYSICAL;
    public const uint Icon = ATTR_ICON;
    public const uint Frame = ATTR_ICON_FRAME;
    public const uint Power = ATTR_SELF_ELECTRO;
    public const uint Title = ATTR_TITLE;
    /// <summary>
    /// The part of the gold that was bought with money. In editions that do not sell gold, all gold counts as bought, so that players can buy
    /// everything there.
    /// </summary>
    public const uint BoughtGold = ATTR_SELF_PAY_GOLD;
    public const uint Experience = ATTR_SELF_EXP;
    public const uint NextLevelExperience = ATTR_SELF_UPEXP;
    public const uint Name = ATTR_NAME;
    public const uint Signature = ATTR_SIGNATURE;

    /// <summary>
    /// All numbers that the client stores for its player. The first message must contain all of them, since the client ignores later changes of
    /// numbers that were not in it.
    /// </summary>
    public static readonly uint[] Numbers =
    [
        ATTR_SELF_PACKAGE_EXPAND_TIMES, Level, ATTR_SELF_IC_PACK_EXPAND_TIMES, ATTR_SELF_PACKSIZE, Gold, HeroCapacity, Stamina, Icon, ATTR_SELF_INTIMACY,
        ATTR_SELF_ALPHA, Frame, ATTR_SELF_BETA, ATTR_SELF_GAMMA, ATTR_SELF_ESSENCE, ATTR_SELF_ENERGY, Power, ATTR_SELF_EXCITED, ATTR_SELF_ACHIEVE_POINT,
        ATTR_SELF_GUILD_SCORE, ATTR_SELF_HONOR, ATTR_SELF_GOODWILL, ATTR_SELF_GROUP_POINT, ATTR_SELF_HOUSE_KEEPER_ESSENCE, ATTR_SELF_MOVE_POINT, ATTR_SELF_COIN,
        Title, ATTR_SELF_BAR_SCORE, ATTR_SELF_EXPEDITION_SCORE, ATTR_SELF_BATTERY, ATTR_SELF_ENERGY_CORE, BoughtGold, Experience, NextLevelExperience,
        ATTR_SELF_COPPER, ATTR_FIGHTFORCE,
    ];

    /// <summary>The highest ID of a resource. Higher IDs are items.</summary>
    public const int LastResource = ResourceTypeDefine.MAXVALUE;

    public static uint KeyOfResource(int resource) =>
        ResourceTypeDefine.getTabType(resource) is > 0 and var key ? (uint)key : throw new ArgumentOutOfRangeException(nameof(resource), $"Resource {resource} has no player attribute");
}
