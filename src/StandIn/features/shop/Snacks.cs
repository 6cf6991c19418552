using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>
/// The Snack Bars of all towns. The goods depend on the bar's level. Owners and visitors have separate daily stocks, since a single visitor could
/// otherwise buy everything each morning.
/// </summary>
public sealed class Snacks(Game game) : IFeature
{
    /// <summary>When a visitor buys something, the owner of the Snack Bar receives the price divided by this number.</summary>
    const int OwnerShareDivisor = 10;

    [SavedAs("SnacksOfDay")]
    public sealed class DailySnacks : PurchaseCounts;

    [SavedAs("SnacksOfGuests")]
    public sealed class VisitorSnacks : PurchaseCounts;

    /// <summary>The player whose Snack Bar the role is visiting. Reset at the next visit or login.</summary>
    [SavedAs("Stool")]
    public sealed class SnackBarVisit
    {
        public long Host;
    }

    public void Register(Routes on)
    {
        on.Msg<snake_buy_c2s>((role, ask) => role.Send(new snake_buy_success_s2c([Sell(role, role, ask.id, ask.count)])));
        on.Msg<snake_buy_other_c2s>(BuyAsGuest);
    }

    public void OnLogin(Role role)
    {
        role.State<SnackBarVisit>().Host = 0;
        role.Send(new snake_init_s2c(ToWire(role.Today<DailySnacks>())));
    }

    public void NewDay(Role role)
    {
        role.Send(new snake_clear_bought_s2c());
        var host = role.State<SnackBarVisit>().Host;
        if (game.Registry.Roles.ContainsValue(host)) SendGuestPurchases(role, game.Role(host));
    }

    /// <summary>Remembers whose bar the visitor is in, so that the visitor's client is notified when others buy something there.</summary>
    internal static void RememberHost(Role guest, Role host) => guest.State<SnackBarVisit>().Host = host.Id;

    static void SendGuestPurchases(Role guest, Role host) => guest.Send(new inspect_update_snake_bought_list_s2c(GuestPurchasesOf(host), host.Id));

    public static snake_bought[] GuestPurchasesOf(Role host) => ToWire(host.Today<VisitorSnacks>());

    static snake_bought[] ToWire(PurchaseCounts stock) => [.. stock.Counts.Select(static sold => new snake_bought(sold.Key, sold.Value))];

    void BuyAsGuest(Role role, snake_buy_other_c2s ask)
    {
        var host = game.Get<Visits>().OtherPlayer(role, ask.roleid);
        RememberHost(role, host);
        var bought = Sell(role, host, ask.id, ask.count);
        var (profile, price) = (host.State<TownProfile>(), checked(RowOf(ask.id).pricecount * ask.count));
        profile.UncollectedCoins += price / OwnerShareDivisor;
        profile.Note(new TownProfile.Visit(game.Now, role.Id, (byte)BuildingInfoDefine.BuildingVisitType.SNAKE_BUY) { TakenItems = [bought.protoid, bought.count], PaidCoins = price });
        Visits.SendCoins(host);
        role.Send(new snake_buy_other_success_s2c([bought]));
    }

    rw Sell(Role role, Role host, int id, int count)
    {
        var (row, isOwner) = (RowOf(id), role.Id == host.Id);
        PurchaseCounts stock = isOwner ? host.Today<DailySnacks>() : host.Today<VisitorSnacks>();
        var level = host.WorkingBuilding(BuildingType.SNACKBAR)?.Level ?? 0;
        // The maximum number of purchases at the bar's level. 0 means that the item is not sold at this level. If the item's row defines no limits at
        // all, it is sold without a limit.
        var max = SnackRules.DailyLimitAt(row, level) ?? 0;
        Refusal.If(level < 1 || (max < 1 && row.pricetimes.Count > 0), Refusal.TooEarly);
        var bought = role.Buy(stock, id, count, max, new rw(ResourceTypeDefine.DROP_TYPE_COIN, row.pricecount, 0), new rw(row.mallid, row.mallnum, 0));
        if (isOwner) role.Send(new snake_update_bought_s2c(new snake_bought(id, stock.Counts[id])));
        else foreach (var guest in Talks.Listeners(game).Select(game.Role).Where(guest => guest.State<SnackBarVisit>().Host == host.Id))
            SendGuestPurchases(guest, host);
        return bought;
    }

    snack_protoItem RowOf(int id) => game.Table<snack_proto>().GetOrRefuse(id);
}
