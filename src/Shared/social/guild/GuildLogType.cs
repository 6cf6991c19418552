/*
 * Numbers the events in a guild's log; the byte type limits values to 255.
 */
namespace Shared;

public enum GuildLogType : byte
{
    Joined = 1, Left = 2, Promoted = 3,
    OpenedPlot = 101, Built = 102, StartedHunt = 103, StartedWar = 104, WonWar = 105, LostWar = 106, TiedWar = 107, LostPlot = 108, Demolished = 109,
    WonRaid = 121, LostRaid = 122, WasRobbed = 123, RepelledRaid = 124,
}
