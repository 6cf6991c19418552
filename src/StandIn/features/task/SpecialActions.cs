namespace StandIn;

public sealed class Fair
{
    /// <summary>The number of the fair for which the tasks were created.</summary>
    public int Number;
    public List<TaskRecord> Tasks = [];
}

/// <summary>A fair from Friday to Sunday. Its tasks are the activity tasks that are marked as special in the table.</summary>
public sealed class SpecialActions(Game game) : IFeature, ISeasonalEvent, IPlayerActionListener
{
    const byte Running = 1, Ended = 0;

    public Season Season => EventCalendar.Fair;
    public int MinLevel => 16;

    public void Register(Routes on) => on.Msg<special_action_recv_c2s>(Claim);

    public void OnLogin(Role role)
    {
        var (fair, isOpen) = (role.State<Fair>(), SeasonalEvents.HasJoined(role, this));
        role.RemoveUnknownTasks(fair.Tasks);
        role.Send(new special_action_init_s2c(isOpen ? Running : Ended, isOpen ? Season.At(game).Left : 0, ToWire(role, fair)));
    }

    public void Begin(Role role)
    {
        var (fair, number) = (role.State<Fair>(), Season.Latest(game));
        if (fair.Number != number) Start(role, fair, number);
        role.Send(new special_action_act_start_s2c(Running, Season.At(game).Left, ToWire(role, fair)));
    }

    /// <summary>
    /// Sends the unclaimed rewards of the last fair, and creates new tasks. Leaves out tasks that cannot be completed in the remaining days.
    /// </summary>
    void Start(Role role, Fair fair, int number)
    {
        role.MailRewards(Unclaimed(role));
        fair.Number = number;
        var duties = game.Get<Tasks>().ClaimableDailyTasks(role, Season.AtLocalTime(game.LocalTime).Left / Season.Day);
        fair.Tasks =
        [
            .. game.Table<quest_proto>()._table.Where(row => row is { type: (int)TASK_TYPE.ACTIVITY, is_special: 1 } && (row.desType != (int)PlayerAction.FinishedDailyTask || row.maxval <= duties))
                .Select(row => role.NewTask(row.Number)),
        ];
    }

    public UnclaimedRewards Unclaimed(Role role) => role.UnclaimedRewardsOf("MAIL_FAIR", role.State<Fair>().Tasks);

    public void End(Role role)
    {
        role.State<Fair>().Tasks = [];
        role.Send(new special_action_act_end_s2c());
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        var changed = role.Advance(role.State<Fair>().Tasks, action, count);
        if (changed.Length > 0) role.Send(new special_action_update_s2c(changed));
    }

    void Claim(Role role, special_action_recv_c2s ask)
    {
        SeasonalEvents.RequireJoined(role, this);
        var task = role.State<Fair>().Tasks.Find(task => task.Id == ask.protoid) ?? throw new Refusal(Refusal.Failed);
        rw[] rewards = [.. role.Claim(task), .. role.Award(role.Task(task.Id).achievereward)];
        role.Send(new special_action_update_s2c([role.ToWire(task)]));
        role.Send(new special_action_recv_suc_s2c(task.Id, rewards));
    }

    static q[] ToWire(Role role, Fair fair) => [.. fair.Tasks.Select(role.ToWire)];
}
