using ItemType = Shared.ItemDefine.ItemType;

namespace StandIn;

public sealed partial class Role
{
    /// <summary>
    /// Gives rewards that the player did not request, such as gifts. Items that do not fit into the bag are sent by mail. For the player's own
    /// actions, use <see cref="Give(IEnumerable{rw})"/>, which refuses the request if the bag is full.
    /// </summary>
    /// <param name="text">The key of the mail's text, as for <see cref="Write"/>.</param>
    public void Receive(string text, params rw[] rewards)
    {
        var (fitting, left) = SplitByRoom(rewards);
        Give(fitting);
        if (left.Length > 0) Write(text, left);
    }

    /// <summary>Whether all rewards fit into the bag, and there is a free slot for each new hero.</summary>
    public bool HasRoomFor(IEnumerable<rw> rewards) => SplitByRoom(rewards).Left.Length == 0;

    /// <summary>Sells items to the player.</summary>
    /// <param name="max">The maximum number of purchases; 0 for no limit.</param>
    /// <param name="price">The price of a single purchase.</param>
    /// <param name="goods">The items in a single purchase.</param>
    /// <returns>All items that the player gets.</returns>
    public rw Buy(PurchaseCounts stock, int id, int count, int max, rw price, rw goods)
    {
        stock.Take(id, count, max > 0 ? max : int.MaxValue);
        Pay(price.protoid, (long)price.count * count);
        var bought = new rw(goods.protoid, checked(goods.count * count), 0);
        Give(bought);
        // Adds the item's ID, so that the client can offer to use the item immediately.
        bought.itemid = Bag.Items.FindLast(item => item.Proto == bought.protoid && !item.IsWorn && item.Count >= bought.count)?.Id ?? 0;
        return bought;
    }

    (rw[] Fitting, rw[] Left) SplitByRoom(IEnumerable<rw> rewards)
    {
        var (taken, beds) = (new Dictionary<ItemType, int>(), HeroCapacity - Company.Heroes.Count);
        (int Proto, int Count, int Fits)[] sorted = [.. rewards.GroupBy(static reward => reward.protoid)
            .Select(same => (Proto: same.Key, Count: same.Sum(static reward => reward.count))).Select(each => (each.Proto, each.Count, Fit(each.Proto, each.Count)))];
        return ([.. sorted.Where(static each => each.Fits > 0).Select(static each => new rw(each.Proto, each.Fits, 0))],
            [.. sorted.Where(static each => each.Fits < each.Count).Select(static each => new rw(each.Proto, each.Count - each.Fits, 0))]);

        int Fit(int proto, int count)
        {
            var type = TypeOf(proto);
            if (proto <= RoleKey.LastResource || type is ItemType.TITLE or ItemType.FRAME) return count;
            var joining = type == ItemType.HERO ? Math.Clamp(beds, 0, count) : 0;
            beds -= joining;
            var (pile, limitType) = (MaxStackSizeOf(proto), LimitTypeOf(type));
            var known = joining + StacksOf(proto).Sum(item => (long)Math.Max(0, pile - item.Count));
            var stacks = Math.Clamp((Math.Max(0, count - known) + pile - 1) / pile, 0, Math.Max(0, FreeSlotCount(type) - taken.GetValueOrDefault(limitType)));
            taken[limitType] = taken.GetValueOrDefault(limitType) + (int)stacks;
            return (int)Math.Min(count, known + stacks * pile);
        }
    }

    IResourceOwner? ResourceOwnerOf(int proto) =>
        proto > RoleKey.LastResource ? null : Game.Features.OfType<IResourceOwner>().FirstOrDefault(keeper => keeper.Owns(proto));
}
