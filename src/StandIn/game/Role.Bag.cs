namespace StandIn;

// What the role owns.
public sealed partial class Role
{
    const int FirstSlot = 4001;
    const int LastSlot = 6000;
    /// <summary>The number of pieces, in an item's record.</summary>
    const uint CountKey = 3001;
    const int UsedUp = 0;

    Bag Bag => State<Bag>();

    /// <summary>How much there is of a resource or an item.</summary>
    public long Count(int proto) =>
        proto <= RoleKey.LastResource ? this[RoleKey.OfResource(proto)] : Bag.Items.Where(item => item.Proto == proto).Sum(item => (long)item.Count);

    public void Give(params IEnumerable<rw> rewards)
    {
        foreach (var reward in rewards) Give(reward.protoid, reward.count);
    }

    public void Give(int proto, int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        if (count == 0) return;
        if (proto <= RoleKey.LastResource) this[RoleKey.OfResource(proto)] += count;
        else if (Bag.Items.Find(item => item.Proto == proto) is { } known) SetCount(known, known.Count + count);
        else AddItem(proto, count);
    }

    /// <summary>Takes a price, or refuses the request when the role does not own as much.</summary>
    public void Pay(int proto, int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        Refusal.If(Count(proto) < count, Lack(proto));
        if (proto <= RoleKey.LastResource) this[RoleKey.OfResource(proto)] -= count;
        else TakeItems(proto, count);
    }

    public IEnumerable<i> Items() => Bag.Items.Select(ToWire);

    static int Lack(int proto) => proto switch
    {
        2 => Refusal.NotEnoughGold,
        3 => Refusal.NotEnoughStamina,
        <= RoleKey.LastResource => Refusal.NotEnoughMoney,
        _ => Refusal.NotEnoughItems,
    };

    void AddItem(int proto, int count)
    {
        var slot = Enumerable.Range(FirstSlot, LastSlot - FirstSlot + 1).Except(Bag.Items.Select(item => item.Slot)).FirstOrDefault();
        Refusal.If(slot == 0, Refusal.BagIsFull);
        var item = new BagItem { Id = ++Bag.LastId, Proto = proto, Count = count, Slot = slot };
        Bag.Items.Add(item);
        Send(new add_item_s2c(ToWire(item)));
    }

    void TakeItems(int proto, int count)
    {
        foreach (var item in Bag.Items.Where(item => item.Proto == proto).ToArray())
        {
            var taken = Math.Min(item.Count, count);
            SetCount(item, item.Count - taken);
            count -= taken;
            if (count == 0) return;
        }
    }

    void SetCount(BagItem item, int count)
    {
        item.Count = count;
        if (count > 0)
        {
            Send(new update_item_s2c(item.Id, [RoleKey.Attribute(CountKey, count)]));
            return;
        }
        Bag.Items.Remove(item);
        Send(new delete_item_s2c(item.Id, UsedUp));
    }

    static i ToWire(BagItem item) => new()
    {
        itemid = item.Id, protoid = item.Proto, count = item.Count, slot = item.Slot,
        lefttime_s = [], rand_no = "", extra_effects = [], ic_list = [], ic_ports = [], minor_skillids = [], tbd_minor_skillids = [],
    };
}

public sealed class Bag
{
    public long LastId;
    public List<BagItem> Items = [];
}

public sealed class BagItem
{
    public long Id;
    public int Proto;
    public int Count;
    public int Slot;
}
