using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Battle;

public sealed class PrepareTests : WindowFixture
{
    const int Rowan = 50101, Aldous = 50201, Juniper = 40101, Bram = 20201, Linnet = 30101, Pim = 20101;
    const int Shambler = 101_010, Thornboar = 104_010, Boss = 154_010, Bloater = 102_010;

    [Opens(WndNameDefine.BATTLE_PREPARE_WND)]
    static object?[] Preparation()
    {
        SetTeam();
        return [Battle(BattleType.MAIN_QUEST, Boss, Shambler)];
    }

    [Opens(WndNameDefine.BATTLE_MONSTERINFO_WND)]
    static object?[] Enemies() => [new BattleMonsterInfoWndData(0, Battle(BattleType.MAIN_QUEST, Boss, Shambler).p_defenses)];

    [Opens(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND)]
    static object?[] News() => [new BattleMeetMonsterFeatureWndData([1002, 1005])];

    static void SetTeam() => Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, Rowan, 9), Heroes.Heroes.Of(2, Aldous, 8), Heroes.Heroes.Of(3, Juniper, 7), Heroes.Heroes.Of(4, Bram, 6),
        Heroes.Heroes.Of(5, Rowan, 5));

    static BattlePrepareWndData Battle(BattleType type, params int[] enemies) => new(new battle_before_info_s2c((byte)type, 1,
        [.. enemies.Select(row => new battle_feature(row, 70 + row, 9, 600, [.. creature_proto.Instance.Find($"{row}")?.passiveskills ?? []],
            type == BattleType.ZOMBIEBOSS ? 1000 : 0, 250))], [], 0, 0));

    void Rows(int maxnum) =>
        LoadTable(battle_outpost_proto.Instance, $$"""{ "1": { "difficulty": 1, "monter_pre": [], "maxnum": {{maxnum}}, "skillcloseup_rate": 0, "wave_dialog": [], "start_dialog": [], "end_dialog": 0, "bg_sound": "0", "monsternum": 6 } }""");

    BattlePrepareWnd Open(BattlePrepareWndData data)
    {
        Assert.True(Windows.open(WndNameDefine.BATTLE_PREPARE_WND, [data]));
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Assert.IsType<BattlePrepareWnd>(Windows.getWndByname(WndNameDefine.BATTLE_PREPARE_WND));
    }

    static BattlePrepareCell[] SlotCells(BattlePrepareWnd window) => [.. window.Node.GetAll<BattlePrepareCell>().OrderBy(static cell => cell.GetDataId())];

    static string HeroIdsIn(BattlePrepareWnd window) =>
        string.Join(' ', SlotCells(window).Select(static cell => ((BaseHeroSelectShowCellData)cell.GetData()!).p_herodata?.p_heroid ?? 0));

    void TapHero(BattlePrepareWnd window, long hero, int clicks = 1)
    {
        var cell = window.Node.GetAll<BaseHeroWithStateChooseCell>().Single(cell => hero.Equals(cell.GetDataId()));
        for (var i = 0; i < clicks; i++) Hand.Click(cell.Node.Find("choosebtn")!);
        World.Run(10);
    }

    static Vector2 CentreOf(BattlePrepareCell slot) => Hand.Middle(slot.Node.Find("chooseBtn")!);

    static string LatestTip => FlyWordManager.Instance.SystemTips.LastOrDefault() ?? "";

    /// <summary>
    /// The server sends the hero's new health after the response if the player has used a remedy, but before the response if all heroes are healed
    /// together. The window must handle both orders.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Healed_hero_is_healthy_in_the_lineup(bool isByRemedy)
    {
        SetTeam();
        Heroes.Heroes.Change(4, AttrKeyDefine.ATTR_HP, 0L);
        Rows(maxnum: 4);
        var window = Open(Battle(BattleType.MAIN_QUEST, Boss));
        TapHero(window, 4);
        string Health() => SlotCells(window).Single(static cell => ((BaseHeroSelectShowCellData)cell.GetData()!).p_herodata?.p_heroid == 4).Node.GetAll<UILabel>()
            .Select(static label => label.Text).First(static text => text.EndsWith("/10", StringComparison.Ordinal));
        Assert.Equal("0/10", Health());
        if (isByRemedy) TreatManager.Instance.recv_cure_replenish_s2c(new cure_replenish_s2c(4, 100));
        Heroes.Heroes.Change(4, AttrKeyDefine.ATTR_HP, 10L);
        if (!isByRemedy) TreatManager.Instance.recv_cure_all_success_s2c(new());
        World.Run(40);
        Assert.Equal("10/10", Health());
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Clicks_add_heroes_to_the_lineup_and_drags_reorder_them()
    {
        SetTeam();
        Rows(maxnum: 3);
        var window = Open(Battle(BattleType.TEST_MIRROR, Juniper));
        Assert.Equal("0 0 0 0", HeroIdsIn(window));
        var glow = window.Node.Find("rightbottom/challengeBtn/effectnode")!;
        foreach (var (hero, line) in ((long, string)[])[(1, "1 0 0 0"), (3, "1 3 0 0"), (2, "2 1 3 0"), (4, "2 1 3 0"), (1, "2 3 0 0"), (5, "2 5 3 0"), (1, "2 5 3 0")])
        {
            Assert.Equal(window.GetHadChooseHeroNums() == 3, glow.Active);
            // A double click counts once.
            TapHero(window, hero, clicks: 2);
            Assert.Equal(line, HeroIdsIn(window));
        }
        Assert.Equal("This hero is already in the team", LatestTip);
        Assert.Equal((3, true), (window.GetHadChooseHeroNums(), glow.Active));

        var slots = SlotCells(window);
        Hand.Drag(CentreOf(slots[0]), CentreOf(slots[2]));
        Assert.Equal("3 5 2 0", HeroIdsIn(window));
        Hand.Drag(CentreOf(slots[0]), CentreOf(slots[3]));
        Hand.Drag(CentreOf(slots[1]), new Vector2(0, -290));
        World.Run(15);
        Assert.Equal("3 5 2 0", HeroIdsIn(window));
        Assert.All(slots[..3], static slot => Assert.Equal(Vector3.Zero, slot.GetHeroDragform().LocalPosition));

        // A click on a hero removes the hero from the team, and a double click only removes this hero. A click on the locked last position does
        // nothing, and one on a free position shows a hint.
        Hand.Click(CentreOf(slots[1]));
        Hand.Click(CentreOf(slots[1]));
        Assert.Equal("3 2 0 0", HeroIdsIn(window));
        Hand.Click(CentreOf(slots[3]));
        Assert.Equal("This hero is already in the team", LatestTip);
        Hand.Click(CentreOf(slots[2]));
        Assert.Equal("Click a hero in the list", LatestTip);
    }

    /// <summary>The two strongest heroes are both healers.</summary>
    [Fact]
    public void Recommended_team_has_two_attackers_and_only_one_healer()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, Rowan), Heroes.Heroes.Of(2, Linnet), Heroes.Heroes.Of(3, Bram), Heroes.Heroes.Of(4, Pim, 9), Heroes.Heroes.Of(5, Juniper, 8));
        Rows(maxnum: 4);
        Assert.Equal("1 2 3 5", string.Join(' ', HeroIdsIn(Open(Battle(BattleType.MAIN_QUEST, Shambler))).Split(' ').Order()));
    }

    [Theory]
    [InlineData(BattleType.MAIN_QUEST, "2 4 5 0")]
    [InlineData(BattleType.FLEXIBLE, "4 3 1 0")]
    [InlineData(BattleType.TEST_MIRROR, "0 0 0 0")]
    [InlineData(BattleType.ADVENTURE_ASSIST, "0 0 0 0")]
    public void Lineup_opens_with_the_last_team_of_its_mode_or_the_best_one(BattleType type, string line)
    {
        SetTeam();
        Heroes.Heroes.Change(3, AttrKeyDefine.ATTR_HP, 0L);
        Rows(maxnum: 4);
        FlexibleManager.Instance.RecordBattleHeroData([new(1, 3), new(2, 77), new(3, 1)]);
        var window = Open(Battle(type, Shambler));
        Assert.Equal((line, ""), (HeroIdsIn(window), LatestTip));
        // Opens the window again for a different battle. It must choose the same heroes as before, and must not count them twice.
        Windows.open(WndNameDefine.BATTLE_PREPARE_WND, [Battle(type, Shambler, Bloater)]);
        Settle();
        Assert.Equal((line, line.Split(' ').Count(static hero => hero != "0")), (HeroIdsIn(window), window.GetHadChooseHeroNums()));
    }

    [Theory]
    [InlineData(new long[0], "4 5 0 0")]
    [InlineData(new long[] { 1 }, "4 0 0 0")]
    [InlineData(new long[] { 1, 3 }, "4 3 0 0")]
    public void Best_team_is_suggested_again_after_heroes_have_come_home_unless_the_player_has_changed_it(long[] taps, string line)
    {
        SetTeam();
        Rows(maxnum: 2);
        ExploreManager.Instance.recv_explore_init_s2c(new([], 1, [], [new battle_hero_status(5, 2, new display_hero(), [])], [], 0));
        var window = Open(Battle(BattleType.MAIN_QUEST, Shambler));
        Assert.Equal("4 1 0 0", HeroIdsIn(window));
        foreach (var hero in taps) TapHero(window, hero);
        ExploreManager.Instance.recv_explore_quit_success_s2c(new());
        World.Run(10);
        Assert.Equal(line, HeroIdsIn(window));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Guards_of_a_plunder_war_are_matched_again_after_heroes_have_come_home()
    {
        SetTeam();
        Open(Battle(BattleType.GUILD_TERRITORY, Shambler));
        using var outbox = new Outbox();
        ExploreManager.Instance.recv_explore_quit_success_s2c(new());
        Assert.Contains("guild_territory_start_war", outbox.Read());
    }

    [Fact]
    public void Team_of_fallen_heroes_cannot_start()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, Rowan, hp: 0));
        Rows(maxnum: 4);
        var window = Open(Battle(BattleType.MAIN_QUEST, Shambler));
        Hand.Click(window.Node.Find("rightbottom/challengeBtn")!);
        Assert.Equal("Choose a hero first", LatestTip);
        TapHero(window, 1);
        Hand.Click(window.Node.Find("rightbottom/challengeBtn")!);
        Assert.Equal("Build the Infirmary to get this hero back on their feet", LatestTip);
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([new(new building_base(5, 105, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
        Hand.Click(window.Node.Find("rightbottom/challengeBtn")!);
        Settle();
        Assert.NotNull(DialogManager.Instance.CommonDialog);

        // Declines the visit to the infirmary. The button for treatment must stay visible until all heroes are healthy.
        DialogManager.Instance.CommonDialog!.CloseWnd(true);
        Settle();
        TapHero(window, 1);
        TapHero(window, 1);
        var heal = window.Node.Find("rightbottom/treatmentBtn")!;
        var state = window.Node.Find("infonode/chooseedview")!.GetAll<BattlePrepareCell>().First(static cell => cell.index == 0).Node.Find("chooseBtn/heronode/herostatunode")!;
        Assert.Equal((true, true), (heal.Active, state.Active));
        Heroes.Heroes.Change(1, AttrKeyDefine.ATTR_HP, 10L);
        TreatManager.Instance.recv_cure_speedup_outer_success_s2c(new(1));
        Assert.Equal((false, false), (heal.Active, state.Active));
    }

    [Fact]
    public void Last_amulet_is_preselected_while_the_player_owns_it()
    {
        SetTeam();
        Rows(maxnum: 4);
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(7, 12003, 1, 9001)));
        AmuletManager.Instance.UpdateLastAmuletId(4711);
        var window = Open(Battle(BattleType.MAIN_QUEST, Shambler));
        var name = window.Node.Find("infonode/amuletnode/amuletLb")!.Get<UILabel>()!;
        Assert.Equal("None", name.Text);
        Hand.Click(window.Node.Find("infonode/amuletnode/bgsp")!);
        Settle();
        Settle();
        Hand.Click(Windows.getWndByname(WndNameDefine.AMULET_CHOOSE_WND)!.Node.GetAll<AmuletChooseCell>().Single(static cell => cell.Node.Active).Node.Find("chooseBtn")!);
        Assert.Equal(AmuletManager.Instance.getAmuleteName(ItemManager.Instance.getItemData(7)!), name.Text);
    }

    [Theory]
    [InlineData(BattleType.INSTANCE_EXPLORE, new[] { Shambler, Boss, Shambler, Thornboar, Bloater, Shambler }, "0,0 126,0 214,0 302,0", 170)]
    [InlineData(BattleType.ZOMBIEBOSS, new[] { Shambler, Shambler, Thornboar, Bloater, Shambler }, "0,10 88,10 176,10 264,10", null)]
    [InlineData(BattleType.MIRROR, new[] { Rowan, Juniper, Bram }, "0,0 140,0 280,0", null)]
    public void Enemies_are_shown_in_a_row(BattleType type, int[] enemies, string cells, int? count)
    {
        SetTeam();
        Rows(maxnum: 4);
        var side = Open(Battle(type, enemies)).Node.Find("rightbottom/enemynode")!;
        var shown = side.GetAll<BattlePrepareEnemyCell>().Cast<QorBaseCell>().Concat(side.GetAll<BaseHeroHpCell>());
        Assert.Equal(cells, string.Join(' ', shown.Select(static cell => $"{cell.Node.LocalPosition.X},{cell.Node.LocalPosition.Y}")));
        var number = side.Find("enemypos/monsternum")!;
        Assert.Equal(count, number.Active ? (int)number.LocalPosition.X : null);
    }

    [Fact]
    public void Own_strength_is_red_while_it_is_lower()
    {
        SetTeam();
        Rows(maxnum: 4);
        var window = Open(Battle(BattleType.MIRROR, Rowan));
        var label = window.Node.Find("rightbottom/fightvaluenode/selffight/fightLb")!.Get<UILabel>()!;
        TapHero(window, 1);
        Assert.Equal(("501", ColorDefine.UnFinishConditionColor), (label.Text, label.Color));
        TapHero(window, 2);
        Assert.Equal(("1003", ColorDefine.NORMALWHITE), (label.Text, label.Color));
    }

    [Fact]
    public void Click_on_an_enemy_shows_its_abilities()
    {
        SetTeam();
        Rows(maxnum: 4);
        var window = Open(Battle(BattleType.MAIN_QUEST, Shambler, Bloater, Thornboar));
        Hand.Click(window.Node.GetAll<BattlePrepareEnemyCell>().ElementAt(1).Node.Find("headpos/bgsp")!);
        Settle();
        Settle();
        var page = Windows.getWndByname(WndNameDefine.BATTLE_MONSTERINFO_WND)!.Node;
        Assert.Equal(("Bloater", 1, 1), Facts());
        var (left, right) = (page.Find("shownode/heroinfo/leftrowSp")!, page.Find("shownode/heroinfo/rightrowSp")!);
        Assert.Equal((true, true), (left.Active, right.Active));
        Hand.Click(right);
        Assert.Equal(("Thornboar", 2, 0), Facts());
        Assert.Equal((true, false), (left.Active, right.Active));
        Hand.Click(left);
        Assert.Equal(("Bloater", 1, 1), Facts());

        var trait = page.GetAll<BattleMonsterTexingCell>().Single(static cell => cell.Node.Active);
        var ground = trait.Node.Find("bgsp")!.Get<UISprite>()!;
        Hand.Click(ground.Node);
        Settle();
        Assert.Equal((StringDefine.SKILL_BG_CHOOSE_SP, true), (ground.SpriteName, TipsManager.Instance.GetIsHadTip()));
        TipsManager.Instance.HideCurTip();
        Assert.Equal(StringDefine.SKILL_BG_UNCHOOSE_SP, ground.SpriteName);
        Assert.Equal([], Errors);

        (string, int, int) Facts() => (page.Find("shownode/heroinfo/bottom/nameLb")!.Get<UILabel>()!.Text,
            page.GetAll<BattleMonsterSkillCell>().Count(static cell => cell.Node.Active), page.GetAll<BattleMonsterTexingCell>().Count(static cell => cell.Node.Active));
    }

    [Fact]
    public void New_monster_traits_are_shown_one_by_one_before_the_battle_continues()
    {
        var ends = 0;
        EventCenterManager.Instance.register(EventCenterType.ON_BATTLE_FEATURE_SHOW_END, _ => ends++);
        Windows.open(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND, [new BattleMeetMonsterFeatureWndData([1002, 1005])]);
        Settle();
        var window = Windows.getWndByname(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND)!;
        Assert.Equal((false, true), (BattleManager.Instance.GetIsNewMeetFeature(1002), BattleManager.Instance.GetIsNewMeetFeature(1005)));
        Assert.Equal(2, window.Node.GetAll<BattleMeetMonsterFeatureCell>().Count());
        // The click comes too early, so the window must not continue to the next trait.
        Hand.Click(new Vector2(0, -340));
        Assert.True(BattleManager.Instance.GetIsNewMeetFeature(1005));
        RunSeconds(3);
        Hand.Click(Vector2.Zero);
        Assert.False(BattleManager.Instance.GetIsNewMeetFeature(1005));
        RunSeconds(2);
        Assert.Equal(0, ends);
        Hand.Click(new Vector2(0, -340));
        Settle();
        Assert.Equal((1, false), (ends, Windows.isHaveOpenWnd()));
        Assert.Equal([], Errors);
    }
}
