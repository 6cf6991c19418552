namespace StandIn;

[SavedAs("Company")]
public sealed class HeroRoster
{
    public long LastId;
    public bool HasFirstTeam;
    public List<Hero> Heroes = [];
    /// <summary>The number of times that the player has bought more slots for heroes.</summary>
    public int PlacesBought;
    /// <summary>The hero on the main screen, who cannot be dismissed.</summary>
    public long Mascot;
}

public sealed class Hero
{
    public long Id;
    public int Proto;
    /// <summary>The hero's level, including the levels from awakenings.</summary>
    public int Level = 1;
    /// <summary>The hero's starting level. It was free, so it does not count for refunds of essence.</summary>
    public int CameWith = 1;
    public int Experience;
    /// <summary>The essence that was spent on the hero before the player got further levels for free. It still counts for refunds.</summary>
    public int Paid;
    public int Breaks;
    public int Awakenings;
    public bool IsLocked;
    public bool IsNew = true;
    public int Joined;
    public int Trust;
    public int TrustLevel = 1;
    public long Hurt;
    /// <summary>The bag slots of the two robots that the hero wears; 0 for none.</summary>
    public int[] Gear = [0, 0];
    /// <summary>The severity of each wound, by wound ID.</summary>
    public SortedDictionary<byte, byte> Wounds = [];
    public SortedDictionary<int, int> Specialities = [];
    /// <summary>The number of specialities that the player can still choose, and the current options.</summary>
    public int Choices;
    public List<int> Offer = [];
    /// <summary>The colours on offer, and the colour of each part of the clothes: hue, saturation and value, each from 0 to 10,000.</summary>
    public int[][] Colours = [];
    public int[][] Tints = [];
}

/// <summary>A feature that refers to heroes and must be notified when they leave the player.</summary>
public interface IHeroDependent
{
    /// <summary>Returns the IDs of the heroes that the feature refers to.</summary>
    IEnumerable<long> Expected(Role role);

    /// <summary>Removes heroes from the feature's data, before they leave the player, or if they are missing from the saved data.</summary>
    void Miss(Role role, IReadOnlyCollection<long> heroes);
}

/// <summary>A feature that keeps heroes busy. Busy heroes cannot gain levels or leave.</summary>
public interface IHeroOccupier : IHeroDependent
{
    /// <summary>Whether the busy heroes can still take part in battles.</summary>
    bool LetsFight => false;

    /// <summary>Whether the busy heroes are out of town and cannot be healed.</summary>
    bool IsFarAway => !LetsFight;
}

public static class BusyHeroes
{
    public static bool Keeps(this IHeroOccupier feature, Role role, long hero) => feature.Expected(role).Contains(hero);
}
