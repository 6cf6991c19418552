using static Client.BuildingDefine;

namespace StandIn;

/// <summary>The time when a role's stamina was last restored.</summary>
[SavedAs("Breath")]
public sealed class StaminaTimer
{
    public int Since;
}

/// <summary>Restores stamina over time. The town determines the speed and the limit.</summary>
public sealed class StaminaRecovery(Game game) : IFeature
{
    const int Hour = 60 * 60, Minute = 60;

    public void CatchUp(Role role)
    {
        var (breath, rate, max) = (role.State<StaminaTimer>(), role.TownEffect((int)BuildingEffectType.FUEL_OUTPUT), role.TownEffect((int)BuildingEffectType.FUEL_LIMIT));
        // Restarts the timer while stamina is full, so that no time is saved up. Also restarts it if its time is in the future, as in a saved game
        // from a machine with another clock.
        if (breath.Since == 0 || breath.Since > game.Now || rate == 0 || role[RoleKey.Stamina] >= max)
        {
            // Updates the timer only once a minute, since each change is written to the disk.
            if (Math.Abs(game.Now - breath.Since) >= Minute) breath.Since = game.Now;
            return;
        }
        var (times, room) = ((game.Now - breath.Since) * (long)rate / Hour, max - role[RoleKey.Stamina]);
        if (times <= 0) return;
        // Restarts the timer when stamina is full. Otherwise the rest would arrive as soon as the player has spent some.
        breath.Since = times < room ? breath.Since + (int)(times * Hour / rate) : game.Now;
        role[RoleKey.Stamina] += Math.Min(times, room);
    }
}
