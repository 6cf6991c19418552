namespace StandIn;

/// <summary>
/// Some weekly tasks have been replaced, and others now take longer. Sends the rewards of those that the player had already completed by the former
/// rules, and adds the new tasks for those that were not completed yet.
/// </summary>
sealed class FormerWeeklyTasks : IRoleUpdate
{
    /// <summary>The former goal of each changed task, and the ID of the task that has its reward now.</summary>
    static readonly Dictionary<int, (int Goal, int Successor)> changes = new() { [300001] = (6, 300007), [300002] = (15, 300008), [300003] = (25, 300003), [300005] = (15, 300005) };

    public void Apply(Role role)
    {
        // Does not call role.Week. If the week is over, it would send the rewards by the new rules.
        var duties = role.Game.Store.Get<Period<Duties>>($"{Role.DocumentOf<Duties>(role.Id)}.week").State;
        var changed = duties.Tasks.FindAll(static task => changes.ContainsKey(task.Id));
        var done = changed.FindAll(static task => task.Value >= changes[task.Id].Goal);
        role.MailRewards(role.UnclaimedRewardsOf("MAIL_DUTIES", done.ConvertAll(static task => new TaskRecord { Id = changes[task.Id].Successor, Value = int.MaxValue })));
        duties.Tasks.RemoveAll(done.Contains);
        duties.LockedTasks.AddRange(changed.Except(done).Select(static task => changes[task.Id].Successor).Where(successor => !duties.Tasks.Exists(task => task.Id == successor)));
    }
}
