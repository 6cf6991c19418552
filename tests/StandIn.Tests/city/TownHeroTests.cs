using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class TownHeroTests() : ClientFixture(Client.Tests.Windows.Interface.Build, static (host, _) => SampleLogin.Begin(host, EveryButtonTests.PrepareExperiencedPlayer))
{
    static BuildingCityManager Town => BuildingCityManager.Instance;

    static IEnumerable<BuildingInterationCreature> HeroesAtBuildings => Town.p_interationMgr.Heroes
        .Where(static hero => hero.GetInteraType() == BuildingCityInterationManager.HeroInteraType.BUILDING && hero.p_Model is { IsLoadingModel: false, p_HeroNode: not null });

    [Fact]
    public void Click_on_a_hero_selects_the_building_behind()
    {
        SpinUntil(static () => Town.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } && HeroesAtBuildings.Any(), "there is no hero in front of a building");
        PopWindowManager.Instance.hideAll();
        var hero = HeroesAtBuildings.First();
        var building = Town.GetBuilding(hero.GetInteraPos())!;
        Town.SetFocusToBuilding(building.GetBuildingData(), false, false, null);
        World.Run(60);
        new Hand(World).Click(World.Ui.View.ToUi(CameraManager.Instance.GetWorldCamera()!.View.ToScreen(hero.p_Model!.p_HeroNode!.Position + new Vector3(0, 0.4f, 0)).AsVector2()));
        var chosen = Town.GetAllBuildings().Find(each => Town.GetBuildingParent()!.GetAll<BoxCollider>().Exists(box => each.GetIsSelfGo(box.Node) && Town.GetIsTouhChooseBuilding(box.Node)));
        Assert.Equal(hero.GetInteraPos(), chosen?.GetBuildingData().p_id);
    }

    [Fact]
    public void Hero_moves_away_while_a_building_covers_the_spot()
    {
        static BuildingInterationCreature[] InTheOpen() =>
            [.. Town.p_interationMgr.Heroes.Where(static hero => hero.GetInteraType() == BuildingCityInterationManager.HeroInteraType.CITY)];
        SpinUntil(static () => Town.P_IsInBuildingScene && InTheOpen().Any(static hero => hero.p_Model is { IsLoadingModel: false, p_ModelNode: not null }), "there is no hero in the street");
        var hero = InTheOpen().First(static hero => hero.p_Model is { IsLoadingModel: false, p_ModelNode: not null });
        var (spot, tile) = (hero.GetInteraPos(), BuildingCityManager.GetTitleVectorToCoordinatePos(Town.GetWorldPosToTitlePos(hero.p_Model!.p_ModelNode!.Position)));
        var bench = Town.GetAllBuildings().First(static building => building.GetBuildingData() is { p_protodata.can_ratation: 1 } data && data.P_size is { x: 1, y: 1 }
            && !data.GetIsObstacleBuilding()).GetBuildingData();
        var before = bench.p_start_coordinate;
        BuildingManager.Instance.recv_building_functional_drift_s2c(new(bench.p_id, tile, bench.p_direction));
        Assert.DoesNotContain(InTheOpen(), creature => creature.GetInteraPos() == spot);
        BuildingManager.Instance.recv_building_functional_drift_s2c(new(bench.p_id, before, bench.p_direction));
        Assert.Contains(InTheOpen(), creature => creature.GetInteraPos() == spot);
    }

    [Fact]
    public void Hero_on_an_errand_is_gone_from_the_street()
    {
        SpinUntil(static () => Town.P_IsInBuildingScene && HeroesAtBuildings.Any(), "there is no hero in front of a building");
        var (hero, building) = (HeroesAtBuildings.First().HeroId, Town.GetBuilding(HeroesAtBuildings.First().GetInteraPos())!);
        var errand = SallyManager.Instance.GetSallyLevelDatasByStatus((byte)SallyDefine.SallyStatus.Idle)[0];
        SallyManager.Instance.send_sally_go_c2s(errand.p_id, [hero]);
        SpinUntil(() => SallyManager.Instance.GetHeroIsInSally(hero), "the hero did not leave for the errand");
        Assert.False(Town.p_interationMgr.GetHeroInInteraction(hero));
        Assert.False(Town.p_interationMgr.GetHeroIsCanInter(hero));
        // Another hero moves to the free position.
        Assert.Contains(Town.p_interationMgr.Heroes, creature => creature.GetInteraPos() == building.GetBuildingData().p_id);
        // Sends all other heroes away, so that the returning hero finds a free position.
        SendEverybodyAway();
        SallyManager.Instance.send_sally_abort_c2s(errand.p_id);
        SpinUntil(() => !SallyManager.Instance.GetHeroIsInSally(hero), "the hero did not return from the errand");
        Assert.NotEmpty(Town.p_interationMgr.Heroes);
    }

    [Fact]
    public void Heroes_return_to_the_streets_when_a_paused_level_is_given_up()
    {
        SpinUntil(static () => Town.P_IsInBuildingScene && HeroesAtBuildings.Any(), "there is no hero in front of a building");
        battle_hero_status[] team = [.. HeroListManager.Instance.getAllHeroData().Select(static hero => new battle_hero_status(hero.getValueInt64(AttrKeyDefine.ATTR_ID), 2, new display_hero(), []))];
        ExploreManager.Instance.recv_explore_init_s2c(new explore_init_s2c([], 1, [], team, [], 0));
        SendEverybodyAway();
        ExploreManager.Instance.recv_explore_quit_success_s2c(new explore_quit_success_s2c());
        Assert.NotEmpty(Town.p_interationMgr.Heroes);
    }

    static void SendEverybodyAway()
    {
        while (Town.p_interationMgr.Heroes is [var creature, ..])
        {
            if (creature.GetInteraType() == BuildingCityInterationManager.HeroInteraType.CITY) Town.p_interationMgr.RemoveInterHero(creature);
            else Town.GetBuilding(creature.GetInteraPos())!.RemoveInterHero();
        }
    }
}
