using static Client.PlatformBrindle;

namespace Client;

/// <summary>The login window of the Brindle edition, with a button for each login method.</summary>
[Template("Login/LoginThirdParty")]
public sealed partial class LoginThirdPartyWnd : BaseWnd
{
    [Node] UIButton Btn1;
    [Node] UIButton Btn2;
    [Node] UIButton Btn3;
    [Node] UIButton Btn4;
    [Node] UIButton Btn5;
    [Node("rightbottom/version")] Node version;
    [Node("rightbottom/version/versionLb")] UILabel versionLb;

    protected override void onCreated()
    {
        // Hides the button for Apple accounts. Scripts can show it.
        Btn5.Node.Active = false;
        version.ShowVersion(versionLb);
        Btn1.Click += _ => LogIn(BrindleLoginType.GOOGLE);
        Btn2.Click += _ => LogIn(BrindleLoginType.FACEBOOK);
        Btn3.Click += _ => LogIn(BrindleLoginType.NAVER);
        Btn4.Click += _ => LogIn(BrindleLoginType.GUEST);
        Btn5.Click += _ => LogIn(BrindleLoginType.APPLE);
    }

    static void LogIn(BrindleLoginType type)
    {
        SoundManager.Instance.playUIEffectSound("enter_game.mp3");
        (PlatformManager.Instance.CurPlatform as PlatformBrindle)?.login_with_type(type);
    }
}
