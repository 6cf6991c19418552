using System.Numerics;
using Client.Tests.Places;
using Engine;

namespace Client.Tests.City;

public sealed class TownKindTests : PlaceFixture
{
    const int Roadblock = 404, Works = 104, Infirmary = 105, WishingPool = 1201, Mill = 802, Bench = 502, Signpost = 505, MeadowFloor = 0, BoardsFloor = 2;

    static BuildingCityManager Town => BuildingCityManager.Instance;

    [Fact]
    public void Neighbouring_roadblocks_are_connected()
    {
        Show([Stand(1, Roadblock, 70070), Stand(2, Roadblock, 71070), Stand(3, Roadblock, 71071)]);
        // The second roadblock has neighbours to the west and to the north.
        Assert.Equal(["", "west north", ""], Links(1, 2, 3));
        Buildings.recv_building_delete_building_s2c(new building_delete_building_s2c([1], 1));
        Assert.Equal(["north", ""], Links(2, 3));
        Buildings.recv_building_functional_drift_s2c(new building_functional_drift_s2c(3, 75070, 1));
        Assert.Equal(["", ""], Links(2, 3));
        // Moves a roadblock in the editor, and leaves the editor before the server has confirmed the new position.
        Town.ChangeIsInBuildingEditor(true);
        Town.onChooseBuilding(Town.GetBuilding(3)!);
        Town.GetBuilding(3)!.MoveTo(new(71, 71));
        Town.OnFinIshMoving();
        Town.ChangeIsInBuildingEditor(false);
        Buildings.recv_building_move_s2c(new building_move_s2c(3, 71071, 1));
        Assert.Equal(["north", ""], Links(2, 3));

        static IEnumerable<string> Links(params int[] ids) => ids.Select(id =>
        {
            var links = Town.GetBuildingParent()!.Children.Single(node => Town.GetBuilding(id)!.GetCurPosition() == node.Position && node.Name == "Building")
                .Children.Where(node => node.LocalPosition != default && node.Active);
            return string.Join(' ', links.Select(link => link.LocalPosition.X < 0 ? "west" : "north").Order().Reverse());
        });
    }

    [Fact]
    public void Lesson_continues_if_its_building_is_already_selected()
    {
        Show([Stand(1, Bench, 70070)]);
        Town.onChooseBuilding(Town.GetBuilding(1)!);
        var kind = $"{Town.GetBuilding(1)!.GetBuildingData().p_type}";
        StartLesson(new guide_show_configItem { id = "1", type = (int)GuideDefine.GuideShowType.TouchArea, pos_type = (int)GuideDefine.GuideAreaType.BUILDING_POS, widgit_path = kind });
        Town.onChooseBuilding(Town.GetBuilding(1)!);
        Assert.False(GuideManager.Instance.getIsGuiding());
    }

    [Fact]
    public void Turning_a_building_can_swap_it_with_another()
    {
        Windows.Interface.Build();
        Show([Stand(1, Bench, 70070), Stand(2, Signpost, 75075, direction: 2)]);
        var (bench, post) = (Town.GetBuilding(1)!, Town.GetBuilding(2)!);
        Town.ChangeIsInBuildingEditor(true);
        Town.onChooseBuilding(bench);
        World.Run(20);
        bench.MoveTo(new(75, 75));
        Turn();
        Assert.Equal((new Vector2Int(70, 70), true), (post.GetEditorCurTilePos(), Town.GetIsCanFinishMove()));
        Turn();
        Assert.Equal((new Vector2Int(75, 75), false), (post.GetEditorCurTilePos(), Town.GetIsCanFinishMove()));

        static void Turn() =>
            new Hand(World.Current).Click(UIManager.Instance.uiRoot!.GetAll<BuildingEditorActionHeadUI>().Single().Node.Child("actionnode/directionBtn"));
    }

    static void ClickEditorTab(string tab) =>
        new Hand(World.Current).Click(UIManager.Instance.mainUILayer!.Find($"BuildingEditorUI/bottomleft/buildingchoosenode/{tab}/chooseBtn")!);

    [Theory]
    [InlineData(ZombieDefine.ZombieStage.NULL, "BUILDING_TEAR_DOWN_ASK_STR")]
    [InlineData(ZombieDefine.ZombieStage.REGIST, "ZOMBIE_REGIST_CANNOT_DO_TIP_STR")]
    public void Buildings_are_not_torn_down_during_a_siege(ZombieDefine.ZombieStage stage, string question)
    {
        Windows.Interface.Build();
        Show([Stand(1, Bench, 70070)]);
        ZombieManager.Instance.recv_zombie_update_stage_s2c(new((byte)stage));
        Town.CheckAndDoGoEditor();
        World.Run(20);
        ClickEditorTab("tabnode/tab2");
        Town.AddEditorChooseBuilding(Town.GetBuilding(1)!);
        Town.OnSureLastEditor();
        RunUntil(static () => DialogManager.Instance.CommonDialog is not null);
        Assert.Equal(LanguageManager.Instance.getLanStr(question), DialogManager.Instance.CommonDialog!.Args.info);
    }

    [Fact]
    public void Infirmary_has_a_sign_for_wounded_heroes_until_the_player_has_looked()
    {
        Windows.Interface.Build();
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 20101, hp: 10));
        Show([Stand(1, Infirmary, 70070)]);
        World.Run(4);
        var bubble = UIManager.Instance.mainUIHeadLayer!.GetAll<BuildingHeadUI>().Single().Node.Child("toppos/tagnode/node/factionnode");
        Assert.False(bubble.ActiveInHierarchy);
        Heroes.Heroes.Change(1, AttrKeyDefine.ATTR_HP, 5L);
        ExploreManager.Instance.recv_explore_quit_success_s2c(new());
        Assert.True(bubble.ActiveInHierarchy);
        new Hand(World).Click(bubble.Child("bgsp"));
        Assert.False(bubble.ActiveInHierarchy);
    }

    [Fact]
    public void Wishing_pool_has_a_sign_only_after_its_restoration()
    {
        Windows.Interface.Build();
        Show([Stand(1, WishingPool, 70070, level: 0), Stand(2, WishingPool, 75070)]);
        World.Run(4);
        Assert.Equal([false, true], UIManager.Instance.mainUIHeadLayer!.GetAll<BuildingHeadUI>().Select(static head => head.Node.Child("toppos/tagnode/node/factionnode").ActiveInHierarchy).Order());
    }

    [Fact]
    public void Only_one_building_and_the_selected_one_have_an_upgrade_arrow()
    {
        Windows.Interface.Build();
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of((uint)ResourceTypeDefine.getTabType(ResourceTypeDefine.ELECTOR), 100_000)]));
        Show([Stand(1, 101, 70070, level: 9), Stand(2, Mill, 60070, level: 2), Stand(3, Mill, 60080, level: 3)]);
        World.Run(4);
        Assert.Equal("Level 9", Arrows());
        Town.onChooseBuilding(Town.GetBuilding(3)!);
        Assert.Equal("Level 3 Level 9", Arrows());
        Town.SetOnNoChooseBuilding();
        Assert.Equal("Level 9", Arrows());
        Buildings.recv_building_update_countdown_s2c(new building_update_countdown_s2c(1, 1, 40, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 90));
        Buildings.recv_building_upgrade_s2c(new(1, 0));
        Assert.Equal("Level 2", Arrows());
        // The second building is damaged. It must be repaired before it can be upgraded, so the upgrade arrow appears above a different building.
        Buildings.recv_building_update_fault_s2c(new building_update_fault_s2c(2, 1));
        Assert.Equal("Level 3", Arrows());

        static string Arrows() => string.Join(' ', UIManager.Instance.mainUIHeadLayer!.GetAll<BuildingHeadUI>()
            .Where(static head => head.Node.Child("toppos/tagnode/node/canlevelup").ActiveInHierarchy)
            .Select(static head => head.Node.Child("toppos/infonode/namenode/disp/levelLb").Get<UILabel>()!.Text).Order());
    }

    [Fact]
    public void Decorative_effects_start_once_the_building_is_usable()
    {
        var works = Stand(1, Works, 70070);
        (works.base_data.countdown_type, works.base_data.left_sec) = (1, 60);
        Show([works]);
        var effects = Town.GetBuildingParent()!.GetAll<BuildingEffectController>().Single();
        Assert.False(effects.IsAllowed!());
        Buildings.recv_building_update_countdown_s2c(new building_update_countdown_s2c(1, 0, 0, 0, 0));
        Assert.True(effects.IsAllowed!());
    }

    [Fact]
    public void Building_looks_damaged_or_destroyed_until_it_is_repaired()
    {
        Show([Stand(1, Mill, 70070)]);
        var whole = Town.GetBuilding(1)!.GetBuildingData().GetProtoDurable();
        Assert.Equal([true, false, true, false], new[] { whole / 2, whole, 1, 0 }.Select(endurance =>
        {
            Buildings.recv_building_update_endurance_s2c(new building_update_endurance_s2c(1, endurance));
            if (endurance == 0) Buildings.recv_building_update_fault_s2c(new building_update_fault_s2c(1, 1));
            World.Run(20);
            return Town.GetBuildingParent()!.FindDescendant("Damage") is not null;
        }).ToArray());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Obstacle_can_be_clicked_again_after_the_question_was_closed()
    {
        Windows.Interface.Build();
        var row = obstacle_proto.Instance._table[0];
        var bush = Stand(row.Number, row.type, row.init_pos);
        bush.base_data.level = 0;
        bush.base_data.countdown_type = 2;
        bush.base_data.left_sec = 60;
        Show([bush]);
        for (var touch = 0; touch < 2; touch++)
        {
            Town.onClickBuilding(Town.GetAllBuildings()[0]);
            World.Run(30);
            var question = Assert.Single(UIManager.Instance.uiRoot!.GetAll<MessageBox>());
            question.CloseWnd(true);
            World.Run(30);
        }
    }

    [Fact]
    public void Unsaved_floor_tiles_survive_a_reconnection()
    {
        Windows.Interface.Build();
        Show([], new ground_floor(70070, BoardsFloor));
        Town.CheckAndDoGoEditor();
        World.Run(20);
        ClickEditorTab("constructnode/constructtab/tab4");
        var bare = Floors();
        Town.DoChooseFloorId(BoardsFloor);
        var meadow = Town.GetBuildingTilePosToWorldPos(BuildingCityManager.GetTitleCoordinateToVectorPos(71070), new(1, 1));
        Town.OnPressOn(CameraManager.Instance.GetWorldCamera()!.View.ToScreen(meadow).AsVector2(), true);
        Town.onTouchEnd();
        var painted = Floors();
        Assert.NotEqual(bare, painted);
        Buildings.recv_building_reinit_s2c(new building_reinit_s2c([], [], [new ground_floor(70070, BoardsFloor)], [], []));
        Assert.Equal(painted, Floors());

        static Vector2[] Floors() =>
            Array.ConvertAll(SceneManager.Instance.m_templateRoot!.Child("BuildingCityFloor").Get<MeshView>()!.Mesh!.Vertices, static corner => corner.Uv);
    }

    [Fact]
    public void Floors_are_drawn_on_their_tiles()
    {
        Show([], new ground_floor(70070, BoardsFloor));
        var floor = SceneManager.Instance.m_templateRoot!.Child("BuildingCityFloor");
        Assert.Equal((CellOf(BoardsFloor), CellOf(MeadowFloor)), (Cell(70070), Cell(71070)));
        floor.Get<BuildingFloor>()!.DoDrawFloor(71070, BoardsFloor);
        floor.Get<BuildingFloor>()!.DoDrawFloor(70070, MeadowFloor);
        Assert.Equal((CellOf(MeadowFloor), CellOf(BoardsFloor)), (Cell(70070), Cell(71070)));

        static int CellOf(int type) => ground_floor_proto.Instance.Find($"{type}")!.index - 1;

        int Cell(int tile)
        {
            var (mesh, middle) = (floor.Get<MeshView>()!.Mesh!, Town.GetBuildingTilePosToWorldPos(BuildingCityManager.GetTitleCoordinateToVectorPos(tile), new(1, 1)) - floor.Position);
            var corners = mesh.Vertices.Chunk(4).Single(quad => MathF.Abs(quad.Average(corner => corner.Position.X) - middle.X) < 0.1f
                && MathF.Abs(quad.Average(corner => corner.Position.Z) - middle.Z) < 0.1f);
            return (int)(corners.Average(corner => corner.Uv.X) * 8) + 8 * (int)(corners.Average(corner => corner.Uv.Y) * 8);
        }
    }

    [Fact]
    public void Decorative_effects_play_one_at_a_time_after_a_delay()
    {
        var house = new Node("house");
        var controller = house.Add<BuildingEffectController>();
        controller.SetEffectPlayData([1000007], [2000]);
        var isAllowed = false;
        controller.IsAllowed = () => isAllowed;
        controller.StartPlay();
        World.Run(65);
        isAllowed = true;
        World.Run(50);
        Assert.Empty(house.Children);
        World.Run(10);
        var first = Assert.Single(house.Children);
        World.Run(60);
        Assert.Contains(house.Children, child => child != first);
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(Works)]
    [InlineData(Infirmary)]
    public void Work_effect_stays_on_the_buildings_ground_until_the_work_is_done(int type)
    {
        BuildManager.Instance.recv_robot_init_s2c(new robot_init_s2c([Maker(MakerType.Idle)], [], [], []));
        TreatManager.Instance.recv_cure_init_s2c(new cure_init_s2c([new cure_room(1, 1, 0, 0)], 0));
        Show([Stand(1, type, 70070)]);
        var quiet = Lasting().Length;
        Change(MakerType.Work, hero: 5);
        var size = Town.GetBuilding(1)!.GetBuildingData().P_size;
        Assert.InRange(Reach(), 1, Math.Max(size.x, size.y));
        Change(MakerType.Complete, hero: 0);
        Assert.Equal(quiet, Lasting().Length);

        static robot_maker Maker(MakerType state) => new(1, (byte)state, 5000, 0, 0, ServerDataTimeManager.Instance.getCurrentTimeStamp());
        static ParticleSystem[] Lasting() => [.. Town.GetBuildingParent()!.GetAll<ParticleSystem>().Where(static particles => particles.Effect!.Loop)];

        void Change(MakerType state, int hero)
        {
            BuildManager.Instance.recv_robot_maker_update_s2c(new robot_maker_update_s2c(Maker(state)));
            TreatManager.Instance.recv_cure_update_data_s2c(new cure_update_data_s2c(new cure_room(1, 1, hero, 4000)));
            World.Run(90);
        }

        static float Reach()
        {
            var (batch, middle) = (new EffectBatch(), Town.GetBuilding(1)!.GetCurPosition());
            batch.Begin(middle + new Vector3(0, 20, -20), Quaternion.Identity);
            foreach (var particles in Lasting()) particles.Draw(batch);
            var seen = batch.Solid.Vertices.Take(batch.Solid.VertexCount).Select(static corner => corner.Position)
                .Concat(batch.Sparks.Vertices.Take(batch.Sparks.VertexCount).Select(static corner => corner.Position));
            return seen.Max(corner => Vector2.Distance(new(corner.X, corner.Z), new(middle.X, middle.Z)));
        }
    }

    static BuildingManager Buildings => BuildingManager.Instance;

    void Show(building[] buildings, params ground_floor[] floors)
    {
        Buildings.recv_building_init_s2c(new building_init_s2c(buildings, [], floors, [], []));
        Go(City);
        var stands = false;
        Town.ShowBuildings(true, () => stands = true, null);
        RunUntil(() => stands);
        World.Run(4);
    }

    static building Stand(int id, int type, int at, byte direction = 1, int level = 1) =>
        new(new building_base(id, type, at, direction, level, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), []);
}
