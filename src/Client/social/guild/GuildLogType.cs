/*
 * Names the numbers of log entry types, against which GuildLogCell checks an entry's type.
 */
namespace Client;

public enum GuildLogType : byte
{
    Joined = 1, Left = 2, Promoted = 3,
    OpenedPlot = 101, Built = 102, CalledHunt = 103, BeganWar = 104, WonWar = 105, LostWar = 106, DrawnWar = 107, LostPlot = 108, PulledDown = 109,
    WonRaid = 121, LostRaid = 122, WasRobbed = 123, HeldOff = 124,
}
