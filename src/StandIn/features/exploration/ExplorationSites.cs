using static Shared.ExploreDefine;

namespace StandIn;

/// <summary>What happens at the sites of a level: chests, camps, shops, events with heroes, and small games.</summary>
public sealed class ExplorationSites(Game game) : IFeature
{
    const int ChestsPerLevel = 3, LuckyBonusDivisor = 10, MaxGoods = 4, SalePercent = 80;

    ExplorationFights Fights => game.Get<ExplorationFights>();

    public void Register(Routes on)
    {
        on.Msg<explore_collect_recv_c2s>(OpenBox);
        on.Msg<explore_camp_search_c2s>(Search);
        on.Msg<explore_camp_quit_c2s>(CloseRemedies);
        on.Msg<explore_star_mall_buy_c2s>(Buy);
        on.Msg<explore_star_mall_quit_c2s>(static (role, _) => End(role, SiteVisit.Shop));
        on.Msg<explore_intimacy_event_option_c2s>(Answer);
        on.Msg<explore_intimacy_event_quit_c2s>(static (role, _) => End(role, SiteVisit.Favour));
    }

    /// <summary>Starts the event of the site that the team has reached, such as a chest or a fight.</summary>
    public void Begin(Role role, Run run, byte kind)
    {
        switch (kind)
        {
            case EXPLORE_SITE_COLLECT: run.Visit = SiteVisit.Box; break;
            case EXPLORE_SITE_MONSTER or EXPLORE_SITE_ELITE or EXPLORE_SITE_BOSS: run.Visit = SiteVisit.Fight; break;
            case EXPLORE_SITE_CAMP:
                (run.Visit, run.Remedies) = (SiteVisit.Camp, role.ExplorationSetting(EXPLORE_COMMON_SUPPLY_MAX_TIMES));
                HelpNewcomer(role);
                break;
            case EXPLORE_SITE_RAND: Game.Any<Action<Run>>([MeetPedlar, MeetFriend, run => ExplorationFinds.OfferChoice(game, run), ExplorationMinigames.Meet])(run); break;
        }
        Show(role, run);
    }

    public void Show(Role role, Run run)
    {
        switch (run.Visit)
        {
            case SiteVisit.Fight: Fights.Offer(role, run); break;
            case SiteVisit.Box: role.Send(new explore_collect_info_s2c()); break;
            case SiteVisit.Camp: role.Send(new explore_camp_info_s2c((byte)run.Remedies)); break;
            case SiteVisit.Shop: role.Send(new explore_star_mall_s2c([.. run.Goods])); break;
            case SiteVisit.Favour: role.Send(new explore_intimacy_event_s2c(run.FavourEvent)); break;
            case SiteVisit.Game: ExplorationMinigames.Offer(role, run); break;
        }
        ExplorationFinds.Show(role, run);
    }

    /// <summary>Ends the team's visit to a site if it is still in progress. Late and repeated requests therefore do nothing.</summary>
    internal static void End(Role role, SiteVisit visit)
    {
        if (role.Journey.Run is { } run && run.Visit == visit) run.Visit = SiteVisit.None;
    }

    internal static Run RequireVisit(Role role, SiteVisit visit)
    {
        Refusal.If(role.Run.Visit != visit, Refusal.NotFound);
        return role.Run;
    }

    /// <summary>
    /// Opens a chest. It contains one of the rewards that the level can give, but only about a third of the full amount. Lucky heroes in the team
    /// increase this amount. Half of all chests also contain an item that helps the team until the end of the level.
    /// </summary>
    void OpenBox(Role role, explore_collect_recv_c2s ask)
    {
        var run = RequireVisit(role, SiteVisit.Box);
        run.Visit = SiteVisit.None;
        var lucky = ExplorationRuns.Lucky(game);
        var found = ChestItem(role.Level(run.Level));
        // Each chest contains at least one item. The bonus also applies to single items: each lucky hero then adds a chance of 10% for a second one.
        var total = (long)Math.Max(found.count, ChestsPerLevel);
        rw[] rewards = [new(found.protoid,
            GameRandom.Part(total * (LuckyBonusDivisor + run.Heroes.Count(hero => lucky.Contains(role.Hero(hero).Proto))), ChestsPerLevel * LuckyBonusDivisor), 0)];
        role.Win(rewards);
        if (GameRandom.Next(2) == 0) ExplorationFinds.Offer(role, run, [ExplorationFinds.Any(game, run)], isGift: true);
        role.Send(new explore_collect_recv_success_s2c(rewards));
    }

    /// <summary>
    /// Returns a random reward from the level's chests. The amount is the total for the whole level. A single chest contains only a part of this
    /// amount.
    /// </summary>
    internal static rw ChestItem(explore_section_protoItem level) => Game.Any(RewardLists.All(level.rewards.Skip(ExplorationFights.FinalRewardCount)));

    /// <summary>Gives a new player a bandage, so that the player learns how to use remedies.</summary>
    static void HelpNewcomer(Role role)
    {
        if (role.Journey.PassCounts.Count == 0 && role.Count(Things.Bandage) == 0) role.Win(new rw(Things.Bandage, 1, 0));
    }

    void Search(Role role, explore_camp_search_c2s ask)
    {
        var run = RequireVisit(role, SiteVisit.Camp);
        run.Visit = SiteVisit.None;
        if (IsRested(role, run)) role.Win(ExplorationFights.NormalFightEssence(role, run));
        role.Send(new explore_camp_search_success_s2c());
        ExplorationFinds.OfferChoice(game, run);
        ExplorationFinds.Show(role, run);
    }

    /// <summary>
    /// Called when the player closes the list of remedies. If the player has used a remedy, the visit to the camp ends. If not, the team can still
    /// search the camp.
    /// </summary>
    static void CloseRemedies(Role role, explore_camp_quit_c2s ask)
    {
        if (role.Journey.Run is not { Visit: SiteVisit.Camp } run) return;
        if (run.Remedies < role.ExplorationSetting(EXPLORE_COMMON_SUPPLY_MAX_TIMES)) End(role, SiteVisit.Camp);
        else role.Send(new explore_camp_info_s2c((byte)run.Remedies));
    }

    /// <summary>Whether the team is so healthy that it does not need to rest. Such a team also gets essence when it searches a camp.</summary>
    static bool IsRested(Role role, Run run)
    {
        Hero[] team = [.. run.Heroes.Select(role.Hero)];
        var max = team.Sum(hero => HeroCondition.MaxHealth(role, hero));
        return ExploreDefine.IsRested(max - team.Sum(static hero => hero.LostHealth), max);
    }

    /// <summary>Offers random items, the last one at a reduced price.</summary>
    void MeetPedlar(Run run)
    {
        var goods = game.Table<rand_mall_proto>()._table.ToArray();
        GameRandom.Shuffle(goods);
        run.Visit = SiteVisit.Shop;
        run.Goods = [.. goods.Take(MaxGoods).Select(static (row, index) => new explore_star_mall_goods(row.Number, index == MaxGoods - 1 ? row.cost_value * SalePercent / 100 : row.cost_value, 0))];
    }

    void Buy(Role role, explore_star_mall_buy_c2s ask)
    {
        var goods = RequireVisit(role, SiteVisit.Shop).Goods.Find(goods => goods.id == ask.id) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(goods.bought_tag != 0, Refusal.Failed);
        var row = game.Table<rand_mall_proto>().FindById(ask.id)!;
        role.Pay(row.cost_type, goods.price);
        goods.bought_tag = 1;
        rw[] bought = [new(row.protoId, row.count, 0)];
        role.Win(bought);
        role.Send(new explore_star_mall_buy_success_s2c(ask.id, bought));
    }

    // Events with heroes

    void MeetFriend(Run run) => (run.Visit, run.FavourEvent) = (SiteVisit.Favour, Game.Any(game.Table<explore_intimacy_proto>()._table).Number);

    /// <summary>Applies the player's answer in an event with heroes. Each hero of the team reacts to it differently.</summary>
    void Answer(Role role, explore_intimacy_event_option_c2s ask)
    {
        var run = RequireVisit(role, SiteVisit.Favour);
        Refusal.If(ask.option_index < 1 || ask.option_index > game.Table<explore_intimacy_proto>().FindById(run.FavourEvent)!.options.Count, Refusal.Failed);
        run.Visit = SiteVisit.None;
        var result = AnswerReactions.ResultOf(run.FavourEvent, ask.option_index);
        hero_intimacy_change[] changes = [.. run.Heroes.Select(id => new hero_intimacy_change(id, AnswerReactions.TrustOf(role.Hero(id).Proto, result)))];
        foreach (var change in changes) role.GainTrust(role.Hero(change.heroid), change.change_intimacy);
        role.Send(new explore_intimacy_event_option_success_s2c(result, changes));
    }
}
