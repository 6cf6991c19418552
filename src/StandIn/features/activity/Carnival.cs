namespace StandIn;

/// <summary>A player's progress in the carnival, the fair for new players.</summary>
[SavedAs("FirstDays")]
public sealed class CarnivalProgress
{
    public List<TaskRecord> Tasks = [];
    /// <summary>Tasks that this version of the game lacks. They are kept until a version contains them again.</summary>
    [JsonPropertyName("Aside")] public List<TaskRecord> UnknownTasks = [];
    public bool HasCard;
    public bool IsOver;
}

/// <summary>
/// The fair for new players. Each day except the last opens a tent with tasks. Players who have claimed the rewards of enough tasks in a tent get two
/// extra rewards. The second one requires a ticket.
/// </summary>
public sealed class Carnival(Game game) : IFeature, IPlayerActionListener, IProductSeller, IUnclaimedRewards
{
    const string LetterKey = "MAIL_CARNIVAL", LengthKey = "1";
    /// <summary>
    /// The client's countdown to the end of the fair ends this many seconds before midnight. At midnight, clients only close the fair's windows if
    /// the countdown is already over.
    /// </summary>
    const int CountdownMarginSeconds = 2;

    public void Register(Routes on)
    {
        on.Msg<novice_recv_c2s>(Claim);
        on.Msg<novice_buy_card_c2s>((role, _) => role.BuyProduct(TicketProductId, this));
    }

    public void OnLogin(Role role)
    {
        var days = role.State<CarnivalProgress>();
        role.SeparateUnknownTasks(days.Tasks, days.UnknownTasks);
        role.Send(new novice_init_s2c(SecondsLeft(role), [.. days.Tasks.Select(role.ToWire)], CardFlagOf(days)));
    }

    public void NewDay(Role role)
    {
        var days = role.State<CarnivalProgress>();
        if (days.IsOver) return;
        if (role.DaysSinceCreation > Length) End(role, days);
        else Open(role, days);
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        var changed = role.Advance(role.State<CarnivalProgress>().Tasks, action, count);
        if (changed.Length > 0) role.Send(new novice_update_s2c(changed));
    }

    public bool Sells(recharge_protoItem product) => product.chargeid == TicketProductId;

    public void Check(Role role, recharge_protoItem product)
    {
        var days = role.State<CarnivalProgress>();
        Refusal.If(days.HasCard || days.IsOver, Refusal.SoldOut);
    }

    public void Deliver(Role role, recharge_protoItem product)
    {
        var days = role.State<CarnivalProgress>();
        if (days.HasCard || days.IsOver)
        {
            // Refunds the payment as gold, since the player already has a ticket or the fair is over.
            role.Give(ResourceTypeDefine.GOLD, product.marlusegoldnum);
            return;
        }
        days.HasCard = true;
        role.Send(new novice_update_has_card_s2c(CardFlagOf(days)));
        role.Send(new novice_buy_card_suc_s2c());
    }

    int Length => game.Table<novicecommon_proto>().Find(LengthKey)!.value;

    int TicketProductId => game.Table<novicecharge_proto>().First()!.Number;

    List<novice_protoItem> Tents => game.Table<novice_proto>()._table;

    static byte CardFlagOf(CarnivalProgress days) => days.HasCard ? (byte)1 : (byte)0;

    int SecondsLeft(Role role) =>
        Math.Max(0, game.RealSecondsOf((game.Today + Length - role.DaysSinceCreation + 1) * Season.Day - game.LocalTime) - CountdownMarginSeconds);

    void Open(Role role, CarnivalProgress days)
    {
        TaskRecord[] tasks =
        [
            .. Tents.Take(role.DaysSinceCreation).SelectMany(static tent => tent.detailtask.Append(tent.normaltask).Append(tent.advancetask))
                .Except(days.Tasks.Select(static task => task.Id)).Select(role.NewTask),
        ];
        if (tasks.Length == 0) return;
        days.Tasks.AddRange(tasks);
        role.Send(new novice_add_s2c([.. tasks.Select(role.ToWire)]));
        // Sends completed tasks again, as an update. Clients only show a badge for tasks that were updated, not for new ones.
        role.Send(new novice_update_s2c([.. tasks.Where(role.IsDone).Select(role.ToWire)]));
    }

    void Claim(Role role, novice_recv_c2s ask)
    {
        var days = role.State<CarnivalProgress>();
        var task = days.Tasks.Find(task => task.Id == ask.protoid) ?? throw new Refusal(days.IsOver ? Refusal.IsOver : Refusal.Failed);
        Refusal.If(!days.HasCard && Tents.Exists(tent => tent.advancetask == task.Id), Refusal.TooEarly);
        var rewards = role.Claim(task);
        var prizes = CountForPrizes(role, days, task);
        role.Send(new novice_update_s2c([role.ToWire(task), .. prizes.Select(role.ToWire)]));
        role.Send(new novice_recv_suc_s2c(task.Id, rewards));
    }

    /// <summary>
    /// Updates the tasks that count how many rewards the player has claimed in a tent, and returns the tasks that have changed. Each tent has two
    /// such tasks, which bring extra rewards.
    /// </summary>
    TaskRecord[] CountForPrizes(Role role, CarnivalProgress days, TaskRecord claimed) =>
        Tents.Find(tent => tent.detailtask.Contains(claimed.Id)) is { } tent
            ? [.. days.Tasks.Where(task => (task.Id == tent.normaltask || task.Id == tent.advancetask) && role.Advance(task, PlayerAction.ClaimedFairTask, 1))]
            : [];

    public UnclaimedRewards Unclaimed(Role role)
    {
        var days = role.State<CarnivalProgress>();
        return role.UnclaimedRewardsOf(LetterKey, [.. days.Tasks.Where(task => days.HasCard || !Tents.Exists(tent => tent.advancetask == task.Id))]);
    }

    void End(Role role, CarnivalProgress days)
    {
        role.RemoveUnknownTasks(days.Tasks);
        foreach (var task in days.Tasks.Where(task => !task.IsClaimed && role.IsDone(task)).ToArray()) CountForPrizes(role, days, task);
        role.MailRewards(Unclaimed(role));
        days.Tasks = [];
        days.UnknownTasks = [];
        days.HasCard = false;
        days.IsOver = true;
        role.Send(new novice_reinit_s2c(0, [], 0));
    }
}
