using static Client.AttrKeyDefine;

namespace StandIn;

/// <summary>Keys of a player's record that the servers themselves work with. The key's thousand says how wide a value is.</summary>
public static class RoleKey
{
    public const uint Level = ATTR_LEVEL;
    public const uint Gold = ATTR_SELF_GOLD;
    public const uint HeroPlaces = ATTR_SELF_HERO_PACKSIZE;
    public const uint Stamina = ATTR_SELF_PHYSICAL;
    public const uint Icon = ATTR_ICON;
    public const uint Frame = ATTR_ICON_FRAME;
    public const uint Power = ATTR_SELF_ELECTRO;
    public const uint Title = ATTR_TITLE;
    /// <summary>The part of the gold that was bought. Where none is sold it is all of it: what costs bought gold can be had there, too.</summary>
    public const uint BoughtGold = ATTR_SELF_PAY_GOLD;
    public const uint Experience = ATTR_SELF_EXP;
    public const uint NextLevelExperience = ATTR_SELF_UPEXP;
    public const uint Name = ATTR_NAME;
    public const uint Signature = ATTR_SIGNATURE;

    /// <summary>All numbers that a client keeps of its player. It drops later changes of any that the first message lacks.</summary>
    public static readonly uint[] Numbers =
    [
        ATTR_SELF_PACKAGE_EXPAND_TIMES, Level, ATTR_SELF_IC_PACK_EXPAND_TIMES, ATTR_SELF_PACKSIZE, Gold, HeroPlaces, Stamina, Icon, ATTR_SELF_INTIMACY,
        ATTR_SELF_ALPHA, Frame, ATTR_SELF_BETA, ATTR_SELF_GAMMA, ATTR_SELF_ESSENCE, ATTR_SELF_ENERGY, Power, ATTR_SELF_EXCITED, ATTR_SELF_ACHIEVE_POINT,
        ATTR_SELF_GUILD_SCORE, ATTR_SELF_HONOR, ATTR_SELF_GOODWILL, ATTR_SELF_GROUP_POINT, ATTR_SELF_HOUSE_KEEPER_ESSENCE, ATTR_SELF_MOVE_POINT, ATTR_SELF_COIN,
        Title, ATTR_SELF_BAR_SCORE, ATTR_SELF_EXPEDITION_SCORE, ATTR_SELF_BATTERY, ATTR_SELF_ENERGY_CORE, BoughtGold, Experience, NextLevelExperience,
        ATTR_SELF_COPPER, ATTR_FIGHTFORCE,
    ];

    /// <summary>Proto ids up to here are resources, the others items.</summary>
    public const int LastResource = ResourceTypeDefine.MAXVALUE;

    /// <summary>Where the amount of a resource stands.</summary>
    public static uint OfResource(int resource) =>
        ResourceTypeDefine.getTabType(resource) is > 0 and var key ? (uint)key : throw new ArgumentOutOfRangeException(nameof(resource), $"No player owns resource {resource}");

    /// <summary>An attribute as it travels.</summary>
    public static kvobject Attribute(uint key, long value) => kvobject.Of(key, value);
}
