using Client;

namespace StandIn.Tests;

public sealed class RaidWayTests() : ServedBattleFixture(static role => new SampleLand().Prepare(role))
{
    [Fact]
    public void Abandoned_raid_ends_in_the_town()
    {
        GuildTerritoryManager.Instance.send_guild_territory_start_war_c2s();
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "nobody is lined up");
        SendTeam();
        SpinUntil(static () =>
        {
            ReadAboutMonsters();
            return Session.IsInbattle;
        }, "no battle begins");
        World.Run(60);
        Session.onLeaveBattle(BattleManager.BattleIsFinish.UNFINISH, BattleManager.BattleLevelType.NORMAL);
        SpinUntil(static () => !Session.IsInbattleScene && SceneManager.Instance.SceneId == SceneDefine.SCENE_ID_MAINCITY, "the town does not stand");
        Assert.Equal([], Errors);
    }
}
