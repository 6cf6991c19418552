namespace StandIn.Tests;

/// <summary>
/// Simulates a player after three years, with as many possessions as possible. At login, each list must fit into a single message, or the client
/// would show nothing of it.
/// </summary>
public sealed class OldCaptainTests : RoleFixture
{
    const int Max = 100, MailCount = 6000;

    static void RaiseToMaximum(Role role)
    {
        var game = role.Game;
        role[RoleKey.Level] = game.Table<level_proto>().Count;
        role.UpgradeTown(Max);
        role.Company.SlotPurchases = game.Table<hero_bag_expand_proto>().Count;
        role[AttrKeyDefine.ATTR_SELF_PACKAGE_EXPAND_TIMES] = role[AttrKeyDefine.ATTR_SELF_IC_PACK_EXPAND_TIMES] = Max;
        int[] kinds = [.. game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1).Select(static row => row.Number)];
        for (var i = 0; role.Company.Heroes.Count < role.HeroCapacity; i++)
        {
            var hero = role.Join(kinds[i % kinds.Length]);
            hero.Level = 40 + i % 40;
            hero.Trust = 37 * i;
            hero.LostHealth = 911 * i % 5000;
            hero.JoinTime = game.Now - 7919 * i;
            foreach (var (index, speciality) in role.HeroRow(hero.Proto).specialids.Index()) hero.Specialities[speciality] = 1 + (index + i) % 5;
            for (byte wound = 1; wound < 6; wound++) hero.Wounds[wound] = (byte)(1 + (i + wound) % 3);
        }
        rw[] things = [.. game.Table<item_proto>()._table.Where(static row => row.type != (int)ItemDefine.ItemType.HERO).Select(static row => new rw(row.Number, 1, 0))];
        for (var i = 0; i < Max * things.Length && things.Length > 0; i++)
            if (role.HasRoomFor([things[i % things.Length]])) role.Give(things[i % things.Length]);
        foreach (var tile in game.Table<topographic_grid_proto>()._table.Where(static row => row.init_floor != -1))
            role.Town.Paving[tile.Number] = (byte)(1 + tile.Number * 7 % 5);
        for (var i = 0; i < MailCount; i++)
            role.Write(Mail.NoRoom, [new rw(Things.Bandage, 1 + i % 7, 0), new rw(ResourceTypeDefine.ESSENCE, 1 + (int)(i * 7919L % 997), 0), new rw(ResourceTypeDefine.ALPHA, 1 + (int)(i * 6007L % 491), 0)]);
    }

    [Fact]
    public async Task Old_player_receives_all_belongings_and_can_claim_all_mails()
    {
        WithRole(RaiseToMaximum);
        await Player.LogIn();
        var greeting = await Player.Enter(Player.RoleId);
        Assert.Equal(WithRole(static role => (role.Company.Heroes.Count, role.Bag.Items.Count)),
            (greeting.OfType<hero_init_s2c>().Single().heros.Length, greeting.OfType<init_onhands_item_s2c>().Single().items.Length));
        Assert.NotEmpty(greeting.OfType<mail_info_init_s2c>().Single().mail_infos);
        var essence = WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE));
        var gains = (await Ask<mail_obtain_all_success_s2c>(new mail_obtain_all_c2s(Letter.FromTown))).rewards;
        Assert.Equal(WithRole(static role => role.Count(ResourceTypeDefine.ESSENCE)) - essence, gains.Single(static gain => gain.protoid == ResourceTypeDefine.ESSENCE).count);
        Assert.DoesNotContain(Servers.Lines, static line => line.Contains("FAILED", StringComparison.Ordinal));
    }
}
