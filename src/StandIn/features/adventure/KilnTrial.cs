namespace StandIn;

/// <summary>
/// A tower that is open during a seasonal event, with a limited number of attempts. Victories bring points, and points bring rewards.
/// </summary>
public sealed class KilnTrial(Game game) : IFeature, IBattleMode, ISeasonalEvent, IResourceOwner
{
    const int Entrance = 1, BattlegroundId = 4;

    public sealed class TrialRecord
    {
        public int LastFloor;
        [JsonPropertyName("Bought")] public int BoughtFights;
        public int Fights, Score;
        [JsonPropertyName("Prizes")] public List<int> ClaimedPrizes = [];
        /// <summary>Whether the current fight began during the current run of the event.</summary>
        public bool IsFighting;
    }

    public Season Season => EventCalendar.LimitedTower;
    public int MinLevel => 12;

    static TrialRecord Of(Role role) => role.During<TrialRecord>(EventCalendar.LimitedTower);

    int Number(string key) => game.Table<limit_explore_common_proto>().Find(key)?.value ?? 0;

    public void Register(Routes on)
    {
        on.Msg<limit_adventure_fight_c2s>(Fight);
        on.Msg<limit_adventure_bought_times_c2s>((role, _) => BuyExtraTry(role));
        on.Msg<limit_scloe_recv_c2s>(ClaimReward);
    }

    public void OnLogin(Role role)
    {
        var progress = SeasonalEvents.HasJoined(role, this) ? Of(role) : null;
        role.Send(progress is null ? new limit_adventure_init_s2c(0, 0, 0, 0, 0, [], 0)
            : new limit_adventure_init_s2c(Entrance, progress.LastFloor, Season.At(game).Left, progress.BoughtFights, progress.Fights, [.. progress.ClaimedPrizes], progress.Score));
    }

    public void Begin(Role role) => role.Send(new limit_adventure_start_s2c(Entrance, 0, Season.At(game).Left, 0, 0, []));

    public UnclaimedRewards Unclaimed(Role role)
    {
        var progress = Of(role);
        return new("MAIL_TRIAL", game.Table<limit_explore_reward_proto>()._table.Where(row => progress.Score >= row.value && !progress.ClaimedPrizes.Contains(row.Number))
            .SelectMany(static row => RewardLists.All(row.rewards)));
    }

    public void End(Role role) => role.Send(new limit_adventure_end_s2c(0, 0));

    TrialRecord CurrentRecordOf(Role role) => SeasonalEvents.Data<TrialRecord>(role, this);

    void BuyExtraTry(Role role)
    {
        var progress = CurrentRecordOf(role);
        Refusal.If(progress.BoughtFights >= Number(LimitAdventureDefine.COMMON_MAX_BOUGHT_TIMES), Refusal.SoldOut);
        role.Pay(ResourceTypeDefine.GOLD, Number(LimitAdventureDefine.COMMON_BUY_TIMES_BASE_COST) + Number(LimitAdventureDefine.COMMON_BOUGHT_ADD_COST) * progress.BoughtFights);
        role.Send(new limit_adventure_bought_times_update_s2c(++progress.BoughtFights));
        role.Send(new limit_adventure_bought_times_suc_s2c());
    }

    void ClaimReward(Role role, limit_scloe_recv_c2s ask)
    {
        var progress = CurrentRecordOf(role);
        var row = game.Table<limit_explore_reward_proto>().GetOrRefuse(ask.id);
        Refusal.If(progress.Score < row.value || progress.ClaimedPrizes.Contains(ask.id), Refusal.TooEarly);
        progress.ClaimedPrizes.Add(ask.id);
        var rewards = role.Award(row.rewards);
        role.Send(new limit_adventure_add_recved_reward_id_s2c(ask.id));
        role.Send(new limit_scloe_recved_suc_s2c(rewards));
    }

    public bool Handles(BattleType type) => type == BattleType.LIMIT_ADVENTURE;

    limit_explore_level_protoItem FloorRow(int id) => game.Table<limit_explore_level_proto>().GetOrRefuse(id);

    /// <summary>Whether the player has completed the exploration levels that this floor and all floors below it require.</summary>
    bool IsOpen(Role role, limit_explore_level_protoItem floor) =>
        role.Journey.PassCounts.ContainsKey(floor.conditionId) && (floor.pre_Id == 0 || IsOpen(role, FloorRow(floor.pre_Id)));

    void CheckTries(TrialRecord progress) =>
        Refusal.If(progress.Fights >= Number(LimitAdventureDefine.COMMON_FREE_CHALLENGE_TIMES) + progress.BoughtFights, Refusal.NoAttemptsLeft);

    void Fight(Role role, limit_adventure_fight_c2s ask)
    {
        var (progress, floor) = (CurrentRecordOf(role), FloorRow(ask.id));
        Refusal.If(!IsOpen(role, floor), Refusal.TooEarly);
        CheckTries(progress);
        game.Get<Battles>().Offer(role, new Stage
        {
            Type = (int)BattleType.LIMIT_ADVENTURE, InstanceId = BattlegroundId, Outpost = ModeStages.IdOf(BattleType.LIMIT_ADVENTURE, ask.id), Level = ask.id,
            Waves = Stage.WavesOf(game, BattleType.LIMIT_ADVENTURE, ask.id), HasWonBefore = progress.LastFloor >= ask.id,
        });
    }

    public void Begin(Role role, Battle battle)
    {
        var progress = CurrentRecordOf(role);
        CheckTries(progress);
        role.Pay(ResourceTypeDefine.PHYSICAL, FloorRow(battle.Stage.Level).cost_res);
        progress.IsFighting = true;
        role.Send(new limit_adventure_challenge_times_update_s2c(++progress.Fights));
    }

    /// <summary>Ends a fight. If the event has ended in the meantime, the player gets the rewards but no points.</summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (!outcome.IsWon) return new BattleEnd(false, []);
        var floor = FloorRow(battle.Stage.Level);
        var rewards = RewardLists.Of(floor.rewards);
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, battle.TeamIds());
        role.Report(PlayerAction.WonTowerFloor);
        if (!SeasonalEvents.HasJoined(role, this) || Of(role) is not { IsFighting: true } progress) return new BattleEnd(true, rewards);
        progress.IsFighting = false;
        if (battle.Stage.Level > progress.LastFloor) role.Send(new limit_adventure_progress_update_s2c(progress.LastFloor = battle.Stage.Level));
        return new BattleEnd(true, [.. rewards, new rw(ResourceTypeDefine.LIMIT_SCORE_SCORE, floor.cost_res, 0)]);
    }

    public bool Owns(int resource) => resource == ResourceTypeDefine.LIMIT_SCORE_SCORE;

    public long Count(Role role, int resource) => SeasonalEvents.HasJoined(role, this) ? Of(role).Score : 0;

    public void Change(Role role, int resource, int by)
    {
        if (SeasonalEvents.HasJoined(role, this)) role.Send(new limit_adventure_update_score_s2c(Of(role).Score += by));
    }
}
