namespace Client;

[Template("Battle/BattleAction")]
public sealed partial class BattleActionUI : WoxComponent
{
    const int HeightWithoutRetry = 118;

    [Node("bgsp")] UISprite m_bgSp;
    [Node("settiongBtn")] Node m_settingBtn;
    [Node("settiongBtn/btnLb")] UILabel m_settingBtnLb;
    [Node("againBtn")] Node m_againBtn;
    [Node("againBtn/btnLb")] UILabel m_againBtnLb;
    [Node("xiansp")] Node m_xianSp;
    [Node("quitBtn")] Node m_quitBtn;
    [Node("quitBtn/btnLb")] UILabel m_quitBtnLb;
    [Node("preventarea")] Node m_preventWd;

    bool is_init;

    public void HideShow() => Node.Active = false;

    public void ShowAction()
    {
        if (!is_init) Build();
        is_init = true;
        Node.Active = true;
    }

    /// <summary>
    /// Closes the menu before the confirmation dialog opens. If the player cancels, the fight continues without the menu.
    /// </summary>
    void CloseAndAsk(Action question)
    {
        HideShow();
        question();
    }

    void Build()
    {
        (Node Button, UILabel Label, string Text, Action Click)[] buttons =
        [
            (m_settingBtn, m_settingBtnLb, "MainUI_settint_STR", static () => BattleManager.Instance.OpenPausing(WndNameDefine.BATTLESETING_WND, [])),
            (m_againBtn, m_againBtnLb, "BATTLE_ACTION_RETRT", () => CloseAndAsk(BattleManager.Instance.AskForRetry)),
            (m_quitBtn, m_quitBtnLb, "BATTLE_ACTION_QUIT", () => CloseAndAsk(BattleManager.Instance.OnQuitBattle)),
        ];
        foreach (var (button, label, text, click) in buttons)
        {
            label.Text = Text(text);
            var held = button.Child("selectsp");
            button.OnPress(pressed => held.Active = pressed);
            button.OnClick(click);
        }
        // Closes the menu as soon as the player touches anything else. A drag over the beads causes no click, so the menu would stay open and keep
        // covering the beads.
        m_preventWd.OnPress(_ => HideShow());
        if (BattleManager.Instance.p_BattleCore!.getIsCanShowRetray()) return;
        m_againBtn.Active = m_xianSp.Active = false;
        m_quitBtn.LocalPosition = m_againBtn.LocalPosition;
        m_bgSp.Height = HeightWithoutRetry;
    }
}
