using Client.Tests.Windows;

namespace Client.Tests.Battle;

/// <summary>Who halts a battle, and how it goes on.</summary>
public sealed class BattlePauseTests : ContentFixture
{
    static PopWindowManager Windows => PopWindowManager.Instance;

    readonly List<string> heard = [];

    void Halt(string name) => BattleManager.Instance.OpenPausing(name, [50101], () => heard.Add(name));

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 10)]
    public void Whatever_closes_a_window_lets_the_battle_go_on(bool isCleared, int frames)
    {
        Halt(WndNameDefine.BATTLE_HERO_DEAD_WND);
        World.Run(frames);
        Assert.True(Global.schedulerMgr.GetIsPause());
        if (isCleared) Windows.hideAll();
        else Windows.hide(WndNameDefine.BATTLE_HERO_DEAD_WND, false);
        World.Run(10);
        Assert.Equal([WndNameDefine.BATTLE_HERO_DEAD_WND], heard);
        Assert.False(Global.schedulerMgr.GetIsPause());
    }

    [Fact]
    public void A_tap_sends_the_fight_on_after_somebody_has_fallen()
    {
        Halt(WndNameDefine.BATTLE_HERO_DEAD_WND);
        World.Run(60);
        new Engine.Hand(World).Click(new System.Numerics.Vector2(0, -200));
        World.Run(60);
        Assert.Equal([WndNameDefine.BATTLE_HERO_DEAD_WND], heard);
    }

    [Fact]
    public void The_question_whether_to_leave_holds_the_battle_until_it_is_gone()
    {
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        BattleManager.Instance.OnQuitBattle();
        Halt(WndNameDefine.BATTLE_HERO_DEAD_WND);
        World.Run(20);
        Windows.hide(WndNameDefine.BATTLE_HERO_DEAD_WND, false);
        Assert.True(Global.schedulerMgr.GetIsPause());
        Windows.hideAll();
        Assert.False(Global.schedulerMgr.GetIsPause());
    }

    [Fact]
    public void A_window_that_nobody_knows_is_over_at_once()
    {
        Halt("Nothing");
        Assert.Equal(["Nothing"], heard);
        Assert.False(Global.schedulerMgr.GetIsPause());
    }
}
