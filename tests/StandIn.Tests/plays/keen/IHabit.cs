namespace StandIn.Tests;

/// <summary>Something that a <see cref="PlayerBot"/> does on each visit. It is found by its type; a new feature has a file of its own here.</summary>
interface IHabit
{
    /// <summary>Lower numbers come first. Habits that earn things come before those that spend them.</summary>
    int Order => 100;

    /// <summary>Whether this is only done on the first visit of a day.</summary>
    bool IsDaily => false;

    /// <summary>Called once at the beginning of the visit.</summary>
    Task Arrive(PlayerBot player) => Task.CompletedTask;

    /// <summary>Called before each level on the road.</summary>
    Task LookAfter(PlayerBot player) => Task.CompletedTask;

    /// <summary>Called once at the end of the visit.</summary>
    Task Leave(PlayerBot player) => Task.CompletedTask;
}
