/*
 * Starts a guild territory war through the client, sends a team into battle, leaves that battle
 * unfinished, and expects the client to load the city scene without errors.
 */
using Client;

namespace StandIn.Tests;

public sealed class RaidWayTests() : ServedBattleFixture(static role => new SampleLand().Prepare(role))
{
    [Fact]
    public void Abandoned_raid_ends_in_the_town()
    {
        GuildTerritoryManager.Instance.send_guild_territory_start_war_c2s();
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "the team selection did not open");
        SendTeam();
        // The condition has a side effect: each poll closes the monster info before it checks for
        // the battle.
        SpinUntil(static () =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");
        World.Run(60);
        Session.onLeaveBattle(BattleManager.BattleIsFinish.UNFINISH, BattleManager.BattleLevelType.NORMAL);
        SpinUntil(static () => !Session.IsInbattleScene && SceneManager.Instance.SceneId == SceneDefine.SCENE_ID_MAINCITY, "the city did not load");
        Assert.Equal([], Errors);
    }
}
