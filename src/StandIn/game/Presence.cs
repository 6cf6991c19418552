namespace StandIn;

/// <summary>What time it was, and when each role was last heard of.</summary>
public sealed class Presence
{
    public ClockStanding? Clock;
    public SortedDictionary<long, int> Seen = [];

    public static Presence Of(Game game) => game.Store.GetNote<Presence>("presence");
}

/// <summary>Notes who is here.</summary>
public sealed class Attendance(Game game) : IFeature
{
    public int Order => 1;

    public void CatchUp(Role role) => Presence.Of(game).Seen[role.Id] = game.Now;

    public void Forget(Role role) => Presence.Of(game).Seen.Remove(role.Id);
}

public sealed partial class Role
{
    /// <summary>Clients ask for news more often than that.</summary>
    const int OnlineTimeout = 60;

    /// <summary>The player is in the game now, with a push channel or without one.</summary>
    public bool IsHere => BotPlayers.Is(Id) ? BotPlayers.IsAbout(Game, Id) : IsPlaying && (IsOnline || Game.Now - LastSeen < OnlineTimeout);

    /// <summary>Unix seconds; 0 for a role that was never here.</summary>
    public int LastSeen => BotPlayers.Is(Id) ? BotPlayers.LastAbout(Game, Id) : Presence.Of(Game).Seen.GetValueOrDefault(Id);
}
