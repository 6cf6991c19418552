namespace StandIn;

/// <summary>Converts one part of a role that an earlier version of the game has saved. Leaves data in the current format as it is.</summary>
interface IRoleUpdate
{
    void Apply(Role role);
}

/// <summary>Converts the roles of earlier versions when the servers start, so that no other code needs to support old formats.</summary>
static class RoleUpdates
{
    /// <summary>
    /// All updates, the oldest first. <see cref="RoleRecord.Version"/> is the number of updates already applied to a role, so new updates belong at
    /// the end, and none may be removed.
    /// </summary>
    static readonly IRoleUpdate[] all =
    [
        new FunctionsUnlockedBefore(), new LoginDaysOfLetters(), new LessonsByNumber(), new FirstDaysOfCards(), new RepairedBuildings(), new RoutesBehindChests(),
        new DayOfFreeTreatment(), new TimeZoneOfCreation(), new FormerWeeklyTasks(), new RobotsOfHeroes(),
    ];

    public static int Latest => all.Length;

    public static void Run(Role role)
    {
        var record = role.State<RoleRecord>();
        // Skips a role whose record was lost. Updating it would save an empty record in its place.
        if (record.Account.Length == 0) return;
        for (; record.Version < all.Length; record.Version++) all[record.Version].Apply(role);
    }
}
