using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Login;

public sealed class LoginPictures : WindowFixture
{
    void Draw(string name, Action open, int frames = 40) => PictureTest.Run(() =>
    {
        PlatformManager.Instance.initPF(Entry.Node);
        ServerListFixture.Install();
        Entry.Node.GetOrAdd<WebLoader>();
        World.Enter();
        using var screen = PictureTest.Open(World);
        GameTemplates.Shared.Create("UI/Login/LoginBg", UIManager.Instance.wndLayer);
        World.Step();
        open();
        screen.Run(frames, PictureTest.FileOf(name));
    });

    [Fact]
    public void Screenshot_of_the_start_screen() => Draw("start-screen", () => Windows.open(WndNameDefine.LOGIN));

    /// <summary>
    /// The town's heroes step forward on alternating sides of the start screen. One screenshot shows a hero on the left, and the other shows one on
    /// the right.
    /// </summary>
    [Theory]
    [InlineData(60)]
    [InlineData(240)]
    public void Screenshot_of_heroes_on_the_start_screen(int frames) => Draw($"login-hero-{frames}", () =>
    {
        Preferences.SetInt(SettingDefine.TERMTITLE, 1);
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "Lamplighter" });
        LoginData.Instance.setCurAccount("Lamplighter");
        Windows.open(WndNameDefine.LOGINBG);
        Windows.open(WndNameDefine.LOGIN);
    }, frames);

    [Fact]
    public void Screenshot_of_the_consent() => Draw("login-consent", () => Windows.open(WndNameDefine.TERMLOOKINFO_WND));

    [Opens(WndNameDefine.TERMINFO_WND)]
    static object?[] TermsArguments() => ["Terms", "A text"];

    [Opens(WndNameDefine.TERMTABINFO_WND)]
    static object?[] TermsTabArguments() => ["SETTING_PROVISION_STR", new[] { "SETTING_SERVICE_STR", "SETTING_PRIVACY_STR" }, new[] { "SERVERTERMINFO_INFO_STR", "PERVATETERMINFO_INFO_STR" }];

    [Fact]
    public void Screenshot_of_a_legal_text() => Draw("login-terms", () => Windows.open(WndNameDefine.TERMTABINFO_WND, TermsTabArguments()));

    [Fact]
    public void Screenshot_of_the_account_window() => Draw("login-account", () =>
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "Lamplighter", password = "lantern" });
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "Second_Captain", password = "lantern" });
        LoginData.Instance.setCurAccount("Lamplighter");
        Windows.open(WndNameDefine.LOGINRegist);
        World.Run(20);
        Hand.Click(Windows.getWndByname(WndNameDefine.LOGINRegist)!.Node.Child("con/login_login/account/xiala"));
    });

    [Fact]
    public void Screenshot_of_the_registration() => Draw("login-register", () =>
    {
        Windows.open(WndNameDefine.LOGINRegist);
        World.Run(20);
        Hand.Click(Windows.getWndByname(WndNameDefine.LOGINRegist)!.Node.Child("con/login_login/btnRegist"));
    });

    [Fact]
    public void Screenshot_of_the_server_list() => Draw("login-servers", () => Windows.open(WndNameDefine.SERVER_LIST));

    [Fact]
    public void Screenshot_of_the_role_creation() => Draw("login-role", () => CreateRoleManager.Instance.showCreateRoleScene(1, "Wren Lantern"));

    [Fact]
    public void Screenshot_of_the_last_hero_in_the_role_creation() => Draw("login-role-4", () => CreateRoleManager.Instance.showCreateRoleScene(4, ""));

    [Fact]
    public void Screenshot_of_the_login_queue() => Draw("login-queue", () => Windows.open(WndNameDefine.ENTERGAMEQUEUEWND, [120]));
}
