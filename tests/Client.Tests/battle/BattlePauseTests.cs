using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Battle;

public sealed class BattlePauseTests : ContentFixture
{
    static PopWindowManager Windows => PopWindowManager.Instance;

    readonly List<string> calls = [];

    void PauseWithWindow(string name) => BattleManager.Instance.OpenPausing(name, [50101], () => calls.Add(name));

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0)]
    [InlineData(true, 10)]
    public void Battle_continues_however_the_window_is_closed(bool isCleared, int frames)
    {
        PauseWithWindow(WndNameDefine.BATTLE_HERO_DEAD_WND);
        World.Run(frames);
        Assert.True(Global.schedulerMgr.GetIsPause());
        if (isCleared) Windows.hideAll();
        else Windows.hide(WndNameDefine.BATTLE_HERO_DEAD_WND, false);
        World.Run(10);
        Assert.Equal([WndNameDefine.BATTLE_HERO_DEAD_WND], calls);
        Assert.False(Global.schedulerMgr.GetIsPause());
    }

    [Fact]
    public void Click_continues_the_battle_after_a_heros_death()
    {
        PauseWithWindow(WndNameDefine.BATTLE_HERO_DEAD_WND);
        World.Run(60);
        new Engine.Hand(World).Click(new System.Numerics.Vector2(0, -200));
        World.Run(60);
        Assert.Equal([WndNameDefine.BATTLE_HERO_DEAD_WND], calls);
    }

    [Fact]
    public void Battle_is_paused_until_the_quit_dialog_is_closed()
    {
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        BattleManager.Instance.OnQuitBattle();
        PauseWithWindow(WndNameDefine.BATTLE_HERO_DEAD_WND);
        World.Run(20);
        Windows.hide(WndNameDefine.BATTLE_HERO_DEAD_WND, false);
        Assert.True(Global.schedulerMgr.GetIsPause());
        Windows.hideAll();
        Assert.False(Global.schedulerMgr.GetIsPause());
    }

    [Theory]
    [InlineData(BattleType.EXPLORE, true)]
    [InlineData(BattleType.MAIN_QUEST, false)]
    public void Only_exploration_levels_can_be_given_up(BattleType type, bool isOffered)
    {
        (BattleManager.Instance.p_statu, BattleManager.Instance.p_battleType) = (BattleManager.BattleMgrStatu.FIGHTING, type);
        BattleManager.Instance.OnQuitBattle();
        World.Run(20);
        var texts = Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.GetAll<UILabel>().Select(static label => label.Text);
        Assert.Equal(isOffered, texts.Any(static text => text.StartsWith(LanguageManager.Instance.getLanStr("EXPLORE_QUIT_TIP_STR"), StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData(BattleType.LIMIT_ADVENTURE, "BATTLE_EXIT_TRY_STR", true)]
    [InlineData(BattleType.INSTANCE_EXPLORE, "BATTLE_EXIT_TRY_STR", false)]
    [InlineData(BattleType.ZOMBIEBOSS, "BATTLE_EXIT_FOES_STR", true)]
    [InlineData(BattleType.LIMIT_ADVENTURE, "BATTLE_EXIT_FOES_STR", false)]
    public void Question_before_leaving_a_battle_names_the_loss(BattleType type, string loss, bool isTold)
    {
        (BattleManager.Instance.p_statu, BattleManager.Instance.p_battleType) = (BattleManager.BattleMgrStatu.FIGHTING, type);
        BattleManager.Instance.OnQuitBattle();
        World.Run(20);
        var texts = Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.GetAll<UILabel>().Select(static label => label.Text);
        Assert.Equal(isTold, texts.Any(text => text.EndsWith(LanguageManager.Instance.getLanStr(loss), StringComparison.Ordinal)));
    }

    /// <summary>When the player leaves a battle, the game warns that nothing will be won. This warning would make no sense in a replay.</summary>
    [Fact]
    public void Leaving_a_replay_warns_of_no_loss()
    {
        var battles = BattleManager.Instance;
        (battles.p_statu, battles.p_replayType) = (BattleManager.BattleMgrStatu.FIGHTING, BattleManager.ReplayType.SINGLE_REPLAY);
        battles.OnQuitBattle();
        World.Run(20);
        var texts = Windows.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.GetAll<UILabel>().Select(static label => label.Text);
        Assert.DoesNotContain(LanguageManager.Instance.getLanStr("BATTLE_EXIT_TIP_STR"), texts);
    }

    [Fact]
    public void Unknown_window_does_not_pause_the_battle()
    {
        PauseWithWindow("Nothing");
        Assert.Equal(["Nothing"], calls);
        Assert.False(Global.schedulerMgr.GetIsPause());
    }
}
