using static Client.ExploreDefine;

namespace StandIn;

/// <summary>What awaits a team at the sites of the road: boxes, camps, pedlars, moments with heroes, small games.</summary>
public sealed class ExplorationSites(Game game) : IFeature
{
    const int Boxes = 3, Tenths = 10, MostGoods = 4, SalePercent = 80;

    ExplorationFights Fights => game.Get<ExplorationFights>();

    public void Register(Routes on)
    {
        on.Msg<explore_collect_recv_c2s>(OpenBox);
        on.Msg<explore_camp_search_c2s>(Search);
        on.Msg<explore_camp_quit_c2s>(StopTending);
        on.Msg<explore_star_mall_buy_c2s>(Buy);
        on.Msg<explore_star_mall_quit_c2s>(static (role, _) => End(role, Visit.Shop));
        on.Msg<explore_intimacy_event_option_c2s>(Answer);
        on.Msg<explore_intimacy_event_quit_c2s>(static (role, _) => End(role, Visit.Favour));
    }

    /// <summary>The team has come to a site.</summary>
    public void Begin(Role role, Run run, byte kind)
    {
        switch (kind)
        {
            case EXPLORE_SITE_COLLECT: run.Visit = Visit.Box; break;
            case EXPLORE_SITE_MONSTER or EXPLORE_SITE_ELITE or EXPLORE_SITE_BOSS: run.Visit = Visit.Fight; break;
            case EXPLORE_SITE_CAMP:
                (run.Visit, run.Remedies) = (Visit.Camp, role.RoadNumber(EXPLORE_COMMON_SUPPLY_MAX_TIMES));
                HelpNewcomer(role);
                break;
            case EXPLORE_SITE_RAND: Game.Any<Action<Run>>([MeetPedlar, MeetFriend, FindSome, ExplorationGames.Meet])(run); break;
        }
        Show(role, run);
    }

    /// <summary>Tells what is open where the team stands.</summary>
    public void Show(Role role, Run run)
    {
        switch (run.Visit)
        {
            case Visit.Fight: Fights.Offer(role, run); break;
            case Visit.Box: role.Send(new explore_collect_info_s2c()); break;
            case Visit.Camp: role.Send(new explore_camp_info_s2c((byte)run.Remedies)); break;
            case Visit.Shop: role.Send(new explore_star_mall_s2c([.. run.Goods])); break;
            case Visit.Favour: role.Send(new explore_intimacy_event_s2c(run.Favour)); break;
            case Visit.Game: ExplorationGames.Offer(role, run); break;
        }
        ExplorationFinds.Show(role, run);
    }

    /// <summary>The player is done here. One who is late, or says so twice, changes nothing.</summary>
    internal static void End(Role role, Visit visit)
    {
        if (role.Journey.Run is { } run && run.Visit == visit) run.Visit = Visit.None;
    }

    internal static Run At(Role role, Visit visit)
    {
        Refusal.If(role.Run.Visit != visit, Refusal.NotThere);
        return role.Run;
    }

    // Boxes

    /// <summary>A third of one of the things that the level has, a whole one at least. Heroes who have luck today find more, and every second box has something on top.</summary>
    void OpenBox(Role role, explore_collect_recv_c2s ask)
    {
        var run = At(role, Visit.Box);
        run.Visit = Visit.None;
        var lucky = ExplorationRuns.Lucky(game);
        var found = FoundOn(role.Level(run.Level));
        rw[] rewards = [new(found.protoid, Math.Max(1, Luck.Part((long)found.count * (Tenths + run.Heroes.Count(hero => lucky.Contains(role.Hero(hero).Proto))), Boxes * Tenths)), 0)];
        role.Win(rewards);
        if (Luck.Next(2) == 0) ExplorationFinds.Offer(role, run, [ExplorationFinds.Any(game, run)], isGift: true);
        role.Send(new explore_collect_recv_success_s2c(rewards));
    }

    /// <summary>All that the chests of the level would bring, this time.</summary>
    internal static rw FoundOn(explore_section_protoItem level) => Game.Any(Spoils.All(level.rewards.Skip(ExplorationFights.Lessons)));

    // Camps

    /// <summary>Nobody has a remedy yet when he comes to the very first tent: one lies there, so that he can use it.</summary>
    static void HelpNewcomer(Role role)
    {
        if (role.Journey.Passed.Count == 0 && role.Count(Things.Bandage) == 0) role.Win(new rw(Things.Bandage, 1, 0));
    }

    void Search(Role role, explore_camp_search_c2s ask)
    {
        var run = At(role, Visit.Camp);
        run.Visit = Visit.None;
        if (IsRested(role, run)) role.Win(ExplorationFights.PlainPrize(role, run));
        role.Send(new explore_camp_search_success_s2c());
        FindSome(run);
        ExplorationFinds.Show(role, run);
    }

    /// <summary>Who has used nothing still has both to choose from.</summary>
    static void StopTending(Role role, explore_camp_quit_c2s ask)
    {
        if (role.Journey.Run is not { Visit: Visit.Camp } run) return;
        if (run.Remedies < role.RoadNumber(EXPLORE_COMMON_SUPPLY_MAX_TIMES)) End(role, Visit.Camp);
        else role.Send(new explore_camp_info_s2c((byte)run.Remedies));
    }

    /// <summary>Who needs no rest looks under every stone.</summary>
    static bool IsRested(Role role, Run run)
    {
        Hero[] team = [.. run.Heroes.Select(role.Hero)];
        var most = team.Sum(hero => FieldTeam.MostHealth(role, hero));
        return ExploreDefine.IsRested(most - team.Sum(static hero => hero.Hurt), most);
    }

    void FindSome(Run run) => ExplorationFinds.LetChoose(game, run);

    // Pedlars

    /// <summary>The last of what she has is cheaper today.</summary>
    void MeetPedlar(Run run)
    {
        var goods = game.Table<rand_mall_proto>()._table.ToArray();
        Luck.Shuffle(goods);
        run.Visit = Visit.Shop;
        run.Goods = [.. goods.Take(MostGoods).Select(static (row, place) => new explore_star_mall_goods(row.Number, place == MostGoods - 1 ? row.cost_value * SalePercent / 100 : row.cost_value, 0))];
    }

    void Buy(Role role, explore_star_mall_buy_c2s ask)
    {
        var goods = At(role, Visit.Shop).Goods.Find(goods => goods.id == ask.id) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(goods.bought_tag != 0, Refusal.Failed);
        var row = game.Table<rand_mall_proto>().FindById(ask.id)!;
        role.Pay(row.cost_type, goods.price);
        goods.bought_tag = 1;
        rw[] bought = [new(row.protoId, row.count, 0)];
        role.Win(bought);
        role.Send(new explore_star_mall_buy_success_s2c(ask.id, bought));
    }

    // Moments with heroes

    void MeetFriend(Run run) => (run.Visit, run.Favour) = (Visit.Favour, int.Parse(Game.Any(game.Table<explore_intimacy_proto>()._table).id));

    /// <summary>No two heroes like the same answers.</summary>
    void Answer(Role role, explore_intimacy_event_option_c2s ask)
    {
        var run = At(role, Visit.Favour);
        Refusal.If(ask.option_index < 1 || ask.option_index > game.Table<explore_intimacy_proto>().FindById(run.Favour)!.options.Count, Refusal.Failed);
        run.Visit = Visit.None;
        var result = Favours.ResultOf(run.Favour, ask.option_index);
        hero_intimacy_change[] changes = [.. run.Heroes.Select(id => new hero_intimacy_change(id, Favours.TrustOf(role.Hero(id).Proto, result)))];
        foreach (var change in changes) role.GainTrust(role.Hero(change.heroid), change.change_intimacy);
        role.Send(new explore_intimacy_event_option_success_s2c(result, changes));
    }
}
