namespace StandIn;

/// <summary>Converts one part of a role that an earlier version of the game has saved. Leaves data in the current format as it is.</summary>
interface IRoleUpdate
{
    void Apply(Role role);
}

/// <summary>Brings the roles of earlier versions to the current format when the servers start, so that no other code has to know old formats.</summary>
static class RoleUpdates
{
    /// <summary>
    /// The oldest first. <see cref="RoleRecord.Version"/> is the number of updates that a role has been through, so new ones belong at the end, and
    /// none may be removed.
    /// </summary>
    static readonly IRoleUpdate[] all =
    [
        new FunctionsUnlockedBefore(), new LoginDaysOfLetters(), new LessonsByNumber(), new FirstDaysOfCards(), new RepairedBuildings(), new RoutesBehindChests(),
        new DayOfFreeTreatment(), new TimeZoneOfCreation(),
    ];

    public static int Latest => all.Length;

    public static void Run(Role role)
    {
        var record = role.State<RoleRecord>();
        // The record was lost, and must not be replaced by an empty one.
        if (record.Account.Length == 0) return;
        for (; record.Version < all.Length; record.Version++) all[record.Version].Apply(role);
    }
}
