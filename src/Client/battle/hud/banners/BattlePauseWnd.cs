/*
 * Fills in the texts and connects the buttons. The continue button, the quit button and the back
 * function all go through Resume, so none of them closes the menu with the game still paused.
 * Quitting then also ends the battle as unfinished.
 */
namespace Client;

/// <summary>The pause menu, with buttons to continue and to leave the battle. The caller pauses the game, and this window resumes it.</summary>
public sealed partial class BattlePauseWnd : BaseWnd
{
    const int TipGap = 32;

    [Node("contentGo")] Node m_contentTrans;
    [Node("bgSp")] Node m_bgSp;
    [Node("contentGo/titleLb")] UILabel titleLb;
    [Node("contentGo/againbtn")] Node m_againBtn;
    [Node("contentGo/againbtn/btnLb")] UILabel m_againBtnLb;
    [Node("contentGo/quitbtn")] Node m_quitBtn;
    [Node("contentGo/quitbtn/btnLb")] UILabel m_quitBtnLb;
    [Node("contentGo/tipLb")] UILabel m_tipLb;
    [Node("contentGo/tipSp")] Node m_tipSp;

    protected override void onCreated()
    {
        p_actionEndShowNode = m_contentTrans;
        p_tweenActionGo = m_bgSp;
        m_hadbackfunc = true;
    }

    protected override void initWnd()
    {
        titleLb.Text = Text("BATTLE_PAUSE_STR");
        m_tipLb.Text = Text("BATTLE_PAUSE_TIP_STR");
        // Places the icon left of the text. With a label 200 wide, it sits 100 + 32 = 132 units
        // left of the label's position. The text is set first, since the width depends on it.
        m_tipSp.LocalPosition = m_tipLb.Node.LocalPosition - new Vector3(m_tipLb.Width / 2 + TipGap, 0, 0);
        m_againBtnLb.Text = Text("BATTLE_PAUSE_AGAIN_BTN_STR");
        m_quitBtnLb.Text = Text("BATTLE_PAUSE_EXIT_BTN_STR");
    }

    protected override void registEvent()
    {
        m_againBtn.OnClick(Resume);
        m_quitBtn.OnClick(() =>
        {
            // Resumes first, so that leaving doesn't begin with a paused scheduler.
            Resume();
            BattleManager.Instance.onLeaveBattle(BattleManager.BattleIsFinish.UNFINISH, BattleManager.BattleLevelType.NORMAL);
        });
    }

    protected override void onClickBackFunc() => Resume();

    void Resume()
    {
        Global.schedulerMgr.resumeGame();
        Hide();
    }
}
