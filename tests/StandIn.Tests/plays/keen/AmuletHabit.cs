namespace StandIn.Tests;

/// <summary>Spends all dust and cores on one amulet, which is used in every battle.</summary>
sealed class AmuletHabit : IHabit
{
    public static BagItem? Worn(Role role) =>
        role.Bag.Items.Where(item => role.TypeOf(item.Proto) == ItemDefine.ItemType.AMULET).MaxBy(static item => item.Level);

    public async Task Arrive(PlayerBot player)
    {
        while (player.WithRole(Worn) is { } amulet && (await player.Ask(new amulet_levelup_c2s(amulet.Slot)) || await player.Ask(new amulet_upgrade_c2s(amulet.Slot))))
            ;
    }
}
