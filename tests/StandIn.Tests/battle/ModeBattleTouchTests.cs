using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class ModeBattleTouchTests : ServedBattleFixture
{
    [Fact]
    public void Player_returns_to_the_city_if_the_result_is_refused()
    {
        var mode = new TestBattleMode();
        Servers.Host.Server.Run(game => game.Features.Insert(0, mode));
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        mode.IsClosed = true;
        for (var frame = 0; frame < 20_000 && !IsInCity; frame++)
        {
            if (Session.IsInbattle && !Session.p_BattleCore!.GetIsNeedAutoChooseAction) UICenterManager.Instance.SetIsAuto(true);
            World.Step();
            if (Session.p_statu == BattleManager.BattleMgrStatu.ENDSHOW) Thread.Sleep(1);
        }
        SpinUntil(() => IsInCity, "the player did not return to the city");

        mode.IsClosed = false;
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        CloseResult(FightUntil(WndNameDefine.BATTLE_RESULT_WND));
    }

    /// <summary>The collider of the boar in front covers parts of the enemies behind it.</summary>
    [Fact]
    public void Click_selects_the_visible_enemy()
    {
        StartBattle(BattleType.MAIN_QUEST, 104_060, 101_060, 101_060);
        var core = Session.p_BattleCore!;
        UICenterManager.Instance.SetIsAuto(false);
        SpinUntil(() =>
        {
            CloseMonsterInfo();
            return core.GetIsCanChooseUnit && core.IsInSelfChooseSkillCommand && UICenterManager.Instance.GetUnitIsRemoveAndCreateActionFin();
        }, "the player's turn did not begin");
        // Waits, since clicks are ignored for a moment after the window about a new monster has closed.
        World.Run(30);
        foreach (var foe in core.getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX))
        {
            var position = CameraManager.Instance.GetWorldCamera()!.View.ToScreen(foe.p_creature!.p_Model!.p_DmgPos!.Position).AsVector2();
            World.Ui.Input.ReportPress(position);
            World.Step();
            World.Ui.Input.ReportRelease(position);
            World.Step();
            Assert.Equal(foe.p_id, core.GetChooseTarget()!.p_id);
        }
    }
}
