namespace Client;

/// <summary>
/// A form with a name, a password to type twice, and an optional phone number. Used to register, and to give a guest account a name.
/// </summary>
[Template("Login/AccountForm")]
[NotForScripts]
public sealed partial class AccountForm : WoxComponent
{
    [Node("account")] UILabel accountLb;
    [Node("account/Editor")] UIInput accountInput;
    [Node("password")] UILabel passwordLb;
    [Node("password/Editor")] UIInput passwordInput;
    [Node("password_confirm")] UILabel confirmLb;
    [Node("password_confirm/Editor")] UIInput confirmInput;
    [Node("mobile")] UILabel mobileLb;
    [Node("mobile/Editor")] UIInput mobileInput;
    [Node("btnBack")] UIButton btnBack;
    [Node("btnBack/Label")] UILabel btnBackLb;
    [Node("btnRegist")] UIButton btnRegist;
    [Node("btnRegist/Label")] UILabel btnRegistLb;
    [Node("btnClose")] Node btnClose;

    /// <summary>
    /// The time, in seconds, for which the back button does nothing after the form has opened. Otherwise, a double tap on the button that opens the
    /// form could also close it.
    /// </summary>
    const double BackButtonDelay = 0.4;

    double shownAt;

    /// <summary>The account's name. Spaces at the start and the end are removed, because they are invisible and not allowed.</summary>
    public string Account => accountInput.Value.Trim();
    public string Password => passwordInput.Value;
    public string Mobile => mobileInput.Value;

    /// <summary>Whether the player's input is valid. If it is not, also shows the reason to the player.</summary>
    public bool IsValid => LoginRegistWnd.checkInput(Account, Password, confirmInput.Value, Mobile);

    protected override void onCreated()
    {
        (UILabel Label, string Title, UIInput Input, string Hint)[] rows =
        [
            (accountLb, "SERVER_LANGUAGE_ACCOUNT_DEFAULT_STR", accountInput, "Login_inputDesc"),
            (passwordLb, "SERVER_LANGUAGE_PASSWARD_DEFAULT_STR", passwordInput, "Login_passwordDesc"),
            (confirmLb, "SERVER_LANGUAGE_Confirm_PASSWARD_DEFAULT_STR", confirmInput, "Login_password_confirm"),
            (mobileLb, "SERVER_LANGUAGE_MOBILE_DEFAULT_STR", mobileInput, "Login_mobile"),
        ];
        foreach (var (label, title, input, hint) in rows) (label.Text, input.Placeholder) = (Text(title), Text(hint));
        passwordInput.IsSecret = confirmInput.IsSecret = true;
        btnBackLb.Text = Text("Common_notice_text_0006");
        btnRegistLb.Text = Text("Common_exitvisit_game_no");
    }

    protected override void onEnabled() => shownAt = World.Clock.RealTime;

    public void Bind(Action back, Action confirm, Action close)
    {
        btnBack.Node.OnClick(() =>
        {
            if (World.Clock.RealTime - shownAt > BackButtonDelay) back();
        });
        btnRegist.Node.OnClick(confirm);
        btnClose.OnPress(pressed =>
        {
            if (!pressed) close();
        });
    }

    public void Begin(string account, string password) => (accountInput.Value, passwordInput.Value) = (account, password);

    /// <summary>Selects the first required field that is still empty.</summary>
    public void SelectMissing() => Array.Find([accountInput, passwordInput, confirmInput], static input => input.Value.Length == 0)?.Select();

    public void Clear()
    {
        foreach (var input in (UIInput[])[accountInput, passwordInput, confirmInput, mobileInput]) input.Value = "";
    }
}
