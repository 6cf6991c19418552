using static Shared.GuildTerritoryDefine;

namespace StandIn;

public sealed class WarRecord
{
    public int Start;
    /// <summary>The ID of the other guild in the war.</summary>
    public long Rival;
    /// <summary>The number of finished rounds. In each round, each of the two guilds is raided by a simulated member of the other.</summary>
    [JsonPropertyName("Turns")] public int RoundCount;
    [JsonPropertyName("Won")] public int RaidsWon;
    [JsonPropertyName("Lost")] public int RaidsLost;
    [JsonPropertyName("TheirWon")] public int RivalRaidsWon;
    [JsonPropertyName("TheirLost")] public int RivalRaidsLost;
    [JsonPropertyName("Materials")] public int MaterialsTaken;
    [JsonPropertyName("TheirMaterials")] public int RivalMaterialsTaken;
}

// Plunder wars. They take place at the time that the guild has chosen, at most once a day.
public sealed partial class Guild
{
    const int BotTurnsPerWar = 3, MaterialsPerRaid = 30;

    activity_protoItem WarActivity => game.Table<activity_proto>().Find("6")!;

    public bool IsAtWar => Commons.NextWarStart is > 0 and var start && game.Now >= start && game.Now < start + WarActivity.duration;

    /// <summary>Seconds until the current war ends or, if there is none, until the next one begins.</summary>
    public int WarStageSecondsLeft => Commons.NextWarStart + (IsAtWar ? WarActivity.duration : 0) - game.Now;

    public guild_territory_free_war_info_s2c WarSchedule => new(Commons.LastWarStart, Commons.WarTimeSlot);

    public void ChooseWarHour(byte hour)
    {
        Refusal.If(hour > WarActivity.time.Count, Refusal.Failed);
        Refusal.If(IsAtWar, LandErrors.WarInProgress);
        Commons.WarTimeSlot = hour;
        Commons.NextWarStart = FindNextWarStart();
        Broadcast(new guild_territory_free_war_update_info_s2c(Commons.LastWarStart, hour));
    }

    /// <summary>Returns the opponent in the current or next war: a guild of simulated players. Null if there is none.</summary>
    public Guild? Rival()
    {
        TownGuilds.Open(game);
        long[] others = [.. game.GuildRegistry
            .Names.Values.Where(other => other != id && new Guild(game, other).Members.All(static member => BotPlayers.Is(member.Role))).Order()];
        if (others.Length == 0) return null;
        var war = Commons.War;
        return new Guild(game, war.Start == Commons.NextWarStart && others.Contains(war.Rival) ? war.Rival : others[game.DayOf(Commons.NextWarStart) % others.Length]);
    }

    public g_t_oppo_g_base AsRival() => new(id, "Tinholm", Name, Code, this[GuildDefine.SYMBOL], (int)this[GuildDefine.GUILD_PROSPERITY]);

    /// <summary>Counts a member's raid on the other guild's land.</summary>
    /// <param name="war">The start of the war to which the raid belongs. If that war is over, the raid does not count.</param>
    public void RecordRaid(display_role member, int war, bool isWon)
    {
        if (!IsAtWar || Commons.War.Start != war || Rival() is not { } rival) return;
        CountRaid(rival, member, isWon);
    }

    /// <summary>Starts and ends wars whose time has come, even if no member was online.</summary>
    void UpdateWars()
    {
        var land = Commons;
        if (land.NextWarStart == 0 || game.Now < land.NextWarStart) return;
        if (Rival() is not { } rival)
        {
            land.NextWarStart = FindNextWarStart();
            return;
        }
        if (land.LastWarStart != land.NextWarStart) BeginWar(rival);
        for (var war = land.War; war.RoundCount < BotTurnsPerWar && game.Now >= TimeOfTurn(war); war.RoundCount++) TakeTurns(rival, war);
        if (IsAtWar) return;
        EndWar(rival);
        land.NextWarStart = FindNextWarStart();
    }

    void BeginWar(Guild rival)
    {
        var land = Commons;
        land.LastWarStart = land.NextWarStart;
        land.War = new WarRecord { Start = land.NextWarStart, Rival = rival.Id };
        // Guilds are only updated when their data is needed, so the other guild's land may be out of date.
        rival.CatchUp();
        rival.AddPlots();
        AddLogEntry(GuildLogType.StartedWar, WarLogArguments(rival));
        Broadcast(new guild_territory_free_war_update_info_s2c(land.LastWarStart, land.WarTimeSlot));
    }

    int TimeOfTurn(WarRecord war) => war.Start + (war.RoundCount + 1) * WarActivity.duration / (BotTurnsPerWar + 1);

    /// <summary>Lets a simulated member of each guild raid the other guild.</summary>
    void TakeTurns(Guild rival, WarRecord war)
    {
        var number = war.RoundCount + game.DayOf(war.Start);
        GuildMember[] bots = [.. Members.Where(static member => BotPlayers.Is(member.Role))];
        if (war.RoundCount < bots.Length) CountRaid(rival, game.Role(bots[number % bots.Length].Role).Display(), number % BotTurnsPerWar != 0);
        ResolveRaid(rival, war, Commons.Plots.Values.ElementAt(number % Commons.Plots.Count).Watch is { } watch && TimeOfTurn(war) < watch.Start + WatchLength ? watch : null, number);
    }

    /// <summary>Decides the result of a raid on this guild. The raid fails if heroes are on guard. Otherwise the guild loses materials.</summary>
    void ResolveRaid(Guild rival, WarRecord war, Watch? watch, int number)
    {
        var isHeld = watch is { Heroes.Length: > 0 };
        if (isHeld) war.RivalRaidsLost++;
        else
        {
            var taken = (int)Math.Min(MaterialsPerRaid, this[GuildDefine.GUILD_MATERIALS]);
            this[GuildDefine.GUILD_MATERIALS] -= taken;
            (war.RivalRaidsWon, war.RivalMaterialsTaken) = (war.RivalRaidsWon + 1, war.RivalMaterialsTaken + taken);
            watch?.IsRobbed = true;
        }
        LogRaid(isHeld ? GuildLogType.RepelledRaid : GuildLogType.WasRobbed, rival, game.Role(watch?.Role ?? Leader.Role).Display(), number);
    }

    void CountRaid(Guild rival, display_role member, bool isWon)
    {
        var war = Commons.War;
        if (isWon)
        {
            this[GuildDefine.GUILD_MATERIALS] += MaterialsPerRaid;
            (war.RaidsWon, war.MaterialsTaken) = (war.RaidsWon + 1, war.MaterialsTaken + MaterialsPerRaid);
            Report(GuildAction.Raids);
        }
        else war.RaidsLost++;
        LogRaid(isWon ? GuildLogType.WonRaid : GuildLogType.LostRaid, rival, member, war.RaidsWon + war.RaidsLost);
    }

    void LogRaid(GuildLogType type, Guild rival, display_role own, int number)
    {
        var enemy = game.Role(rival.Members[number % rival.Members.Count].Role).Display();
        AddLogEntry(type, new PlunderRaid(own, enemy, Commons.War.Start).ToLogArguments());
        ReplaceLogEntry(GuildLogType.StartedWar, WarLogArguments(rival));
    }

    /// <summary>Ends the war. The guild that has won fewer raids loses a plot.</summary>
    void EndWar(Guild rival)
    {
        var war = Commons.War;
        if (war.RaidsWon < war.RivalRaidsWon) LosePlot(rival.Name);
        else if (war.RaidsWon > war.RivalRaidsWon) rival.LosePlot(Name);
        AddLogEntry(war.RaidsWon.CompareTo(war.RivalRaidsWon) switch { > 0 => GuildLogType.WonWar, < 0 => GuildLogType.LostWar, _ => GuildLogType.TiedWar }, WarLogArguments(rival));
    }

    /// <summary>Removes the unguarded plot with the lowest building level. The plots that every guild has from the start are never lost.</summary>
    void LosePlot(string to)
    {
        var plots = Commons.Plots;
        var open = plots.Where(plot => plot.Value.Watch is null && game.Table<territory_grid_proto>().FindById(plot.Key)!.init_open != 1).OrderBy(static plot => plot.Value.Level).ToArray();
        if (open is not [var (pos, _), ..]) return;
        plots.Remove(pos);
        UpdateProsperity();
        SendBonuses(PlotGrid.NeighboursOf(pos));
        // Notifies the members, so that clients which show the land load it again.
        Broadcast(kvobject.Of(GuildDefine.PLOTS, plots.Count));
        AddLogEntry(GuildLogType.LostPlot, to);
    }

    string[] WarLogArguments(Guild rival)
    {
        var war = Commons.War;
        return new PlunderWar(rival.ToPlunderSide(war.RivalRaidsWon, war.RivalRaidsLost, war.RivalMaterialsTaken),
            ToPlunderSide(war.RaidsWon, war.RaidsLost, war.MaterialsTaken), war.Start).ToLogArguments();
    }

    PlunderSide ToPlunderSide(int won, int lost, int materials)
    {
        var shown = AsRival();
        return new(shown.name, shown.code, shown.symbol, shown.server_name, [won, lost, materials, shown.prosperity, Commons.Plots.Count]);
    }

    int FindNextWarStart()
    {
        if (Commons.WarTimeSlot == 0) return 0;
        var slot = WarActivity.time[Commons.WarTimeSlot - 1].list;
        var earliest = Math.Max(game.Now, Commons.LastWarStart == 0 ? 0 : Commons.LastWarStart + LandSetting(COMMON_SET_TIME_COOL_TIME));
        var shown = game.DayOf(earliest) * Season.Day + slot[0] * Season.Hour + slot[1] * Season.Minute;
        return game.UnixTimeOf(shown) is var start && start >= earliest ? start : game.UnixTimeOf(shown + Season.Day);
    }
}
