/*
 * Sets an item's level and type-specific properties in place, branching on the type that the role
 * finds for its prototype; items of other types stay unchanged.
 */
using ItemType = Shared.ItemDefine.ItemType;

namespace StandIn;

/// <summary>Gives new robots, chips and amulets their random properties.</summary>
static class ItemRandomizer
{
    const int CircuitSlots = 4, CircuitColours = 3, MaxAmuletSkills = 3;

    public static void AddRandomProperties(Role role, BagItem item)
    {
        switch (role.TypeOf(item.Proto))
        {
            case ItemType.EQUIP:
                item.Level = 1;
                // The upper bound is exclusive, hence the + 1: each slot independently gets 1, 2
                // or 3, so colours can repeat.
                item.Circuits = [.. Enumerable.Range(0, CircuitSlots).Select(_ => (byte)GameRandom.Next(1, CircuitColours + 1))];
                foreach (var attribute in (int[])[1, 2, 3]) item.Effects[attribute] = 1;
                break;
            case ItemType.ITEM_CLASS_IC:
                item.Level = 1;
                item.Ports = Chip.DrawPorts(role.Game);
                break;
            case ItemType.AMULET:
                item.Level = 1;
                item.Skills = DrawSkills(role, item.Proto);
                break;
        }
    }

    /// <summary>Returns up to three different random skills from an amulet's pool.</summary>
    public static int[] DrawSkills(Role role, int amulet)
    {
        // An unknown amulet gives an empty pool, and so no skills. The pool is a new array, so
        // shuffling it leaves the table's order alone.
        int[] pool = [.. role.Game.Table<amulet_proto>().FindById(amulet)?.secondaryskill.Select(skill => skill.list[0]) ?? []];
        GameRandom.Shuffle(pool);
        // Without the minimum, a pool of two would make the range throw.
        return pool[..Math.Min(MaxAmuletSkills, pool.Length)];
    }
}
