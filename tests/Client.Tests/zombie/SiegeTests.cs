using System.Numerics;

namespace Client.Tests.City;

/// <summary>Tests things in the city that the player has not built: zombies and the festival's tree.</summary>
public sealed class SiegeTests : CityFixture
{
    const int Idle = 1, AttackState = 2, WalkAction = 2;

    static BuildingCityManager Town => BuildingCityManager.Instance;
    static ZombieManager Siege => ZombieManager.Instance;

    public SiegeTests()
    {
        LoadTable(zombie_proto.Instance, """{ "1": { "modelId": 210001 } }""");
        LoadTable(zombie_common_proto.Instance, """{ "1": { "value": 2 }, "7": { "value": 1 }, "8": { "value": 2 } }""");
        LoadTable(christmas_act_proto.Instance, """{ "1": { "modelId": 220001, "pos": 15015, "rewardeffectId": 0 } }""");
    }

    [Fact]
    public void Zombies_reach_their_tile_on_time_and_disappear_with_their_records()
    {
        SetBuildings(Building(1, Lamphouse), Building(2, Mill, at: 12005));
        Siege.recv_zombie_init_s2c(new([Zombie(7, 8008, Idle)], [12007], 0, 0, 0, [], 0));
        Show();
        // The warning area is larger for buildings that produce nothing.
        Assert.Equal((false, true), (Town.GetBuildingIsInZombieWarnArea(Buildings.GetBuildingVo(2)!), Town.GetBuildingIsInZombieWarnArea(new BuildingVo(Hut, 10005, 1))));
        Assert.Equal(Town.GetZombiePosToWorldPos(8008), Place());
        Siege.recv_zombie_action_s2c(new([new zombie_action(7, WalkAction, 8012, Zombie(7, 8012, Idle))]));
        World.Run(30);
        Assert.InRange(Vector3.Distance(Place(), Town.GetZombiePosToWorldPos(8008)), 1.7f, 2.3f);
        World.Run(60);
        Assert.Equal(Town.GetZombiePosToWorldPos(8012), Place());

        Siege.recv_zombie_reinit_s2c(new() { list = [Zombie(9, 5004, AttackState)], alert_poses = [], tide_acc_rewards = [] });
        World.Run(5);
        Assert.Equal(Town.GetZombiePosToWorldPos(5004), Place());
        Town.onLeaveMainCity();
        World.Step();
        Assert.Equal([], World.RootNodes.SelectMany(node => node.GetAll<AnimMapSampleCreatureActionController>()));
        Assert.Equal([], Errors);

        Vector3 Place() => World.RootNodes.SelectMany(node => node.GetAll<AnimMapSampleCreatureActionController>()).Single().Node.Position;
    }

    [Fact]
    public void Festival_tree_is_removed_with_the_city()
    {
        ChristmasActManager.Instance.recv_christmas_act_init_s2c(new christmas_act_init_s2c(1, 3600, 1));
        Show();
        Assert.Equal(Town.GetTilePosToWorldPos(15015), Tree()?.Position);
        Town.onLeaveMainCity();
        World.Step();
        Assert.Null(Tree());
        Assert.Equal([], Errors);

        Engine.Node? Tree() => World.RootNodes.FirstOrDefault(node => node.Name == "BuildingAct");
    }

    void Show()
    {
        Town.ShowBuildings(true, null, null);
        World.Run(20);
    }

    static zombie Zombie(int id, int pos, byte status) => new(id, 1, pos, 10, status, 1);
}
