namespace Client;

/// <summary>The types of entries in a guild's log. The first ones are about members, followed by those about the territory and about raids.</summary>
public enum GuildLogType : byte
{
    Joined = 1, Left = 2, Promoted = 3,
    OpenedPlot = 101, Built = 102, CalledHunt = 103, BeganWar = 104, WonWar = 105, LostWar = 106, DrawnWar = 107, LostPlot = 108, PulledDown = 109,
    WonRaid = 121, LostRaid = 122, WasRobbed = 123, HeldOff = 124,
}
