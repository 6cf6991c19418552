namespace Client;

/// <summary>What the growth window does.</summary>
public enum OpenHeroUpType
{
    BREAK = 0,
    AWAKE = 1,
    UPDATESPECIAL = 2,
}

/// <summary>What the success window celebrates.</summary>
public enum OpenBreakType
{
    OpenBreakSuc = 0,
    OpenWeakSuc = 1,
}
