using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class BattleWaysTests : ServedBattleFixture
{
    static Node Screen => UIManager.Instance.mainUILayer!.GetAll<BattleUIWnd>().Single().Node;

    [Fact]
    public void Battle_can_be_replayed()
    {
        StartBattle(BattleType.MAIN_QUEST, [WeakEnemy], [WeakEnemy]);
        var result = FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        var end = Session.p_BattleCore!.Checksum;
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(result.Child("replayBtn"));
        SpinUntil(() => Session.IsInbattle && Session.p_replayType != BattleManager.ReplayType.NULL, "no replay begins");
        var again = Session.p_BattleCore!;
        Assert.False(Screen.Child("BattleUINode/TopRight/autoBtn").Active);
        for (var frame = 0; frame < 20_000 && again.p_statu != BattleCore.BattleStatu.END; frame++) World.Step();
        Assert.Equal(end, again.Checksum);
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Empty(Errors);
    }

    /// <summary>The back key opens and closes dialogs during the battle. The battle must still end.</summary>
    [Theory]
    [InlineData(BattleType.MAIN_QUEST, 41)]
    [InlineData(BattleType.EXPLORE, 67)]
    public void Back_key_never_blocks_a_battle(BattleType type, int frames)
    {
        StartBattle(type, [WeakEnemy, 101_008], [102_010, 103_010]);
        GameStart.isInitComplete = true;
        for (var frame = 0; frame < 40_000 && !IsInCity; frame++)
        {
            if (Session.IsInbattle) UICenterManager.Instance.SetIsAuto(true);
            if (frame % frames == 0) GameStart.Instance.ShowBackAction();
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
        }
        Assert.True(IsInCity, $"the player is not in the city: {Session.p_statu}, open windows {string.Join(' ', PopWindowManager.Instance.OpenWindowNames)}");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Battle_menu_restarts_and_leaves_a_battle()
    {
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        var first = Session.p_BattleCore;
        World.Run(60);
        Choose("settiongBtn");
        Assert.True(Global.schedulerMgr.GetIsPause());
        PopWindowManager.Instance.OnCurWndBackClose();
        World.Run(30);
        Assert.False(Global.schedulerMgr.GetIsPause());
        hand.Click(Vector2.Zero);
        Choose("againBtn");
        hand.Click(Answer());
        hand.Click(Vector2.Zero);
        SpinUntil(() => Session.IsInbattle && Session.p_BattleCore != first, "the battle did not restart");
        World.Run(60);
        Choose("quitBtn");
        hand.Click(Answer());
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Empty(Errors);

        void Choose(string button)
        {
            hand.Click(Screen.Child("BattleUINode/toppanel/TopRight/settingBtn"));
            World.Run(10);
            hand.Click(Screen.Child("BattleUINode/toppanel/TopRight/settingAction/" + button));
            World.Run(30);
        }

        Node Answer() => PopWindowManager.Instance.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.FindDescendant("BtnOK")!;
    }

    /// <summary>
    /// While the server handles the request to retry a battle, the client must not report a result for the abandoned battle. Otherwise, this report
    /// would count for the new battle, and the new battle's own report would be refused.
    /// </summary>
    [Fact]
    public void Report_of_an_abandoned_battle_does_not_end_its_retry()
    {
        Change(static role => role.Game.Get<Battles>().Offer(role, new Stage
        {
            Type = (int)BattleType.MAIN_QUEST, Waves = [[WeakEnemy]], LostHealth = { [Stage.IdOf(0, 0)] = role.Game.Table<creature_proto>().FindById(WeakEnemy)!.hpmax - 1 },
        }));
        SendTeam();
        SpinUntil(() => Session.IsInbattle, "no battle begins");
        var first = Session.p_BattleCore!;
        Servers.Host.Server.Run(_ =>
        {
            Session.AskForRetry();
            World.Run(30);
            hand.Click(PopWindowManager.Instance.getWndByname(WndNameDefine.COMMON_DIALOG)!.Node.FindDescendant("BtnOK")!);
            UICenterManager.Instance.SetIsAuto(true);
            World.Run(200);
        });
        SpinUntil(() => Session.IsInbattle && Session.p_BattleCore != first, "the battle did not restart");
        var result = FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        Assert.Equal(BattleManager.WON, Session.getBattleResult());
        CloseResult(result);
    }

    [Fact]
    public void Long_team_attack_is_shown_only_once_and_a_click_skips_it()
    {
        StartBattle(BattleType.MAIN_QUEST, StrongEnemy);
        World.Run(60);
        var (full, second) = (Strike(false), Strike(false));
        Assert.True(full > 2 * second, $"the first team attack took {full} frames, the second {second}");
        Session.onLeaveBattle(BattleManager.BattleIsFinish.UNFINISH, BattleManager.BattleLevelType.NORMAL);
        SpinUntil(() => IsInCity, "the player did not return to the city");
        StartBattle(BattleType.MAIN_QUEST, StrongEnemy);
        World.Run(60);
        var tapped = Strike(true);
        Assert.True(full > 1.5 * tapped, $"the team attack took {full} frames without clicks and {tapped} with clicks");
        Assert.Empty(Errors);

        int Strike(bool isTapped)
        {
            var core = Session.p_BattleCore!;
            core.CastTeamBreakThrough(1, new BattleTeamInfoActionCommand(BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.BREAK_THROUGH, 0, null));
            var frames = 0;
            for (; core.IsHeld && frames < 2000; frames++)
            {
                if (isTapped && frames % 30 == 29) hand.Click(Vector2.Zero);
                World.Step();
            }
            World.Run(60);
            return frames;
        }
    }

    /// <summary>Quick taps can request a second battle while the first one is loading.</summary>
    [Fact]
    public void Battle_that_replaces_a_loading_one_can_be_prepared()
    {
        OfferBattle(BattleType.MAIN_QUEST, [WeakEnemy]);
        SendTeam();
        SpinUntil(static () => Session.p_statu != BattleManager.BattleMgrStatu.NULL, "the battle did not start loading");
        Assert.False(Session.IsInbattle);
        Session.recv_battle_before_info_s2c(new battle_before_info_s2c((byte)BattleType.MAIN_QUEST, 1, [], [], 0, 0));
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND) && !LoadingManager.Instance.ActiveTypes.Any(), "the screen stays locked");
        Assert.Empty(Errors);
    }

    /// <summary>A battle only needs the server at its end. The server must still know the battle after an outage.</summary>
    [Fact]
    public void Server_can_fail_during_a_battle()
    {
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        using var back = new ManualResetEventSlim();
        var outage = Servers.WhileDown(back.Wait);
        UICenterManager.Instance.SetIsAuto(true);
        for (var frame = 0; frame < 20_000 && Session.p_statu != BattleManager.BattleMgrStatu.ENDSHOW; frame++) World.Step();
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.TOP_DIALOG), "the connection error did not appear");
        back.Set();
        Finish(outage);
        SpinUntil(() =>
        {
            // Clicks the button that connects again (BtnCancel). The first attempt may still use the old connection. The game then shows the dialog
            // again, so the test repeats the click.
            if (World.Clock.Frame % 30 == 0 && PopWindowManager.Instance.IsFullyOpen(WndNameDefine.TOP_DIALOG))
                hand.Click(PopWindowManager.Instance.getWndByname(WndNameDefine.TOP_DIALOG)!.Node.FindDescendant("BtnCancel")!);
            return PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BATTLE_RESULT_WND);
        }, "the battle's result was not accepted");
        CloseResult(PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_RESULT_WND)!.Node);
    }
}
