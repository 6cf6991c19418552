namespace Client;

/// <summary>The kind of training for which the training window is opened.</summary>
public enum OpenHeroUpType
{
    BREAK = 0,
    AWAKE = 1,
    UPDATESPECIAL = 2,
}

/// <summary>The event that the success window celebrates.</summary>
public enum OpenBreakType
{
    OpenBreakSuc = 0,
    OpenWeakSuc = 1,
}
