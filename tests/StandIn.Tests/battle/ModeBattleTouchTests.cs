using Client;
using BattleType = Client.BattleManager.BattleType;

namespace StandIn.Tests;

/// <summary>Battles of modes as the client sees them.</summary>
public sealed class ModeBattleTouchTests : ServedBattleFixture
{
    [Fact]
    public void Whose_battle_is_refused_at_its_end_stands_in_the_city_and_can_go_on()
    {
        var mode = new TrialMode();
        Servers.Host.Server.Run(game => game.Features.Insert(0, mode));
        Begin(BattleType.MAIN_QUEST, Weak);
        mode.IsClosed = true;
        for (var frame = 0; frame < 20_000 && !IsInCity; frame++)
        {
            if (Session.IsInbattle && !Session.p_BattleCore!.GetIsNeedAutoChooseAction) UICenterManager.Instance.SetIsAuto(true);
            World.Step();
            if (Session.p_statu == BattleManager.BattleMgrStatu.ENDSHOW) Thread.Sleep(1);
        }
        SpinUntil(() => IsInCity, "there is no way back to the city");

        mode.IsClosed = false;
        Begin(BattleType.MAIN_QUEST, Weak);
        LeaveResult(FightUntil(WndNameDefine.BATTLE_RESULT_WND));
    }
}
