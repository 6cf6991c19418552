namespace Client;

public sealed partial class LoginManager
{
    partial void RegistEditionWnds()
    {
        regist<LoginThirdPartyWnd>(WndNameDefine.LOGIN_ThirdParty);
        regist<LoginMarlWnd>(WndNameDefine.LOGIN_Marl);
        regist<LoginVisitBox>(WndNameDefine.LOGIN_VISIT_BOX);
    }
}
