/*
 * Forwards clicks on three buttons to the current platform if it is a PlatformMarl. On any other
 * platform, the clicks do nothing.
 */
namespace Client;

[Template("Login/LoginMarl")]
public sealed partial class LoginMarlWnd : BaseWnd
{
    [Node] UIButton Btn1;
    [Node] UIButton Btn2;
    [Node] UIButton Btn3;

    static PlatformMarl? Edition => PlatformManager.Instance.CurPlatform as PlatformMarl;

    protected override void onCreated()
    {
        Btn1.Click += _ => Edition?.onBtn1();
        Btn2.Click += _ => Edition?.onBtn2();
        Btn3.Click += _ => Edition?.onBtn3();
    }
}
