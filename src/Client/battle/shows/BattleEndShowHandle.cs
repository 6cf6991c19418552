using static Client.BattleManager;

namespace Client;

/// <summary>
/// Runs all steps after the last hit of a battle: sends the report to the servers, shows the winners' celebration, plays music, and opens the result
/// window.
/// </summary>
public sealed class BattleEndShowHandle : BattleShow
{
    public void runOnBattle(BattleType battletype) => Begin(battletype);

    /// <summary>The duration of the camera's move to the winners.</summary>
    const float DefeatCameraSeconds = 1.8f;

    static bool IsWon => Session.getBattleResult() == WON;

    protected override IEnumerable<ActionBase>? runAction(int index)
    {
        switch (index)
        {
            case 0: return SendResult();
            case 1: return IsWon ? Epilogue() : EndDialogue();
            case 2:
                Celebrate();
                return [];
            case 3:
                var (song, then) = Session.getBattleResult() == LOST ? (SoundDefine.BATTLE_LOSE_01, "BGM_Talk_Sad.mp3") : (SoundDefine.BATTLE_WIN_01, "BGM_Talk_Warm.mp3");
                SoundManager.Instance.PlayWithIntro(song, then);
                return [];
            case 4: return [new ActionWait(1500)];
            case 5:
                Session.showResultWnd();
                return null;
            default: return null;
        }
    }

    IEnumerable<ActionBase> SendResult()
    {
        if (Rules.IsStory)
        {
            Session.send_role_plot_battle_end_c2s();
            PrologueProgress.End();
            return [];
        }
        // Creates the action that waits for the servers' answer before the report is sent. Otherwise, the answer could arrive before the action
        // exists, and the show would wait forever.
        var answered = new ActionWaitEvent(EventCenterType.ON_REVEIVE_BATTLE_RESULT);
        Session.sendBattleResult();
        return [answered];
    }

    /// <summary>Returns the dialogues and scripts for the end of the battle. If there are any, also hides the battle's interface.</summary>
    ActionBase[] Epilogue()
    {
        ActionBase[] actions = [.. EndDialogue(), .. Script("end")];
        if (actions.Length > 0) UICenterManager.Instance.BeforeNextBattle();
        return actions;
    }

    IEnumerable<ActionBase> EndDialogue() =>
        ShouldShowDialogues && Outpost is { end_dialog: not 0 and var talk } ? IsWon ? Talk(talk) : [new ActionWait(500)] : [];

    static void Celebrate()
    {
        Battle.teamMembersForeach(static member => member.p_creature?.setHeadInCameraShow(false));
        // Lets the winners celebrate. Uses the servers' result, because the losers may still be alive: against some enemies, the team only has to
        // survive until the last round.
        var winners = Battle.getTeamAllController(IsWon ? BattleDefine.BATTLE_TEAM_ATTACK_INDEX : BattleDefine.BATTLE_TEAM_DEFENCE_INDEX);
        foreach (var (i, winner) in winners.Index()) winner.startPlayWin(IsWon ? BattleCamera.WinnerPosition(i, winners.Count) : null);
        UICenterManager.Instance.closeBattleWnd();
        if (IsWon) BattleCamera.CircleWinners(Battle.getSelfTeamInfo().p_initTeamMaxLocation);
        else BattleCamera.MoveTo(BattleCamera.Defeat, DefeatCameraSeconds);
    }
}
