namespace Client;

/// <summary>The window in which a hero's cell stands: it chooses between stars and awakenings, and the tasks that the cell marks.</summary>
public enum HeroCellOpenType
{
    NORMAL = 0,
    /// <summary>Awakenings in place of stars.</summary>
    WEAK = 1,
    FAVOR_TASK_ERRAND = 14,
    FAVOR_TASK_EXPLORE = 70001,
    FAVOR_TASK_CHALLENGE = 70002,
    FAVOR_TASK_HONOR = 70003,
    /// <summary>Any task that runs.</summary>
    FAVOR_TASK_WND = 70004,
}

/// <summary>For what heroes are chosen.</summary>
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
    /// <summary>The hero picked last bears a mark of its own.</summary>
    CHOOSE = 0,
    SELETE = 1,
}

/// <summary>How the handbook knows a hero.</summary>
public enum HeroGetType
{
    Awarded = 0,
    NotAwarded = 1,
    NotOpen = 2,
}

/// <summary>What a tap in a list of heroes does.</summary>
public enum HeroChoseType
{
    /// <summary>Shows the hero.</summary>
    None = 0,
    /// <summary>Hands the hero over and closes the list.</summary>
    Once = 1,
    /// <summary>Adds the hero to the choice or takes it out.</summary>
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

/// <summary>Whose hero the detail window shows.</summary>
public enum OpenHeroInfotype
{
    /// <summary>The player's own, all live.</summary>
    Normal = 0,
    /// <summary>One that is known by its row alone.</summary>
    Proto = 1,
    /// <summary>One of the player's own, to look at.</summary>
    HeroInfo = 2,
    OtherPlayer = 3,
}

/// <summary>What can be done with the robot that a panel shows.</summary>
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
