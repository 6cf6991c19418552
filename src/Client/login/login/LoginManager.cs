namespace Client;

/// <summary>Leads from the server list into the game.</summary>
public sealed class LoginManager : BaseManager<LoginManager>
{
    const string Background = "LoginBg";

    LoginBgAnimationWnd? background;

    public LoginManager() => PopWindowManager.Instance.registFunc(Background, OpenBackground, CloseBackground);

    LoginBgAnimationWnd OpenBackground(Template[] templates, object?[]? list) =>
        background = templates[0].Create(UIManager.Instance.wndLayer).Add<LoginBgAnimationWnd>();

    void CloseBackground(object?[]? list)
    {
        background?.toDestory();
        background = null;
    }
}
