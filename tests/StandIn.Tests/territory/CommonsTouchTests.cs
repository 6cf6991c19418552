using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class CommonsTouchTests : ServedBattleFixture
{
    const int CentrePlot = 10010, NorthPlot = 10011;

    static GuildTerritoryCityManager Land => GuildTerritoryCityManager.Instance;
    static PopWindowManager Windows => PopWindowManager.Instance;
    static Node Bar => UICenterManager.Instance.p_territoryUI!.Node.Child("infonode/territorynode");

    public CommonsTouchTests() => Change(static role =>
    {
        var guild = Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1);
        guild[GuildDefine.GUILD_MATERIALS] = 1000;
        role[RoleKey.KeyOfResource(ResourceTypeDefine.MOVE_POINT)] = 20;
    });

    [Fact]
    public void Player_can_open_and_guard_a_plot_and_return_to_the_city()
    {
        EnterLand();
        Tap(NorthPlot);
        Assert.Equal("expandBtn", Buttons);
        Press("expandBtn", WndNameDefine.GUILDTERRITORY_EXPAND_WND, "infonode/expandBtn");
        SpinUntil(static () => Land.GuildTerritoryIsOpen(NorthPlot) && !Windows.isHaveOpenWnd(), "the plot does not open");
        Assert.Equal("infoBtn changeBtn guardBtn", Buttons);
        Press("guardBtn", WndNameDefine.GUILDTERRITORY_GUARDINFO_WND, "info/guardBtn");
        SpinUntil(static () => Land.GetTerritoryVoByPos(NorthPlot)!.GetIsSelfGuard() && !Windows.isHaveOpenWnd(), "the player does not guard the plot");
        Assert.Equal("infoBtn changeBtn guardheroBtn driveBtn", Buttons);

        // A click outside all plots clears the selection.
        hand.Click(new Vector2(-500, -150));
        Assert.False(Bar.Active);
        hand.Click(UICenterManager.Instance.p_territoryUI!.Node.GetAll<BaseWndTitle>().Single().p_closeBtn);
        SpinUntil(static () => IsInCity, "the player did not return to the city");
        Assert.Null(Land.GetTerritoryInfoData());
    }

    [Fact]
    public void Back_key_deselects_a_plot_and_then_leaves_the_land()
    {
        EnterLand();
        GameStart.isInitComplete = true;
        Tap(NorthPlot);
        GameStart.Instance.ShowBackAction();
        Assert.False(Bar.Active);
        GameStart.Instance.ShowBackAction();
        SpinUntil(static () => IsInCity, "the player did not return to the city");
    }

    [Fact]
    public void Plot_buttons_stay_below_the_title_bar_and_in_front_of_faces()
    {
        const float TitleBar = 305;
        EnterLand();
        var (camera, plot) = (CameraManager.Instance.GetWorldCamera()!, Land.GetTilePosToWorldPos(NorthPlot));
        camera.Node.Position -= Land.ChangeUIDisToCameraDis(new(0, 0.74f * camera.View.Size.Y - camera.View.ToScreen(plot).Y, 0), false, 0);
        Land.onChooseTerritory(Land.GetTerritoryByPos(NorthPlot));
        World.Run(30);
        Assert.InRange(UiRectangle.Around(Bar.Child("actionnode/expandBtn")).Top, 0, TitleBar);
        Assert.InRange(UIManager.Instance.mainUIUpHeadLayer!.Get<UIPanel>()!.Depth, 0, Bar.Get<UIPanel>()!.Depth - 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Plot_stays_visible_next_to_the_building_window(bool isMirrored)
    {
        EnterLand();
        World.Ui.View.IsMirrored = isMirrored;
        Tap(CentrePlot);
        hand.Click(Bar.Child("actionnode/changeBtn"));
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.GUILDTERRITORY_CHANGE_WND), "the window does not open");
        World.Run(60);
        var plot = World.Ui.View.ToUi(CameraManager.Instance.GetWorldCamera()!.View.ToScreen(Land.GetTilePosToWorldPos(CentrePlot)).AsVector2());
        Assert.InRange(plot.X, -500, -150);
    }

    [Fact]
    public void Zoom_stays_within_its_limits_in_narrow_windows()
    {
        Screen.SetResolution(900, 750);
        EnterLand();
        Assert.InRange(CameraManager.Instance.GetWorldCamera()!.FieldOfView, GuildTerritoryUITouch.MinFieldOfView, GuildTerritoryUITouch.MaxFieldOfView);
        Screen.SetResolution(750, 750);
        World.Step();
        Assert.InRange(CameraManager.Instance.GetWorldCamera()!.FieldOfView, GuildTerritoryUITouch.MinFieldOfView, GuildTerritoryUITouch.MaxFieldOfView);
    }

    [Fact]
    public void Expelled_member_leaves_the_guilds_land()
    {
        EnterLand();
        Tap(CentrePlot);
        hand.Click(Bar.Child("actionnode/changeBtn"));
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.GUILDTERRITORY_CHANGE_WND), "the window does not open");
        Change(static role => role.Guild!.Leave(role.Id));
        SpinUntil(static () => IsInCity && !Windows.isHaveOpenWnd(), "the player stays");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Full_update_of_the_land_is_applied_in_place()
    {
        EnterLand();
        Change(static role => role.Guild!.OpenPlot(NorthPlot, "Somebody"));
        GuildTerritoryManager.Instance.send_guild_territory_enter_c2s();
        // The new plot can arrive in its own message before the response with the whole land. Waits for both.
        SpinUntil(static () => Land.GetTerritoryOpenNums() == 2 && Land.P_IsInBuildingScene && !NetWorkManager.Instance.IsWaiting, "the land was not updated");
        Tap(NorthPlot);
        Assert.Equal("infoBtn changeBtn guardBtn", Buttons);
    }

    [Fact]
    public void Plot_lost_in_a_war_disappears_at_once()
    {
        Change(static role => role.Guild!.OpenPlot(NorthPlot, "Somebody"));
        EnterLand();
        Assert.True(Land.GuildTerritoryIsOpen(NorthPlot));
        Windows.open(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND, [GuildTerritoryBattleLogWnd.WarsTab]);
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND), "the log does not open");
        Change(static role => (role.Guild!.Commons.WarTimeSlot, role.Guild.Commons.NextWarStart) = (1, role.Game.Now - 3 * 3600));
        World.Run(90);
        Assert.True(Windows.IsFullyOpen(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND));
        Windows.hide(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND, false);
        SpinUntil(static () => !Land.GuildTerritoryIsOpen(NorthPlot), "the lost plot did not disappear");
        Tap(NorthPlot);
        Assert.Equal("expandBtn", Buttons);
    }

    void OfferHunt()
    {
        Change(static role => role.Guild!.StartHunt(1, role.Display()));
        GuildMysteryManager.Instance.send_guild_myster_quest_enter_c2s();
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.GUILDMYSTER_WND), "the hunt window did not open");
        hand.Click(Windows.getWndByname(WndNameDefine.GUILDMYSTER_WND)!.Node.Child("rightbottom/attackMonsterBtn"));
        SpinUntil(static () => Windows.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "the team selection did not open");
    }

    [Fact]
    public void Copies_can_hunt_whatever_the_state_of_the_heroes()
    {
        Change(static role => role.Company.Heroes.ForEach(hero => role.Change(hero, one => one.LostHealth = HeroCondition.MaxHealth(role, one))));
        SpinUntil(static () => HeroListManager.Instance.getAllHeroData().TrueForAll(static hero => hero.getCurHp() == 0), "the heroes' health did not change");
        OfferHunt();
        var window = Windows.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!.Node;
        Assert.All(window.GetAll<BaseHeroWithStateChooseCell>().Select(static cell => cell.GetData()).OfType<BattleheroStatusVo>(), static hero => Assert.True(hero.GetIsFullHp()));
        World.Run(60);
        hand.Click(window.Child("rightbottom/challengeBtn"));
        SpinUntil(static () => Session.IsInbattleScene, "no battle begins");
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Player_returns_to_the_city_if_the_hunt_or_guild_ended_during_a_fight(bool isExpelled)
    {
        OfferHunt();
        SendTeam();
        SpinUntil(static () =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");
        if (isExpelled) Change(static role => role.Guild!.Leave(role.Id));
        else Servers.Clock.Ahead += TimeSpan.FromHours(3);
        CloseResult(FightUntil(WndNameDefine.BATTLE_RESULT_WND));
    }

    void EnterLand()
    {
        GuildTerritoryManager.Instance.send_guild_territory_enter_c2s();
        SpinUntil(static () => Land.P_IsInBuildingScene, "the guild's land did not load");
    }

    void Tap(int plot)
    {
        var pixel = CameraManager.Instance.GetWorldCamera()!.View.ToScreen(Land.GetTilePosToWorldPos(plot)).AsVector2();
        World.Ui.Input.ReportPress(pixel);
        World.Step();
        World.Ui.Input.ReportRelease(pixel);
        World.Run(20);
    }

    string Buttons =>
        string.Join(' ', Bar.Child("actionnode").Children.Where(static node => node.Active && node.Name.EndsWith("Btn")).Select(static node => node.Name));

    void Press(string action, string window, string button)
    {
        hand.Click(Bar.Child($"actionnode/{action}"));
        SpinUntil(() => Windows.IsFullyOpen(window), $"{window} does not open");
        World.Run(20);
        hand.Click(Windows.getWndByname(window)!.Node.Child(button));
    }
}
