namespace StandIn;

/// <summary>Keys of a player's record that the servers themselves work with. The key's thousand says how wide a value is.</summary>
public static class RoleKey
{
    public const uint Level = 2002;
    public const uint Gold = 3003;
    public const uint HeroPlaces = 3005;
    public const uint Stamina = 3007;
    public const uint Icon = 3008;
    public const uint Frame = 3012;
    public const uint Power = 3023;
    public const uint Title = 3044;
    /// <summary>The part of the gold that was bought. Nobody pays with money here, so that is all of it.</summary>
    public const uint BoughtGold = 3053;
    public const uint NextLevelExperience = 4003;
    public const uint Name = 5002;
    public const uint Signature = 5004;

    /// <summary>All numbers that a client keeps of its player. It drops later changes of any that the first message lacks.</summary>
    public static readonly uint[] Numbers =
    [
        2001, Level, 2003, 3001, Gold, HeroPlaces, Stamina, Icon, 3009, 3011, Frame, 3013, 3015, 3017, 3019, 3023, 3025, 3027, 3029,
        3031, 3033, 3035, 3037, 3039, 3041, Title, 3045, 3047, 3049, 3051, BoughtGold, 4001, NextLevelExperience, 4005, 4006,
    ];

    /// <summary>Where the amount of a resource stands, by the resource's number; 0 for one that no player owns.</summary>
    static readonly uint[] resources =
    [
        0, 4001, Gold, Stamina, 3011, 3013, 3015, 3017, 3019, 3023, 3027, 3029, 3031, 3033, 3035, 0, 3037, 3039, 3041, 3045, 3047, 3049, 3051,
    ];

    /// <summary>Proto ids up to here are resources, the others items.</summary>
    public const int LastResource = 40;

    public static uint OfResource(int resource) =>
        resource > 0 && resource < resources.Length && resources[resource] is > 0 and var key ? key : throw new ArgumentOutOfRangeException(nameof(resource), $"No player owns resource {resource}");

    /// <summary>An attribute as it travels.</summary>
    public static kvobject Attribute(uint key, long value) => kvobject.Of(key, value);
}
