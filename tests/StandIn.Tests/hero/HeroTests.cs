/*
 * Sends hero requests to the server as a player and checks the answers together with the role's
 * state. WithRole prepares or reads that state directly, Ask waits for one kind of answer,
 * AssertRefused expects an error, and Player.Ask returns all answers where a test needs to look at
 * several. The requests of a test build on each other, so their order matters: a level cap has to
 * be reached before a breakthrough, for example. Number reads attributes in the form in which they
 * are sent to the client.
 */
using static Shared.AttrKeyDefine;

namespace StandIn.Tests;

public sealed class HeroTests : RoleFixture
{
    const int Rowan = 50101;

    [Fact]
    public async Task Hero_can_grow_from_the_first_level_to_an_awakening()
    {
        var rowan = WithRole(role => role.Company.Heroes.Find(hero => hero.Proto == Rowan)!.Id);
        // Item 7 is essence, which pays for levels, and item 9001 is the material for the first
        // breakthrough. Both amounts are known, so the prices can be checked by what is left.
        WithRole(role => role.Give([new rw(7, 100_000, 0), new rw(9001, 100, 0)]));
        WithRole(role => role.UpgradeTown(15));

        for (var level = 2; level <= 20; level++) Assert.Equal(level, (await Ask<hero_enhance_levelup_s2c>(new hero_enhance_levelup_c2s(rowan))).new_level);
        // Leaving a level costs 20 + 6 * level + 8 * level * level / 10, with the last term
        // rounded down for each level: 26 at level 1 and 20 + 12 + 3 = 35 at level 2. Rounding
        // only the sum would give another total.
        Assert.Equal((345, 100_000 - Enumerable.Range(1, 19).Sum(level => 20 + 6 * level + 8 * level * level / 10)), (Number(rowan, ATTR_ATTACK), WithRole(role => role.Count(7))));
        // Plenty of essence is left, so it is the cap of level 20 that stops the hero here.
        await AssertRefused<hero_enhance_error_s2c>(new hero_enhance_levelup_c2s(rowan));

        var broken = await Ask<hero_enhance_break_s2c>(new hero_enhance_break_c2s(rowan));
        // The breakthrough offers three skills and costs 4 of the 100 materials.
        Assert.Equal((3, 96L), (broken.to_levelup_skillids.Length, WithRole(role => role.Count(9001))));
        await AssertRefused<hero_enhance_error_s2c>(new hero_enhance_break_c2s(rowan));
        // One breakthrough allows one choice from the three skills, so this choice is also the
        // last.
        await ChooseSkill(rowan, broken.to_levelup_skillids[0], isLast: true);

        for (var level = 21; level <= 30; level++) await Ask<hero_enhance_levelup_s2c>(new hero_enhance_levelup_c2s(rowan));
        Assert.Equal(476, Number(rowan, ATTR_ATTACK));
        var copy = WithRole(role => role.Join(Rowan).Id);
        await Ask<hero_lock_success_s2c>(new hero_lock_c2s(copy));
        // A locked copy cannot be used up. The refusal must leave it in place, since the same copy
        // is unlocked and used right after.
        await AssertRefused<hero_enhance_error_s2c>(new hero_enhance_weak_c2s(rowan, [copy], 0));
        await Ask<hero_unlock_success_s2c>(new hero_unlock_c2s(copy));
        var awake = await Ask<hero_enhance_weak_success_s2c>(new hero_enhance_weak_c2s(rowan, [copy], 0));
        // The awakening lifts the hero from level 30 to 35, beyond the cap that levelling alone
        // could reach.
        Assert.Equal((1, 585, 35), (awake.new_weak_times, Number(rowan, ATTR_ATTACK), Number(rowan, ATTR_LEVEL)));
        // The copy has been used up: three heroes are left, and adding the copy gives the four
        // there were before.
        Assert.Equal(4, WithRole(role => role.Company.Heroes.Count) + 1);

        await Ask<hero_enhance_break_s2c>(new hero_enhance_break_c2s(rowan));
        WithRole(role =>
        {
            role.Give(14010, 1);
            // The robot just given is the last item in the bag. Its effects are replaced with a
            // fixed one, so that the attributes expected below do not depend on chance.
            role.Bag.Items[^1].Effects = new() { [1] = 12 };
            role.Hero(rowan).Experience = 120;
        });
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(14010), rowan, 1));
        Assert.Equal((740, 5022), (Number(rowan, ATTR_ATTACK), Number(rowan, ATTR_HPMAX)));
        var essence = WithRole(role => role.Count(7));
        await Ask<hero_enhance_levelup_s2c>(new hero_enhance_levelup_c2s(rowan));
        // The five levels from the awakening do not raise the price. At level 35 the hero pays as
        // for level 30, 20 + 180 + 720 = 920, and the experience of 120 already gained is taken
        // off, which leaves 800.
        Assert.Equal((800, 753, 5130), (essence - WithRole(role => role.Count(7)), Number(rowan, ATTR_ATTACK), Number(rowan, ATTR_HPMAX)));
    }

    /// <summary>
    /// A new hero's level depends on the team's fourth-best hero. The player has not paid for these levels, so recycling the hero does not refund
    /// them.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(16, 14)]
    [InlineData(40, 20)]
    public void New_hero_joins_near_the_level_of_the_team(int team, int guest) => WithRole(role =>
    {
        // The role starts with three heroes, so this one makes the team four strong. Without it
        // there would be no fourth-best hero to go by.
        role.Join(20101);
        foreach (var hero in role.Company.Heroes) hero.Level = team;
        var joined = role.Join(20201);
        // The cases show the range: a team at 16 gives 14, two levels below, a team at 1 cannot
        // give less than 1, and a team at 40 gives no more than 20.
        Assert.Equal((guest, 0), (joined.Level, HeroGrowth.EssenceRefundOf(role, joined)));
    });

    /// <summary>
    /// Each breakthrough except the last adds 5% to the attributes. Each awakening adds 10% to the attributes, and raises the hero's level by five.
    /// </summary>
    [Fact]
    public async Task Attributes_match_the_tables_up_to_the_highest_level()
    {
        const int essence = 7, breaks = 6, awakenings = 4, top = 100;
        var (row, levels) = WithRole(role => (role.HeroRow(Rowan), role.Game.Table<level_proto>()));
        var rowan = WithRole(role =>
        {
            role.UpgradeTown(30);
            // Lists of materials hold pairs of item and amount. All steps are paid for in advance,
            // so only the level cap can hold the hero up.
            foreach (var material in row.break_prop.SelectMany(static step => step.list.Chunk(2))) role.Give(material[0], material[1]);
            role.Give(essence, 10_000_000);
            return role.Company.Heroes.Find(hero => hero.Proto == Rowan)!.Id;
        });
        var (level, broken, awake) = (1, 0, 0);
        while (level < top)
        {
            var before = WithRole(role => role.Count(essence));
            // Levelling is tried first, and a refusal is the sign that the cap is reached.
            // Player.Ask is used because Ask would fail on it. An awakening comes next if there
            // are fewer of them than breakthroughs, and otherwise a breakthrough.
            if ((await Player.Ask(new hero_enhance_levelup_c2s(rowan))).OfType<hero_enhance_levelup_s2c>().Any())
            {
                level++;
                // The price is found under the level before the step, without the five levels from
                // each awakening. Going from 35 to 36 after one awakening uses row 36 - 1 - 5 =
                // 30.
                Assert.Equal(levels.Find($"{level - 1 - 5 * awake}")!.hero_exp, before - WithRole(role => role.Count(essence)));
            }
            else if (awake < Math.Min(broken, awakenings))
            {
                // The first two awakenings take one copy each and the later ones two each, so six
                // copies are used in all.
                var copies = WithRole(role => Enumerable.Range(0, awake < 2 ? 1 : 2).Select(_ => role.Join(Rowan).Id).ToArray());
                await Ask<hero_enhance_weak_success_s2c>(new hero_enhance_weak_c2s(rowan, copies, 0));
                (awake, level) = (awake + 1, level + 5);
            }
            else
            {
                await Ask<hero_enhance_break_s2c>(new hero_enhance_break_c2s(rowan));
                broken++;
            }
            int attack = Total(row.power, row.addattack), defence = Total(row.defense, row.adddefence), health = Total(row.hp, row.addhp);
            // Checked after each step, not only at the end. Health appears twice, as maximum and
            // as current value, and the last number is the fighting strength, derived from the
            // totals already rounded.
            Assert.Equal([level, attack, defence, health, health, Grown(row.hit, row.addhit), Grown(row.dodge, row.adddodge), Grown(row.critica, row.addcritica),
                Grown(row.decritica, row.adddecritica), 2 * (attack + defence) + health / 5],
                new[] { ATTR_LEVEL, ATTR_ATTACK, ATTR_DEFENSE, ATTR_HPMAX, ATTR_HP, ATTR_HIT, ATTR_DODGE, ATTR_CRITICAL, ATTR_DECRITICAL, ATTR_FIGHTFORCE }.Select(key => Number(rowan, key)));
        }
        // Level 100 is reached with five of the six breakthroughs. The loop therefore never gets
        // to the last one, which adds nothing and which Total does not treat separately.
        Assert.Equal((breaks - 1, awakenings, 2016), (broken, awake, Number(rowan, ATTR_ATTACK)));

        // Both functions read the current level, broken and awake at each call. Growth is counted
        // in thousandths per level after the first: column 100 with growth 5500 gives 100 + 11 =
        // 111 at level 3.
        int Grown(int column, int growth) => column + growth * (level - 1) / 1000;
        // The bonuses are added to each other, not multiplied, and the result is rounded down a
        // second time. With two breakthroughs and one awakening, 111 * 1200 / 1000 gives 133.
        int Total(int column, int growth) => Grown(column, growth) * (1000 + 50 * broken + 100 * awake) / 1000;
    }

    [Fact]
    public async Task Dismissed_hero_leaves_essence_and_robots()
    {
        // The card 130101 turns into a hero as soon as it is given, so the newest hero in the list
        // is the one it brought. The robot given afterwards does not change that.
        var linnet = WithRole(role =>
        {
            role.Give(130101, 1);
            role.Give(14001, 1);
            return role.Company.Heroes[^1].Id;
        });
        WithRole(role => (role.Hero(linnet).Level, role.Hero(linnet).Awakenings, role.Hero(linnet).Experience) = (35, 1, 120));
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(14001), linnet, 1));
        // The request names the same hero twice, but the essence must be paid out only once.
        Assert.Equal(8214, (await Ask<hero_decompose_success_s2c>(new hero_decompose_c2s([linnet, linnet]))).return_rewards[0].count);
        // The robot she wore must be back in a slot of the bag instead of vanishing with her.
        Assert.InRange(Slot(14001), Shared.ItemDefine.PACKAGE_SLOT_INDEX, Shared.ItemDefine.PACKAGE_SLOT_ENDEX);
        await AssertRefused<hero_error_s2c>(new hero_decompose_c2s([linnet]));
    }

    [Fact]
    public async Task Hero_card_is_kept_until_there_is_room()
    {
        WithRole(role => role.Give(130101, 60));
        // Three heroes are there at the start, so 47 of the 60 cards become heroes until all 50
        // places are taken, and 13 cards remain.
        Assert.Equal((50, 13), WithRole(role => (role.Company.Heroes.Count, (int)role.Count(130101))));
        await Ask<hero_expand_bag_success_s2c>(new hero_expand_bag_c2s());
        // The five new places are filled at once from the waiting cards: 13 - 5 = 8.
        Assert.Equal((55, 8, 450), WithRole(role => (role.Company.Heroes.Count, (int)role.Count(130101), (int)role.Count(2))));

        WithRole(role => role.Give(230201, 31));
        await AssertRefused<hero_chip_error_s2c>(new hero_chip_compose_c2s(Slot(230201)));
        // There is no room for another hero, and the refused request must not use up any shards.
        Assert.Equal(31, WithRole(role => role.Count(230201)));

        var lamphouse = WithRole(static role =>
        {
            // Pays the price of the second level of the main building, so that the upgrade cannot
            // fail for lack of materials.
            foreach (var price in role.LevelRow((int)Shared.BuildingDefine.BuildingType.MAIN_BASE, 2)!.cost_res) role.Give(price.list[0], price.list[1]);
            role.Give(Shared.ResourceTypeDefine.GOLD, 10_000);
            return role.WorkingBuilding(Shared.BuildingDefine.BuildingType.MAIN_BASE)!.Id;
        });
        var grown = await Player.Ask(new building_upgrade_c2s(lamphouse, 1));
        Assert.Single(grown.OfType<building_upgrade_s2c>());
        // The upgrade makes room for more heroes, so the same answer must already bring some of
        // those whose cards were waiting.
        Assert.NotEmpty(grown.OfType<hero_add_s2c>());
        // Holds as long as the upgrade adds no more places than the eight cards that were still
        // waiting.
        Assert.Equal(WithRole(static role => role.HeroCapacity), WithRole(static role => role.Company.Heroes.Count));
    }

    [Fact]
    public async Task Robot_can_be_moved_between_heroes()
    {
        var (one, other) = WithRole(role => (role.Company.Heroes[0].Id, role.Company.Heroes[1].Id));
        WithRole(role =>
        {
            // Breakthroughs open the second slot. Only the other hero gets them, so the attempt of
            // the first to use slot 2 is refused below.
            role.Hero(other).BreakThroughs = 6;
            role.Give(14001, 1);
            role.Give(14002, 1);
        });
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(14001), one, 1));
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(14002), other, 2));
        await AssertRefused<item_error_s2c>(new item_equip_c2s(Slot(14001), one, 2));

        // The number of the slot identifies the robot in a request and changes when it is put on,
        // so it is read again here.
        var worn = Slot(14001);
        await Ask<item_equip_success_s2c>(new item_equip_c2s(worn, other, 2));
        // The robot moves straight from one hero to the other and keeps its slot number. The robot
        // that was in the way goes back to the bag.
        Assert.Equal((0, worn), (Number(one, ATTR_SELF_EQUIP_SLOT_1), Number(other, ATTR_SELF_EQUIP_SLOT_2)));
        Assert.InRange(Slot(14002), Shared.ItemDefine.PACKAGE_SLOT_INDEX, Shared.ItemDefine.PACKAGE_SLOT_ENDEX);
        // Sending the same request again for a robot already worn in that slot takes it off.
        await Ask<item_equip_success_s2c>(new item_equip_c2s(worn, other, 2));
        Assert.Equal(0, Number(other, ATTR_SELF_EQUIP_SLOT_2));
    }

    /// <summary>Heroes who guard a building can still exchange robots with others. Heroes on an exploration can neither give nor take them.</summary>
    [Fact]
    public async Task Robots_can_be_exchanged_with_heroes_at_home()
    {
        var (guard, other) = WithRole(role => (role.Company.Heroes[0].Id, role.Company.Heroes[1].Id));
        WithRole(role =>
        {
            role.SetGuards(role.Town.Buildings[0], [guard]);
            role.Give(14001, 1);
        });
        await Ask<item_equip_success_s2c>(new item_equip_c2s(Slot(14001), guard, 1));
        // From here on the guard is on an exploration. Another hero can no longer take the robot,
        // and the guard cannot take it off either.
        WithRole(role => role.Journey.Run = new Run { Heroes = [guard] });
        await AssertRefused<item_error_s2c>(new item_equip_c2s(Slot(14001), other, 1));
        await AssertRefused<item_error_s2c>(new item_equip_c2s(Slot(14001), guard, 1));
    }

    [Fact]
    public async Task Dyes_must_be_offered_and_their_part_unlocked()
    {
        var hero = WithRole(role => role.Company.Heroes[0]);
        hero_tint[] Part(byte part, int[] colour) => [new hero_tint(part, colour[0], colour[1], colour[2])];
        await Ask<hero_tint_s2c>(new hero_tint_c2s(hero.Id, Part(1, hero.OfferedColours[3])));
        Assert.Equal(hero.OfferedColours[3], WithRole(role => role.Hero(hero.Id).ClothesColours[0]));
        // Each of the two requests breaks one rule only: the first names a colour that is not
        // offered for an open part, the second an offered colour for a locked part.
        Assert.DoesNotContain(await Player.Ask(new hero_tint_c2s(hero.Id, Part(1, [1, 2, 3]))), answer => answer is hero_tint_s2c);
        Assert.DoesNotContain(await Player.Ask(new hero_tint_c2s(hero.Id, Part(4, hero.OfferedColours[0]))), answer => answer is hero_tint_s2c);
        await Ask<hero_tint_change_range_s2c>(new hero_tint_change_range_c2s(hero.Id));
        await Ask<hero_tint_reset_s2c>(new hero_tint_reset_c2s(hero.Id));
        // The reset puts the first value of the colour back to -1, the mark of the original
        // colour.
        Assert.Equal((450, -1), WithRole(role => ((int)role.Count(2), role.Hero(hero.Id).ClothesColours[0][0])));
    }

    [Fact]
    public async Task Hero_comments_are_limited_and_can_be_liked_once()
    {
        // Three comments a player are allowed here. The text contains a formatting tag and two
        // invisible characters, to show what the server makes of them.
        for (var i = 0; i < 3; i++) await Ask<hero_assess_publish_success_s2c>(new hero_assess_publish_c2s(Rowan, $"[b]Go\u202Eod\u200B {i}"));
        await AssertRefused<hero_assess_error_s2c>(new hero_assess_publish_c2s(Rowan, "More"));
        await Ask<hero_assess_like_success_s2c>(new hero_assess_like_c2s(2));
        await AssertRefused<hero_assess_error_s2c>(new hero_assess_like_c2s(2));
        // Brackets have become round ones and the invisible characters are gone. Comment 2, which
        // is \"Good 1\", comes first because of its like, and the others follow in the order in
        // which they were written.
        Assert.Equal(["(b)Good 1", "(b)Good 0", "(b)Good 2"], (await Ask<hero_assess_info_s2c>(new hero_assess_query_c2s(Rowan, 1))).content_list.Select(comment => comment.content));
        // Players do not see comments of players whom they ignore.
        var other = await Player.CreateInGame(Servers, "Other");
        await other.Ask(new add_friend_c2s((byte)Shared.FriendType.BLACKLIST, Player.RoleId));
        Assert.Empty((await other.Ask(new hero_assess_query_c2s(Rowan, 1))).OfType<hero_assess_info_s2c>().Single().content_list);
    }

    /// <summary>
    /// Chooses one of the skills offered by a breakthrough. The first answer must bring the skill
    /// at level 1, and the last must say that nothing is left to choose exactly when isLast is
    /// true. The same choice made again is refused.
    /// </summary>
    async Task ChooseSkill(long hero, int skill, bool isLast)
    {
        var answer = await Player.Ask(new hero_enhance_skill_levelup_c2s(hero, skill));
        Assert.Equal(1, Assert.IsType<skill_add_s2c>(answer[0]).skill.skilllevel);
        Assert.Equal(isLast, answer[^1] is hero_enhance_nothing_to_handle_s2c);
        await AssertRefused<hero_enhance_error_s2c>(new hero_enhance_skill_levelup_c2s(hero, skill));
    }

    /// <summary>
    /// First throws if the hero does not send the attribute, so a missing one fails the test
    /// instead of counting as zero.
    /// </summary>
    int Number(long hero, int key) => WithRole(role => Convert.ToInt32(role.ToWire(role.Hero(hero)).attrs.First(attr => attr.key == key).value));
}
