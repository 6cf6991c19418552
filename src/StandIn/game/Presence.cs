namespace StandIn;

/// <summary>The servers' clock when it was last stored, and when each role was last online.</summary>
public sealed class Presence
{
    public SavedClock? Clock;
    [JsonPropertyName("Seen")] public SortedDictionary<long, int> LastOnlineTimes = [];

    public static Presence Of(Game game) => game.Store.GetDeferred<Presence>("presence");
}

public sealed class Attendance(Game game) : IFeature
{
    public int Order => 1;

    public void CatchUp(Role role) => Presence.Of(game).LastOnlineTimes[role.Id] = game.Now;

    public void RemoveRole(Role role) => Presence.Of(game).LastOnlineTimes.Remove(role.Id);
}

public sealed partial class Role
{
    /// <summary>
    /// If a player has sent no request for this many seconds, the player counts as offline. Clients send requests more often than this.
    /// </summary>
    const int OnlineTimeout = 60;

    /// <summary>Whether the player is in the game now, with or without a push channel.</summary>
    public bool IsActive => BotPlayers.Is(Id) ? BotPlayers.IsActive(Game, Id) : IsPlaying && (IsOnline || Game.Now - LastSeen < OnlineTimeout);

    /// <summary>The time when the role was last online, in Unix seconds; 0 if it never was.</summary>
    public int LastSeen => BotPlayers.Is(Id) ? BotPlayers.LastActive(Game, Id) : Presence.Of(Game).LastOnlineTimes.GetValueOrDefault(Id);
}
