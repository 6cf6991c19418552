using static Client.BuildingDefine;

namespace StandIn;

/// <summary>When the role's stamina last came back.</summary>
[SavedAs("Breath")]
public sealed class StaminaTimer
{
    public int Since;
}

/// <summary>Stamina comes back by itself, as quickly and as far as the town allows.</summary>
public sealed class StaminaReturn(Game game) : IFeature
{
    const int Hour = 60 * 60, Minute = 60;

    public void CatchUp(Role role)
    {
        var (breath, rate, max) = (role.State<StaminaTimer>(), role.TownEffect((int)BuildingEffectType.FUEL_OUTPUT), role.TownEffect((int)BuildingEffectType.FUEL_LIMIT));
        // Rested players lose nothing of the time until they spend some. A time that is still to come is from a file of another day.
        if (breath.Since == 0 || breath.Since > game.Now || rate == 0 || role[RoleKey.Stamina] >= max)
        {
            // Not at every heartbeat: each change is written to the disk.
            if (Math.Abs(game.Now - breath.Since) >= Minute) breath.Since = game.Now;
            return;
        }
        var (times, room) = ((game.Now - breath.Since) * (long)rate / Hour, max - role[RoleKey.Stamina]);
        if (times <= 0) return;
        // What finds no room is gone: it must not come as soon as some is spent.
        breath.Since = times < room ? breath.Since + (int)(times * Hour / rate) : game.Now;
        role[RoleKey.Stamina] += Math.Min(times, room);
    }
}
