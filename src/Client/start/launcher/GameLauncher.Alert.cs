namespace Client;

public sealed partial class GameLauncher
{
    const float ButtonPlace = 145;

    Node? m_alert;
    Node? m_showNode;
    Action? m_okFunc;
    Action? m_cancelFunc;

    /// <summary>Shows a question on the loading screen. If a different question is open, declines it first.</summary>
    public void showAlert(string info, string okBtnTxt, string cancelBtnTxt, Action? okFunc, Action? cancelFunc) =>
        ShowAlert(info, okBtnTxt, cancelBtnTxt, okFunc, cancelFunc, hasCancel: true);

    /// <summary>Shows a question with one button. The close button declines.</summary>
    public void showAlertOneBtn(string info, string okBtnTxt, string cancelBtnTxt, Action? okFunc, Action? cancelFunc) =>
        ShowAlert(info, okBtnTxt, cancelBtnTxt, okFunc, cancelFunc, hasCancel: false);

    /// <summary>The open question on the loading screen, or null.</summary>
    public Node? Alert => isAlertShow() ? m_showNode : null;

    public bool isAlertShow() => m_alert is { Active: true };

    void ShowAlert(string info, string okText, string cancelText, Action? ok, Action? cancel, bool hasCancel)
    {
        // Declines the previous question.
        CallOnce(ref m_cancelFunc);
        (m_okFunc, m_cancelFunc) = (ok, cancel);
        if (!m_showNode.Exists()) return;
        m_showNode.Child("contentnode/Label").Get<UILabel>()!.Text = info;
        var okButton = m_showNode.Child("Bottom/BtnOK");
        var cancelButton = m_showNode.Child("Bottom/BtnCancel");
        okButton.Child("btnLb").Get<UILabel>()!.Text = okText;
        cancelButton.Child("btnLb").Get<UILabel>()!.Text = cancelText;
        okButton.LocalPosition = okButton.LocalPosition with { X = hasCancel ? -ButtonPlace : 0 };
        cancelButton.Active = hasCancel;
        m_alert!.Active = true;
    }

    void BindAlert(Node showNode)
    {
        m_showNode = showNode;
        m_alert = m_defaultLoad!.Child("Alert");
        showNode.Child("Bottom/BtnOK").OnClick(() => Answer(true));
        showNode.Child("Bottom/BtnCancel").OnClick(() => Answer(false));
        showNode.Child("closeBtn").OnClick(() => Answer(false));
        HideAlert();
    }

    void Answer(bool isOk)
    {
        var action = isOk ? m_okFunc : m_cancelFunc;
        HideAlert();
        action?.Invoke();
    }

    void HideAlert()
    {
        m_alert?.Active = false;
        (m_okFunc, m_cancelFunc) = (null, null);
    }

    void ForgetAlert()
    {
        HideAlert();
        (m_alert, m_showNode) = (null, null);
    }
}
