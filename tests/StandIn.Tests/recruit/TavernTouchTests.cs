using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class TavernTouchTests : ClientFixture
{
    const string TavernWindow = WndNameDefine.BAR_UI_WND, SingleDrawWindow = WndNameDefine.BAR_SINGLEDRAW_WND, TenDrawWindow = WndNameDefine.BAR_FIVEDRAW_WND, RewardWindow = "BoxSuccessWnd";
    const string RecruitOneButton = "Middle/DrawTop/DrawBtn/DrawOne/DrawBtn", RecruitTenButton = "Middle/DrawTop/DrawBtn/DrawFive/DrawBtn", Price = "/Cost/Gold/costLb";
    const int Ticket = 3101;

    public TavernTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static int Heroes => HeroListManager.Instance.getAllHeroData().Count;

    void SpinUntilShown(string window, string path) =>
        SpinUntil(() => PopWindowManager.Instance.getWndByname(window)?.Node.Find(path) is { ActiveInHierarchy: true }, $"{window} does not show {path}");

    void Tap(string window, string path)
    {
        SpinUntilShown(window, path);
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), "the screen stays locked");
        new Hand(World).Click(PopWindowManager.Instance.getWndByname(window)!.Node.Child(path));
    }

    void SetTicketsAndGold(int tickets, int gold) => Change(role =>
    {
        role.Pay(Ticket, (int)role.Count(Ticket));
        role.Pay(ResourceTypeDefine.GOLD, (int)role.Count(ResourceTypeDefine.GOLD));
        role.Give([new rw(Ticket, tickets, 0), new rw(ResourceTypeDefine.GOLD, gold, 0)]);
    });

    void OpenTavern(int tickets, int gold)
    {
        SetTicketsAndGold(tickets, gold);
        SpinUntil(() => (BarManager.Instance.TicketsOwned, MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD)) == (tickets, gold), "the client did not receive the new tickets and gold");
        PopWindowManager.Instance.open(TavernWindow);
        SpinUntilShown(TavernWindow, RecruitOneButton);
        World.Run(30);
    }

    /// <summary>Waits for the window that shows how much gold is missing, and closes it.</summary>
    void CloseMissingGoldWindow()
    {
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.NORMALCHARGE_WND) && !LoadingManager.Instance.ActiveTypes.Any(), "the window about the missing gold did not open");
        PopWindowManager.Instance.hide(WndNameDefine.NORMALCHARGE_WND, true);
        World.Run(30);
        // The offer for a first purchase must not open. In this edition of the game, the purchase is paid for with gold, and the player has too
        // little gold.
        Assert.False(PopWindowManager.Instance.isOpen(WndNameDefine.FIRST_CHARGE_WND_NAME));
    }

    /// <summary>The game asks because the price is high, and must not take any gold before the player agrees.</summary>
    void ConfirmPurchase(int owned)
    {
        SpinUntil(static () => DialogManager.Instance.CommonDialog is { Node.ActiveInHierarchy: true }, "the confirmation did not appear");
        World.Run(30);
        Assert.Equal(owned, MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD));
        new Hand(World).Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnOK")!);
        World.Run(30);
    }

    void Skip(string window)
    {
        Tap(window, "BarDrawSceneNode/collider");
        Tap(window, "BarDrawSceneNode/collider");
    }

    [Theory]
    [InlineData(RecruitOneButton)]
    [InlineData(RecruitTenButton)]
    public void Two_fingers_recruit_only_once(string secondButton)
    {
        OpenTavern(tickets: 11, gold: 0);
        Vector2[] pixels = [.. ((string[])[RecruitOneButton, secondButton]).Select(path => World.Ui.View.ToPixel(Hand.Middle(PopWindowManager.Instance.getWndByname(TavernWindow)!.Node.Child(path))))];
        foreach (var (finger, pixel) in pixels.Index()) World.Ui.Input.ReportPress(pixel, finger);
        World.Run(3);
        foreach (var (finger, pixel) in pixels.Index()) World.Ui.Input.ReportRelease(pixel, finger);
        SpinUntilShown(SingleDrawWindow, "BarDrawSceneNode/collider");
        Assert.Equal(10, BarManager.Instance.TicketsOwned);
    }

    [Fact]
    public void Recruits_arrive_one_by_one_with_or_without_the_door_animation()
    {
        OpenTavern(tickets: 1, gold: 150);
        var (before, bar) = (Heroes, TitleBar());
        Tap(TavernWindow, RecruitOneButton);
        Tap(SingleDrawWindow, "BarDrawSceneNode/focus/chooseBtn");
        SpinUntilShown(SingleDrawWindow, "shownode/Middle/action/againBtn/Cost/Gold");
        Assert.Equal((before + 1, 0), (Heroes, BarManager.Instance.TicketsOwned));

        // The player can recruit a second hero while the first one's stars are still appearing. There is not enough gold for a third hero.
        Tap(SingleDrawWindow, "shownode/Middle/action/againBtn");
        ConfirmPurchase(150);
        Skip(SingleDrawWindow);
        Tap(SingleDrawWindow, "shownode/Middle/action/againBtn");
        CloseMissingGoldWindow();
        Assert.Equal((before + 2, 0), (Heroes, MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GOLD)));
        Tap(SingleDrawWindow, "shownode/Middle/action/sureBtn");
        SpinUntil(() => PopWindowManager.Instance.getWndByname(TavernWindow) is { Node.ActiveInHierarchy: true }, "the tavern did not open again");
        World.Run(60);
        Assert.Equal(bar, TitleBar());
        Assert.Equal([], Errors);

        static string TitleBar() =>
            $"{PopWindowManager.Instance.getWndByname(TavernWindow)!.Node.Child("Top").GetAll<BaseWndTitle>().Single().p_closeBtn.Position:0.0}";
    }

    [Fact]
    public void Ten_recruits_cost_gold_if_a_ticket_is_missing_and_give_tokens()
    {
        var toCounter = new Season(4 * Season.Week, Season.Week).UntilNext(Servers.Host.Server.Run(static game => game));
        Servers.Clock.Ahead += TimeSpan.FromSeconds(toCounter + 1);
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(BarManager.Instance.GetIsShowScoreAct, "the token event did not start");
        OpenTavern(tickets: 9, gold: 1349);
        var price = PopWindowManager.Instance.getWndByname(TavernWindow)!.Node.Child(RecruitTenButton + Price).Get<UILabel>()!;
        Assert.Equal(("1350", ColorDefine.UnFinishConditionColor), (price.Text, price.Color));
        Tap(TavernWindow, RecruitTenButton);
        CloseMissingGoldWindow();
        Change(static role => role.Give(ResourceTypeDefine.GOLD, 1));
        SpinUntil(() => price.Color == ColorDefine.NORMALWHITE, "the price is still red");

        var before = Heroes;
        Tap(TavernWindow, RecruitTenButton);
        ConfirmPurchase(1350);
        Skip(TenDrawWindow);
        SpinUntilShown(TenDrawWindow, "shownode/actionpos/pos10/BarFiveDrawCell");
        Assert.Equal((before + 10, 9), (Heroes, BarManager.Instance.TicketsOwned));
        World.Run(60);
        Tap(TenDrawWindow, "shownode/bgnode/bgtexture");
        Tap(TenDrawWindow, "shownode/action/sureBtn");
        SpinUntilShown(RewardWindow, "node/contentview");
        Assert.Equal([], Errors);
    }
}
