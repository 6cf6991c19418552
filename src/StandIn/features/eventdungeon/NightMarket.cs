namespace StandIn;

/// <summary>The event dungeon: a chain of sites, targets with rewards, stories, and a shop that accepts tokens.</summary>
public sealed class NightMarket(Game game) : IFeature, IBattleMode, ISeasonalEvent, IResourceOwner
{
    const byte Dungeon = 1;
    const int Place = 3;

    /// <summary>A role's progress in one occurrence of the event.</summary>
    public sealed class MarketRecord
    {
        /// <summary>The furthest open site. 0 if all were passed.</summary>
        public int Site;
        public int LastSite, Points, Tokens;
        public List<int> Awards = [];
        /// <summary>The progress of each target, and the targets whose reward was claimed.</summary>
        public SortedDictionary<int, int> Targets = [];
        public List<int> PaidTargets = [];
        /// <summary>The next story to read, the finished stories whose reward is unclaimed, and those whose reward was claimed.</summary>
        public int Story;
        public List<int> Heard = [], PaidStories = [];
        /// <summary>Whether the current fight began in this occurrence of the event.</summary>
        public bool IsFighting;
    }

    public Season Season => EventCalendar.EventDungeon;
    public int FirstLevel => 12;

    static MarketRecord Of(Role role) => role.During<MarketRecord>(EventCalendar.EventDungeon);

    MarketRecord Now(Role role)
    {
        SeasonalEvents.RequireJoined(role, this);
        return Of(role);
    }

    static int IdOf(string row) => int.Parse(row, CultureInfo.InvariantCulture);

    public void Register(Routes on)
    {
        on.Msg<flexible_ins_fight_c2s>(Fight);
        on.Msg<flexible_ins_recv_award_c2s>(TakeAward);
        on.Msg<flexible_ins_recv_target_c2s>(TakeTarget);
        on.Msg<flexible_ins_event_finish_c2s>(FinishStory);
        on.Msg<flexible_ins_recv_event_c2s>(TakeStory);
    }

    public void Greet(Role role)
    {
        if (!SeasonalEvents.HasJoined(role, this))
        {
            role.Send(new flexible_ins_init_s2c(0, 0, 0, 0, 0, 0, [], [], [], 0, [], []));
            return;
        }
        var standing = Of(role);
        role.Send(new flexible_ins_init_s2c(Dungeon, Season.At(game).Left, standing.Site, standing.LastSite, standing.Points, standing.Tokens, [.. standing.Awards],
            EventDungeonShop.Bought(role), TargetsOf(standing), standing.Story, [.. standing.Heard], [.. standing.PaidStories]));
    }

    public void Begin(Role role)
    {
        var standing = Of(role);
        standing.Site = IdOf(Sites.First(static site => site.pre_id == 0).id);
        role.Send(new flexible_ins_act_start_s2c(Dungeon, Season.At(game).Left, standing.Site, TargetsOf(standing)));
    }

    /// <summary>Returns unclaimed rewards, and essence for unused tokens, since the shop closes with the event.</summary>
    public UnclaimedRewards Unclaimed(Role role)
    {
        var standing = Of(role);
        rw[] left =
        [
            .. Awards.Where(award => standing.Points >= award.point && !standing.Awards.Contains(IdOf(award.id))).SelectMany(static award => RewardLists.All(award.rewards)),
            .. Targets.Where(target => StateOf(standing, target) == TASK_STATE.UNRECEIVED).SelectMany(static target => RewardLists.All(target.rewards)),
            .. standing.Heard.SelectMany(story => RewardLists.All(StoryRow(story).rewards)),
            .. standing.Tokens > 0 ? [new rw(ResourceTypeDefine.FLEXIBLE_SCORE, standing.Tokens, 0)] : Array.Empty<rw>(),
        ];
        return new("MAIL_MARKET", left.Select(static thing => thing.protoid == ResourceTypeDefine.FLEXIBLE_SCORE ? ExchangeRates.Of(ResourceTypeDefine.ESSENCE, thing.count) : thing));
    }

    public void End(Role role) => role.Send(new flexible_ins_act_end_s2c());

    // Targets and stories

    IEnumerable<flexible_ins_award_protoItem> Awards => game.Table<flexible_ins_award_proto>()._table;
    IEnumerable<flexible_ins_target_protoItem> Targets => game.Table<flexible_ins_target_proto>()._table;
    flexible_ins_event_protoItem StoryRow(int id) => game.Table<flexible_ins_event_proto>().FindById(id) ?? throw new Refusal(Refusal.Failed);

    flexible_ins_t[] TargetsOf(MarketRecord standing) => [.. Targets.Select(target => ToWire(standing, target))];

    static flexible_ins_t ToWire(MarketRecord standing, flexible_ins_target_protoItem target) =>
        new(IdOf(target.id), standing.Targets.GetValueOrDefault(IdOf(target.id)), (byte)StateOf(standing, target));

    static TASK_STATE StateOf(MarketRecord standing, flexible_ins_target_protoItem target) =>
        standing.PaidTargets.Contains(IdOf(target.id)) ? TASK_STATE.HISTORY : standing.Targets.GetValueOrDefault(IdOf(target.id)) >= target.target ? TASK_STATE.UNRECEIVED : TASK_STATE.UNFINISH;

    void TakeAward(Role role, flexible_ins_recv_award_c2s ask)
    {
        var standing = Now(role);
        var award = game.Table<flexible_ins_award_proto>().FindById(ask.award) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(standing.Points < award.point || standing.Awards.Contains(ask.award), Refusal.TooEarly);
        standing.Awards.Add(ask.award);
        var rewards = role.Award(award.rewards);
        role.Send(new flexible_ins_add_recved_awards_s2c(ask.award));
        role.Send(new flexible_ins_recv_award_success_s2c(ask.award, rewards));
    }

    void TakeTarget(Role role, flexible_ins_recv_target_c2s ask)
    {
        var standing = Now(role);
        var target = game.Table<flexible_ins_target_proto>().FindById(ask.protoid) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(StateOf(standing, target) != TASK_STATE.UNRECEIVED, Refusal.TooEarly);
        standing.PaidTargets.Add(ask.protoid);
        var rewards = role.Award(target.rewards);
        role.Send(new flexible_ins_update_targets_s2c([ToWire(standing, target)]));
        role.Send(new flexible_ins_recv_target_success_s2c(ask.protoid, rewards));
    }

    void FinishStory(Role role, flexible_ins_event_finish_c2s ask)
    {
        var standing = Now(role);
        Refusal.If(ask.eventid == 0 || standing.Story != ask.eventid, Refusal.NotThere);
        standing.Story = 0;
        standing.Heard.Add(ask.eventid);
        role.Send(new flexible_ins_event_finish_s2c(ask.eventid));
        role.Send(new flexible_ins_add_finished_event_s2c(ask.eventid));
    }

    void TakeStory(Role role, flexible_ins_recv_event_c2s ask)
    {
        var standing = Now(role);
        Refusal.If(!standing.Heard.Remove(ask.eventid), Refusal.TooEarly);
        standing.PaidStories.Add(ask.eventid);
        var rewards = role.Award(StoryRow(ask.eventid).rewards);
        role.Send(new flexible_ins_delete_finished_event_s2c(ask.eventid));
        role.Send(new flexible_ins_add_recved_event_s2c(ask.eventid));
        role.Send(new flexible_ins_recv_event_success_s2c(ask.eventid, rewards));
    }

    // Fights

    public bool Leads(BattleType type) => type == BattleType.FLEXIBLE;

    IEnumerable<flexible_ins_site_protoItem> Sites => game.Table<flexible_ins_site_proto>()._table.Where(static site => site.own_Id == Dungeon);
    flexible_ins_site_protoItem SiteRow(int id) => Sites.FirstOrDefault(site => IdOf(site.id) == id) ?? throw new Refusal(Refusal.Failed);

    bool IsOpen(MarketRecord standing, int id)
    {
        if (standing.Site == 0) return true;
        for (var site = standing.Site; site != 0; site = SiteRow(site).pre_id)
            if (site == id) return true;
        return false;
    }

    void Fight(Role role, flexible_ins_fight_c2s ask)
    {
        var (standing, site) = (Now(role), SiteRow(ask.site));
        Refusal.If(!IsOpen(standing, ask.site), Refusal.TooEarly);
        game.Get<Battles>().Offer(role, new Stage
        {
            Type = (int)BattleType.FLEXIBLE, Place = Place, Outpost = site.battle_outpostId, Level = ask.site, Waves = Stage.WavesOf(game, BattleType.FLEXIBLE, ask.site),
            HadWon = standing.Site != ask.site, TeamSkills = [site.skillId],
        });
    }

    public void Begin(Role role, Battle battle)
    {
        var standing = Now(role);
        // Checks the site again. The fight may have been offered in an earlier occurrence of the event, in which the role had opened more sites.
        Refusal.If(!IsOpen(standing, battle.Stage.Level), Refusal.TooEarly);
        role.Pay(ResourceTypeDefine.PHYSICAL, SiteRow(battle.Stage.Level).cost_phy);
        (standing.IsFighting, standing.LastSite) = (true, battle.Stage.Level);
        role.Send(new flexible_ins_update_last_site_s2c(battle.Stage.Level));
    }

    /// <summary>Ends a fight. If the event has ended in the meantime, the player gets the rewards but no points or tokens.</summary>
    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (!outcome.IsWon) return new BattleEnd(false, []);
        var site = SiteRow(battle.Stage.Level);
        var rewards = RewardLists.Of(site.dropIds);
        role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, [.. battle.Team.Select(static hero => hero.Id)]);
        if (!SeasonalEvents.HasJoined(role, this) || Of(role) is not { IsFighting: true } standing) return new BattleEnd(true, rewards);
        standing.IsFighting = false;
        Advance(role, standing, battle.Stage.Level);
        if (standing.Site == battle.Stage.Level) role.Send(new flexible_ins_update_cur_site_s2c(standing.Site = site.nex_id));
        SendStory(role, standing);
        return new BattleEnd(true, [.. rewards, new rw(ResourceTypeDefine.FLEXIBLE_POINT, site.cost_phy, 0), new rw(ResourceTypeDefine.FLEXIBLE_SCORE, site.cost_phy, 0)]);
    }

    void Advance(Role role, MarketRecord standing, int site)
    {
        flexible_ins_target_protoItem[] further = [.. Targets.Where(target => target.to_levelId.Contains(site) && StateOf(standing, target) == TASK_STATE.UNFINISH)];
        foreach (var target in further) standing.Targets[IdOf(target.id)] = standing.Targets.GetValueOrDefault(IdOf(target.id)) + 1;
        if (further.Length > 0) role.Send(new flexible_ins_update_targets_s2c([.. further.Select(target => ToWire(standing, target))]));
    }

    /// <summary>Starts the next story, unless the current one is unread.</summary>
    void SendStory(Role role, MarketRecord standing)
    {
        if (standing.Story != 0) return;
        standing.Story = game.Table<flexible_ins_event_proto>()._table.Select(static story => IdOf(story.id))
            .FirstOrDefault(story => !standing.Heard.Contains(story) && !standing.PaidStories.Contains(story));
        if (standing.Story != 0) role.Send(new flexible_ins_new_event_coming_s2c(standing.Story));
    }

    // Points and tokens

    public bool Keeps(int resource) => resource is ResourceTypeDefine.FLEXIBLE_POINT or ResourceTypeDefine.FLEXIBLE_SCORE;

    public long Count(Role role, int resource) => !SeasonalEvents.HasJoined(role, this) ? 0 : resource == ResourceTypeDefine.FLEXIBLE_POINT ? Of(role).Points : Of(role).Tokens;

    public void Change(Role role, int resource, int by)
    {
        if (!SeasonalEvents.HasJoined(role, this)) return;
        if (resource == ResourceTypeDefine.FLEXIBLE_POINT) role.Send(new flexible_ins_update_point_s2c(Of(role).Points += by));
        else role.Send(new flexible_ins_update_score_s2c(Of(role).Tokens += by));
    }
}
