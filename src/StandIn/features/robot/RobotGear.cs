namespace StandIn;

/// <summary>Lets players raise robots' levels, and insert, remove, turn and upgrade their chips.</summary>
public sealed class RobotGear(Game game) : IFeature
{
    const string OpeningLevelsRow = "4";

    public void Register(Routes on)
    {
        on.Msg<robot_add_exp_c2s>(LevelUp);
        on.Msg<robot_inlay_ic_c2s>(InsertChip);
        on.Msg<robot_remove_ic_c2s>(RemoveChip);
        on.Msg<robot_ic_port_exchange_in_bag_c2s>((role, ask) =>
        {
            var chip = ChipIn(role, ask.ic_slot);
            chip.Ports = [.. chip.Ports.Reverse()];
            role.Send(new item_ic_port_update_s2c(chip.Id, Chip.ToWire(chip.Ports)));
            role.Send(new robot_ic_port_exchange_success_s2c());
        });
        on.Msg<robot_ic_port_exchange_on_robot_c2s>((role, ask) =>
        {
            var robot = role.Robot(ask.robot_slot);
            var chip = ChipAt(robot, ask.index);
            ChangeChips(role, robot, ask.index, () => chip.Ports = [.. chip.Ports.Reverse()]);
            role.Send(new robot_ic_port_exchange_success_s2c());
        });
        on.Msg<robot_ic_add_exp_in_bag_c2s>(UpgradeChipInBag);
        on.Msg<robot_ic_add_exp_on_robot_c2s>(UpgradeChipOnRobot);
    }

    void LevelUp(Role role, robot_add_exp_c2s ask)
    {
        var (robot, levels) = (role.Robot(ask.robot_slot), game.Table<robot_level_proto>());
        Refusal.If(robot.Level >= levels.Count, Refusal.MaxLevelReached);
        var price = levels.FindById(robot.Level)!.exp;
        // Refuses the request if the price in it is outdated. Otherwise, the second request of a double tap would buy another level at a price that
        // the player has not seen.
        Refusal.If(ask.add_exp != price, Refusal.Failed);
        role.Pay(ResourceTypeDefine.ENERGY, price);
        role.ChangeRobot(robot, () =>
        {
            role.Change(robot, static grown => grown.Level++);
            if (!RobotRules.IsGainLevel(robot.Level) || robot.Effects.Count == 0) return;
            robot.Effects[robot.Effects.Keys.ElementAt(GameRandom.Next(robot.Effects.Count))]++;
            role.Send(new item_extra_effects_update_s2c(robot.Id, [.. robot.Effects.Select(static effect => new ik(effect.Key, effect.Value))]));
        });
        role.Send(new robot_add_exp_s2c(robot.Slot, price, 1));
    }

    /// <summary>Inserts a chip into a robot. The chip that was there before returns to the bag.</summary>
    void InsertChip(Role role, robot_inlay_ic_c2s ask)
    {
        var (robot, chip) = (role.Robot(ask.robot_slot), ChipIn(role, ask.ic_slot));
        Refusal.If(ask.index < 1 || ask.index > robot.Circuits.Count || ColourOf(chip.Proto) != robot.Circuits[ask.index - 1], Refusal.Failed);
        Refusal.If(robot.Level < game.Table<robot_common_proto>().Find(OpeningLevelsRow)!.defaultvalue[ask.index - 1], Refusal.TooEarly);
        var old = robot.Chips.GetValueOrDefault(ask.index);
        role.Take(chip, 1);
        ChangeChips(role, robot, ask.index, () => robot.Chips[ask.index] = Chip.Of(chip));
        if (old is not null) role.Give(old.ToItem());
        role.Send(new robot_inlay_ic_success_s2c(robot.Slot));
    }

    static void RemoveChip(Role role, robot_remove_ic_c2s ask)
    {
        var robot = role.Robot(ask.robot_slot);
        var chip = ChipAt(robot, ask.index);
        ChangeChips(role, robot, ask.index, () => robot.Chips.Remove(ask.index));
        role.Give(chip.ToItem());
        role.Send(new robot_remove_ic_success_s2c(robot.Slot));
    }

    static Chip ChipAt(BagItem robot, int slot) => robot.Chips.GetValueOrDefault(slot) ?? throw new Refusal(Refusal.Failed);

    static BagItem ChipIn(Role role, int slot)
    {
        var chip = role.ItemAt(slot);
        Refusal.If(role.TypeOf(chip.Proto) != ItemDefine.ItemType.ITEM_CLASS_IC, Refusal.Failed);
        return chip;
    }

    static void ChangeChips(Role role, BagItem robot, int slot, Action change) => role.ChangeRobot(robot, () =>
    {
        change();
        role.Send(new item_ic_update_s2c(robot.Id, robot.ChipSlotToWire(slot)));
    });

    int ColourOf(int proto) => game.Table<robot_ic_proto>().FindById(proto)?.color ?? 0;

    void UpgradeChipInBag(Role role, robot_ic_add_exp_in_bag_c2s ask)
    {
        var chip = ChipIn(role, ask.ic_slot);
        var (food, taught) = CalculateUpgrade(role, chip.Proto, (chip.Level, chip.Experience), ask.consume_slots);
        Refusal.If(food.Contains(chip), Refusal.Failed);
        role.Change(chip, each => (each.Level, each.Experience) = taught);
        ConsumeChips(role, food);
    }

    void UpgradeChipOnRobot(Role role, robot_ic_add_exp_on_robot_c2s ask)
    {
        var robot = role.Robot(ask.robot_slot);
        var chip = ChipAt(robot, ask.index);
        var (food, taught) = CalculateUpgrade(role, chip.Proto, (chip.Level, chip.Experience), ask.consume_slots);
        ChangeChips(role, robot, ask.index, () => (chip.Level, chip.Experience) = taught);
        ConsumeChips(role, food);
    }

    (BagItem[] Food, (int Level, int Experience) Taught) CalculateUpgrade(Role role, int proto, (int Level, int Experience) chip, int[] slots)
    {
        var levels = game.Table<robot_ic_level_proto>();
        Refusal.If(chip.Level > levels.Count, Refusal.MaxLevelReached);
        Refusal.If(slots.Length == 0 || slots.Distinct().Count() != slots.Length, Refusal.Failed);
        BagItem[] food = [.. slots.Select(slot => ChipIn(role, slot))];
        Refusal.If(Array.Exists(food, each => ColourOf(each.Proto) != ColourOf(proto)), Refusal.Failed);
        var (level, experience) = (chip.Level, chip.Experience + food.Sum(Worth));
        while (levels.FindById(level) is { } row && experience >= row.levelxep) (level, experience) = (level + 1, experience - row.levelxep);
        return (food, (level, level > levels.Count ? 0 : experience));

        int Worth(BagItem each) =>
            game.Table<robot_ic_proto>().FindById(each.Proto)!.baseexp + Enumerable.Range(1, each.Level - 1).Sum(step => levels.FindById(step)?.levelxep ?? 0);
    }

    static void ConsumeChips(Role role, BagItem[] food)
    {
        foreach (var chip in food) role.Take(chip, 1);
        role.Send(new robot_ic_add_exp_success_s2c());
    }
}
