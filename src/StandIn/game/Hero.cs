namespace StandIn;

[SavedAs("Company")]
public sealed class HeroRoster
{
    public long LastId;
    public bool HasFirstTeam;
    public List<Hero> Heroes = [];
    /// <summary>The number of times that the player has bought more slots for heroes.</summary>
    [JsonPropertyName("PlacesBought")] public int SlotPurchases;
    /// <summary>The hero on the main screen, who cannot be dismissed.</summary>
    public long Mascot;
}

public sealed class Hero
{
    public long Id;
    public int Proto;
    /// <summary>The hero's level, including the levels from awakenings.</summary>
    public int Level = 1;
    /// <summary>The level up to which the hero was raised for free. The player has only paid for the levels above it.</summary>
    [JsonPropertyName("CameWith")] public int FreeLevel = 1;
    public int Experience;
    /// <summary>
    /// The essence that the player had spent on the hero before the game last raised the hero's level for free. Needed for the refund when the hero
    /// is dismissed, since this amount can no longer be calculated from the level.
    /// </summary>
    [JsonPropertyName("Paid")] public int PaidEssence;
    [JsonPropertyName("Breaks")] public int BreakThroughs;
    public int Awakenings;
    public bool IsLocked;
    public bool IsNew = true;
    [JsonPropertyName("Joined")] public int JoinTime;
    public int Trust;
    public int TrustLevel = 1;
    [JsonPropertyName("Hurt")] public long LostHealth;
    /// <summary>The bag slots of the two robots that the hero wears; 0 for none.</summary>
    [JsonPropertyName("Gear")] public int[] RobotSlots = [0, 0];
    /// <summary>The severity of each wound, by wound ID.</summary>
    public SortedDictionary<byte, byte> Wounds = [];
    public SortedDictionary<int, int> Specialities = [];
    /// <summary>The number of specialities that the player can still choose.</summary>
    [JsonPropertyName("Choices")] public int SpecialityChoices;
    /// <summary>The options for the next choice.</summary>
    [JsonPropertyName("Offer")] public List<int> OfferedSpecialities = [];
    /// <summary>Each colour consists of hue, saturation and value, from 0 to 10,000.</summary>
    [JsonPropertyName("Colours")] public int[][] OfferedColours = [];
    /// <summary>The current colour of each part of the clothes, in the same form as <see cref="OfferedColours"/>.</summary>
    [JsonPropertyName("Tints")] public int[][] ClothesColours = [];
}

/// <summary>A feature whose data refers to heroes. It is notified when the player loses heroes.</summary>
public interface IHeroDependent
{
    /// <summary>Removes heroes from the feature's data. Called before the player loses them.</summary>
    void Miss(Role role, IReadOnlyCollection<long> heroes);
}

/// <summary>A feature that keeps heroes busy. Busy heroes cannot be dismissed.</summary>
public interface IHeroOccupier : IHeroDependent
{
    /// <summary>Returns the IDs of all heroes that the feature keeps busy.</summary>
    IEnumerable<long> BusyHeroes(Role role);

    /// <summary>Whether heroes can still take part in battles while this feature keeps them busy.</summary>
    bool CanHeroesFight => false;

    /// <summary>
    /// Whether heroes are out of town while this feature keeps them busy, so that they cannot be healed. By default, heroes who cannot take part in
    /// battles count as out of town.
    /// </summary>
    bool AreHeroesOutOfTown => !CanHeroesFight;
}

public static class HeroOccupierExtensions
{
    public static bool Occupies(this IHeroOccupier feature, Role role, long hero) => feature.BusyHeroes(role).Contains(hero);
}
