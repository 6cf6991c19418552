namespace StandIn;

/// <summary>The heroes of a role.</summary>
[SavedAs("Company")]
public sealed class HeroRoster
{
    public long LastId;
    public bool HasFirstTeam;
    public List<Hero> Heroes = [];
    /// <summary>Purchases of places.</summary>
    public int PlacesBought;
    /// <summary>The hero on the main screen, who cannot be let go.</summary>
    public long Mascot;
}

public sealed class Hero
{
    public long Id;
    public int Proto;
    /// <summary>With the levels that awakenings have added.</summary>
    public int Level = 1;
    /// <summary>The level with which the hero came. Nobody has paid for it.</summary>
    public int CameWith = 1;
    public int Experience;
    /// <summary>Essence that went into levels which the hero would have by now without it.</summary>
    public int Paid;
    public int Breaks;
    public int Awakenings;
    public bool IsLocked;
    public bool IsNew = true;
    public int Joined;
    /// <summary>How much the hero trusts the player.</summary>
    public int Trust;
    public int TrustLevel = 1;
    /// <summary>Health lost so far.</summary>
    public long Hurt;
    /// <summary>The slots of the two robots that the hero wears; 0 for none.</summary>
    public int[] Gear = [0, 0];
    /// <summary>Wounds, with how bad each is.</summary>
    public SortedDictionary<byte, byte> Wounds = [];
    public SortedDictionary<int, int> Specialities = [];
    /// <summary>Specialities that the hero may still choose, and those on offer for the next choice.</summary>
    public int Choices;
    public List<int> Offer = [];
    /// <summary>Hue, saturation and value in ten-thousandths: what is offered, and what each part of the body has.</summary>
    public int[][] Colours = [];
    public int[][] Tints = [];
}

/// <summary>A feature that counts on heroes to be there.</summary>
public interface IHeroDependent
{
    /// <summary>On whom it counts.</summary>
    IEnumerable<long> Expected(Role role);

    /// <summary>They are about to leave for good, or have been lost.</summary>
    void Miss(Role role, IReadOnlyCollection<long> heroes);
}

/// <summary>One that keeps them busy. A busy hero neither grows nor leaves.</summary>
public interface IHeroOccupier : IHeroDependent
{
    /// <summary>Those whom it keeps can be called to a fight all the same.</summary>
    bool LetsFight => false;

    /// <summary>Those whom it keeps are not in town, where they could be healed.</summary>
    bool IsFarAway => !LetsFight;
}

public static class BusyHeroes
{
    public static bool Keeps(this IHeroOccupier feature, Role role, long hero) => feature.Expected(role).Contains(hero);
}
