namespace StandIn;

/// <summary>The tutorial lessons that a role has completed, by number. Each lesson is rewarded only once.</summary>
public sealed class Lessons : IFeature
{
    /// <summary>
    /// For each lesson that brings gold but belongs to no task: the first exploration level where the lesson can take place, and the gold. The player
    /// receives the gold with the rewards of the next victory.
    /// </summary>
    static readonly Dictionary<int, (int Level, int Gold)> pay = new() { [4] = (1001, 10), [11] = (1002, 10), [12] = (1002, 50), [30] = (1002, 10), [31] = (1003, 10), [32] = (1003, 10) };

    public void Register(Routes on) => on.Msg<role_guide_add_c2s>(static (role, ask) =>
    {
        if (!All(role).Contains(ask.id)) return;
        var isPaid = pay.TryGetValue(ask.id, out var worth);
        if (isPaid && role.Journey.Run?.Level != worth.Level && !role.Journey.PassCounts.ContainsKey(worth.Level)) return;
        if (Of(role).CompletedLessons.Add(ask.id) && isPaid) Of(role).UnpaidGold += worth.Gold;
    });

    public void OnLogin(Role role) => role.Send(new role_guide_init_s2c([.. Of(role).CompletedLessons]));

    internal static bool HasCompleted(Role role, int lesson) => Of(role).CompletedLessons.Contains(lesson);

    /// <summary>Returns the gold for lessons completed since the last victory, and resets it to 0.</summary>
    internal static int TakeUnpaidGold(Role role)
    {
        var due = Of(role).UnpaidGold;
        Of(role).UnpaidGold = 0;
        return due;
    }

    internal static void SkipAll(Role role) => Of(role).CompletedLessons.UnionWith(All(role));

    static IEnumerable<int> All(Role role) =>
        role.Game.Table<guide_show_config>()._table.Where(static step => step.isneed_record == 1).Select(static step => step.lesson);

    static StepsDone Of(Role role) => role.State<StepsDone>();

    public sealed class StepsDone
    {
        [JsonPropertyName("Had")] public SortedSet<int> CompletedLessons = [];
        [JsonPropertyName("Due")] public int UnpaidGold;
    }
}
