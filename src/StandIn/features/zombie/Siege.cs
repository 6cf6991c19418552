using static Shared.ZombieDefine;

namespace StandIn;

/// <summary>
/// Once a day, zombies besiege the town. The stages are the alarm, the break-out, the fight in the streets, and finally a boss. The siege is only
/// calculated when the client sends a request. After an absence, the player sees the result.
/// </summary>
public sealed class Siege(Game game) : IFeature
{
    /// <summary>Sieges only begin after this lesson.</summary>
    const int LastIntroLesson = 13;
    /// <summary>The time from the player's first request of the day to the alarm, in seconds.</summary>
    const int AlarmDelay = 300;
    /// <summary>The time from the moment when the zombies get inside the wall to the fight, in seconds.</summary>
    const int BreakOutDuration = 120;
    /// <summary>In seconds.</summary>
    const int FightDuration = 600;
    /// <summary>
    /// If the time between two requests is longer than this, in seconds, the client only receives the current state, not each step.
    /// </summary>
    const int ResyncGapSeconds = 20;
    /// <summary>The player no longer counts as being on guard after this time without a request.</summary>
    const int GuardTimeoutSeconds = 120;
    /// <summary>
    /// Zombies appear at gates. For the first gate, this many random positions are compared, and the one closest to the middle of the town is used.
    /// </summary>
    const int GateCandidates = 40;
    const int Gates = 3, MinGateDistance = 12, MaxGateDistance = 20;

    public int Order => 60;

    public void Register(Routes on)
    {
        on.Msg<zombie_tide_enter_resist_c2s>(StandGuard);
        on.Msg<zombie_tide_leave_resist_c2s>(static (role, _) =>
        {
            role.State<NightWatch>().IsGuarded = false;
            role.Send(new zombie_tide_leave_resist_s2c());
        });
    }

    public void OnLogin(Role role)
    {
        var night = role.State<NightWatch>();
        night.IsGuarded = false;
        role.Send(new zombie_init_s2c(Zombies(night), [.. night.SpawnTiles], (byte)night.Stage, AlarmTimeOf(night), night.Progress, night.Rewards, night.LastBomb));
    }

    public void NewDay(Role role) => role.State<NightWatch>().NextSiegeTime = game.Now + AlarmDelay;

    /// <summary>Simulates the siege up to the current time. If the last request was long ago, the client only receives the result.</summary>
    public void CatchUp(Role role)
    {
        var night = role.State<NightWatch>();
        if (!night.IsRunning && IsDue(role, night)) Begin(role, night);
        if (!night.IsRunning) return;
        var (gap, isOnGuard) = (game.Now - night.LastRequestTime, night.IsGuarded);
        var isUnseen = gap > ResyncGapSeconds;
        var messages = new SiegeMessages(role) { IsClientAway = isUnseen };
        night.IsGuarded &= gap <= GuardTimeoutSeconds;
        while (AdvanceStage(role, night, messages)) { }
        // The player did not count as being on guard during a long absence. If the siege is still in progress, restores the state from before the
        // absence.
        if (night.IsRunning) night.IsGuarded = isOnGuard;
        night.LastRequestTime = game.Now;
        if (isUnseen)
            role.Send(new zombie_reinit_s2c(Zombies(night), [.. night.SpawnTiles], (byte)night.Stage, AlarmTimeOf(night), night.Progress, night.Rewards, night.LastBomb));
    }

    bool IsDue(Role role, NightWatch night) =>
        night.Stage == ZombieStage.NULL && Game.IsOver(night.LastSiegeDay, game.Today) && night.NextSiegeTime > 0 && game.Now >= night.NextSiegeTime
        && role.Has(FunctionOpenDefine.FUNC_ZOMBIE) && Lessons.HasCompleted(role, LastIntroLesson);

    int EndOf(Role role, NightWatch night) => night.StageStartTime + night.Stage switch
    {
        ZombieStage.ALERT => role.SiegeSetting(COMMON_ALERT_TIME),
        ZombieStage.PREPARE => BreakOutDuration,
        _ => FightDuration,
    };

    static zombie[] Zombies(NightWatch night) => [.. night.Zombies.Select(static each => each.ToWire())];

    static int AlarmTimeOf(NightWatch night) => night.Stage == ZombieStage.ALERT ? night.StageStartTime : 0;

    internal void Begin(Role role, NightWatch night)
    {
        TownBuilding[] targets = [.. SiegeField.Targets(role, isGuarded: true)];
        int[] far = new SiegePaths(role, targets).Far(MinGateDistance, MaxGateDistance);
        if (far.Length == 0) return;
        GameRandom.Shuffle(far);
        // Chooses a first gate near the town and outside the woods. The camera shows this gate when the player goes on guard.
        var (x, y) = (targets.Average(static building => building.Tile / TownLand.Row), targets.Average(static building => building.Tile % TownLand.Row));
        var first = far.Take(GateCandidates).MinBy(gate => Math.Pow(gate / TownLand.Row - x, 2) + Math.Pow(gate % TownLand.Row - y, 2));
        night.LastSiegeDay = game.Today;
        night.SpawnTiles = [first, .. far.Where(gate => gate != first).Take(Gates - 1)];
        night.Progress = night.ZombiesAppeared = night.ZombiesRemoved = night.ExhaustedZombiesRemoved = 0;
        night.RewardCounts.Clear();
        night.FiredTurrets.Clear();
        role.Send(new zombie_refresh_alert_points_s2c([.. night.SpawnTiles]));
        night.LastRequestTime = game.Now;
        EnterStage(role, night, ZombieStage.ALERT, game.Now);
        role.Send(new zombie_tide_alert_start_s2c(game.Now));
    }

    static void EnterStage(Role role, NightWatch night, ZombieStage stage, int time)
    {
        night.Stage = stage;
        night.StageStartTime = time;
        night.LastMoveTime = time;
        role.Send(new zombie_update_stage_s2c((byte)stage));
    }

    /// <summary>Advances the siege by at most one stage.</summary>
    /// <returns>Whether a new stage has begun. A part of the new stage may already be over, so the method must be called again.</returns>
    bool AdvanceStage(Role role, NightWatch night, SiegeMessages messages)
    {
        var end = EndOf(role, night);
        if (night.Stage == ZombieStage.REGIST)
        {
            var now = Math.Min(game.Now, end);
            new SiegeField(role, night, messages).SimulateUntil(now);
            UpdateProgress(night, now, messages);
            if (night.Progress >= Units.PerMille) End(role, night);
            return false;
        }
        if (game.Now < end) return false;
        if (night.Stage == ZombieStage.PREPARE)
        {
            BeginFight(role, night, end);
            return true;
        }
        role.Send(new zombie_tide_start_s2c(1, 0, []));
        EnterStage(role, night, ZombieStage.PREPARE, end);
        return true;
    }

    static void BeginFight(Role role, NightWatch night, int time)
    {
        night.LastBomb = time;
        EnterStage(role, night, ZombieStage.REGIST, time);
    }

    /// <summary>The progress is complete when all zombies have gone or the time is up.</summary>
    static void UpdateProgress(NightWatch night, int time, SiegeMessages messages)
    {
        var progress = Math.Min(Units.PerMille, Math.Max(Units.PerMille * (time - night.StageStartTime) / FightDuration, Units.PerMille * night.ZombiesRemoved / SiegeField.All));
        if (progress == night.Progress) return;
        night.Progress = progress;
        messages.Send(new zombie_update_tide_progress_s2c(progress));
    }

    internal void Advance(Role role, NightWatch night)
    {
        UpdateProgress(night, game.Now, new SiegeMessages(role));
        if (night.Progress >= Units.PerMille) End(role, night);
    }

    /// <summary>Removes the remaining zombies, and repairs those buildings that players cannot repair themselves.</summary>
    void End(Role role, NightWatch night)
    {
        foreach (var zombie in night.Zombies) role.Send(new zombie_delete_s2c(zombie.Id));
        night.Zombies.Clear();
        night.SpawnTiles.Clear();
        if (night.IsGuarded) role.Report(PlayerAction.DefendedTown);
        night.IsGuarded = false;
        role.Send(new zombie_refresh_alert_points_s2c([]));
        foreach (var building in role.Town.Buildings.Where(building => role.KindRow(building.Type).can_repair != 1)) role.Mend(building);
        // Adds the boss before sending the siege's last message. If the client received that message without knowing of a boss, it would congratulate
        // the player.
        game.Get<ZombieBosses>().AddBoss(role);
        role.Send(new zombie_tide_finish_s2c(1));
        EnterStage(role, night, ZombieStage.BOSS, game.Now);
        role.Send(new zombie_boss_coming_s2c());
    }

    /// <summary>Ends the siege if its last stage, the boss, has begun. Called when the boss no longer exists.</summary>
    internal static void EndBossStage(Role role)
    {
        var night = role.State<NightWatch>();
        if (night.Stage == ZombieStage.BOSS) EnterStage(role, night, ZombieStage.NULL, role.Game.Now);
    }

    /// <summary>Puts the player on guard, which starts the fight immediately.</summary>
    void StandGuard(Role role, zombie_tide_enter_resist_c2s ask)
    {
        var night = role.State<NightWatch>();
        Refusal.If(night.Stage is not (ZombieStage.PREPARE or ZombieStage.REGIST), Refusal.TooEarly);
        if (night.Stage == ZombieStage.PREPARE) BeginFight(role, night, game.Now);
        night.IsGuarded = true;
        role.Send(new zombie_tide_enter_resist_s2c());
    }
}

sealed class SiegeMessages(Role role)
{
    /// <summary>
    /// Whether the client's last request was long ago. If so, the messages about the individual steps of the siege are not sent, since the client
    /// receives the resulting state instead.
    /// </summary>
    public bool IsClientAway { get; init; }

    public void Send(base_message message)
    {
        if (!IsClientAway) role.Send(message);
    }
}
