namespace Client;

public sealed partial class GameLauncher
{
    const int TapsToReveal = 2;
    const int LogoTouchSize = 100;

    Node? m_defaultLoad;
    UIProgressBar? m_loadSp;
    UILabel? m_loadLabel;
    /// <summary>
    /// A label for developers that shows the launcher's current step and its progress. Hidden until the logo is tapped several times.
    /// </summary>
    UILabel? m_DebugLabel;
    UILabel? m_versionLb;
    UITexture? m_logoMat;
    int clickNum_Debug;

    /// <summary>Finds the loading screen in the scene and resets it. Called at the start of the program and after a restart of the game.</summary>
    /// <param name="needBlack">Whether the screen stays black until the opening film has ended.</param>
    public void InitCompotents(bool needBlack)
    {
        World.Find("AudioLoad")?.KeepAcrossScenes = true;
        UIScreen.Instance.adaptiveUI();
        GameLanguageInternal.Instance.init();
        m_isExitShow = false;
        if (World.Find("DefalutLoad") is not { } screen) return;
        m_defaultLoad = screen;
        FullScreenImage.Apply(screen);
        m_loadSp = screen.Child("par/parBg/parSp").Get<UIProgressBar>();
        m_loadLabel = screen.Child("par/parBg/LoadingTextLable").Get<UILabel>();
        m_DebugLabel = screen.Child("par/parBg/DebugLabel").Get<UILabel>();
        m_versionLb = screen.Child("version").Get<UILabel>();
        m_logoMat = screen.Child("logotexture").Get<UITexture>();
        m_logoMat!.Node.Active = m_DebugLabel!.Node.Active = m_versionLb!.Node.Active = false;
        if (needBlack) screen.Child("BlackSp").Active = true;
        else RemoveSplash();
        setLoadPercent(0);
        setLoadText("");
        BindAlert(screen.Child("Alert/MessageBox/actionnode/shownode"));
        m_logoMat.Node.OnClick(RevealDebug);
        m_logoMat.Node.Get<HitBox>()!.Size = new Vector2(LogoTouchSize);
        if (platformName.Length > 0) ShowBuild();
    }

    void RemoveSplash() => m_defaultLoad?.Find("Texture")?.DestroyNow();

    public void setLoadPercent(float percent)
    {
        if (!m_loadSp.Exists()) return;
        m_loadSp.Value = percent;
        setDebugText($"{(int)(percent * 100)}%");
    }

    public void addLoadPercent(float addPercent) => setLoadPercent(Math.Min(1f, getLoadPercent() + addPercent));

    public float getLoadPercent() => m_loadSp.Exists() ? m_loadSp.Value : 0;

    public void setLoadText(string text)
    {
        if (m_loadLabel.Exists()) m_loadLabel.Text = text;
    }

    public void setDebugText(string text)
    {
        if (m_DebugLabel.Exists()) m_DebugLabel.Text = text;
    }

    public void setVersion(string ver)
    {
        if (!m_versionLb.Exists()) return;
        m_versionLb.Text = $"v:{ver}{(DebugUtil.isDebug() ? " Debug" : "")}";
        m_versionLb.Node.Active = true;
    }

    public void destroyLoadWnd()
    {
        DestoryUI();
        m_loadSp = null;
        m_loadLabel = m_DebugLabel = m_versionLb = null;
        m_logoMat = null;
        ClearAlert();
        clickNum_Debug = 0;
    }

    public void DestoryUI()
    {
        m_defaultLoad?.DestroyNow();
        m_defaultLoad = null;
    }

    void ShowBuild()
    {
        ShowLogo();
        setVersion(App.Version);
    }

    void ShowLogo()
    {
        if (!m_logoMat.Exists()) return;
        var isBrindle = platformName == BrindleSDK.EditionName;
        var language = platformName == "Marl" ? "ja" : AppConfig.Language == ELanguage.EN ? "c" : GameLanguageInternal.Instance.getLanShort(AppConfig.Language);
        if (!isBrindle) NamedPicture.Show(m_logoMat, "InitRes/res/logo_" + language);
        m_logoMat.Node.Active = !isBrindle;
        m_defaultLoad!.Child("lefttop/xiazai").Active = isBrindle;
    }

    void RevealDebug()
    {
        if (++clickNum_Debug <= TapsToReveal) return;
        clickNum_Debug = 0;
        m_DebugLabel?.Node.Active = true;
    }

    const float ButtonOffsetX = 145;

    Node? m_alert;
    Node? m_showNode;
    sealed record Question(string Info, string OkText, string CancelText, Action? Ok, Action? Cancel, bool HasCancel);

    Question? question;
    /// <summary>A replaced question that the player must still answer. It is shown again after the current one.</summary>
    Question? postponed;

    /// <summary>
    /// Shows a question on the loading screen. If another question is open, answers it with "cancel" first. If that would quit the game, the other
    /// question is shown again afterwards instead.
    /// </summary>
    public void showAlert(string info, string okBtnTxt, string cancelBtnTxt, Action? okFunc, Action? cancelFunc) =>
        ShowAlert(new Question(info, okBtnTxt, cancelBtnTxt, okFunc, cancelFunc, HasCancel: true));

    /// <summary>Shows a message with a single button. If the player closes the message instead, cancelFunc runs.</summary>
    public void showAlertOneBtn(string info, string okBtnTxt, string cancelBtnTxt, Action? okFunc, Action? cancelFunc) =>
        ShowAlert(new Question(info, okBtnTxt, cancelBtnTxt, okFunc, cancelFunc, HasCancel: false));

    /// <summary>The node of the question that is open on the loading screen. Null if there is none.</summary>
    public Node? Alert => isAlertShow() ? m_showNode : null;

    public bool isAlertShow() => m_alert is { Active: true };

    void ShowAlert(Question next)
    {
        var previous = question;
        question = null;
        if (previous?.Cancel != App.Quit) previous?.Cancel?.Invoke();
        else postponed = previous;
        if (postponed?.Info == next.Info) postponed = null;
        question = next;
        if (!m_showNode.Exists()) return;
        m_showNode.Child("contentnode/Label").Get<UILabel>()!.Text = next.Info;
        var okButton = m_showNode.Child("Bottom/BtnOK");
        var cancelButton = m_showNode.Child("Bottom/BtnCancel");
        okButton.Child("btnLb").Get<UILabel>()!.Text = next.OkText;
        cancelButton.Child("btnLb").Get<UILabel>()!.Text = next.CancelText;
        okButton.LocalPosition = okButton.LocalPosition with { X = next.HasCancel ? -ButtonOffsetX : 0 };
        cancelButton.Active = next.HasCancel;
        m_alert!.Active = true;
    }

    void BindAlert(Node showNode)
    {
        m_showNode = showNode;
        m_alert = m_defaultLoad!.Child("Alert");
        showNode.Child("Bottom/BtnOK").OnClick(() => AnswerAlert(true));
        showNode.Child("Bottom/BtnCancel").OnClick(() => AnswerAlert(false));
        showNode.Child("closeBtn").OnClick(() => AnswerAlert(false));
        HideAlert();
    }

    void AnswerAlert(bool isOk)
    {
        var action = isOk ? question?.Ok : question?.Cancel;
        HideAlert();
        action?.Invoke();
        ShowPostponedAlert();
    }

    void ShowPostponedAlert()
    {
        if (postponed is { } waiting && !isAlertShow()) ShowAlert(waiting);
    }

    void HideAlert()
    {
        m_alert?.Active = false;
        question = null;
    }

    void ClearAlert()
    {
        HideAlert();
        m_alert = m_showNode = null;
        postponed = null;
    }
}

/// <summary>Shows the reason why the game cannot start, on an otherwise empty loading screen. Works even without a configuration.</summary>
public static class StartErrorScreen
{
    /// <summary>The scale of the message. The message is larger than usual, because the window contains nothing else.</summary>
    const float Size = 1.5f;

    public static void Open(string reason)
    {
        var level = GameTemplates.Shared.Create(SceneFiles.Login, active: false);
        var screen = level.Child("DefalutLoad");
        screen.SetParent(null);
        // Destroys the rest of the level, including the launcher. Only the loading screen is needed.
        level.DestroyNow();
        FullScreenImage.Apply(screen);
        foreach (var childName in (string[])["Texture", "par", "logotexture", "version"]) screen.Child(childName).Active = false;
        var alert = screen.Child("Alert");
        var shown = alert.Child("MessageBox/actionnode/shownode");
        shown.Child("contentnode/Label").Get<UILabel>()!.Text = reason;
        var (leave, other) = (shown.Child("Bottom/BtnOK"), shown.Child("Bottom/BtnCancel"));
        leave.Child("btnLb").Get<UILabel>()!.Text = GameLauncher.QuitButton;
        leave.LocalPosition = leave.LocalPosition with { X = 0 };
        other.Active = false;
        foreach (var button in (Node[])[leave, shown.Child("closeBtn")]) button.OnClick(App.Quit);
        alert.Child("MessageBox").LocalScale = new Vector3(Size, Size, 1);
        alert.Active = true;
    }
}
