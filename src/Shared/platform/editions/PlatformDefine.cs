namespace Shared;

/// <summary>The channels through which the game is distributed. The values are the IDs of rows in urlinfomation_proto.</summary>
public enum PlatformChannelType
{
    All = 0,
    AppStore = 1,
    GooglePlay = 2,
    GooglePlayTest = 3,
    Test = 4,
    Orrin = 5,
    Brindle = 6,
    Marl = 7,
}
