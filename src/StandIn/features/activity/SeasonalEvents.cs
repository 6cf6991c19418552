namespace StandIn;

/// <summary>Starts and ends seasonal events for each player.</summary>
public sealed class SeasonalEvents(Game game) : IFeature
{
    /// <summary>Runs before the events' own features, since they check which events a role has joined.</summary>
    public int Order => 1;

    public void CatchUp(Role role)
    {
        var joined = role.State<JoinedEvents>().RunNumbers;
        foreach (var act in game.Features.OfType<ISeasonalEvent>())
        {
            var (name, now) = (act.GetType().Name, act.Season.At(game));
            int? current = now.State == Season.Running ? now.Number : null;
            if (joined.TryGetValue(name, out var last) && last != current)
            {
                joined.Remove(name);
                role.WithPastEvent(act.Season, last, () =>
                {
                    role.MailRewards(act.Unclaimed(role));
                    act.End(role);
                });
            }
            if (current is not { } number || joined.ContainsKey(name) || role[RoleKey.Level] < act.MinLevel) continue;
            joined[name] = number;
            act.Begin(role);
        }
    }

    /// <summary>Whether the role has joined the current run of the event. Roles join with their first request after its start.</summary>
    public static bool HasJoined(Role role, ISeasonalEvent act) =>
        role.State<JoinedEvents>().RunNumbers.TryGetValue(act.GetType().Name, out var number) && number == act.Season.Latest(role.Game);

    /// <summary>Refuses requests of roles that do not take part in the event, for example because it has just ended.</summary>
    public static void RequireJoined(Role role, ISeasonalEvent act) =>
        Refusal.If(!HasJoined(role, act), role[RoleKey.Level] < act.MinLevel ? Refusal.TooEarly : Refusal.IsOver);

    /// <summary>Returns the role's data for the current run of the event. Refuses roles that do not take part in it.</summary>
    public static T Data<T>(Role role, ISeasonalEvent act) where T : class, new()
    {
        RequireJoined(role, act);
        return role.During<T>(act.Season);
    }

    /// <summary>The events that a role has joined: the class name of each event, and the number of the run that the role has joined.</summary>
    [SavedAs("JoinedActs")]
    public sealed class JoinedEvents
    {
        [JsonPropertyName("Times")] public SortedDictionary<string, int> RunNumbers = [];
    }
}
