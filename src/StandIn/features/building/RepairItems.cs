namespace StandIn;

/// <summary>Items that repair a certain amount of damage without using materials. Damaged buildings are repaired one after another.</summary>
public sealed class RepairItems(Game game) : IFeature, IItemHandler
{
    public bool HandlesItem(int item) =>
        BuildingDefine.HourglassesFrom(game.Table<building_common_proto>().Find(BuildingDefine.BUILDING_REPAIRITEM_ID)?.value ?? 0).Contains(item);

    public void Use(Role role, int item, int count)
    {
        Refusal.If(role.IsBesieged, Refusal.TooEarly);
        // Repairs buildings that are out of order first, and then those with the least damage.
        TownBuilding[] damaged = [.. role.Town.Buildings.Where(building => role.DamageOf(building) > 0).OrderByDescending(static building => building.Fault).ThenBy(role.DamageOf)];
        Refusal.If(damaged.Length == 0, Refusal.NothingIsBroken);
        var left = checked(role.Row(item)!.use_param[0].list[0] * count);
        foreach (var building in damaged)
        {
            var mended = Math.Min(left, role.DamageOf(building));
            role.Mend(building, mended);
            left -= mended;
            if (left == 0) return;
        }
    }
}
