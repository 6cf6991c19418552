/*
 * Lets a mode's way home be a request for section -1 and checks that the player still ends in a
 * city that answers taps. The fixture fights the battle and calls the mode's Home as the result is
 * left.
 */
using Client;
using Client.Tests.Windows;
using BattleType = Client.BattleManager.BattleType;

namespace StandIn.Tests;

/// <summary>What a mode makes of its battles.</summary>
public sealed class ModeBattleTests : ServedBattleFixture
{
    /// <summary>Wants to go back to a place that has closed meanwhile.</summary>
    sealed class ClosedMode : BattleMode
    {
        public int Returns { get; private set; }

        public override void Home(BattleReturn way)
        {
            // Counted before the request goes out, so the test can tell that the way home was
            // taken once, whatever the servers answer.
            Returns++;
            NetWorkManager.Instance.SendMsg(new explore_section_prepare_c2s(-1), true, true);
        }
    }

    [Fact]
    public void A_mode_that_is_refused_after_a_battle_keeps_nobody_on_the_field()
    {
        var mode = new ClosedMode();
        Session.SetMode(BattleType.GUILD_TERRITORY, mode);
        Begin(BattleType.GUILD_TERRITORY, Weak);
        LeaveResult(FightUntil(WndNameDefine.BATTLE_RESULT_WND));
        Assert.Equal(1, mode.Returns);
        // Waits for the last loading job, so that the tap below tests the city and not the lock.
        SpinUntil(() => !LoadingManager.Instance.Jobs.Any(), "the screen stays locked");
        hand.Click(UICenterManager.Instance.p_mainWnd!.Node.FindDeep("warehouse")!);
        SpinUntil(() => PopWindowManager.Instance.isHaveOpenWnd(), "the city does not answer");
    }
}
