namespace StandIn.Tests;

/// <summary>
/// Something that a <see cref="PlayerBot"/> does on each visit. All classes with this interface are found automatically. Each feature has its own
/// file in this folder.
/// </summary>
interface IHabit
{
    /// <summary>The order in which habits run, lowest number first. Habits that earn something come before habits that spend it.</summary>
    int Order => 100;

    /// <summary>Whether this is only done on the first visit of a day.</summary>
    bool IsDaily => false;

    Task Arrive(PlayerBot player) => Task.CompletedTask;

    Task BeforeEachLevel(PlayerBot player) => Task.CompletedTask;

    Task Leave(PlayerBot player) => Task.CompletedTask;
}
