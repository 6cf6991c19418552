using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class RoadGameTouchTests : ServedBattleFixture
{
    const string DialogButtons = "actionnode/shownode/Bottom/";

    static PopWindowManager Windows => PopWindowManager.Instance;

    Node WaitForWindow(string window)
    {
        SpinUntil(() => Windows.IsFullyOpen(window), $"{window} does not open");
        World.Run(20);
        return Windows.getWndByname(window)!.Node;
    }

    void OfferGame(string game) => WindowSetups.Of(MINIGAME_WND)!.Open(Servers.Host, MINIGAME_WND, game);

    [Fact]
    public void Repaired_machine_gives_a_reward_and_the_journey_continues()
    {
        var gold = 0L;
        Change(role => gold = role.Count(ResourceTypeDefine.GOLD));
        OfferGame("UNIONMAP");
        hand.Click(WaitForWindow(MINIGAME_WND).Child("ContentNode/StartBtn"));
        var game = (UnionMapWnd)WaitForWindow(UNIONMAP_WND).Get<BaseWnd>()!;
        // Pretends that the game started earlier, since the server refuses results that come faster than any player could play.
        Change(static role => role.Run.MinigameOfferTime -= 2);
        foreach (var (plate, cell) in game.m_data.m_allPoint.Zip(game.Node.GetAll<UnionMapCell>()))
        {
            while (plate.roateindex != 0) hand.Click(cell.Node);
        }
        WaitForWindow(BOX_REWARD_SUCCESS_WND);
        Change(role => Assert.Equal((gold + 10, SiteVisit.None), (role.Count(ResourceTypeDefine.GOLD), role.Run.Visit)));
        Windows.hide(BOX_REWARD_SUCCESS_WND, false);
        SpinUntil(static () => Windows.getCurrentWnd() == EXPLORE_ENTERSECTION_WND, "the map did not open again");
        World.Run(20);
        Assert.Equal((EXPLORE_ENTERSECTION_WND, 0), (Windows.getCurrentWnd(), Errors.Count));
    }

    [Theory]
    [InlineData("OPENBOX", OPENBOXGAME_WND)]
    [InlineData("STONEFALL", STONEFALL_WND)]
    [InlineData("UNIONMAP", UNIONMAP_WND)]
    public void Quitting_loses_the_game_and_the_journey_continues(string kind, string game)
    {
        OfferGame(kind);
        hand.Click(WaitForWindow(MINIGAME_WND).Child("ContentNode/StartBtn"));
        var page = WaitForWindow(game);
        // The first click may be a mistake, so only a second one ends the game. It must not be part of a double click.
        hand.Click(page.Child("ExitNode/quitBtn"));
        World.Run(4);
        hand.Click(page.Child("ExitNode/quitBtn"));
        World.Run(50);
        Assert.Empty(page.GetAll<GameResult>());
        hand.Click(page.Child("ExitNode/quitBtn"));
        WaitForWindow(BOX_REWARD_SUCCESS_WND);
        Change(static role => Assert.Equal(SiteVisit.None, role.Run.Visit));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Skipped_game_gives_nothing_and_the_journey_continues()
    {
        OfferGame("STONEFALL");
        // The back key may be pressed by mistake, so the game first asks whether to skip the minigame.
        WaitForWindow(MINIGAME_WND).Get<BaseWnd>()!.OnClickBackClose();
        WaitForWindow(COMMON_DIALOG);
        hand.Click(DialogManager.Instance.CommonDialog!.Node.Child(DialogButtons + "BtnCancel"));
        SpinUntil(static () => !Windows.isOpen(COMMON_DIALOG), "the question did not close");
        hand.Click(WaitForWindow(MINIGAME_WND).Child("TopNode/CloseBtn"));
        WaitForWindow(COMMON_DIALOG);
        hand.Click(DialogManager.Instance.CommonDialog!.Node.Child(DialogButtons + "BtnOK"));
        SpinUntil(() => Windows.getCurrentWnd() == EXPLORE_ENTERSECTION_WND, "the map did not open again");
        var hasEnded = false;
        SpinUntil(() =>
        {
            Change(role => hasEnded = role.Run.Visit == SiteVisit.None);
            return hasEnded;
        }, "the minigame did not end on the server");
        Assert.Empty(Errors);
    }
}
