namespace Client;

public static class HeroDefine
{
    public const int HERO_STAR_BLUE = 3;
    public const int HERO_STAR_PURPLE = 4;
    public const int HERO_STAR_GOLD = 5;

    public enum HeroAttrType
    {
        ATTACK = 1,
        DEFEND = 2,
        ASSIST = 3,
    }

    public enum HeroStatu
    {
        Explore = 1,
        /// <summary>The hero is away on an errand.</summary>
        Sally = 2,
        SeriousInjury = 3,
        /// <summary>The hero is in the infirmary.</summary>
        Cure = 4,
        /// <summary>The hero is guarding a building.</summary>
        Room = 5,
        Normal = 6,
    }

    /// <summary>Whether a battle shows the hero's large portrait when the hero is defeated.</summary>
    public enum HeroBigPicType
    {
        UnOpen = 0,
        Open = 1,
    }
}

/// <summary>
/// The orders in which heroes can be sorted: by level, by stars or by strength. All other values sort heroes by the time at which they joined.
/// </summary>
public enum SortType
{
    ATTR_LEVEL = 0,
    ATTR_START = 1,
    ATTR_FIGHT = 2,
    ATTR_GETTIME = 3,
    ATTR_FAVOR = 4,
    ATTR_LUCKY = 5,
    ATTR_HIDE = 6,
    ATTR_CHARM = 7,
    ATTR_INSIGHT = 8,
    ATTR_UNLOCK = 9,
    COUNT = 10,
}
