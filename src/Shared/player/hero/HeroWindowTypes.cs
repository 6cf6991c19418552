namespace Shared;

/// <summary>
/// The type of window that contains a hero's cell. It determines whether the cell shows stars or awakenings, and for which tasks it marks the hero.
/// </summary>
public enum HeroCellOpenType
{
    NORMAL = 0,
    /// <summary>The cell shows awakenings instead of stars.</summary>
    WEAK = 1,
    FAVOR_TASK_ERRAND = 14,
    FAVOR_TASK_EXPLORE = 70001,
    FAVOR_TASK_CHALLENGE = 70002,
    FAVOR_TASK_HONOR = 70003,
    /// <summary>
    /// The window that lists the heroes' requests. The window marks each hero whose request the player has accepted, but not fulfilled yet.
    /// </summary>
    FAVOR_TASK_WND = 70004,
}

/// <summary>The purpose for which the player chooses heroes.</summary>
public enum OpenChooseHeroType
{
    TreatMent = 0,
    Cure = 1,
    HeroUplevel = 2,
    AutoBenefit = 3,
    GroupChallenge = 4,
    GroupChallengeChoose = 5,
}

public enum ChooseCellType
{
    /// <summary>The player picks one hero at a time. The list highlights the hero that was picked last.</summary>
    CHOOSE = 0,
    SELETE = 1,
}

/// <summary>A hero's state in the handbook: the player has had the hero, has never had it, or the hero has not been released yet.</summary>
public enum HeroGetType
{
    Awarded = 0,
    NotAwarded = 1,
    NotOpen = 2,
}

/// <summary>The effect of a tap on a hero in a list.</summary>
public enum HeroChoseType
{
    /// <summary>A tap shows the hero's details.</summary>
    None = 0,
    /// <summary>Tapping a hero passes it to the caller and closes the list.</summary>
    Once = 1,
    /// <summary>A tap selects the hero, or removes the hero from the selection.</summary>
    List = 2,
    Chip = 3,
    Active = 4,
}

public enum HerochoseState
{
    Normal = 0,
    Chose = 1,
    Lock = 2,
}

/// <summary>The kind of hero that the detail window shows.</summary>
public enum OpenHeroInfotype
{
    /// <summary>The player's own hero, which can be changed.</summary>
    Normal = 0,
    /// <summary>Any hero of the game, shown with the data from its table row.</summary>
    Proto = 1,
    /// <summary>The player's own hero, which can only be viewed.</summary>
    HeroInfo = 2,
    OtherPlayer = 3,
}

/// <summary>The context in which a panel shows a robot. It determines which actions the panel offers.</summary>
public enum OpenDollType
{
    Normal = 0,
    ChooseMyEquip = 1,
    ChooseEquiup = 2,
    MyEquipLevelUp = 3,
    OtherPlayer = 4,
    Item = 5,
    Decompose = 6,
}
