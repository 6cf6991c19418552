using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>The robot works, which turn three materials into a robot. This takes some time, and the player then chooses one of two results.</summary>
public sealed partial class RobotWorks(Game game) : IFeature, IPlayerActionListener
{
    /// <summary>Requests may arrive this many seconds too early, since clients' clocks may be ahead.</summary>
    const int ClockToleranceSeconds = 2;

    const int MaxRecords = 50;
    /// <summary>Each time the player has made this many robots, the player can choose an additional, special robot for free.</summary>
    const int RobotsPerSpecial = 10;

    const string GoldRow = "6", RefundFractionRow = "7", RetryPriceRow = "10";

    public void Register(Routes on)
    {
        on.Msg<robot_start_make_c2s>(Start);
        on.Msg<robot_make_speedup_c2s>((role, ask) =>
        {
            var maker = Running(role, ask.index);
            role.Pay(ResourceTypeDefine.GOLD, BuildRules.GoldFor(Math.Max(0, maker.EndTime - game.Now - ClockToleranceSeconds), Constant(GoldRow)));
            maker.EndTime = game.Now;
            Finish(role, maker);
        });
        on.Msg<robot_make_speedup_by_item_c2s>(SpeedUpByItem);
        on.Msg<robot_make_ask_help_c2s>(AskForHelp);
        on.Msg<robot_check_product_options_c2s>(ShowOptions);
        on.Msg<robot_choose_product_c2s>((role, ask) => Choose(role, ask.index));
        on.Msg<robot_rand_choose_product_c2s>((role, _) => Choose(role, GameRandom.Next(1, 3)));
        on.Msg<robot_make_record_collect_c2s>(BookmarkRecord);
        on.Msg<robot_make_record_cancel_collect_c2s>((role, ask) =>
        {
            Refusal.If(WorkshopOf(role).CollectedRecords.RemoveAll(record => record.Id == ask.id) == 0, Refusal.Failed);
            role.Send(new robot_make_record_delete_s2c((byte)RobotRecordType.COLLECT, ask.id));
            role.Send(new robot_make_record_cancel_collect_s2c(ask.id));
        });
        on.Msg<robot_make_record_check_all_c2s>((role, _) => role.Send(new robot_all_make_records_s2c([.. All.Latest.Select(static record => record.ToWire())])));
        on.Msg<robot_decompose_c2s>(TakeApart);
        on.Msg<robot_exclusive_choose_c2s>((role, ask) =>
        {
            role.Give(SpecialAt(role, ask.index));
            var works = WorkshopOf(role);
            works.SpecialRobots = [];
            role.Send(new robot_exclusive_choose_suc_s2c(ask.index));
            if (works.SpecialChoicesLeft == 0) return;
            works.SpecialChoicesLeft--;
            OfferSpecial(role, works);
        });
        on.Msg<robot_exclusive_retry_c2s>((role, ask) =>
        {
            var old = SpecialAt(role, ask.index);
            var price = game.Table<robot_common_proto>().Find(RetryPriceRow)!.defaultvalue;
            role.Pay(price[0], price[1]);
            var special = WorkshopOf(role).SpecialRobots;
            special[ask.index - 1] = RobotBuilder.Special(role, special.Select(static robot => robot.Proto).Append(old.Proto));
            role.Send(new robot_exclusive_retry_suc_s2c(ask.index, Role.ToWire(special[ask.index - 1])));
        });
    }

    public void OnLogin(Role role)
    {
        AddMakers(role);
        var works = WorkshopOf(role);
        role.Send(new robot_init_s2c([.. works.Makers.Select(maker => ToWire(role, maker))], [.. works.CollectedRecords.Select(static record => record.ToWire())],
            [.. works.OwnRecords.Select(static record => record.ToWire())], [.. works.SpecialRobots.Select(Role.ToWire)]));
    }

    public void CatchUp(Role role)
    {
        AddMakers(role);
        foreach (var maker in WorkshopOf(role).Makers.Where(IsDone)) Finish(role, maker);
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        if (action is PlayerAction.BuildingLevel or PlayerAction.BeganBuilding) AddMakers(role);
    }

    static Workshop WorkshopOf(Role role) => role.State<Workshop>();

    TownRecords All => game.Store.Get<TownRecords>("robots");

    int Constant(string row) => game.Table<robot_common_proto>().Find(row)!.defaultvalue[0];

    static TownBuilding? FactoryOf(Role role) => role.WorkingBuilding(BuildingType.FACTORY);

    void AddMakers(Role role)
    {
        if (FactoryOf(role) is not { } hall) return;
        var makers = WorkshopOf(role).Makers;
        while (makers.Count < role.EffectOf(hall, (int)BuildingEffectType.EQUIP_LIMIT))
        {
            makers.Add(new Maker());
            role.Send(new robot_maker_add_s2c(ToWire(role, makers[^1])));
        }
    }

    static Maker MakerAt(Role role, int number) => WorkshopOf(role).Makers.ElementAtOrDefault(number - 1) ?? throw new Refusal(Refusal.Failed);

    Maker Running(Role role, int number)
    {
        var maker = MakerAt(role, number);
        Refusal.If(maker.Status != (byte)MakerType.Work, Refusal.Failed);
        return maker;
    }

    bool IsDone(Maker maker) => maker.Status == (byte)MakerType.Work && maker.EndTime - game.Now <= ClockToleranceSeconds;

    robot_maker ToWire(Role role, Maker maker) =>
        new((byte)(WorkshopOf(role).Makers.IndexOf(maker) + 1), maker.Status, maker.Status == (byte)MakerType.Work ? Math.Max(0, maker.EndTime - game.Now) : 0,
            maker.HelpTag, maker.HelpCount, game.Now);

    void SendMaker(Role role, Maker maker) => role.Send(new robot_maker_update_s2c(ToWire(role, maker)));

    void Start(Role role, robot_start_make_c2s ask)
    {
        var (maker, hall) = (MakerAt(role, ask.index), FactoryOf(role));
        int[] amounts = [ask.alpha, ask.beta, ask.gamma];
        Refusal.If(maker.Status != (byte)MakerType.Idle || hall?.Id != ask.building_id, Refusal.Failed);
        Refusal.If(Array.Exists(amounts, static amount => amount is < BuildRules.MIN_NUM or > BuildRules.MAX_NUM), Refusal.Failed);
        foreach (var (i, amount) in amounts.Index()) role.Pay(ResourceTypeDefine.ALPHA + i, amount);
        var speed = role.EffectOf(hall!, (int)BuildingEffectType.EQUIP_SPEED);
        (maker.Status, maker.EndTime) = ((byte)MakerType.Work, game.Now + BuildRules.ProductionSeconds(amounts.Sum(), speed));
        maker.Alpha = ask.alpha;
        maker.Beta = ask.beta;
        maker.Gamma = ask.gamma;
        maker.FinishedRobots = [];
        (maker.HelpTag, maker.HelpCount) = (0, 0);
        SendMaker(role, maker);
        role.Send(new robot_start_make_s2c(ask.index));
    }

    void Finish(Role role, Maker maker)
    {
        maker.Status = (byte)MakerType.Complete;
        SendMaker(role, maker);
    }

    void SpeedUpByItem(Role role, robot_make_speedup_by_item_c2s ask)
    {
        var (maker, item) = (Running(role, ask.index), role.ItemAt(ask.slot));
        Refusal.If(!HourglassesFrom(role.TownSetting(BUILDING_ROBOTITEM_ID)).Contains(item.Proto), Refusal.Failed);
        var seconds = role.Row(item.Proto)!.use_param[0].list[0];
        role.Use(item, ask.count);
        maker.EndTime -= (int)Math.Min((long)seconds * ask.count, Math.Max(0, maker.EndTime - game.Now));
        if (IsDone(maker)) Finish(role, maker);
        else SendMaker(role, maker);
        role.Send(new robot_make_speedup_by_item_s2c(ask.index));
    }

    /// <summary>Sends the two robots to choose from. They are saved, so leaving without a choice does not change them.</summary>
    void ShowOptions(Role role, robot_check_product_options_c2s ask)
    {
        var maker = MakerAt(role, ask.index);
        Refusal.If(maker.Status != (byte)MakerType.Complete, Refusal.TooEarly);
        if (maker.FinishedRobots.Count == 0) maker.FinishedRobots = RobotBuilder.Two(role, maker);
        WorkshopOf(role).LastViewedMaker = ask.index;
        role.Send(new robot_product_options_s2c(ask.index, [.. maker.FinishedRobots.Select(Role.ToWire)]));
    }

    void Choose(Role role, int side)
    {
        var works = WorkshopOf(role);
        var maker = MakerAt(role, works.LastViewedMaker);
        var robot = maker.FinishedRobots.ElementAtOrDefault(side - 1) ?? throw new Refusal(Refusal.Failed);
        role.Give(robot);
        Record(role, works, maker, robot);
        role.Report(PlayerAction.MadeRobot);
        maker.Status = (byte)MakerType.Idle;
        maker.FinishedRobots = [];
        works.LastViewedMaker = 0;
        SendMaker(role, maker);
        role.Send(new robot_choose_product_success_s2c((byte)side));
        if (++works.MadeCount % RobotsPerSpecial != 0) return;
        if (works.SpecialRobots.Count > 0) works.SpecialChoicesLeft++;
        else OfferSpecial(role, works);
    }

    static void OfferSpecial(Role role, Workshop works)
    {
        var first = RobotBuilder.Special(role, []);
        works.SpecialRobots = [first, RobotBuilder.Special(role, [first.Proto])];
        role.Send(new robot_exclusive_plz_choose_s2c([.. works.SpecialRobots.Select(Role.ToWire)]));
    }

    void Record(Role role, Workshop works, Maker maker, BagItem robot)
    {
        var record = new CraftingRecord { Id = ++All.LastId, Robot = robot.Proto, Name = role.Name, Alpha = maker.Alpha, Beta = maker.Beta, Gamma = maker.Gamma };
        AddRecord(All.Latest, record);
        foreach (var old in AddRecord(works.OwnRecords, record)) role.Send(new robot_make_record_delete_s2c((byte)RobotRecordType.MYSELF, old));
        role.Send(new robot_make_record_add_s2c((byte)RobotRecordType.MYSELF, record.ToWire()));
    }

    /// <summary>Adds a record, and removes the oldest ones if there are too many. Returns the IDs of the removed records.</summary>
    static int[] AddRecord(List<CraftingRecord> records, CraftingRecord added)
    {
        records.Insert(0, added);
        int[] dropped = [.. records.Skip(MaxRecords).Select(static record => record.Id)];
        records.RemoveRange(records.Count - dropped.Length, dropped.Length);
        return dropped;
    }

    void BookmarkRecord(Role role, robot_make_record_collect_c2s ask)
    {
        var works = WorkshopOf(role);
        Refusal.If(works.CollectedRecords.Exists(record => record.Id == ask.id), Refusal.Failed);
        var record = All.Latest.Concat(works.OwnRecords).FirstOrDefault(record => record.Id == ask.id) ?? throw new Refusal(Refusal.Failed);
        foreach (var old in AddRecord(works.CollectedRecords, record)) role.Send(new robot_make_record_delete_s2c((byte)RobotRecordType.COLLECT, old));
        role.Send(new robot_make_record_add_s2c((byte)RobotRecordType.COLLECT, record.ToWire()));
        role.Send(new robot_make_record_collect_success_s2c(ask.id));
    }

    static BagItem SpecialAt(Role role, int side) => WorkshopOf(role).SpecialRobots.ElementAtOrDefault(side - 1) ?? throw new Refusal(Refusal.Failed);

    /// <summary>Takes robots apart. The player gets back all chips, and a part of the energy that was spent on the robots.</summary>
    void TakeApart(Role role, robot_decompose_c2s ask)
    {
        Refusal.If(ask.robot_slots.Length == 0 || ask.robot_slots.Distinct().Count() != ask.robot_slots.Length, Refusal.Failed);
        BagItem[] robots = [.. ask.robot_slots.Select(role.Robot)];
        Chip[] chips = [.. robots.SelectMany(static robot => robot.Chips.Values)];
        foreach (var robot in robots) role.Take(robot, 1);
        foreach (var chip in chips) role.Give(chip.ToItem());
        var energy = robots.Sum(RefundedEnergyOf);
        role.Give(ResourceTypeDefine.ENERGY, energy);
        role.Send(new robot_decompose_success_s2c(energy, [.. chips.Select(static chip => chip.ToWire())]));
    }

    int RefundedEnergyOf(BagItem robot)
    {
        var absorbed = Enumerable.Range(1, robot.Level - 1).Sum(level => game.Table<robot_level_proto>().FindById(level)?.exp ?? 0);
        return (game.Table<robot_proto>().FindById(robot.Proto)?.energy ?? 0) + (int)(Constant(RefundFractionRow) / 1000f * absorbed);
    }
}
