namespace StandIn;

public sealed class GiftsToday
{
    /// <summary>By hero.</summary>
    [JsonPropertyName("Heroes")] public SortedDictionary<long, int> GiftCounts = [];
}

/// <summary>Gifts increase heroes' trust. When a hero's trust is high enough, certain items raise it to the next level.</summary>
public sealed class Favour(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<intimacy_send_gift_c2s>(GiveGift);
        on.Msg<intimacy_break_c2s>(RaiseTrustLevel);
    }

    public void OnLogin(Role role) => role.Send(new intimacy_init_s2c([.. role.Company.Heroes.Select(hero =>
        new hero_intimacy { heroid = hero.Id, intimacy = hero.Trust, level = hero.TrustLevel, day_gift_times = role.State<GiftsToday>().GiftCounts.GetValueOrDefault(hero.Id) })]));

    public void NewDay(Role role)
    {
        var gifts = role.State<GiftsToday>().GiftCounts;
        foreach (var hero in gifts.Keys) role.Send(new intimacy_update_day_gift_times_s2c(hero, 0));
        gifts.Clear();
    }

    /// <summary>
    /// Sends the response before removing the item from the bag, since the client still shows the item while it handles the response.
    /// </summary>
    void GiveGift(Role role, intimacy_send_gift_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        var gift = role.ItemAt(ask.slot);
        var today = role.State<GiftsToday>().GiftCounts;
        var liking = role.HeroRow(hero.Proto).favorgift.Find(liked => liked.list[0] == gift.Proto)?.list ?? throw new Refusal(Refusal.Failed);
        Refusal.If(hero.TrustLevel < liking[2], Refusal.TooEarly);
        var count = today.GetValueOrDefault(hero.Id);
        Refusal.If(count >= LevelOf(hero).maxgift, Refusal.DailyLimitReached);
        role.Send(new intimacy_send_gift_success_s2c(hero.Id));
        role.GainTrust(hero, liking[1]);
        role.Send(new intimacy_update_day_gift_times_s2c(hero.Id, today[hero.Id] = count + 1));
        role.Use(gift);
        role.Report(PlayerAction.GaveHeroGift, [hero.Id]);
    }

    /// <summary>Subtracts the amount of trust that was required for the level, and keeps the rest.</summary>
    void RaiseTrustLevel(Role role, intimacy_break_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        var needed = LevelOf(hero).upvalue;
        Refusal.If(needed == 0, Refusal.MaxLevelReached);
        Refusal.If(hero.Trust < needed, Refusal.TooEarly);
        foreach (var price in role.HeroRow(hero.Proto).favorbreakitems[hero.TrustLevel - 1].list.Chunk(2)) role.Pay(price[0], price[1]);
        (hero.Trust, hero.TrustLevel) = (hero.Trust - needed, hero.TrustLevel + 1);
        role.Send(new intimacy_update_level_s2c(hero.Id, hero.Trust, hero.TrustLevel, 0, 0, 0));
        role.Report(PlayerAction.RaisedTrustLevel);
        role.Send(new intimacy_break_success_s2c(hero.Id));
    }

    intimacy_level_protoItem LevelOf(Hero hero) => game.Table<intimacy_level_proto>().FindById(hero.TrustLevel)!;
}
