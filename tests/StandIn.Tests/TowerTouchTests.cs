/*
 * Plays one tower floor by touch and compares what the windows show with what the servers have
 * stored. OpenTower goes from the hub to the tower's window, FightAndGoOn from the line-up through
 * the battle to a window named by the caller. Both lean on Wnd, which waits for a window before it
 * hands out its node, so a window that does not come fails right there.
 */
using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>Towers by touch: from the hub to a floor, into its fight and home.</summary>
public sealed class TowerTouchTests : ServedBattleFixture
{
    const int Mill = 1;

    /// <summary>
    /// Waiting and fetching in one: callers also use it just to prove that a window opens. The 30
    /// frames let the window settle before it is tapped.
    /// </summary>
    Node Wnd(string name)
    {
        SpinUntil(() => PopWindowManager.Instance.IsStanding(name), $"{name} does not open");
        World.Run(30);
        return PopWindowManager.Instance.getWndByname(name)!.Node;
    }

    Node OpenTower()
    {
        PopWindowManager.Instance.open(CHALLENGE_ENTRANCE_WND);
        var hub = Wnd(CHALLENGE_ENTRANCE_WND);
        // Single makes the test fail if the hub shows this entry twice or not at all.
        hand.Click(hub.GetAll<ChallengeEntranceCell>().Single(static cell => cell.GetDataId().Equals(2)).Node.Child("bg"));
        hand.Click(Wnd(ADVENTURE_ENTER_WND).GetAll<ExploreInstanceCell>().Single(static cell => cell.GetDataId().Equals(Mill)).Node.Child("iconsp"));
        return Wnd(ADVENTURE_WND);
    }

    /// <summary>From the line-up to the result, and on with a tap.</summary>
    void FightAndGoOn(string next)
    {
        hand.Click(Wnd(BATTLE_PREPARE_WND).Child("rightbottom/challengeBtn"));
        // The condition does work as well: at each check it reads away the news about monsters,
        // which could otherwise stand before the battle.
        SpinUntil(() =>
        {
            ReadAboutMonsters();
            return Session.IsInbattle;
        }, "no battle begins");
        var result = FightUntil(BATTLE_RESULT_WND);
        // The result takes two taps: the first turns to its second part with the team, the second
        // leaves it. Waiting in between keeps the second tap from being spent on the first part.
        hand.Click(beside);
        SpinUntil(() => result.Child("secondnode").Active, "the result does not show the team");
        World.Run(30);
        hand.Click(beside);
        Wnd(next);
    }

    [Fact]
    public void A_floor_is_won_pays_its_prize_and_leads_home()
    {
        Change(static role =>
        {
            foreach (var hero in role.Company.Heroes) role.Change(hero, static each => each.Level = 50);
        });
        // Between two waves the team learns the first thing on offer.
        SettingManager.Instance.SaveBattleChooseSkillIndex(1);
        SettingManager.Instance.SaveBattleChooseSkillAuto(1);
        // Taken before the challenge, because the price is checked as a difference: whoever had
        // 100 must have 94 after the floor.
        var stamina = Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.PHYSICAL));
        hand.Click(OpenTower().Child("infonode/challengeBtn"));
        FightAndGoOn(COMMON_PASS_SUCCESS_WND);
        Assert.Equal(stamina - 6, Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.PHYSICAL)));
        hand.Click(Wnd(COMMON_PASS_SUCCESS_WND).Child("CommonPassSuccessAction/rewardnode/getrewardBtn"));
        Wnd(BOX_REWARD_SUCCESS_WND);
        // Taps again at each check until the window is gone, so the test does not depend on how
        // many taps the prize takes.
        SpinUntil(() =>
        {
            hand.Click(beside);
            return !PopWindowManager.Instance.isOpen(BOX_REWARD_SUCCESS_WND);
        }, "the prize stays");
        // Asks the servers and not the window, so the prize has to be on record for floor 101.
        Assert.Equal([101], Servers.Host.Server.Run(game => game.Role(RoleId).State<TowerRecord>().Prizes));
        PopWindowManager.Instance.hide(ADVENTURE_ASSISTANT_APPEAR_WND, false);
        var tower = Wnd(ADVENTURE_WND);
        // With floor 101 won, the tower has to stand at 102.
        Assert.True(tower.Get<AdventureWnd>()!.GetIsChooseChapter(102));
        // Fails if the client is back in the main city already; otherwise the way home below would
        // prove nothing.
        Assert.True(Session.IsInbattleScene || !SceneManager.Instance.P_IsInMainCity);
        hand.Click(tower.GetAll<BaseWndTitle>().Single().p_closeBtn);
        SpinUntil(() => IsInCity, "there is no way back to the city");
        Assert.Empty(Errors);
    }
}
