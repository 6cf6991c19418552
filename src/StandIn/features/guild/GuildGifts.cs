namespace StandIn;

[SavedAs("WishOfDay")]
public sealed class WishToday
{
    public bool IsMade;
}

/// <summary>Members can wish for items, and give them to each other.</summary>
public sealed class GuildGifts(Game game) : IFeature, IMembershipListener
{
    public void Register(Routes on)
    {
        on.Msg<guild_donate_query_list_c2s>((role, _) => role.Send(new guild_donate_list_s2c(role.Guild is { } guild ? [.. guild.Wishes.Select(wish => guild.Show(wish, role.Id))] : [])));
        on.Msg<guild_donate_publish_c2s>(Wish);
        on.Msg<guild_donate_donate_c2s>(Give);
        on.Msg<guild_donate_query_logs_c2s>((role, _) =>
        {
            var book = role.State<GiftBook>();
            role.Send(new guild_donate_logs_s2c(ToWire(book.Received), ToWire(book.Sent)));
        });
    }

    public void OnLogin(Role role) => role.Send(new guild_donate_init_s2c(role.Today<WishToday>().IsMade ? (byte)1 : (byte)0));

    public void NewDay(Role role) => role.Send(new guild_donate_update_today_tag_s2c(0));

    /// <summary>When a member leaves the guild, refunds the unfulfilled part of the member's wish.</summary>
    public void Leave(Guild guild, long role)
    {
        if (!BotPlayers.Is(role)) RefundWish(guild, game.Role(role));
        guild.RemoveWishOf(role);
    }

    void Wish(Role role, guild_donate_publish_c2s ask)
    {
        var (guild, today) = (role.GuildFor(), role.Today<WishToday>());
        Refusal.If(today.IsMade, Refusal.DailyLimitReached);
        var row = game.Table<guild_donate_proto>().GetOrRefuse(ask.protoid);
        Refusal.If(row.level > guild[GuildDefine.GUILD_LEVEL], Refusal.TooEarly);
        RefundWish(guild, role);
        role.Pay(ResourceTypeDefine.GUILD_SCORE, row.demandpoint);
        today.IsMade = true;
        role.Send(new guild_donate_update_today_tag_s2c(1));
        guild.Wish(role.Id, ask.protoid);
        role.Send(new guild_donate_publish_success_s2c());
    }

    static void RefundWish(Guild guild, Role role)
    {
        if (guild.Wishes.FirstOrDefault(wish => wish.Role == role.Id) is not { } old) return;
        var row = guild.RowOf(old);
        var share = Math.Max(0, row.demandnum - old.Givers.Count) * row.demandpoint / Math.Max(1, row.demandnum);
        // Adds the refunded marks without calling Give, which would count them as newly earned.
        role[RoleKey.KeyOfResource(ResourceTypeDefine.GUILD_SCORE)] += share;
    }

    void Give(Role role, guild_donate_donate_c2s ask)
    {
        const int experience = 5;
        var guild = role.GuildFor();
        var wish = guild.Wishes.FirstOrDefault(wish => wish.Role == ask.roleid) ?? throw new Refusal(Refusal.Failed);
        var (row, item) = (guild.RowOf(wish), role.ItemAt(ask.slot));
        Refusal.If(wish.Role == role.Id || wish.Givers.Contains(role.Id) || guild.IsFulfilled(wish) || item.Proto != row.demandid, Refusal.Failed);
        role.Take(item, 1);
        var rewards = role.Award(row.rewards);
        guild.Give(wish, role.Id);
        guild.AddExperience(experience);
        role.Report(PlayerAction.GaveToGuildMember);
        role.Send(new guild_donate_donate_success_s2c(rewards));
    }

    g_donate_log[] ToWire(IEnumerable<GiftBook.Gift> gifts) =>
        [.. gifts.Select(gift => new g_donate_log(game.Role(gift.Role).Display(), gift.Item, gift.Time))];
}
