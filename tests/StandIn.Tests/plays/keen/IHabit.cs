namespace StandIn.Tests;

/// <summary>Something that a <see cref="PlayerBot"/> does on each visit. It is found by its type; a new feature has a file of its own here.</summary>
interface IHabit
{
    /// <summary>What brings things comes before what needs them.</summary>
    int Order => 100;

    /// <summary>Done at the first visit of a day, not at the others.</summary>
    bool IsDaily => false;

    /// <summary>Once, at the beginning of the visit.</summary>
    Task Arrive(PlayerBot player) => Task.CompletedTask;

    /// <summary>Before each walk on the road.</summary>
    Task LookAfter(PlayerBot player) => Task.CompletedTask;

    /// <summary>Once, when there is nothing left to do.</summary>
    Task Leave(PlayerBot player) => Task.CompletedTask;
}
