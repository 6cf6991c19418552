using Client;
using static Client.GuildTerritoryDefine;

namespace StandIn;

// Plunder wars: once a day at most, at the hour that the guild has chosen.
public sealed partial class Guild
{
    const int Hour = 60 * 60, Minute = 60;

    activity_protoItem WarTimes => game.Table<activity_proto>().Find("6")!;

    public bool IsAtWar => Commons.NextWar is > 0 and var start && game.Now >= start && game.Now < start + WarTimes.duration;

    /// <summary>Seconds until the next stage of the war that is coming or runs.</summary>
    public int LeftOfWarStage => Commons.NextWar + (IsAtWar ? WarTimes.duration : 0) - game.Now;

    public guild_territory_free_war_info_s2c WarSchedule => new(Commons.LastWar, Commons.WarHour);

    public void ChooseWarHour(byte hour)
    {
        Refusal.If(hour > WarTimes.time.Count, Refusal.Failed);
        Refusal.If(IsAtWar, Refusal.TooEarly);
        Commons.WarHour = hour;
        Commons.NextWar = FollowingWar();
        Tell(new guild_territory_free_war_update_info_s2c(Commons.LastWar, hour));
    }

    /// <summary>The others of this war: a guild of the town, another one each time.</summary>
    public Guild? Rival()
    {
        TownGuilds.Open(game);
        long[] others = [.. game.Store.Get<GuildRegistry>(GuildRegistry.Name).Names.Values.Where(other => other != id && new Guild(game, other).Members.All(static member => Neighbours.Is(member.Role))).Order()];
        return others.Length == 0 ? null : new Guild(game, others[Game.DayOf(Commons.NextWar) % others.Length]);
    }

    public g_t_oppo_g_base AsRival() => new(id, "Tinholm", Name, Code, this[GuildDefine.SYMBOL], (int)this[GuildDefine.GUILD_PROSPERITY]);

    /// <summary>Wars begin and end by the clock, also while nobody looks.</summary>
    void PassWars()
    {
        var land = Commons;
        if (land.NextWar == 0 || game.Now < land.NextWar) return;
        if (land.LastWar != land.NextWar)
        {
            land.LastWar = land.NextWar;
            Note(GuildNews.BeganWar, Rival()?.Name ?? "");
            Did(GuildDeed.Wars);
            Tell(new guild_territory_free_war_update_info_s2c(land.LastWar, land.WarHour));
        }
        if (!IsAtWar) land.NextWar = FollowingWar();
    }

    int FollowingWar()
    {
        if (Commons.WarHour == 0) return 0;
        var slot = WarTimes.time[Commons.WarHour - 1].list;
        var earliest = Math.Max(game.Now, Commons.LastWar == 0 ? 0 : Commons.LastWar + LandNumber(COMMON_SET_TIME_COOL_TIME));
        var start = Game.DayOf(earliest) * Season.Day + slot[0] * Hour + slot[1] * Minute;
        return start < earliest ? start + Season.Day : start;
    }

    /// <summary>Whoever was alone on guard while a war ran is robbed now and then. Heroes keep thieves away.</summary>
    bool IsPlundered(Watch watch) =>
        watch.Heroes.Length == 0 && Commons.LastWar > 0 && Commons.LastWar < watch.Start + WatchLength && Commons.LastWar + WarTimes.duration > watch.Start && (watch.Start + watch.Role) % 2 == 0;
}
