using static Shared.BuildingDefine;

namespace StandIn;

[SavedAs("Breath")]
public sealed class StaminaTimer
{
    [JsonPropertyName("Since")] public int LastRecoveryTime;
}

public sealed class StaminaRecovery(Game game) : IFeature
{
    public void CatchUp(Role role)
    {
        var timer = role.State<StaminaTimer>();
        var rate = role.TownEffect((int)BuildingEffectType.FUEL_OUTPUT);
        var max = role.TownEffect((int)BuildingEffectType.FUEL_LIMIT);
        // Restarts the timer while stamina is full. Otherwise, this time would count as recovery time once the player spends stamina. Also restarts
        // the timer if it is in the future, which happens after a move to a machine whose clock is behind.
        if (timer.LastRecoveryTime == 0 || timer.LastRecoveryTime > game.Now || rate == 0 || role[RoleKey.Stamina] >= max)
        {
            // Updates the timer only once a minute, since each change is written to the disk.
            if (Math.Abs(game.Now - timer.LastRecoveryTime) >= Season.Minute) timer.LastRecoveryTime = game.Now;
            return;
        }
        var (times, room) = ((game.Now - timer.LastRecoveryTime) * (long)rate / Season.Hour, max - role[RoleKey.Stamina]);
        if (times <= 0) return;
        // Restarts the timer if stamina is now full. Otherwise, the time since stamina became full would still count, and would restore stamina as
        // soon as the player spends some.
        timer.LastRecoveryTime = times < room ? timer.LastRecoveryTime + (int)(times * Season.Hour / rate) : game.Now;
        role[RoleKey.Stamina] += Math.Min(times, room);
    }
}
