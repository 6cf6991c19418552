namespace StandIn;

public sealed class Wish
{
    public long Hero;
    public int Task;
    public int Value;
    public bool IsAccepted;
    /// <summary>The time when the task was accepted. Before that, the time when it was offered.</summary>
    public int Start;
    /// <summary>The time when the task ended. 0 until then.</summary>
    public int Finish;
}

public sealed class Wishes
{
    [JsonPropertyName("Open")] public List<Wish> OpenWishes = [];
    /// <summary>For each hero, the last day on which the hero asked for something, in days since 1970.</summary>
    [JsonPropertyName("Days")] public SortedDictionary<long, int> LastWishDays = [];
}

/// <summary>Every day, some heroes ask the player for something. Completing their tasks in time brings rewards and trust.</summary>
public sealed class HeroTasks(Game game) : IFeature, IHeroActionListener, IVictoryListener, IHeroDependent
{
    const int MinLevel = 11, TasksPerDay = 2, MaxOpenTasks = 5;

    public void Register(Routes on)
    {
        on.Msg<hero_time_quest_accept_c2s>(Accept);
        on.Msg<hero_time_quest_refuse_c2s>(Refuse);
        on.Msg<hero_time_quest_close_c2s>(Close);
        on.Msg<hero_time_quest_check_new_c2s>(static (role, _) => role.Send(new hero_time_quest_update_has_new_s2c(0)));
    }

    public void OnLogin(Role role) => role.Send(new hero_time_quest_init_s2c([.. role.State<Wishes>().OpenWishes.Select(ToWire)], 0));

    public void NewDay(Role role)
    {
        if (role[RoleKey.Level] < MinLevel) return;
        var wishes = role.State<Wishes>();
        var offers =
            from hero in role.Company.Heroes.DistinctBy(static hero => hero.Proto)
            where !wishes.OpenWishes.Exists(wish => wish.Hero == hero.Id)
            let tasks = TasksOf(role, hero)
            where tasks.Length > 0
            orderby wishes.LastWishDays.GetValueOrDefault(hero.Id), GameRandom.Next(int.MaxValue)
            select (hero, Game.Any(tasks));
        foreach (var (hero, task) in offers.Take(Math.Min(TasksPerDay, MaxOpenTasks - wishes.OpenWishes.Count)).ToArray())
        {
            var wish = new Wish { Hero = hero.Id, Task = task, Start = game.Now };
            wishes.OpenWishes.Add(wish);
            wishes.LastWishDays[hero.Id] = game.Today;
            role.Send(new hero_time_quest_add_s2c(ToWire(wish)));
        }
    }

    /// <summary>
    /// Returns the tasks that a hero can ask for. Leaves out tasks that the player could hardly complete, such as gifts that are not in the bag, or
    /// fights for a hero with a very low level.
    /// </summary>
    public int[] TasksOf(Role role, Hero hero)
    {
        var keepsUp = 2 * hero.Level >= role.Company.Heroes.Max(static other => other.Level);
        var levels = Math.Min(role.LevelCap(hero), role.TrainingLevelCap) - hero.Level;
        return [.. game.Table<quest_proto>()._table.Where(row => row.type == (int)TASK_TYPE.HEROTASK && row.param[0] == hero.Proto && CanBe(row)).Select(static row => row.Number)];

        bool CanBe(quest_protoItem row) => row.desType switch
        {
            (int)PlayerAction.TrainedHero => levels >= row.maxval && 2 * role.Count(ResourceTypeDefine.ESSENCE) >= HeroGrowth.EssenceFor(role, hero, row.maxval),
            (int)PlayerAction.GaveHeroGift => role.HeroRow(hero.Proto).favorgift.Where(gift => gift.list[2] <= hero.TrustLevel).Sum(gift => role.Count(gift.list[0])) >= row.maxval,
            (int)PlayerAction.TreatedHero or >= (int)HeroCellOpenType.FAVOR_TASK_EXPLORE => keepsUp,
            _ => true,
        };
    }

    /// <summary>Removes tasks that were not accepted in time or whose hero has left. Accepted tasks fail when their time is over.</summary>
    public void CatchUp(Role role)
    {
        foreach (var wish in role.State<Wishes>().OpenWishes.ToArray())
        {
            // The row is null if an update has removed the task.
            var row = game.Table<quest_proto>().FindById(wish.Task);
            var end = wish.Start + (row?.limittime ?? 0);
            if (row is null || !role.Company.Heroes.Exists(hero => hero.Id == wish.Hero) || (!wish.IsAccepted && game.Now >= end)) Remove(role, wish);
            else if (wish.Finish == 0 && game.Now >= end) Finish(role, wish, end);
        }
    }

    /// <summary>Removes the tasks of heroes who leave the player. Rewards for completed tasks are sent by mail.</summary>
    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        foreach (var wish in role.State<Wishes>().OpenWishes.Where(wish => heroes.Contains(wish.Hero)).ToArray())
        {
            Remove(role, wish);
            if (!IsFulfilled(role, wish)) continue;
            role.MailRewards(new("MAIL_DUTIES", RewardLists.All(role.Task(wish.Task).reward)));
            role.Report(PlayerAction.HelpedHero);
        }
    }

    static bool IsFulfilled(Role role, Wish wish) => wish.Finish != 0 && wish.Finish - wish.Start < role.Task(wish.Task).limittime;

    public void Count(Role role, PlayerAction action, IReadOnlyCollection<long> heroes) => Advance(role, (int)action, heroes);

    public void Count(Role role, HeroCellOpenType where, IReadOnlyCollection<long> heroes) => Advance(role, (int)where, heroes);

    void Advance(Role role, int kind, IReadOnlyCollection<long> heroes)
    {
        foreach (var wish in role.State<Wishes>().OpenWishes.Where(wish => wish is { IsAccepted: true, Finish: 0 } && heroes.Contains(wish.Hero) && KindOf(wish) == kind))
        {
            var goal = role.Task(wish.Task).maxval;
            wish.Value = Math.Min(goal, wish.Value + 1);
            Finish(role, wish, wish.Value == goal ? game.Now : 0);
        }
    }

    /// <summary>Returns the type of action that a task needs. Null if an update has removed the task.</summary>
    int? KindOf(Wish wish) => game.Table<quest_proto>().FindById(wish.Task)?.desType;

    static void Finish(Role role, Wish wish, int time)
    {
        wish.Finish = time;
        role.Send(new hero_time_quest_update_s2c(ToWire(wish)));
    }

    void Accept(Role role, hero_time_quest_accept_c2s ask)
    {
        var wish = OfferedTaskOf(role, ask.heroid);
        (wish.IsAccepted, wish.Start) = (true, game.Now);
        // A healthy hero cannot be treated. If the task is to treat this hero, gives the hero a slight injury.
        if (role.Task(wish.Task).desType == (int)PlayerAction.TreatedHero && role.Hero(wish.Hero) is { LostHealth: 0 } hero)
            HeroCondition.Revive(role, hero, HeroCondition.SlightlyHurtPerMille);
        role.Send(new hero_time_quest_update_s2c(ToWire(wish)));
        role.Send(new hero_time_quest_accept_success_s2c(wish.Hero));
    }

    void Refuse(Role role, hero_time_quest_refuse_c2s ask)
    {
        var wish = OfferedTaskOf(role, ask.heroid);
        ChangeTrust(role, wish, role.Task(wish.Task).subfavor);
        Remove(role, wish);
        role.Send(new hero_time_quest_refuse_success_s2c(wish.Hero));
    }

    void Close(Role role, hero_time_quest_close_c2s ask)
    {
        var wish = Find(role, ask.heroid);
        Refusal.If(wish.Finish == 0, Refusal.TooEarly);
        var row = role.Task(wish.Task);
        var isInTime = IsFulfilled(role, wish);
        var feeling = isInTime ? row.addfavor : row.subfavor;
        role.Send(new hero_time_quest_close_s2c(wish.Hero, feeling, isInTime ? role.Award(row.reward) : []));
        ChangeTrust(role, wish, feeling);
        Remove(role, wish);
        if (isInTime) role.Report(PlayerAction.HelpedHero);
    }

    /// <summary>Changes a hero's trust after a task was completed or has failed. Trust cannot fall below 0.</summary>
    static void ChangeTrust(Role role, Wish wish, int change)
    {
        var hero = role.Hero(wish.Hero);
        if (Math.Max(change, -hero.Trust) is not 0 and var felt) role.GainTrust(hero, felt);
    }

    static void Remove(Role role, Wish wish)
    {
        role.State<Wishes>().OpenWishes.Remove(wish);
        role.Send(new hero_time_quest_delete_s2c(wish.Hero));
    }

    static Wish Find(Role role, long hero) => role.State<Wishes>().OpenWishes.Find(wish => wish.Hero == hero) ?? throw new Refusal(Refusal.Failed);

    static Wish OfferedTaskOf(Role role, long hero)
    {
        var wish = Find(role, hero);
        Refusal.If(wish.IsAccepted, Refusal.Failed);
        return wish;
    }

    static hero_time_q ToWire(Wish wish) => new(wish.Hero, wish.Task, (byte)(wish.IsAccepted ? 1 : 0), wish.Value, wish.Start, wish.Finish);
}
