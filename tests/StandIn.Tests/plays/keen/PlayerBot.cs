namespace StandIn.Tests;

/// <summary>
/// Simulates a sensible player who visits the game a few times a day: claims rewards, always has something under construction, trains one team, and
/// explores as far as this team can go. Bases its decisions only on information that a client would show, and acts only through requests to the
/// server.
/// </summary>
sealed partial class PlayerBot(Player player, Servers servers, int runsOfVisit = 6)
{
    public SortedDictionary<TASK_TYPE, int> Claimed { get; } = [];

    public int Chests { get; private set; }

    public int ActionCount => Runs + Sweeps + Claimed.Values.Sum();

    public T WithRole<T>(Func<Role, T> read) => servers.Host.Server.Run(game => read(game.Role(player.RoleId)));

    public async Task<bool> Ask(base_message request) =>
        !(await AskAndRecord(request)).Any(static answer => answer.GetType().Name.Contains("_error_", StringComparison.Ordinal));

    static readonly IHabit[] habits =
    [
        .. typeof(IHabit).Assembly.GetTypes().Where(static type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IHabit)))
            .Select(static type => (IHabit)Activator.CreateInstance(type)!).OrderBy(static habit => habit.Order).ThenBy(static habit => habit.GetType().Name, StringComparer.Ordinal),
    ];

    /// <summary>
    /// Called after each habit, such as recruiting heroes. Tests can use this function to remove new heroes or items before the player uses them.
    /// </summary>
    public Action AfterEachHabit { get; init; } = static () => { };

    int lastDay;

    public async Task PlayVisit()
    {
        levelsPlayed = 0;
        await StartVisit();
        var isNewDay = lastDay != (lastDay = WithRole(static role => role.Game.Today));
        IHabit[] today = [.. habits.Where(habit => isNewDay || !habit.IsDaily)];
        foreach (var habit in today) await Run(habit.Arrive);
        do
        {
            foreach (var habit in today) await Run(habit.BeforeEachLevel);
        } while (await PlayLevel());
        foreach (var habit in today) await Run(habit.Leave);
    }

    async Task Run(Func<PlayerBot, Task> habit)
    {
        await habit(this);
        AfterEachHabit();
    }

    sealed class Claiming : IHabit
    {
        public int Order => 10;
        public Task BeforeEachLevel(PlayerBot player) => player.ClaimAll();
        public Task Leave(PlayerBot player) => player.ClaimAll();
    }

    async Task ClaimAll()
    {
        while (WithRole(ClaimableTasks) is { Length: > 0 } tasks && await ClaimEach(tasks)) ;
        while (WithRole(static role => role.Game.Table<achieve_box_proto>()._table.Where(row => row.needpoint <= role.Count(ResourceTypeDefine.ACHIEVEPOINT)).Select(static row => row.Number)
            .Except(role.State<AchievementProgress>().ClaimedChests).FirstOrDefault()) is not 0 and var chest && await Ask(new achieve_box_recv_c2s(chest))) Chests++;
    }

    static int[] ClaimableTasks(Role role) =>
    [
        .. role.State<AchievementProgress>().Tasks.Concat(role.Today<Duties>().Tasks).Concat(role.Week<Duties>().Tasks).Concat(StoryOf(role))
            .Where(task => !task.IsClaimed && task.Value >= role.Task(task.Id).maxval).Select(static task => task.Id),
    ];

    async Task<bool> ClaimEach(int[] tasks)
    {
        var any = false;
        foreach (var task in tasks)
        {
            var type = (TASK_TYPE)WithRole(role => role.Task(task).type);
            if (!await Ask(type is TASK_TYPE.STAGE or TASK_TYPE.BRANCH ? new step_quest_recv_c2s(task) : new quest_recv_rewards_c2s(task))) continue;
            any = true;
            Claimed[type] = Claimed.GetValueOrDefault(type) + 1;
        }
        if (WithRole(static role => role.State<Story>() is { Stage: > 0 } story && story.Tasks.TrueForAll(static task => task.IsClaimed)))
            any |= await Ask(new step_quest_recv_step_c2s(WithRole(static role => role.State<Story>().Stage)));
        return any;
    }

    sealed class Company : IHabit
    {
        public Task Arrive(PlayerBot player) => player.MeetMascot();
    }

    async Task MeetMascot()
    {
        if (WithRole(static role => role.Company.Mascot) == 0) await Ask(new board_girl_set_c2s(WithRole(static role => role.Company.Heroes[0].Id)));
        while (await Ask(new board_girl_touch_c2s())) ;
    }
}
