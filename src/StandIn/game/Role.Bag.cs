using static Shared.CommonValueDefine;
using static Shared.ItemAttrKey;
using ItemType = Shared.ItemDefine.ItemType;
using Slots = Shared.ItemDefine;

namespace StandIn;

public sealed partial class Role
{
    const int UsedUpReason = 0;
    const int UnlimitedStack = int.MaxValue;

    public Bag Bag => State<Bag>();

    /// <summary>Returns the amount of a resource or an item. Items that heroes wear do not count, since they cannot be spent.</summary>
    public long Count(int proto) =>
        ResourceOwnerOf(proto) is { } keeper ? keeper.Count(this, proto) : proto <= RoleKey.LastResource ? this[RoleKey.KeyOfResource(proto)]
            : StacksOf(proto).Sum(item => (long)item.Count);

    IEnumerable<BagItem> StacksOf(int proto) => Bag.Items.Where(item => item.Proto == proto && !item.IsWorn);

    public void Give(params IEnumerable<rw> rewards)
    {
        foreach (var reward in rewards) Give(reward.protoid, reward.count);
    }

    /// <summary>Gives resources or items. A hero's card becomes a hero immediately if the player has room for another hero.</summary>
    public void Give(int proto, int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        if (count == 0) return;
        if (ResourceOwnerOf(proto) is { } keeper) keeper.Change(this, proto, count);
        else if (proto == ResourceTypeDefine.EXPRES) GainExperience(count);
        else if (proto <= RoleKey.LastResource)
        {
            this[RoleKey.KeyOfResource(proto)] += count;
            if (proto == ResourceTypeDefine.GUILD_SCORE) AddGuildScore(count);
        }
        else if (TypeOf(proto) == ItemType.HERO) JoinByCard(proto, count);
        else if (TypeOf(proto) is ItemType.TITLE or ItemType.FRAME) AddToWardrobe(proto);
        else GiveItems(proto, count);
    }

    /// <summary>Takes a price. Refuses if the role has too little.</summary>
    /// <param name="isSpent">False if the price may be returned later. In that case, it does not count for tasks. Otherwise, players could complete
    /// tasks by paying and then cancelling.</param>
    public void Pay(int proto, long count, bool isSpent = true)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        if (Count(proto) < count) throw new Refusal(ShortageCodeOf(proto), count);
        if (proto == ResourceTypeDefine.ELECTOR && isSpent) Report(PlayerAction.SpentPower, checked((int)count));
        if (proto == ResourceTypeDefine.GOLD && count > 0) Report(PlayerAction.SpentGold, checked((int)count));
        if (proto == ResourceTypeDefine.PHYSICAL && isSpent) Report(PlayerAction.SpentStamina, checked((int)count));
        if (ResourceOwnerOf(proto) is { } keeper) keeper.Change(this, proto, checked((int)-count));
        else if (proto <= RoleKey.LastResource) this[RoleKey.KeyOfResource(proto)] -= count;
        else TakeItems(proto, checked((int)count));
    }

    /// <summary>Charges a price that must be paid with bought gold. In editions that do not sell gold, any gold is accepted.</summary>
    public void PayBoughtGold(long price)
    {
        if (Account.CanBuyGold() && this[RoleKey.BoughtGold] < price) throw new Refusal(Refusal.NotEnoughBoughtGold, price);
        ChangeBoughtGold(-price);
        Pay(ResourceTypeDefine.GOLD, price);
    }

    /// <summary>
    /// Changes the amount of bought gold. Only some editions use this amount, but purchases are counted in all editions, since players can change to
    /// a different edition.
    /// </summary>
    public void ChangeBoughtGold(long gold)
    {
        if (Account.CanBuyGold()) this[RoleKey.BoughtGold] += gold;
        else if (gold > 0) Record.Numbers[RoleKey.BoughtGold] = Record.Numbers.GetValueOrDefault(RoleKey.BoughtGold) + gold;
    }

    public IEnumerable<i> Items() => Bag.Items.Select(ToWireWithNumber);

    public BagItem ItemAt(int slot) => Bag.Items.Find(item => item.Slot == slot) ?? throw new Refusal(Refusal.NotEnoughItems);

    public void Take(BagItem item, int count)
    {
        Refusal.If(count <= 0 || item.IsWorn || item.Count < count, Refusal.NotEnoughItems);
        SetCount(item, item.Count - count);
    }

    /// <summary>
    /// Uses up items, which counts for tasks. For items that are sold, given away or used as building material, call <see cref="Take"/> or
    /// <see cref="Pay"/> instead.
    /// </summary>
    public void Use(BagItem item, int count = 1)
    {
        Take(item, count);
        Report(PlayerAction.UsedItem, count);
    }

    public void Use(int proto, int count = 1)
    {
        Pay(proto, count);
        if (count > 0) Report(PlayerAction.UsedItem, count);
    }

    public void UseOrPay(int proto, int gold)
    {
        if (proto != 0 && Count(proto) > 0) Use(proto);
        else Pay(ResourceTypeDefine.GOLD, gold);
    }

    /// <summary>Changes an item and sends the changed attributes to the client.</summary>
    public void Change(BagItem item, Action<BagItem> change)
    {
        var before = Attributes(item);
        change(item);
        var changed = ChangedAttributes(before, Attributes(item));
        if (changed.Length > 0) Send(new update_item_s2c(item.Id, changed));
    }

    public ItemType TypeOf(int proto) => (ItemType)(Row(proto)?.type ?? 0);

    public item_protoItem? Row(int proto) => Game.Table<item_proto>().FindById(proto);

    public int FindFreeSlot(int proto)
    {
        var type = TypeOf(proto);
        Refusal.If(FreeSlotCount(type) <= 0, Refusal.BagIsFull);
        var (first, last) = SlotsOf(type);
        var taken = Bag.Items.Select(static item => item.Slot).ToHashSet();
        return Enumerable.Range(first, last - first + 1).First(slot => !taken.Contains(slot));
    }

    static (int First, int Last) SlotsOf(ItemType type) => type switch
    {
        ItemType.ITEM_CLASS_IC => (Slots.IC_SLOT_INDEX, Slots.IC_SLOT_ENDEX),
        ItemType.HERO_CHIP => (Slots.CHIP_STRT_INDEX, Slots.CHIP_END_INDEX),
        ItemType.AMULET => (Slots.AMULET_SLOT_INDEX, Slots.AMULET_SLOT_ENDEX),
        _ => (Slots.PACKAGE_SLOT_INDEX, Slots.PACKAGE_SLOT_ENDEX),
    };

    int FreeSlotCount(ItemType type)
    {
        var ((first, last), limitType) = (SlotsOf(type), LimitTypeOf(type));
        return Math.Min(last - first + 1 - Bag.Items.Count(item => item.Slot >= first && item.Slot <= last),
            Room(type) - Bag.Items.Count(item => !item.IsWorn && LimitTypeOf(TypeOf(item.Proto)) == limitType));
    }

    internal static int ShortageCodeOf(int proto) => proto switch
    {
        ResourceTypeDefine.GOLD => Refusal.NotEnoughGold,
        ResourceTypeDefine.PHYSICAL => Refusal.NotEnoughStamina,
        <= RoleKey.LastResource => ResourceTypeDefine.SOME_NOT_ENOUGH + proto,
        _ => ResourceTypeDefine.ITEM_NOT_ENOUGH + proto,
    };

    /// <summary>Both lists must contain the same keys in the same order.</summary>
    static kvobject[] ChangedAttributes(kvobject[] before, kvobject[] after) =>
        [.. after.Zip(before).Where(pair => !AreEqual(pair.First.value, pair.Second.value)).Select(pair => pair.First)];

    internal static bool AreEqual(object? a, object? b) => (a, b) switch
    {
        (int[] one, int[] other) => one.SequenceEqual(other),
        (Pair<byte>[] one, Pair<byte>[] other) => one.Select(pair => (pair.first, pair.second)).SequenceEqual(other.Select(pair => (pair.first, pair.second))),
        (Ternary<int>[] one, Ternary<int>[] other) => one.Select(each => (each.first, each.second, each.third)).SequenceEqual(other.Select(each => (each.first, each.second, each.third))),
        _ => Equals(a, b),
    };

    /// <summary>
    /// Returns the type whose limit applies to an item. Robots, chips, amulets and hero chips each have their own limit. All other items share one.
    /// </summary>
    static ItemType LimitTypeOf(ItemType type) =>
        type is ItemType.EQUIP or ItemType.ITEM_CLASS_IC or ItemType.AMULET or ItemType.HERO_CHIP ? type : ItemType.COST;

    int Room(ItemType type) => LimitTypeOf(type) switch
    {
        ItemType.EQUIP or ItemType.ITEM_CLASS_IC => CommonSetting(COMMON_MAXICPORT_VALUE) + CommonSetting(COMMON_ONCEICPORT_VALUE) * (int)this[AttrKeyDefine.ATTR_SELF_IC_PACK_EXPAND_TIMES],
        ItemType.AMULET => CommonSetting(COMMON_MAXAMULETCOUNT),
        ItemType.HERO_CHIP => int.MaxValue,
        _ => CommonSetting(COMMON_MAXITEN_VALUE) + CommonSetting(COMMON_ONCEITEN_VALUE) * (int)this[AttrKeyDefine.ATTR_SELF_PACKAGE_EXPAND_TIMES],
    };

    /// <param name="row">A key in <see cref="CommonValueDefine"/>.</param>
    internal int CommonSetting(string row, int index = 0) => Game.Table<common_data_proto>().Find(row)?.value.ElementAtOrDefault(index) ?? 0;

    int MaxStackSizeOf(int proto) => Row(proto)?.maxpile is > 0 and var max ? max : UnlimitedStack;

    void GiveItems(int proto, int count)
    {
        var pile = MaxStackSizeOf(proto);
        foreach (var item in StacksOf(proto).Where(item => item.Count < pile).ToArray())
        {
            var added = Math.Min(count, pile - item.Count);
            SetCount(item, item.Count + added);
            count -= added;
            if (count == 0) return;
        }
        for (; count > 0; count -= Math.Min(count, pile)) AddItem(proto, Math.Min(count, pile));
    }

    void AddItem(int proto, int count)
    {
        var item = new BagItem { Proto = proto, Count = count };
        ItemRandomizer.AddRandomProperties(this, item);
        Give(item);
    }

    public void Give(BagItem item)
    {
        (item.Id, item.Slot) = (++Bag.LastId, FindFreeSlot(item.Proto));
        Bag.Items.Add(item);
        Send(new add_item_s2c(ToWireWithNumber(item)));
        if (TypeOf(item.Proto) == ItemType.EQUIP && Handbook.Robots.Add(item.Proto)) Send(new collection_robot_add_s2c([item.Proto]));
    }

    void TakeItems(int proto, int count)
    {
        foreach (var item in StacksOf(proto).ToArray())
        {
            var taken = Math.Min(item.Count, count);
            SetCount(item, item.Count - taken);
            count -= taken;
            if (count == 0) return;
        }
    }

    void SetCount(BagItem item, int count)
    {
        if (count > 0)
        {
            Change(item, changed => changed.Count = count);
            return;
        }
        Bag.Items.Remove(item);
        Send(new delete_item_s2c(item.Id, UsedUpReason));
    }

    static kvobject[] Attributes(BagItem item) =>
    [
        kvobject.Of(ITEM_ATTR_GRADE, item.Grade), kvobject.Of(ITEM_ATTR_COUNT, item.Count), kvobject.Of(ITEM_ATTR_SLOT, item.Slot),
        kvobject.Of(ITEM_ATTR_LEVEL, item.Level), kvobject.Of(ITEM_ATTR_EXP, item.Experience),
        new() { key = ITEM_ATTR_MINOR_SKILLIDS, value = item.Skills }, new() { key = ITEM_ATTR_TBD_SKILLIDS, value = item.NewSkills },
    ];

    /// <summary>
    /// Converts an item to the form that is sent to the client. If the player has several amulets of one type, adds a number to their names.
    /// </summary>
    i ToWireWithNumber(BagItem item)
    {
        if (item.Number == 0 && TypeOf(item.Proto) == ItemType.AMULET)
            item.Number = Enumerable.Range(1, Bag.Items.Count).Except(Bag.Items.Where(other => other.Proto == item.Proto).Select(static other => other.Number)).First();
        var wire = ToWire(item);
        if (item.Number > 1) wire.rand_no = $" #{item.Number}";
        return wire;
    }

    internal static i ToWire(BagItem item) => new()
    {
        itemid = item.Id, protoid = item.Proto, count = item.Count, slot = item.Slot, level = item.Level, exp = item.Experience, grade = item.Grade,
        lefttime_s = [], rand_no = "", extra_effects = [.. item.Effects.Select(effect => new ik(effect.Key, effect.Value))],
        ic_list = [.. Enumerable.Range(1, item.Circuits.Count).Select(item.ChipSlotToWire)], ic_ports = Chip.ToWire(item.Ports), minor_skillids = item.Skills, tbd_minor_skillids = item.NewSkills,
    };
}

public sealed class Bag
{
    public long LastId;
    /// <summary>The ID of the amulet used in the latest battle; 0 for none.</summary>
    public long LastAmulet;
    public List<BagItem> Items = [];
}

public sealed class BagItem
{
    public long Id;
    public int Proto;
    public int Count;
    public int Slot;
    public int Level;
    public int Experience;
    public byte Grade;
    /// <summary>
    /// For amulets: a number that distinguishes amulets of the same type (counted from 1). 0 until the amulet is first sent to the client.
    /// </summary>
    public int Number;
    /// <summary>For amulets: the number of times that the amulet was reset to its first level.</summary>
    public int Resets;
    /// <summary>For robots: the level of each attribute, by attribute ID.</summary>
    public SortedDictionary<int, int> Effects = [];
    /// <summary>For robots: the colours of the slots for chips.</summary>
    public List<byte> Circuits = [];
    /// <summary>For robots: the chips, by slot (counted from 1).</summary>
    public SortedDictionary<int, Chip> Chips = [];
    /// <summary>For chips: the ports at the left and the right end.</summary>
    public ChipPort[] Ports = [];
    /// <summary>For amulets: the additional skills, and new ones that the player can accept or reject.</summary>
    public int[] Skills = [];
    public int[] NewSkills = [];

    [JsonIgnore]
    public bool IsWorn => Slot <= Slots.EQUIP_SLOT_ENDEX;

    public ic ChipSlotToWire(int slot)
    {
        var wire = Chips.GetValueOrDefault(slot)?.ToWire() ?? new ic { ports = [] };
        (wire.index, wire.color) = ((byte)slot, Circuits[slot - 1]);
        return wire;
    }
}
