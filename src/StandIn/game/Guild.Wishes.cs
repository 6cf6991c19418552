namespace StandIn;

public sealed class GuildWishes
{
    [JsonPropertyName("Open")] public List<GuildWish> Wishes = [];
}

public sealed class GuildWish
{
    public long Role;
    /// <summary>The item that the member wishes for, as the ID of a row in <see cref="guild_donate_proto"/>.</summary>
    public int Row;
    public int Time;
    /// <summary>The members who have given an item. Each member can only give once.</summary>
    public List<long> Givers = [];
}

public sealed class GiftBook
{
    public List<Gift> Received = [], Sent = [];

    public sealed record Gift(long Role, int Item, int Time);
}

public sealed partial class Guild
{
    /// <summary>The members' wishes. Fulfilled ones stay in the list for at least a day.</summary>
    public IReadOnlyList<GuildWish> Wishes => State<GuildWishes>().Wishes;

    public guild_donate_protoItem RowOf(GuildWish wish) => game.Table<guild_donate_proto>().FindById(wish.Row)!;

    public bool IsFulfilled(GuildWish wish) => wish.Givers.Count >= RowOf(wish).demandnum;

    /// <summary>Adds a member's wish and removes the member's earlier one.</summary>
    public void Wish(long role, int row)
    {
        var open = State<GuildWishes>().Wishes;
        open.RemoveAll(wish => wish.Role != role && IsFulfilled(wish) && game.Now - wish.Time >= Season.Day);
        var hadOne = open.RemoveAll(wish => wish.Role == role) > 0;
        var wish = new GuildWish { Role = role, Row = row, Time = game.Now };
        open.Add(wish);
        SendWish(wish, isNew: !hadOne);
    }

    public void RemoveWishOf(long role) => State<GuildWishes>().Wishes.RemoveAll(wish => wish.Role == role);

    public void Give(GuildWish wish, long giver)
    {
        wish.Givers.Add(giver);
        var item = RowOf(wish).demandid;
        if (!BotPlayers.Is(wish.Role))
        {
            var role = game.Role(wish.Role);
            role.Receive(Mail.NoRoom, new rw(item, 1, 0));
            Write(role.State<GiftBook>().Received, new GiftBook.Gift(giver, item, game.Now));
        }
        if (!BotPlayers.Is(giver)) Write(game.Role(giver).State<GiftBook>().Sent, new GiftBook.Gift(wish.Role, item, game.Now));
        Report(GuildAction.Gifts);
        SendWish(wish, isNew: false);
    }

    public g_donate Show(GuildWish wish, long to) =>
        new(game.Role(wish.Role).Display(), wish.Row, wish.Givers.Count, wish.Givers.Contains(to) ? (byte)1 : (byte)0);

    /// <summary>Sends a wish to all members. Each message also says whether the receiver has already given something.</summary>
    void SendWish(GuildWish wish, bool isNew)
    {
        foreach (var player in Players)
        {
            var shown = Show(wish, player.Id);
            player.Send(isNew ? new guild_donate_add_data_s2c(shown) : new guild_donate_update_data_s2c(shown));
        }
    }

    static void Write(List<GiftBook.Gift> book, GiftBook.Gift gift)
    {
        const int kept = 40;
        book.Insert(0, gift);
        if (book.Count > kept) book.RemoveAt(kept);
    }
}
