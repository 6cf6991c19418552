namespace StandIn;

/// <summary>The steps of the tutorial that a role has done. Each counts once.</summary>
public sealed class Lessons : IFeature
{
    /// <summary>Lessons that lead to no task pay by themselves, for their last step. They are given in battles of a level. The next victory hands it out, where everybody sees it.</summary>
    static readonly Dictionary<int, (int Level, int Gold)> pay = new() { [401] = (1001, 10), [1101] = (1003, 10), [1201] = (1003, 50), [3104] = (1003, 10), [3003] = (1002, 10), [3203] = (1003, 10) };

    public void Register(Routes on) => on.Msg<role_guide_add_c2s>(static (role, ask) =>
    {
        if (role.Game.Table<guide_show_config>().FindById(ask.id) is not { isneed_record: 1 }) return;
        var isPaid = pay.TryGetValue(ask.id, out var worth);
        if (isPaid && role.Journey.Run?.Level != worth.Level && !role.Journey.Passed.ContainsKey(worth.Level)) return;
        if (role.State<StepsDone>().Ids.Add(ask.id) && isPaid) role.State<StepsDone>().Due += worth.Gold;
    });

    public void Greet(Role role) => role.Send(new role_guide_init_s2c([.. role.State<StepsDone>().Ids]));

    /// <summary>The gold for lessons since the last victory.</summary>
    internal static int TakeWages(Role role)
    {
        var due = role.State<StepsDone>().Due;
        role.State<StepsDone>().Due = 0;
        return due;
    }

    /// <summary>For players who are to be left alone.</summary>
    internal static void SkipAll(Role role) =>
        role.State<StepsDone>().Ids.UnionWith(role.Game.Table<guide_show_config>()._table.Where(static step => step.isneed_record == 1).Select(static step => step.Number));

    public sealed class StepsDone
    {
        public SortedSet<int> Ids = [];
        public int Due;
    }
}
