/*
 * Turns requests about one amulet into payments and changes to its BagItem. The handlers first
 * find the amulet through AmuletIn, which refuses other item types. Levels and grades depend on
 * each other: the next grade's row holds the level at which LevelUp stops and GradeUp becomes
 * possible. New skills take two requests: DrawSkills keeps them in NewSkills, then a save or an
 * abandon settles them through ApplySkillChoice. Reset undoes levels and grades but leaves the
 * skills alone.
 */
namespace StandIn;

/// <summary>
/// Players pay silver dust to raise an amulet's level, and cores to raise its grade. They can also replace its additional skills with new random
/// ones.
/// </summary>
public sealed class Amulets(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<amulet_levelup_c2s>((role, ask) => LevelUp(role, AmuletIn(role, ask.slot)));
        on.Msg<amulet_upgrade_c2s>((role, ask) => GradeUp(role, AmuletIn(role, ask.slot)));
        on.Msg<amulet_reform_c2s>((role, ask) => DrawSkills(role, AmuletIn(role, ask.slot)));
        on.Msg<amulet_save_reform_c2s>((role, ask) =>
        {
            ApplySkillChoice(role, AmuletIn(role, ask.slot), amulet => amulet.Skills = amulet.NewSkills);
            role.Send(new amulet_save_reform_success_s2c(ask.slot));
        });
        on.Msg<amulet_abandon_reform_result_c2s>((role, ask) =>
        {
            ApplySkillChoice(role, AmuletIn(role, ask.slot), _ => { });
            role.Send(new amulet_abandon_reform_result_s2c(ask.slot));
        });
        on.Msg<amulet_reset_c2s>((role, ask) => Reset(role, AmuletIn(role, ask.slot)));
    }

    public void OnLogin(Role role) =>
        role.Send(new amulet_init_s2c([.. role.Bag.Items.Where(item => item.Resets > 0).Select(item => new amulet_reset(item.Id, item.Resets))], role.Bag.LastAmulet));

    static BagItem AmuletIn(Role role, int slot)
    {
        var item = role.ItemAt(slot);
        Refusal.If(role.TypeOf(item.Proto) != ItemDefine.ItemType.AMULET, Refusal.Failed);
        return item;
    }

    amulet_grade_protoItem? NextGrade(BagItem amulet) => game.Table<amulet_grade_proto>().FindById(amulet.Grade + 1);

    void LevelUp(Role role, BagItem amulet)
    {
        var next = NextGrade(amulet) ?? throw new Refusal(Refusal.MaxLevelReached);
        // The next grade's level is the cap for the current grade. If it is 10, an amulet at level
        // 9 can still rise to 10, but then needs GradeUp. At the highest grade there is no next
        // row, so levels stop as well.
        Refusal.If(amulet.Level >= next.level, Refusal.TooEarly);
        // The price is in the row of the level being left: going from 3 to 4 costs row 3. The
        // refund in Reset relies on this.
        role.Pay(ResourceTypeDefine.DROP_TYPE_BATTERY, game.Table<amulet_level_proto>().FindById(amulet.Level)!.needresource);
        role.Change(amulet, grown => grown.Level++);
        role.Report(PlayerAction.AmuletLevel);
        role.Send(new amulet_levelup_success_s2c(amulet.Slot));
    }

    void GradeUp(Role role, BagItem amulet)
    {
        var next = NextGrade(amulet) ?? throw new Refusal(Refusal.MaxLevelReached);
        Refusal.If(amulet.Level < next.level, Refusal.TooEarly);
        role.Pay(ResourceTypeDefine.DROP_TYPE_ENERGY_CORE, next.needcore);
        role.Change(amulet, grown => grown.Grade++);
        role.Send(new amulet_upgrade_success_s2c(amulet.Slot));
    }

    void DrawSkills(Role role, BagItem amulet)
    {
        role.UseOrPay(game.Table<amulet_common_proto>().Find("2")!.value, game.Table<amulet_common_proto>().Find("1")!.value);
        // The current skills stay in use until the player chooses. Another draw before that
        // replaces the pending skills.
        role.Change(amulet, drawn => drawn.NewSkills = ItemRandomizer.DrawSkills(role, drawn.Proto));
        role.Send(new amulet_reform_success_s2c(amulet.Slot));
    }

    /// <summary>Applies the player's choice between the old and the new random skills.</summary>
    static void ApplySkillChoice(Role role, BagItem amulet, Action<BagItem> take)
    {
        // Without this check, a save with nothing pending would overwrite the skills with an empty
        // array.
        Refusal.If(amulet.NewSkills.Length == 0, Refusal.Failed);
        role.Change(amulet, settled =>
        {
            // This must run before NewSkills is cleared, because a save takes the skills from
            // there.
            take(settled);
            settled.NewSkills = [];
        });
    }

    /// <summary>Resets an amulet to level 1, and refunds what its levels and grades have cost. The price of a reset rises each time.</summary>
    void Reset(Role role, BagItem amulet)
    {
        Refusal.If(amulet.Level <= 1, Refusal.TooEarly);
        var prices = game.Table<amulet_reset_proto>();
        // Row 1 prices the first reset. When the resets outnumber the rows, the last row's price
        // applies.
        role.Pay(ResourceTypeDefine.GOLD, (prices.FindById(amulet.Resets + 1) ?? prices.Last()!).speed);
        // Refunds the rows that LevelUp and GradeUp charged. For level 4 and grade 2, these are
        // level rows 1 to 3 and grade rows 1 and 2. At grade 0 the range is empty and the cores
        // sum to 0.
        role.Give(ResourceTypeDefine.DROP_TYPE_BATTERY, Enumerable.Range(1, amulet.Level - 1).Sum(level => game.Table<amulet_level_proto>().FindById(level)!.needresource));
        role.Give(ResourceTypeDefine.DROP_TYPE_ENERGY_CORE, Enumerable.Range(1, amulet.Grade).Sum(grade => game.Table<amulet_grade_proto>().FindById(grade)!.needcore));
        role.Change(amulet, fresh =>
        {
            fresh.Level = 1;
            fresh.Grade = 0;
            fresh.Experience = 0;
        });
        amulet.Resets++;
        role.Send(new amulet_update_reset_times_s2c(amulet.Id, amulet.Resets));
        role.Send(new amulet_reset_success_s2c(amulet.Slot));
    }
}
