namespace Client;

/// <summary>The purpose of the training window.</summary>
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
