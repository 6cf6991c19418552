namespace Client;

/// <summary>The channels, by their row in <c>urlinfomation_proto</c>.</summary>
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
