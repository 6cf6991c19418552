namespace StandIn.Tests;

sealed class FairHabit : IHabit
{
    public int Order => 11;

    public Task BeforeEachLevel(PlayerBot player) => Claim(player);
    public Task Leave(PlayerBot player) => Claim(player);

    static async Task Claim(PlayerBot player)
    {
        while (player.WithRole(Next) is not 0 and var task && await player.Ask(new novice_recv_c2s(task)))
            player.Claimed[TASK_TYPE.ACTIVITY] = player.Claimed.GetValueOrDefault(TASK_TYPE.ACTIVITY) + 1;
    }

    /// <summary>
    /// Returns the next task whose reward can be claimed, or 0. Leaves out tasks whose rewards require a ticket, since this player has none.
    /// </summary>
    static int Next(Role role)
    {
        var tents = role.Game.Table<novice_proto>()._table;
        return role.State<CarnivalProgress>().Tasks.Find(task => !task.IsClaimed && task.Value >= role.Task(task.Id).maxval && !tents.Exists(tent => tent.advancetask == task.Id))?.Id ?? 0;
    }
}
