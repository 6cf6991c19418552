using static Shared.GuildTerritoryDefine;

namespace StandIn;

public sealed class GuardDuties
{
    [JsonPropertyName("Last")] public int LastId;
    public List<GuardDuty> All = [];
    /// <summary>
    /// Whether the player can inspire the guild, which raises all members' rewards. Before each inspiration, the player must open the chest from a
    /// completed watch.
    /// </summary>
    public bool CanInspire;
    /// <summary>The last day on which the player has inspired a guild, in days since 1970.</summary>
    public int LastInspirationDay;
}

public sealed class GuardDuty
{
    public int Id, Plot, Start;
    public byte State = (byte)GuildTerritoryRecordState.GOING;
    /// <summary>The contents of the chest that the player gets at the end of the watch.</summary>
    [JsonPropertyName("Finds")] public rw[] ChestItems = [];

    public g_t_guard_record ToWire() => new(Id, Plot, Start, State);
}

public sealed partial class Guild
{
    const int ExperiencePerWatch = 15, MaterialsPerWatch = 25;

    int WatchLength => LandSetting(COMMON_ROLE_GUARD_TOTAL_TIME);

    public void StandGuard(int pos, long role)
    {
        var plot = PlotAt(pos);
        Refusal.If(plot.Watch is not null, LandErrors.PlotIsTaken);
        plot.Watch = new Watch { Role = role, Start = game.Now };
        SendGuard(pos);
        if (BotPlayers.Is(role)) return;
        var (player, duties) = (game.Role(role), game.Role(role).State<GuardDuties>());
        var duty = new GuardDuty { Id = ++duties.LastId, Plot = pos, Start = game.Now };
        plot.Watch.DutyId = duty.Id;
        duties.All.Add(duty);
        player.Send(new guild_territory_add_record_s2c(duty.ToWire()));
    }

    /// <param name="state">The final state in the player's record of the watch. Null deletes this record.</param>
    public void EndWatch(int pos, GuildTerritoryRecordState? state = null, rw[]? finds = null)
    {
        var watch = PlotAt(pos).Watch ?? throw new Refusal(Refusal.Failed);
        Commons.Plots[pos].Watch = null;
        SendGuard(pos);
        if (BotPlayers.Is(watch.Role)) return;
        var (player, duties) = (game.Role(watch.Role), game.Role(watch.Role).State<GuardDuties>());
        if (watch.Heroes.Length > 0) player.Send(new guild_territory_delete_guard_heroids_s2c([.. watch.Heroes.Select(static hero => hero.heroid)]));
        if (duties.All.Find(duty => duty.Id == watch.DutyId) is not { } duty) return;
        if (state is { } ended)
        {
            duty.Start = watch.Start;
            duty.State = (byte)ended;
            duty.ChestItems = finds ?? [];
            player.Send(new guild_territory_update_record_s2c(duty.ToWire()));
            return;
        }
        duties.All.Remove(duty);
        player.Send(new guild_territory_delete_record_s2c(duty.Id));
    }

    public void HalveWatch(int pos)
    {
        var watch = PlotAt(pos).Watch!;
        watch.IsHalved = true;
        watch.Start -= Math.Max(0, watch.Start + WatchLength - game.Now) / 2;
        Broadcast(new guild_territory_update_drive_tag_s2c(pos, 1));
        SendGuard(pos);
        var player = game.Role(watch.Role);
        if (player.State<GuardDuties>().All.Find(duty => duty.Id == watch.DutyId) is not { } duty) return;
        duty.Start = watch.Start;
        player.Send(new guild_territory_update_record_s2c(duty.ToWire()));
    }

    void EndWatches()
    {
        foreach (var (pos, plot) in Commons.Plots.ToArray())
        {
            if (plot.Watch is not { } watch || game.Now < watch.Start + WatchLength) continue;
            var isRobbed = watch.IsRobbed;
            rw[] finds = [];
            // The chest has its own random numbers, so that its contents do not depend on what else has happened since the player's last request.
            if (!BotPlayers.Is(watch.Role))
                GameRandom.Of(game.Role(watch.Role), guild_territory_recv_guard_rewards_c2s.MSG_ID, () => finds = DrawChestContents(pos, isRobbed));
            EndWatch(pos, isRobbed ? GuildTerritoryRecordState.BEROBED : GuildTerritoryRecordState.FINISH, finds);
            this[GuildDefine.GUILD_MATERIALS] += MaterialsPerWatch;
            AddExperience(ExperiencePerWatch);
        }
    }

    /// <summary>Chooses random contents for a chest, with the same formula that the client uses to show the chances.</summary>
    rw[] DrawChestContents(int pos, bool isRobbed)
    {
        var bonuses = ToWire(pos).bonus_list;
        return [.. game.Table<guild_territory_output_proto>()._table.Select(row =>
        {
            var (count, percent) = GuardRules.Find(ValueOf, (int)this[GuildDefine.GUILD_PROSPERITY], row.Number, row.count, row.rate);
            return (Thing: row.Number, Count: isRobbed ? count / 2 : count, IsFound: GameRandom.Next(100) < percent);
        }).Where(static find => find is { IsFound: true, Count: > 0 }).Select(static find => new rw(find.Thing, find.Count, 0))];

        int ValueOf(int type, int thing) => Array.Find(bonuses, bonus => bonus.type == type && bonus.arg == thing)?.value ?? 0;
    }
}
