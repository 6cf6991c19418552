/*
 * Turns the player's progress into short texts and reports those that have not been seen before.
 */
using Client;

namespace StandIn.Tests;

// What he sees for the first time.
sealed partial class KeenPlayer
{
    /// <summary>
    /// Add says yes only the first time, so the filter in TakeNews remembers and selects in one go.
    /// The first call therefore returns everything there is.
    /// </summary>
    readonly HashSet<string> known = [];

    /// <summary>What has been new since the last call.</summary>
    public string[] TakeNews() => [.. See(Sights).Where(known.Add)];

    /// <summary>
    /// The word before each number keeps ids of different tables apart, as in "hero 7" and "robot
    /// 7". Stages and grades appear as their present value, so each change makes a new text.
    /// </summary>
    static string[] Sights(Role role) =>
    [
        .. role.Game.Table<funcopen_proto>()._table.Select(static row => int.Parse(row.id)).Where(role.Has).Select(static function => $"function {function}"),
        .. role.Journey.Chapters.Where(stretch => role[RoleKey.Level] >= role.Game.Table<explore_chapter_proto>().FindById(stretch.Chapter)!.open_level[stretch.Difficulty - 1]).Select(static stretch => $"road {stretch.Difficulty}, chapter {stretch.Chapter}"),
        .. role.State<Acts.JoinedActs>().Times.Keys,
        .. role.State<TowerRecord>().Passed.Select(static tower => $"floor {tower.Value}"),
        .. role.Journey.Passed.Keys.Select(static level => $"level {level}"),
        .. role.Handbook.Heroes.Select(static hero => $"hero {hero}"), .. role.Handbook.Robots.Select(static robot => $"robot {robot}"),
        .. role.State<Honours>().Tasks.Where(static task => task.IsClaimed).Select(static task => $"achievement {task.Id}"),
        $"story {role.State<Story>().Stage}", $"Lamphouse {role.TownLevel}", $"route {role.State<TrekRecord>().Opened}", $"league {role.State<Duels>().Grade}",
    ];
}
