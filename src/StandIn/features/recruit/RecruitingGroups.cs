namespace StandIn;

public sealed class GuestGroup
{
    public byte Page, Index;
    public byte State = (byte)RecruitState.Random;
    [JsonPropertyName("Since")] public int RevealTime;
    public int[] Heroes = [];
}

public sealed class GuestList
{
    [JsonPropertyName("Time")] public int EventNumber = -1;
    public List<GuestGroup> Groups = [];
    /// <summary>Whether the guest list was available when the client was last notified.</summary>
    [JsonPropertyName("IsToldOpen")] public bool WasOpen;
    /// <summary>The unlocked pages, as last sent to the client.</summary>
    [JsonPropertyName("ToldPages")] public HashSet<byte> SentPages = [];
}

/// <summary>
/// The first two players who have recruited a group. The last page of a player's guest list is unlocked once a different player has recruited a
/// group. First therefore unlocks this page for everybody else, and Second unlocks it for First.
/// </summary>
public sealed class GuestListPioneers
{
    [JsonPropertyName("Time")] public int EventNumber = -1;
    public long First, Second;
}

/// <summary>The guest list: for a week, players can reveal random groups of five heroes, and recruit each group as a whole.</summary>
public sealed class RecruitingGroups(Game game) : IFeature, IProductSeller
{
    const int GroupSize = 5, GroupsPerPage = 3;
    const string BuyingHoursRow = "2";

    /// <summary>The time from the start of the event until the second page is unlocked.</summary>
    const int SecondPageDelay = 2 * Season.Day;
    /// <summary>The time from the start of the event until a simulated player unlocks the third page, if no other player has done so.</summary>
    const int BotUnlockDelay = Season.Day + Season.Day / 2;

    static readonly byte[] pages = [(byte)RecruitType.Normal, (byte)RecruitType.NEWS, (byte)RecruitType.GUILD];

    Season Days => EventCalendar.GuestList(game);

    public void Register(Routes on)
    {
        on.Msg<pre_recruit_rand_c2s>(RevealGroup);
        on.Msg<pre_recruit_buy_c2s>((role, ask) =>
        {
            RecruitGroup(role, ask.type, ask.index, RecruitState.Buy, price => role.Pay(ResourceTypeDefine.GOLD, price.gold));
            role.Send(new pre_recruit_buy_success_s2c(ask.type, ask.index));
        });
        on.Msg<pre_recruit_charge_gold_buy_c2s>((role, ask) =>
        {
            RecruitGroup(role, ask.type, ask.index, RecruitState.Overdue, price => PayBoughtGold(role, price.chargeid));
            role.Send(new pre_recruit_charge_gold_buy_suc_s2c(ask.type, ask.index));
        });
    }

    public void OnLogin(Role role)
    {
        var (tag, left, list) = StateOf(role);
        role.Send(new pre_recruit_init_s2c(tag, left, list));
    }

    public void CatchUp(Role role)
    {
        if (!role.IsPlaying) return;
        var list = role.State<GuestList>();
        var isOpen = Days.At(game).State == Season.Running;
        foreach (var group in list.Groups.Where(group => group.State == (byte)RecruitState.Buy && game.Now >= group.RevealTime + BuyingTime).ToArray())
        {
            group.State = (byte)RecruitState.Overdue;
            role.Send(new pre_recruit_update_button_s2c(ToWire(group), group.Page));
        }
        if (isOpen != list.WasOpen)
        {
            var (tag, left, tabs) = StateOf(role);
            role.Send(isOpen ? new pre_recruit_act_start_s2c(tag, left, tabs) : new pre_recruit_act_end_s2c(tag, left));
        }
        foreach (var page in pages.Where(page => IsOpen(role, page) && list.SentPages.Add(page)))
            role.Send(new pre_recruit_update_unlock_tag_s2c(page, 1, OpenerOf(role, page)));
    }

    void RevealGroup(Role role, pre_recruit_rand_c2s ask)
    {
        Refusal.If(Days.At(game).State != Season.Running || !IsOpen(role, ask.type), Refusal.TooEarly);
        var group = GroupOf(role, ask.type, ask.index, RecruitState.Random);
        var (pool, tavern) = (new HeroDraw(game, game.Table<pre_recruit_card_pool_proto>().First()!.herolist, []), new Tavern());
        group.State = (byte)RecruitState.Buy;
        group.RevealTime = game.Now;
        group.Heroes = [.. Enumerable.Range(0, GroupSize).Select(_ => pool.Draw(tavern))];
        role.Send(new pre_recruit_update_button_s2c(ToWire(group), ask.type));
        role.Send(new pre_recruit_rand_result_s2c(ask.type, ask.index));
    }

    void RecruitGroup(Role role, byte page, byte index, RecruitState state, Action<pre_recruit_charge_protoItem> pay)
    {
        var group = GroupOf(role, page, index, state);
        Refusal.If(role.Company.Heroes.Count + group.Heroes.Length > role.HeroCapacity, Refusal.NoRoomForHeroes);
        pay(game.Table<pre_recruit_charge_proto>().Find($"{page}_{index}") ?? throw new Refusal(Refusal.Failed));
        DeliverGroup(role, group);
    }

    void DeliverGroup(Role role, GuestGroup group)
    {
        role.Receive(Mail.NoRoom, [.. group.Heroes.Select(static hero => new rw(Items.HeroCardOffset + hero, 1, 0))]);
        group.State = (byte)RecruitState.Owner;
        RecordPioneer(role);
        role.Send(new pre_recruit_update_button_s2c(ToWire(group), group.Page));
    }

    public bool Sells(recharge_protoItem product) => RowOf(product) is not null;

    /// <summary>
    /// Always refuses, since the general purchase request does not sell groups of heroes for gold. Clients send
    /// <see cref="pre_recruit_charge_gold_buy_c2s"/> instead.
    /// </summary>
    public void Check(Role role, recharge_protoItem product) => throw new Refusal(Refusal.Failed);

    /// <summary>Delivers a group that was paid for with money. Late or repeated payments are refunded as gold.</summary>
    public void Deliver(Role role, recharge_protoItem product)
    {
        if (Current(role).Groups.Find(group => group.State == (byte)RecruitState.Overdue && $"{group.Page}_{group.Index}" == RowOf(product)!.id) is { } group)
            DeliverGroup(role, group);
        else role.Give(ResourceTypeDefine.GOLD, product.marlusegoldnum);
    }

    pre_recruit_charge_protoItem? RowOf(recharge_protoItem product) =>
        game.Table<pre_recruit_charge_proto>()._table.Find(row => row.chargeid == product.chargeid);

    /// <summary>
    /// Charges the role for a group that was not recruited in time. Players can still recruit such a group, but only with gold that was bought with
    /// real money.
    /// </summary>
    static void PayBoughtGold(Role role, int pack)
    {
        if (role.Product(pack) is not { marlusegoldnum: > 0 } product) throw new Refusal(Refusal.NotFound);
        role.PayBoughtGold(product.marlusegoldnum);
        role.CountPurchase(product);
    }

    GuestGroup GroupOf(Role role, byte page, byte index, RecruitState state) =>
        Current(role).Groups.Find(group => group.Page == page && group.Index == index && group.State == (byte)state) ?? throw new Refusal(Refusal.Failed);

    /// <summary>Returns the role's guest list. It gets new groups when the next event starts, and keeps the old ones until then.</summary>
    GuestList Current(Role role)
    {
        var (list, days) = (role.State<GuestList>(), Days.At(game));
        if (list.Groups.Count > 0 && (days.State != Season.Running || days.Number == list.EventNumber)) return list;
        (list.EventNumber, list.SentPages) = (days.Number, []);
        list.Groups = [.. pages.SelectMany(static page => Enumerable.Range(1, GroupsPerPage).Select(index => new GuestGroup { Page = page, Index = (byte)index }))];
        return list;
    }

    (byte Tag, int Left, pre_recruit_tab[] Pages) StateOf(Role role)
    {
        var (list, days) = (Current(role), Days.At(game));
        list.WasOpen = days.State == Season.Running;
        list.SentPages = [.. pages.Where(page => IsOpen(role, page))];
        pre_recruit_tab[] tabs = [.. pages.Select(page => new pre_recruit_tab(page, list.SentPages.Contains(page) ? (byte)1 : (byte)0, OpenerOf(role, page),
            [.. list.Groups.Where(group => group.Page == page).Select(ToWire)]))];
        return (list.WasOpen ? (byte)1 : (byte)0, list.WasOpen ? days.Left : Days.UntilNext(game), tabs);
    }

    /// <summary>
    /// Whether a page is unlocked. The second page is unlocked after some time, and the third when another player has recruited a group.
    /// </summary>
    bool IsOpen(Role role, byte page) => (RecruitType)page switch
    {
        RecruitType.Normal => true,
        RecruitType.NEWS => HasRunFor(SecondPageDelay),
        RecruitType.GUILD => PioneerFor(role) != 0,
        _ => false,
    };

    /// <summary>Also true when the event is over.</summary>
    bool HasRunFor(int seconds) => Days.At(game) is not { State: Season.Running } days || Days.Length - days.Left >= seconds;

    display_role OpenerOf(Role role, byte page) =>
        page == (byte)RecruitType.GUILD && PioneerFor(role) is not 0 and var other ? game.Role(other).Display() : new display_role { rolename = "" };

    GuestListPioneers Pioneers
    {
        get
        {
            var (pioneers, days) = (game.Store.Get<GuestListPioneers>(nameof(GuestListPioneers)), Days.At(game));
            if (days.State == Season.Running && pioneers.EventNumber != days.Number)
            {
                pioneers.EventNumber = days.Number;
                pioneers.First = pioneers.Second = 0;
            }
            return pioneers;
        }
    }

    public void RemoveRole(Role role)
    {
        var pioneers = Pioneers;
        if (pioneers.First == role.Id) (pioneers.First, pioneers.Second) = (pioneers.Second, 0);
        if (pioneers.Second == role.Id) pioneers.Second = 0;
    }

    /// <summary>
    /// The last page of hero groups is unlocked once another player has recruited a group. Returns the ID of this player. If there is no such player
    /// yet, returns 0 at first, and the ID of a simulated player after <see cref="BotUnlockDelay"/> seconds. Each event has a different simulated player.
    /// </summary>
    long PioneerFor(Role role)
    {
        var other = Pioneers.First != role.Id ? Pioneers.First : Pioneers.Second;
        return other != 0 || !HasRunFor(BotUnlockDelay) ? other : BotFor(Days.Latest(game));
    }

    long BotFor(int time) =>
        Enumerable.Range(time, BotPlayers.Visitors).Select(static number => BotPlayers.IdOf(number % BotPlayers.Visitors)).FirstOrDefault(id => BotPlayers.ExistsIn(game, id));

    void RecordPioneer(Role role)
    {
        var pioneers = Pioneers;
        if (pioneers.First == 0) pioneers.First = role.Id;
        else if (pioneers.Second == 0 && pioneers.First != role.Id) pioneers.Second = role.Id;
    }

    int BuyingTime => (game.Table<pre_recruit_common_proto>().Find(BuyingHoursRow)?.value ?? 0) * Season.Hour;

    static pre_recruit_button ToWire(GuestGroup group) => new(group.Index, group.State, group.RevealTime, group.Heroes);
}
