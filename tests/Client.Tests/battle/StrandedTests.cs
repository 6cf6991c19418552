using Client.Tests.Windows;
using SceneMapType = Client.SceneDefine.SceneMapType;

namespace Client.Tests.Battle;

/// <summary>Tests that a player who is stuck on a battlefield after an error is sent home.</summary>
public sealed class StrandedTests : WindowFixture
{
    static bool IsGoingHome => SceneManager.Instance.P_IsInMainCity;

    public StrandedTests() => (Global.gameState, SceneManager.Instance.p_mapType) = (GameState.GAMING, SceneMapType.BATTLE);

    [Fact]
    public void Stranded_player_is_sent_home_after_a_while()
    {
        RunSeconds(0.4);
        Assert.False(IsGoingHome);
        RunSeconds(0.9);
        Assert.True(IsGoingHome);
    }

    [Fact]
    public void Player_is_told_once_what_an_interrupted_battle_has_cost()
    {
        InterruptedFight.Begin(null);
        InterruptedFight.ShowNotice();
        Assert.Empty(FlyWordManager.Instance.SystemTips);
        InterruptedFight.Begin(6);
        InterruptedFight.ShowNotice();
        InterruptedFight.ShowNotice();
        Assert.Contains("6", Assert.Single(FlyWordManager.Instance.SystemTips));
        InterruptedFight.Begin(6);
        InterruptedFight.End();
        InterruptedFight.ShowNotice();
        Assert.Single(FlyWordManager.Instance.SystemTips);
    }

    [Theory]
    [InlineData("its result", false)]
    [InlineData("the player", false)]
    [InlineData("the connection", true)]
    public void Only_interrupted_battles_are_reported(string end, bool isTold)
    {
        var battles = BattleManager.Instance;
        battles.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        InterruptedFight.Begin(6);
        switch (end)
        {
            case "its result": battles.recv_battle_result_common_s2c(new battle_result_common_s2c(new battle_result(BattleManager.WON, [], []))); break;
            case "the player": battles.BeforeLeaveBattle(); break;
            default: battles.OnInterruptLeaveBattle(); break;
        }
        InterruptedFight.ShowNotice();
        Assert.Equal(isTold, FlyWordManager.Instance.SystemTips.Any());
    }

    [Theory]
    [InlineData("a battle", true)]
    [InlineData("a loading", true)]
    [InlineData("a window", true)]
    [InlineData("the finger", false)]
    [InlineData("another place", true)]
    public void Player_is_sent_home_unless_something_else_is_going_on(string what, bool keeps)
    {
        switch (what)
        {
            case "a battle": BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.START_UP; break;
            case "a loading": LoadingManager.Instance.ShowLoading(LoadingType.MSG); break;
            case "a window": DialogManager.Instance.ShowCommonDialog(new DialogArgs { info = "?" }); break;
            case "the finger": StartLesson(); break;
            default: SceneManager.Instance.p_mapType = SceneMapType.WORLD; break;
        }
        RunSeconds(2);
        Assert.Equal(!keeps, IsGoingHome);
    }

    /// <summary>Loading screens that follow one another have short gaps between them, which are no sign of an error.</summary>
    [Fact]
    public void Short_gaps_between_loading_screens_do_not_send_the_player_home()
    {
        for (var i = 0; i < 5; i++)
        {
            LoadingManager.Instance.ShowLoading(LoadingType.MSG);
            RunSeconds(0.5);
            LoadingManager.Instance.HideLoading(LoadingType.MSG);
            RunSeconds(0.45);
        }
        Assert.False(IsGoingHome);
    }
}
