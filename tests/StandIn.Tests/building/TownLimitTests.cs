using Client;

namespace StandIn.Tests;

public sealed class TownLimitTests(LimitFixture.SharedServers shared) : LimitFixture(shared)
{
    const byte Clearing = (byte)BuildingDefine.BuildingCountTimeType.REMOVING;

    static TownBuilding FirstBuilding(Role role, Func<building_main_type_protoItem, bool> isFit) =>
        role.Town.Buildings.First(building => isFit(role.KindRow(building.Type)));

    [Fact]
    public Task Box_is_opened_once() => AssertRefusedAtLimit(Refusal.Failed, static (role, isGone) =>
    {
        const int tile = 5005;
        if (!isGone) role.Town.BoxTiles.Add(tile);
        return new building_recv_grid_box_c2s(tile);
    });

    [Fact]
    public Task Building_has_room_for_so_many_guards() => AssertRefusedAtLimit(Refusal.Failed, static (role, isOneMore) =>
    {
        var type = role.Game.Table<building_proto>()._table.First(row => role.KindRow(row.Number).can_garrison == 1 && row.isopen == 1).Number;
        var building = role.Place(role.Town, type, 1);
        var max = role.EffectOf(building, (int)BuildingDefine.BuildingEffectType.ZHUZHA_LIMIT);
        return new building_garrison_c2s(building.Id, [.. role.Company.Heroes.Take(isOneMore ? max + 1 : max).Select(static hero => hero.Id)]);
    });

    [Fact]
    public Task Finished_building_takes_no_gold() => AssertRefusedAtLimit(Refusal.Failed, static (role, isFinished) =>
    {
        var building = FirstBuilding(role, static kind => kind.can_speedup == 1);
        building.WorkType = (byte)BuildingDefine.BuildingCountTimeType.UPGRADING;
        building.WorkDuration = 600;
        building.WorkEndTime = role.Game.Now + (isFinished ? 0 : 300);
        return new building_speedup_c2s(building.Id);
    });

    [Fact]
    public Task Teams_clear_one_place_at_a_time() => AssertRefusedAtLimit(Refusal.TooEarly, static (role, isBusy) =>
    {
        TownBuilding[] obstacles = [.. role.Town.Buildings.Where(building => role.KindRow(building.Type).can_cleanup == 1 && building.WorkType == 0)];
        var teams = role.TownEffect((int)BuildingDefine.BuildingEffectType.REMOVE_CAR_NUM);
        foreach (var obstacle in obstacles.Take(isBusy ? teams : teams - 1))
            (obstacle.WorkType, obstacle.WorkDuration, obstacle.WorkEndTime) = (Clearing, 600, role.Game.Now + 600);
        return new building_remove_c2s(obstacles[^1].Id, 0);
    });

    [Fact]
    public Task Nothing_is_pulled_down_during_a_siege() => AssertRefusedAtLimit(Refusal.TooEarly, static (role, isBesieged) =>
    {
        var (night, now) = (role.State<NightWatch>(), role.Game.Now);
        if (isBesieged) (night.Stage, night.StageStartTime, night.LastMoveTime, night.LastRequestTime) = (ZombieDefine.ZombieStage.REGIST, now, now, now);
        return new building_destruct_c2s([FirstBuilding(role, static kind => kind.can_remove == 1).Id]);
    });
}
