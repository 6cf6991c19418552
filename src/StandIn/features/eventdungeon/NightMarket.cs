namespace StandIn;

/// <summary>
/// The Night Market, a dungeon that is open during a seasonal event. It has stories, goals that bring rewards, a shop that accepts tokens, and a
/// series of sites with fights.
/// </summary>
public sealed class NightMarket(Game game) : IFeature, IBattleMode, ISeasonalEvent, IResourceOwner
{
    const byte Dungeon = 1;
    const int BattlegroundId = 3;

    public sealed class MarketRecord
    {
        /// <summary>The furthest site that the player has unlocked. 0 if all sites were passed.</summary>
        public int Site;
        public int LastSite, Points, Tokens;
        [JsonPropertyName("Awards")] public List<int> ClaimedAwards = [];
        [JsonPropertyName("Targets")] public SortedDictionary<int, int> TargetProgress = [];
        [JsonPropertyName("PaidTargets")] public List<int> ClaimedTargets = [];
        [JsonPropertyName("Story")] public int NextStory;
        /// <summary>The finished stories whose reward is unclaimed.</summary>
        [JsonPropertyName("Heard")] public List<int> UnclaimedStories = [];
        [JsonPropertyName("PaidStories")] public List<int> ClaimedStories = [];
        /// <summary>Whether the current fight began during the current run of the event.</summary>
        public bool IsFighting;
    }

    public Season Season => EventCalendar.EventDungeon;
    public int MinLevel => 12;

    static MarketRecord Of(Role role) => role.During<MarketRecord>(EventCalendar.EventDungeon);

    MarketRecord CurrentRecordOf(Role role) => SeasonalEvents.Data<MarketRecord>(role, this);

    public void Register(Routes on)
    {
        on.Msg<flexible_ins_fight_c2s>(Fight);
        on.Msg<flexible_ins_recv_award_c2s>(ClaimAward);
        on.Msg<flexible_ins_recv_target_c2s>(ClaimTargetReward);
        on.Msg<flexible_ins_event_finish_c2s>(FinishStory);
        on.Msg<flexible_ins_recv_event_c2s>(ClaimStoryReward);
    }

    public void OnLogin(Role role)
    {
        if (!SeasonalEvents.HasJoined(role, this))
        {
            role.Send(new flexible_ins_init_s2c(0, 0, 0, 0, 0, 0, [], [], [], 0, [], []));
            return;
        }
        var progress = Of(role);
        role.Send(new flexible_ins_init_s2c(Dungeon, Season.At(game).Left, progress.Site, progress.LastSite, progress.Points, progress.Tokens, [.. progress.ClaimedAwards],
            EventDungeonShop.Bought(role), TargetsOf(progress), progress.NextStory, [.. progress.UnclaimedStories], [.. progress.ClaimedStories]));
    }

    public void Begin(Role role)
    {
        var progress = Of(role);
        progress.Site = Sites.First(static site => site.pre_id == 0).Number;
        role.Send(new flexible_ins_act_start_s2c(Dungeon, Season.At(game).Left, progress.Site, TargetsOf(progress)));
    }

    /// <summary>
    /// Returns the unclaimed rewards. Also returns essence for unused tokens, since the shop that accepts them closes with the event.
    /// </summary>
    public UnclaimedRewards Unclaimed(Role role)
    {
        var progress = Of(role);
        rw[] left =
        [
            .. Awards.Where(award => progress.Points >= award.point && !progress.ClaimedAwards.Contains(award.Number)).SelectMany(static award => RewardLists.All(award.rewards)),
            .. Targets.Where(target => StateOf(progress, target) == TASK_STATE.UNRECEIVED).SelectMany(static target => RewardLists.All(target.rewards)),
            .. progress.UnclaimedStories.SelectMany(story => RewardLists.All(StoryRow(story).rewards)),
            .. progress.Tokens > 0 ? [new rw(ResourceTypeDefine.FLEXIBLE_SCORE, progress.Tokens, 0)] : Array.Empty<rw>(),
        ];
        return new("MAIL_MARKET", left.Select(static thing => thing.protoid == ResourceTypeDefine.FLEXIBLE_SCORE ? ExchangeRates.Of(ResourceTypeDefine.ESSENCE, thing.count) : thing));
    }

    public void End(Role role) => role.Send(new flexible_ins_act_end_s2c());

    IEnumerable<flexible_ins_award_protoItem> Awards => game.Table<flexible_ins_award_proto>()._table;
    IEnumerable<flexible_ins_target_protoItem> Targets => game.Table<flexible_ins_target_proto>()._table;
    flexible_ins_event_protoItem StoryRow(int id) => game.Table<flexible_ins_event_proto>().GetOrRefuse(id);

    flexible_ins_t[] TargetsOf(MarketRecord progress) => [.. Targets.Select(target => ToWire(progress, target))];

    static flexible_ins_t ToWire(MarketRecord progress, flexible_ins_target_protoItem target) =>
        new(target.Number, progress.TargetProgress.GetValueOrDefault(target.Number), (byte)StateOf(progress, target));

    static TASK_STATE StateOf(MarketRecord progress, flexible_ins_target_protoItem target) =>
        progress.ClaimedTargets.Contains(target.Number) ? TASK_STATE.HISTORY : progress.TargetProgress.GetValueOrDefault(target.Number) >= target.target ? TASK_STATE.UNRECEIVED : TASK_STATE.UNFINISH;

    void ClaimAward(Role role, flexible_ins_recv_award_c2s ask)
    {
        var progress = CurrentRecordOf(role);
        var award = game.Table<flexible_ins_award_proto>().GetOrRefuse(ask.award);
        Refusal.If(progress.Points < award.point || progress.ClaimedAwards.Contains(ask.award), Refusal.TooEarly);
        progress.ClaimedAwards.Add(ask.award);
        var rewards = role.Award(award.rewards);
        role.Send(new flexible_ins_add_recved_awards_s2c(ask.award));
        role.Send(new flexible_ins_recv_award_success_s2c(ask.award, rewards));
    }

    void ClaimTargetReward(Role role, flexible_ins_recv_target_c2s ask)
    {
        var progress = CurrentRecordOf(role);
        var target = game.Table<flexible_ins_target_proto>().GetOrRefuse(ask.protoid);
        Refusal.If(StateOf(progress, target) != TASK_STATE.UNRECEIVED, Refusal.TooEarly);
        progress.ClaimedTargets.Add(ask.protoid);
        var rewards = role.Award(target.rewards);
        role.Send(new flexible_ins_update_targets_s2c([ToWire(progress, target)]));
        role.Send(new flexible_ins_recv_target_success_s2c(ask.protoid, rewards));
    }

    void FinishStory(Role role, flexible_ins_event_finish_c2s ask)
    {
        var progress = CurrentRecordOf(role);
        Refusal.If(ask.eventid == 0 || progress.NextStory != ask.eventid, Refusal.NotFound);
        progress.NextStory = 0;
        progress.UnclaimedStories.Add(ask.eventid);
        role.Send(new flexible_ins_event_finish_s2c(ask.eventid));
        role.Send(new flexible_ins_add_finished_event_s2c(ask.eventid));
    }

    void ClaimStoryReward(Role role, flexible_ins_recv_event_c2s ask)
    {
        var progress = CurrentRecordOf(role);
        Refusal.If(!progress.UnclaimedStories.Remove(ask.eventid), Refusal.TooEarly);
        progress.ClaimedStories.Add(ask.eventid);
        var rewards = role.Award(StoryRow(ask.eventid).rewards);
        role.Send(new flexible_ins_delete_finished_event_s2c(ask.eventid));
        role.Send(new flexible_ins_add_recved_event_s2c(ask.eventid));
        role.Send(new flexible_ins_recv_event_success_s2c(ask.eventid, rewards));
    }

    public bool Handles(BattleType type) => type == BattleType.FLEXIBLE;

    IEnumerable<flexible_ins_site_protoItem> Sites => game.Table<flexible_ins_site_proto>()._table.Where(static site => site.own_Id == Dungeon);
    flexible_ins_site_protoItem SiteRow(int id) => Sites.FirstOrDefault(site => site.Number == id) ?? throw new Refusal(Refusal.Failed);

    bool IsOpen(MarketRecord progress, int id)
    {
        if (progress.Site == 0) return true;
        for (var site = progress.Site; site != 0; site = SiteRow(site).pre_id)
            if (site == id) return true;
        return false;
    }

    void Fight(Role role, flexible_ins_fight_c2s ask)
    {
        var (progress, site) = (CurrentRecordOf(role), SiteRow(ask.site));
        Refusal.If(!IsOpen(progress, ask.site), Refusal.TooEarly);
        game.Get<Battles>().Offer(role, new Stage
        {
            Type = (int)BattleType.FLEXIBLE, InstanceId = BattlegroundId, Outpost = site.battle_outpostId, Level = ask.site, Waves = Stage.WavesOf(game, BattleType.FLEXIBLE, ask.site),
            HasWonBefore = progress.Site != ask.site, TeamSkills = [site.skillId],
        });
    }

    public void Begin(Role role, Battle battle)
    {
        var progress = CurrentRecordOf(role);
        // Checks again whether the site is unlocked. The fight may have been offered in an earlier run of the event, in which the role had unlocked
        // more sites.
        Refusal.If(!IsOpen(progress, battle.Stage.Level), Refusal.TooEarly);
        role.Pay(ResourceTypeDefine.PHYSICAL, SiteRow(battle.Stage.Level).cost_phy);
        (progress.IsFighting, progress.LastSite) = (true, battle.Stage.Level);
        role.Send(new flexible_ins_update_last_site_s2c(battle.Stage.Level));
    }

    /// <summary>Ends a fight. If the event has ended in the meantime, the player gets the rewards but no points or tokens.</summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (!outcome.IsWon) return new BattleEnd(false, []);
        var site = SiteRow(battle.Stage.Level);
        var finds = site.dropIds.ToLookup(find => Owns(find.list[0]));
        var rewards = RewardLists.Of([.. finds[false]]);
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, battle.TeamIds());
        if (!SeasonalEvents.HasJoined(role, this) || Of(role) is not { IsFighting: true } progress) return new BattleEnd(true, rewards);
        progress.IsFighting = false;
        Advance(role, progress, battle.Stage.Level);
        if (progress.Site == battle.Stage.Level) role.Send(new flexible_ins_update_cur_site_s2c(progress.Site = site.nex_id));
        SendStory(role, progress);
        return new BattleEnd(true, [.. rewards, .. RewardLists.All(finds[true])]);
    }

    void Advance(Role role, MarketRecord progress, int site)
    {
        flexible_ins_target_protoItem[] further = [.. Targets.Where(target => target.to_levelId.Contains(site) && StateOf(progress, target) == TASK_STATE.UNFINISH)];
        foreach (var target in further) progress.TargetProgress[target.Number] = progress.TargetProgress.GetValueOrDefault(target.Number) + 1;
        if (further.Length > 0) role.Send(new flexible_ins_update_targets_s2c([.. further.Select(target => ToWire(progress, target))]));
    }

    /// <summary>Starts the next story, unless the current one is unread.</summary>
    void SendStory(Role role, MarketRecord progress)
    {
        if (progress.NextStory != 0) return;
        progress.NextStory = game.Table<flexible_ins_event_proto>()._table.Select(static story => story.Number)
            .FirstOrDefault(story => !progress.UnclaimedStories.Contains(story) && !progress.ClaimedStories.Contains(story));
        if (progress.NextStory != 0) role.Send(new flexible_ins_new_event_coming_s2c(progress.NextStory));
    }

    // Points and tokens

    public bool Owns(int resource) => resource is ResourceTypeDefine.FLEXIBLE_POINT or ResourceTypeDefine.FLEXIBLE_SCORE;

    public long Count(Role role, int resource) =>
        !SeasonalEvents.HasJoined(role, this) ? 0 : resource == ResourceTypeDefine.FLEXIBLE_POINT ? Of(role).Points : Of(role).Tokens;

    public void Change(Role role, int resource, int by)
    {
        if (!SeasonalEvents.HasJoined(role, this)) return;
        if (resource == ResourceTypeDefine.FLEXIBLE_POINT) role.Send(new flexible_ins_update_point_s2c(Of(role).Points += by));
        else role.Send(new flexible_ins_update_score_s2c(Of(role).Tokens += by));
    }
}
