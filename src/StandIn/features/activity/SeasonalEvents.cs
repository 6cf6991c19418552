namespace StandIn;

/// <summary>Begins and ends whatever goes on for a season.</summary>
public sealed class SeasonalEvents(Game game) : IFeature
{
    /// <summary>Acts themselves look at the time after this.</summary>
    public int Order => 1;

    public void CatchUp(Role role)
    {
        var joined = role.State<JoinedActs>().Times;
        foreach (var act in game.Features.OfType<ISeasonalEvent>())
        {
            var (name, now) = (act.GetType().Name, act.Season.At(game));
            int? current = now.State == Season.Runs ? now.Number : null;
            if (joined.TryGetValue(name, out var last) && last != current)
            {
                joined.Remove(name);
                role.Recall(act.Season, last, () =>
                {
                    role.Settle(act.Unclaimed(role));
                    act.End(role);
                });
            }
            if (current is not { } number || joined.ContainsKey(name) || role[RoleKey.Level] < act.FirstLevel) continue;
            joined[name] = number;
            act.Begin(role);
        }
    }

    /// <summary>Whether the role takes part in an act now. Others may do something for a player who is away, and has not joined the time that runs.</summary>
    public static bool Has(Role role, ISeasonalEvent act) => role.State<JoinedActs>().Times.TryGetValue(act.GetType().Name, out var number) && number == act.Season.Latest(role.Game);

    /// <summary>Refuses whoever takes no part: the act may have ended under his finger, and what it owed him is in the post.</summary>
    public static void Needs(Role role, ISeasonalEvent act) => Refusal.If(!Has(role, act), role[RoleKey.Level] < act.FirstLevel ? Refusal.TooEarly : Refusal.IsOver);

    /// <summary>The acts that a role takes part in, with which of their times it is.</summary>
    public sealed class JoinedActs
    {
        public SortedDictionary<string, int> Times = [];
    }
}
