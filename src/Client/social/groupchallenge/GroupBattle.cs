namespace Client;

/// <summary>All members line up together.</summary>
sealed class GroupBattle : BattleMode
{
    public override string LineUpWnd => WndNameDefine.GROUP_BATTLE_PREPARE_WND;
}
