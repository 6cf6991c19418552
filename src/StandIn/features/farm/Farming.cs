using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>Fields and fruit trees. Crops ripen in real time, and visitors may take some.</summary>
public sealed class Farming(Game game) : IFeature, IPlayerActionListener
{
    const int FieldType = (int)BuildingType.FARM, PlotSide = 2, MaxTheftsPerDay = 5;
    const int FirstSeed = 5000, FirstFruit = 5100;
    const byte PestState = (byte)FarmLandDefine.NEGA_STATE.PEST;

    public int Order => 30;

    public void Register(Routes on)
    {
        on.Msg<farmland_plant_c2s>(Sow);
        on.Msg<farmland_collect_c2s>(Harvest);
        on.Msg<farmland_pest_control_c2s>((role, ask) =>
        {
            var plot = PlotAt(role, ask.building_id, ask.index);
            Refusal.If(!plot.HasPests || IsRipe(plot), Refusal.Failed);
            // Makes the crop ripen a little earlier as a reward for removing its pests.
            (plot.HasPests, plot.StartTime) = (false, plot.StartTime - GrowthTimeOf(plot) / 10);
            SendField(role, ask.building_id);
            role.Send(new farmland_pest_control_success_s2c(ask.building_id, ask.index));
        });
        on.Msg<farmland_root_out_c2s>((role, ask) =>
        {
            var plot = PlotAt(role, ask.building_id, ask.index);
            Refusal.If(plot.Type == 0, Refusal.Failed);
            Clear(plot);
            SendField(role, ask.building_id);
            role.Send(new farmland_root_out_s2c(ask.building_id, ask.index));
        });
        on.Msg<farmland_steal_c2s>(TakeCrop);
        on.Msg<fruit_tree_collect_c2s>((role, _) => PickFruit(role));
        on.Msg<fruit_tree_steal_c2s>(TakeFruit);
    }

    public void OnLogin(Role role)
    {
        var farm = SyncWithTown(role);
        role.Send(new farmland_init_s2c(FieldsToWire(farm)));
        role.Send(new fruit_tree_init_s2c(TreesToWire(farm)));
    }

    public void CatchUp(Role role)
    {
        SyncWithTown(role);
        foreach (var (building, plots) in role.State<Farm>().Fields)
            if (plots.Count(plot => Infest(building, plot)) > 0) SendField(role, building);
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        if (action is PlayerAction.BuildingLevel or PlayerAction.BeganBuilding) SyncWithTown(role);
    }

    public (farmland[] Fields, fruit_tree[] Trees) ViewOf(Role host)
    {
        var farm = SyncWithTown(host);
        if (BotPlayers.Display(host) is not null) LetBotsWork(farm);
        return (FieldsToWire(farm), TreesToWire(farm));
    }

    /// <summary>Adds and removes fields and trees to match the town's buildings. New fields are sown.</summary>
    Farm SyncWithTown(Role role)
    {
        var (farm, town) = (role.State<Farm>(), role.Town);
        foreach (var building in town.Buildings.Where(static building => building.Level > 0))
        {
            if (building.Type == FieldType && !farm.Fields.ContainsKey(building.Id))
            {
                var size = role.TypeRow(FieldType).size;
                farm.Fields[building.Id] = [.. Enumerable.Range(0, size[0] / PlotSide * (size[1] / PlotSide))
                    .Select(plot => new PlantState { Type = 1 + plot % game.Table<farmland_proto>().Count, StartTime = game.Now })];
                role.Send(new farmland_add_s2c(FieldToWire(building.Id, farm.Fields[building.Id])));
            }
            else if (IsTree(role, building) && !farm.Trees.ContainsKey(building.Id))
            {
                farm.Trees[building.Id] = new PlantState { Type = building.Type, StartTime = game.Now };
                role.Send(new fruit_tree_add_s2c(TreeToWire(building.Id, farm.Trees[building.Id])));
            }
        }
        foreach (var removed in RemovedBuildings(town, farm.Fields.Keys))
        {
            farm.Fields.Remove(removed);
            role.Send(new farmland_delete_s2c(removed));
        }
        foreach (var removed in RemovedBuildings(town, farm.Trees.Keys))
        {
            farm.Trees.Remove(removed);
            role.Send(new fruit_tree_delete_s2c(removed));
        }
        return farm;
    }

    static int[] RemovedBuildings(Town town, IEnumerable<int> known) => [.. known.Where(id => !town.Buildings.Exists(building => building.Id == id))];

    static bool IsTree(Role role, TownBuilding building) => role.TypeRow(building.Type).own_type == (int)BuildingMainOwnType.FRUIT_TREE;

    /// <summary>Simulates the daily work on a simulated player's farm: every night, all crops are harvested and sown again.</summary>
    void LetBotsWork(Farm farm)
    {
        var midnight = game.UnixTimeOf(game.Today * Season.Day);
        foreach (var (number, plot) in farm.Fields.Values.SelectMany(static plots => plots).Concat(farm.Trees.Values).Index())
        {
            // Starts the crops at different times, so that some are ripe in the morning and others later.
            var sown = midnight - GrowthTimeOf(plot) * (number % 3) / 2;
            if (plot.StartTime == sown) continue;
            plot.StartTime = sown;
            plot.Thieves = [];
            plot.HasPests = false;
            plot.HadPests = true;
        }
    }

    /// <summary>Gives pests to one crop in three, after a third of its growing time. Returns whether the crop now has pests.</summary>
    bool Infest(int building, PlantState plot)
    {
        if (plot.Type == 0 || plot.HadPests || game.Now - plot.StartTime < GrowthTimeOf(plot) / 3) return false;
        plot.HadPests = true;
        return plot.HasPests = (building + plot.StartTime + plot.Type) % 3 == 0 && !IsRipe(plot);
    }

    int GrowthTimeOf(PlantState plot) => (game.Table<farmland_proto>().FindById(plot.Type)?.time ?? game.Table<fruit_tree_proto>().FindById(plot.Type)?.time)
        ?? throw new InvalidDataException($"there is no growth time for the plant {plot.Type}");

    bool IsRipe(PlantState plot) => plot.Type != 0 && game.Now - plot.StartTime >= GrowthTimeOf(plot);

    static void Clear(PlantState plot)
    {
        plot.Type = plot.StartTime = 0;
        plot.HasPests = plot.HadPests = false;
        plot.Thieves = [];
    }

    PlantState[] PlotsOf(Role role, int building) => role.State<Farm>().Fields.GetValueOrDefault(building) ?? throw new Refusal(Refusal.Failed);

    PlantState PlotAt(Role role, int building, int index) => PlotsOf(role, building).ElementAtOrDefault(index - 1) ?? throw new Refusal(Refusal.Failed);

    void Sow(Role role, farmland_plant_c2s ask)
    {
        var seed = role.ItemAt(ask.slot);
        var type = seed.Proto - FirstSeed;
        Refusal.If(role.Row(seed.Proto)?.detailtype != (int)ItemDefine.Item_Cost_DetailType.Seed || game.Table<farmland_proto>().FindById(type) is null, Refusal.Failed);
        var plot = Array.Find(PlotsOf(role, ask.building_id), static plot => plot.Type == 0) ?? throw new Refusal(Refusal.NoFreePlot);
        role.Use(seed);
        Clear(plot);
        (plot.Type, plot.StartTime) = (type, game.Now);
        SendField(role, ask.building_id);
        role.Send(new farmland_plant_success_s2c());
    }

    /// <summary>Harvests all ripe plots of a field. Each gives its crop and a new seed.</summary>
    void Harvest(Role role, farmland_collect_c2s ask)
    {
        PlantState[] ripe = [.. PlotsOf(role, ask.building_id).Where(IsRipe)];
        Refusal.If(ripe.Length == 0, Refusal.NothingRipe);
        rw[] gains = [.. ripe.SelectMany(plot => (int[])[CropRows.HarvestBaseId + plot.Type, FirstSeed + plot.Type])
            .GroupBy(static item => item).Select(static item => new rw(item.Key, item.Count(), 0))];
        role.Give(gains);
        foreach (var plot in ripe) Clear(plot);
        role.Report(PlayerAction.CollectedResources);
        role.Report(PlayerAction.Harvested, ripe.Length);
        SendField(role, ask.building_id);
        role.Send(new farmland_collect_success_s2c(ask.building_id, gains));
    }

    void PickFruit(Role role)
    {
        KeyValuePair<int, PlantState>[] ripe = [.. role.State<Farm>().Trees.Where(tree => IsRipe(tree.Value))];
        Refusal.If(ripe.Length == 0, Refusal.NothingRipe);
        rw[] gains = [.. ripe.GroupBy(static tree => tree.Value.Type).Select(static type => new rw(FirstFruit + type.Key, type.Count(), 0))];
        role.Give(gains);
        foreach (var (_, tree) in ripe) (tree.StartTime, tree.Thieves) = (game.Now, []);
        role.Report(PlayerAction.CollectedResources);
        role.Report(PlayerAction.Harvested, ripe.Length);
        role.Send(new fruit_tree_update_s2c([.. ripe.Select(static tree => TreeToWire(tree.Key, tree.Value))]));
        role.Send(new fruit_tree_collect_success_s2c(gains));
    }

    void TakeCrop(Role role, farmland_steal_c2s ask)
    {
        var host = role.Other(ask.roleid);
        var plot = Array.Find(PlotsOf(host, ask.building_id), plot => CanTake(role, plot, game.Table<farmland_common_proto>().Find(FarmLandDefine.COMMOM_VALUE_CANBE_STEAL_TIMES)!.value))
            ?? throw new Refusal(Refusal.NothingRipe);
        var gain = Take(role, host, plot, CropRows.HarvestBaseId + plot.Type, BuildingInfoDefine.BuildingVisitType.FARM);
        var land = FieldToWire(ask.building_id, PlotsOf(host, ask.building_id));
        role.Send(new inspect_update_farmland_s2c(host.Id, land));
        host.Send(new farmland_update_grids_s2c(land));
        role.Send(new farmland_steal_success_s2c(ask.building_id, [gain]));
    }

    void TakeFruit(Role role, fruit_tree_steal_c2s ask)
    {
        var host = role.Other(ask.roleid);
        var max = game.Table<fruit_tree_common_proto>().Find(FarmLandDefine.COMMOM_VALUE_FRUIT_CANBE_STEAL_TIMES)!.value;
        var (building, tree) = host.State<Farm>().Trees.FirstOrDefault(tree => CanTake(role, tree.Value, max));
        Refusal.If(tree is null, Refusal.NothingRipe);
        var gain = Take(role, host, tree!, FirstFruit + tree!.Type, BuildingInfoDefine.BuildingVisitType.FRUIT);
        role.Send(new inspect_update_fruit_tree_s2c(host.Id, [TreeToWire(building, tree)]));
        host.Send(new fruit_tree_update_s2c([TreeToWire(building, tree)]));
        role.Send(new fruit_tree_steal_success_s2c([gain]));
    }

    bool CanTake(Role role, PlantState plot, int max) => IsRipe(plot) && plot.Thieves.Count < max && !plot.Thieves.Contains(role.Id);

    /// <summary>Gives a visitor one crop. The owner keeps the whole harvest, and also gets coins of the same value.</summary>
    rw Take(Role role, Role host, PlantState plot, int item, BuildingInfoDefine.BuildingVisitType kind)
    {
        var today = role.Today<CropsTakenToday>();
        Refusal.If(today.Count >= MaxTheftsPerDay, Refusal.DailyLimitReached);
        today.Count++;
        plot.Thieves.Add(role.Id);
        rw gain = new(item, 1, 0);
        role.Give(gain);
        var worth = role.Row(item)!.price_type[0].list[1];
        host.State<TownProfile>().UncollectedCoins += worth;
        host.State<TownProfile>().Note(new TownProfile.Visit(game.Now, role.Id, (byte)kind) { TakenItems = [item, 1], PaidCoins = worth });
        Visits.SendCoins(host);
        return gain;
    }

    void SendField(Role role, int building) => role.Send(new farmland_update_grids_s2c(FieldToWire(building, PlotsOf(role, building))));

    static farmland[] FieldsToWire(Farm farm) => [.. farm.Fields.Select(static field => FieldToWire(field.Key, field.Value))];

    static farmland FieldToWire(int building, PlantState[] plots) =>
        new(building, [.. plots.Select(static (plot, i) => new farmland_grid((byte)(i + 1), plot.Type, plot.StartTime, plot.HasPests ? [PestState] : [], [.. plot.Thieves]))]);

    static fruit_tree[] TreesToWire(Farm farm) => [.. farm.Trees.Select(static tree => TreeToWire(tree.Key, tree.Value))];

    static fruit_tree TreeToWire(int building, PlantState tree) => new(building, tree.Type, tree.StartTime, [.. tree.Thieves]);

    [SavedAs("Thefts")]
    public sealed class CropsTakenToday
    {
        public int Count;
    }
}
