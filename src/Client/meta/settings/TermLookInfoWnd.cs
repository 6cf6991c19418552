namespace Client;

/// <summary>Asks the player to accept both legal texts before the login.</summary>
[Template("Setting/TermLookInfoWnd")]
public sealed partial class TermLookInfoWnd : BaseWnd
{
    [Node("TitleLabel")] UILabel TitleLabel;
    [Node("Node1/ChooseBg")] Node box1;
    [Node("Node2/ChooseBg")] Node box2;
    [Node("Node1/ChooseBg/chooseIcon")] Node tick1;
    [Node("Node2/ChooseBg/chooseIcon")] Node tick2;
    [Node("Node1/ClickDetail")] Node detail1;
    [Node("Node2/ClickDetail")] Node detail2;
    [Node("cancelGo")] Node cancelGo;
    [Node("comfirmGo")] UISprite comfirmGo;

    Node frame = null!;
    bool m_click1;
    bool m_click2;

    public override void SetFrame(Template template) => frame = template.Create(Node);

    protected override void init()
    {
        m_hadbackfunc = true;
        frame.Child("shownode/closeBtn").Active = false;
        m_click1 = m_click2 = Preferences.GetInt(SettingDefine.TERMTITLE) == 1;
    }

    protected override void initFixLb() => frame.Child("shownode/titleLb").Get<UILabel>()!.Text = Text("READTERMTITLEMIN_STR");

    protected override void registEvent()
    {
        box1.OnClick(() => Toggle(ref m_click1));
        box2.OnClick(() => Toggle(ref m_click2));
        detail1.OnClick(static () => OpenText("SETTING_SERVICE_STR", "SERVERTERMINFO_INFO_STR"));
        detail2.OnClick(static () => OpenText("SETTING_PRIVACY_STR", "PERVATETERMINFO_INFO_STR"));
        cancelGo.OnClick(ShowConsentHint);
        comfirmGo.Node.OnClick(OnConfirm);
    }

    protected override void initWnd()
    {
        (tick1.Active, tick2.Active) = (m_click1, m_click2);
        comfirmGo.Color = m_click1 && m_click2 ? ColorDefine.NORMAL_WHITE : ColorDefine.SYSTEM_GRAY;
    }

    public override void CloseWnd(bool formclickcloseBtn) => ShowConsentHint();

    protected override void onClickBackFunc() => ShowConsentHint();

    void Toggle(ref bool value)
    {
        value = !value;
        initWnd();
    }

    void OnConfirm()
    {
        if (m_click1 && m_click2) SettingManager.Instance.closeTermlookWnd(1);
        else NotifyError("TERMLOOKCOMFIRMTIPS_STR");
    }

    static void ShowConsentHint() => NotifyError("TERMLOOKCANCELTIPS_STR");

    static void OpenText(string title, string text) =>
        PopWindowManager.Instance.open(WndNameDefine.TERMINFO_WND, [Text(title), Text(text)]);
}
