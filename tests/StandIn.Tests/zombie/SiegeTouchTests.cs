using System.Numerics;
using Client;
using Engine;
using static Shared.ZombieDefine;

namespace StandIn.Tests;

public sealed class SiegeTouchTests : ServedBattleFixture
{
    const int Generator = 801;

    static ZombieManager Siege => ZombieManager.Instance;
    static PopWindowManager Windows => PopWindowManager.Instance;

    static bool IsOpen(string window) => Windows.IsFullyOpen(window);

    void SpinUntilOpen(string window) => SpinUntil(() => IsOpen(window), $"{window} does not open");

    /// <summary>Moves the siege forward in time, so that its current stage ends.</summary>
    void AdvanceSiege(int seconds) => Change(role => role.State<NightWatch>().StageStartTime -= seconds);

    void StartSiege() => Change(static role => role.Game.Get<Siege>().Begin(role, role.State<NightWatch>()));

    void StandGuard()
    {
        StartSiege();
        SpinUntilOpen(WndNameDefine.ZOMBIEWARNINGWND);
        hand.Click(Windows.getWndByname(WndNameDefine.ZOMBIEWARNINGWND)!.Node.Child("infonode/backBtn"));
        AdvanceSiege(300);
        SpinUntilOpen(WndNameDefine.ZOMBIEBREAKOUTWND);
        hand.Click(Windows.getWndByname(WndNameDefine.ZOMBIEBREAKOUTWND)!.Node.Child("infonode/guardbtn"));
        SpinUntilOpen(WndNameDefine.ZOMBIEREGISTWND);
    }

    void Send(params int[] ids) => Change(role =>
    {
        var night = role.State<NightWatch>();
        var building = role.Town.Buildings.Find(static building => building.Type == Generator)!;
        foreach (var id in ids)
        {
            var zombie = new Zombie { Id = id, Kind = 1, Tile = building.Tile - 1, Status = Status.ATTACK, TargetBuilding = building.Id };
            night.Zombies.Add(zombie);
            role.Send(new zombie_add_s2c(zombie.ToWire()));
        }
    });

    [Fact]
    public void Town_is_centred_during_the_watch()
    {
        StandGuard();
        World.Run(30);
        var view = CameraManager.Instance.GetWorldCamera()!.View;
        var heart = BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.MAIN_BASE)!;
        var position = view.ToScreen(BuildingCityManager.Instance.GetBuildingWorldPos(heart)).AsVector2() / view.Size;
        Assert.True(position is { X: > 0.2f and < 0.8f, Y: > 0.2f and < 0.8f }, $"the Lamphouse is not near the middle of the screen, but at {position}");
    }

    [Fact]
    public void Zombie_attacks_the_generator_and_is_driven_away_by_clicks()
    {
        StandGuard();
        Assert.False(BuildingCityManager.Instance.GetIsCanInteractionWithBuilding());
        Send(900, 901, 902);
        SpinUntil(() => AttackButtons.Length > 0, "the zombie's marker did not appear");
        var generator = BuildingManager.Instance.GetAllBuildings().Find(static building => building.p_type == Generator)!;
        Assert.True(Siege.GetBuildingIsInBeAttacking(generator.p_id));
        var won = Next<zombie_click_kill_success_s2c>(() => hand.Click(AttackButtons[0]));
        Assert.Equal(3, won.ids.Length);
        SpinUntil(() => Siege.GetZombie(900) is null, "the clicked zombie did not disappear");
        Assert.Equal(won.rewards.Sum(static reward => reward.count), Siege.GetTideAccRewardNum(ResourceTypeDefine.ELECTOR));

        hand.Click(Windows.getWndByname(WndNameDefine.ZOMBIEREGISTWND)!.Node.Child("topleft/closeBtn"));
        SpinUntil(BuildingCityManager.Instance.GetIsCanInteractionWithBuilding, "the town did not accept clicks again");
        Assert.False(Servers.Host.Server.Run(game => game.Role(RoleId).State<NightWatch>().IsGuarded));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Zombie_signs_cover_neither_each_other_nor_the_counters()
    {
        StandGuard();
        Send(900, 901);
        SpinUntil(() => AttackButtons.Length == 2, "the zombies' markers did not appear");
        var counter = Windows.getWndByname(WndNameDefine.ZOMBIEREGISTWND)!.Node.Child("topright/toprightpos/resnode/resnode1");
        var hint = Windows.getWndByname(WndNameDefine.ZOMBIEREGISTWND)!.Node.Child("bottomright/pos/fire/hint/hintSp");
        var generator = BuildingCityManager.Instance.GetAllBuildings().Find(static building => building.GetBuildingData().p_type == Generator)!;
        foreach (var (width, height) in new[] { (1334, 750), (1024, 768), (1920, 1080) })
        {
            World.Ui.View.SetPixels(width, height);
            World.Run(30);
            Node[] shown = [];
            // Drags the town so that the zombies are first behind a reward counter, next behind the hint, and finally in the middle of the screen.
            // The zombies' markers must always be clickable, since the night only ends when all zombies are gone.
            foreach (var point in new[] { Hand.Middle(counter), Hand.Middle(hint), default })
            {
                var way = point - GameUtils.ChangePosFormWorldToUI(generator.GetCurPosition()).AsVector2();
                hand.Drag(-way / 2, way / 2);
                World.Run(90);
                shown = [.. AttackButtons.Where(SignTests.IsInView)];
                Assert.All(shown, SignTests.AssertClickable);
                Assert.NotEmpty(shown);
            }
        }
    }

    [Fact]
    public void Player_is_told_in_the_morning_what_was_destroyed()
    {
        StandGuard();
        Change(static role =>
        {
            var generator = role.Town.Buildings.Find(static building => building.Type == Generator)!;
            (generator.Endurance, generator.Fault) = (0, 1);
            role.Send(new building_update_fault_s2c(generator.Id, 1));
        });
        AdvanceSiege(600);
        SpinUntil(static () => Windows.isOpen(WndNameDefine.ZOMBIE_BOSSCOMING_WND), "the window about the boss did not open");
        // Clicks before the window is fully open. Players who are still clicking zombies may do this by accident, so the click must not close the
        // window.
        hand.Click(Windows.getWndByname(WndNameDefine.ZOMBIE_BOSSCOMING_WND)!.Node.Child("infonode/waitBtn"));
        SpinUntilOpen(WndNameDefine.ZOMBIE_BOSSCOMING_WND);
        var notice = Windows.getWndByname(WndNameDefine.ZOMBIE_BOSSCOMING_WND)!.Node.Child("infonode/broken");
        Assert.True(notice.Active);
        Assert.Equal("Damaged: Generator", notice.Child("brokenLb").Get<UILabel>()!.Text);
    }

    Node[] AttackButtons =>
        [.. UIManager.Instance.mainUIUpHeadLayer!.GetAll<ZombieHeadUI>().Select(static head => head.Node.Child("head/attack/chooseBtn")).Where(static button => button.ActiveInHierarchy)];

    [Fact]
    public void Alarm_waits_until_a_battle_is_over()
    {
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        StartSiege();
        SpinUntil(() => Siege.GetZombieStage() == (int)ZombieStage.ALERT, "the client was not notified of the alarm");
        Assert.False(IsOpen(WndNameDefine.ZOMBIEWARNINGWND));
        CloseResult(FightUntil(WndNameDefine.BATTLE_RESULT_WND));
        SpinUntilOpen(WndNameDefine.ZOMBIEWARNINGWND);
    }

    /// <summary>
    /// Starts guard duty against the zombies, either from the main screen or from the dialog that opens if the player wants to build during the
    /// attack.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Watch_cannot_begin_before_its_risk_was_explained(bool wantsToBuild)
    {
        StartSiege();
        SpinUntilOpen(WndNameDefine.ZOMBIEWARNINGWND);
        Windows.hideAll();
        Change(static role => (role.State<NightWatch>().Stage, role.State<NightWatch>().StageStartTime) = (ZombieStage.REGIST, role.Game.Now));
        Siege.recv_zombie_update_stage_s2c(new((byte)ZombieStage.REGIST));
        if (wantsToBuild)
        {
            Assert.True(Siege.CheckAndDoTipInZombieRegist());
            SpinUntilOpen(WndNameDefine.COMMON_DIALOG);
            hand.Click(Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnOK"));
        }
        else Siege.OpenZomeWnd(true);
        SpinUntilOpen(WndNameDefine.ZOMBIEBREAKOUTWND);
        Assert.False(Servers.Host.Server.Run(game => game.Role(RoleId).State<NightWatch>().IsGuarded));
        // Waits, since clicks are ignored for a moment after a window has closed.
        World.Run(30);
        hand.Click(Windows.getWndByname(WndNameDefine.ZOMBIEBREAKOUTWND)!.Node.Child("infonode/guardbtn"));
        SpinUntilOpen(WndNameDefine.ZOMBIEREGISTWND);
    }

    [Fact]
    public void Town_stays_clickable_if_the_watch_ends_during_a_lesson()
    {
        StartSiege();
        SpinUntilOpen(WndNameDefine.ZOMBIEWARNINGWND);
        Windows.hideAll();
        Change(static role => (role.State<NightWatch>().Stage, role.State<NightWatch>().StageStartTime) = (ZombieStage.REGIST, role.Game.Now));
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], mask_type = 1, next_show = 1 });
        Assert.True(GuideManager.Instance.IsTeaching);
        Next<zombie_tide_leave_resist_s2c>(static () => Siege.send_zombie_tide_enter_resist_c2s());
        World.Step();
        Assert.True(BuildingCityManager.Instance.GetIsCanInteractionWithBuilding());
        Assert.False(IsOpen(WndNameDefine.ZOMBIEREGISTWND));
    }

    /// <summary>
    /// Guard duty cannot start while the tutorial teaches something. A hint that only points out the next task must not prevent guard duty.
    /// </summary>
    [Fact]
    public void Hint_does_not_prevent_the_watch()
    {
        StartLesson(new() { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], next_show = 2 },
            new() { id = "2", type = 1, trigger_event = 1, pos_type = 1, widgit_path = "WndLayer/StageTaskWnd", mask_type = 2, fail_next_show = 1, next_show = 1 });
        Assert.True(GuideManager.Instance.IsShowingHint);
        StandGuard();
    }

    [Fact]
    public void Boss_keeps_its_damage_after_ten_rounds_and_its_window_leads_home()
    {
        Change(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
        long Left() => Servers.Host.Server.Run(game => game.Store.Get<Walls>("walls").Bosses[RoleId].Health);
        var before = Left();
        ZombieBossManager.Instance.send_zombie_boss_query_info_c2s();
        SpinUntilOpen(WndNameDefine.ZOMBIE_BOSS_WND);
        hand.Click(Windows.getWndByname(WndNameDefine.ZOMBIE_BOSS_WND)!.Node.Child("infonode/challengeBtn"));
        SpinUntilOpen(WndNameDefine.BATTLE_PREPARE_WND);
        SendTeam();
        SpinUntil(HasBegun, "no battle begins");
        var result = FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        hand.Click(outsidePoint);
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(outsidePoint);
        SpinUntilOpen(WndNameDefine.ZOMBIE_BOSS_WND);
        Assert.InRange(Left(), 0, before - 1);
        var info = Windows.getWndByname(WndNameDefine.ZOMBIE_BOSS_WND)!.Node;
        Assert.StartsWith($"{Left()}/", info.Child("infonode/hpbarsp/hpLb").Get<UILabel>()!.Text);
        World.Run(30);
        hand.Click(info.Child("top/BaseWndTitleNode/LeftNode/closebgsp"));
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Player_chooses_a_reward_of_the_dangerous_group_before_the_victory_window()
    {
        Change(static role =>
        {
            var gloom = role.State<TownThreats>();
            gloom.Stage = ZombieTideDefine.ZombieStage.CLEAN;
            gloom.GroupCount = 1;
            gloom.Groups = [new GloomGroup { Id = 1, Tile = role.Town.Buildings[0].Tile, Row = EnemyScaling.For(role, 0), IsBeaten = true }];
        });
        ZombieTideManager.Instance.send_zombie_tide_clean_corpse_c2s(1);
        SpinUntilOpen(WndNameDefine.ITEMCHOOSE_WND);
        World.Run(60);
        Assert.False(Windows.isOpen(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND));
        var (luggage, finger) = (Windows.getWndByname(WndNameDefine.ITEMCHOOSE_WND)!.Node, new Hand(World));
        finger.Click(luggage.GetAll<BaseItemCell>().First(static cell => cell.Node.ActiveInHierarchy).Node.Child("item"));
        World.Run(30);
        Assert.True(TipsManager.Instance.GetIsHadTip());
        finger.Click(luggage.Child("ItemNode/useBtn"));
        Assert.False(Windows.isOpen(WndNameDefine.ITEMCHOOSE_WND));
        SpinUntilOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND);
        Windows.hide(WndNameDefine.BOX_REWARD_SUCCESS_WND, false);
        SpinUntilOpen(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND);
        // Enemy groups outside the Night Watch damage nothing, so the text must not mention last night's damage.
        Assert.Equal("The streets are clear. This was not the Night Watch.", Windows.getWndByname(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND)!.Node.Child("infonode/infoLb").Get<UILabel>()!.Text);
        Assert.Empty(Errors);
    }

    /// <summary>Closes the window about the enemy's features. Returns whether the battle has begun.</summary>
    static bool HasBegun()
    {
        if (IsOpen(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND)) Windows.hide(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND, false);
        return Session.IsInbattle;
    }
}
