using System.Collections;

namespace Client;

/// <summary>Lets players log in to the game's own account service, register, or give a guest account a name.</summary>
[Template("Login/Login_main")]
[NotForScripts]
public sealed partial class LoginRegistWnd : BaseWnd
{
    public enum WndType { E_LOGIN = 0, E_REGIST = 1, E_BIND = 2 }

    const float FinishDelay = 0.3f;

    [Node("con")] Node con;
    [Node("bg")] UISprite bg;
    [Node("bgsp")] Node bgsp;
    [Node("BaseWndBagMiddleNode/shownode/titlenode/titleLb")] UILabel titleLb;
    [Node("BaseWndBagMiddleNode/shownode/closeBtn")] Node closeBtn;
    [Node("con/login_login")] Node login_login;
    [Node("con/login_login/account/Editor")] UIInput accountInput;
    [Node("con/login_login/password/Editor")] UIInput passwordInput;
    [Node("con/login_login/account/xiala")] Node xiala;
    [Node("con/login_login/account/accounthistory")] Node accounthistory;
    [Node("con/login_login/account/accounthistory/Container")] QorGridList m_grid;
    [Node("con/login_login/btnQuickPlay")] Node btnQuickPlay;
    [Node("con/login_login/btnRegist")] UIButton btnRegist;
    [Node("con/login_login/btnLogin")] UIButton btnLogin;
    [Node("con/login_regist")] Node login_regist;
    [Node("con/login_bind")] Node login_bind;

    AccountForm regist = null!;
    AccountForm bind = null!;
    WndType mShowType;
    bool isGridShow;

    /// <summary>
    /// The window must not close while a request to the account service is pending, because the request would stop and the loading mask would stay
    /// forever.
    /// </summary>
    bool isRequestPending;

    protected override void init()
    {
        Node.Add<KeepsSize>();
        m_hadbackfunc = true;
        passwordInput.IsSecret = true;
        accounthistory.Active = false;
        regist = login_regist.Add<AccountForm>();
        bind = login_bind.Add<AccountForm>();
        initUI();
    }

    protected override void registEvent()
    {
        closeBtn.OnPress(OnRelease(onClickLoginClose));
        bgsp.OnClick(onClickloginBg);
        accountInput.Node.OnPress(OnRelease(CloseGrid));
        xiala.OnPress(pressed =>
        {
            if (pressed) changeGridShow();
        });
        btnRegist.Node.OnClick(() => showRegist(true));
        btnLogin.Node.OnClick(onClickLogin);
        btnQuickPlay.OnClick(PlayWithUnnamedAccount);
        regist.Bind(() => ShowLoginAgain(regist), onClickRegistRegist, () => CloseForm(regist));
        bind.Bind(onClickBindBack, onClickBindRegist, () => CloseForm(bind));
    }

    static Action<bool> OnRelease(Action action) => pressed =>
    {
        if (!pressed) action();
    };

    public override Node? getHeightEffectGo() => bg.Node;
    public override void onOpenEffectStart() => con.Active = false;
    public override void onOpenEffectEnd() => con.Active = true;
    public override void onCloseEffectStart() => onOpenEffectStart();

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    public void onClean() { }

    /// <summary>Makes the back key do the same as the visible close button.</summary>
    protected override void onClickBackFunc()
    {
        if (isRequestPending) return;
        if (mShowType == WndType.E_REGIST) CloseForm(regist);
        else if (mShowType == WndType.E_BIND) CloseForm(bind);
        else if (closeBtn.Active) onClickLoginClose();
        // Offers to leave the game, because the player cannot continue without an account.
        else GameStart.Instance.showExitGameTips();
    }

    public override void CloseWnd(bool formclickcloseBtn) => onClickBackFunc();

    public void setSelectAccount(string account)
    {
        FillAccount(account);
        changeGridShow();
    }

    void FillAccount(string account)
    {
        accountInput.Value = account;
        if (LoginData.Instance.findHistoryData(account) is { } record) passwordInput.Value = record.password;
    }

    /// <summary>Highlights the registration button instead of the login button, because new players have no account yet.</summary>
    void HighlightRegistration()
    {
        var (login, regist) = (btnLogin.Node.Child("Label").Get<UILabel>()!, btnRegist.Node.Child("Label").Get<UILabel>()!);
        (btnLogin.NormalSprite, btnRegist.NormalSprite) = (btnRegist.NormalSprite, btnLogin.NormalSprite);
        (login.OutlineColor, regist.OutlineColor) = (regist.OutlineColor, login.OutlineColor);
        var (loginBox, registBox) = (btnLogin.Node.Get<HitBox>()!, btnRegist.Node.Get<HitBox>()!);
        (loginBox.Keys, registBox.Keys) = (registBox.Keys, loginBox.Keys);
    }

    /// <summary>Leaves out publisher accounts, since they only have an ID, which is secret.</summary>
    static IEnumerable<AccountData> SelectableAccounts => LoginData.Instance.getAccountHistoryData().Where(static record => record.HasName);

    /// <summary>
    /// The guest or publisher account that the quick-play button uses. Such an account has no name that the player could type into the login form, so
    /// the button is the only way to log in with this account. If there are several such accounts, each use of the button switches to a different
    /// one.
    /// </summary>
    static AccountData? UnnamedAccount
    {
        get
        {
            var current = LoginData.Instance.getCurAccountData();
            var all = LoginData.Instance.getAccountHistoryData().Where(static record => !record.HasName);
            return current is { HasName: false } ? all.Where(record => record != current).MinBy(static record => record.lasttime) ?? current : all.MaxBy(static record => record.lasttime);
        }
    }

    void initUI()
    {
        var data = LoginData.Instance;
        btnQuickPlay.Active = UnnamedAccount is not null;
        var hasHistory = SelectableAccounts.Any();
        xiala.Active = hasHistory;
        // Hides the close button if there is no account. Closing would be pointless, because the window would open again immediately.
        closeBtn.Active = data.getAccountHistoryData().Count > 0 && data.getCurAccountData() is not null;
        if (hasHistory) m_grid.InitWith<AccountCell>();
        else HighlightRegistration();
        if (SelectableAccounts.Any(record => record.account == data.getCurAccount())) FillAccount(data.getCurAccount()!);
        if (data.getTmpAccount() is not null) showBind(true);
        else showLogin(true);
    }

    void showLogin(bool needRefresh)
    {
        Show(WndType.E_LOGIN);
        if (!xiala.Active || !needRefresh) return;
        LoginData.Instance.getAccountHistoryData().Sort();
        m_grid.SetData([.. SelectableAccounts]);
    }

    void showRegist(bool flag)
    {
        // If the name in the login form does not belong to a known account, copies the name and the password to the registration form.
        if (LoginData.Instance.findHistoryData(accountInput.Value) is null) regist.Begin(accountInput.Value, passwordInput.Value);
        Show(WndType.E_REGIST);
        regist.SelectMissing();
    }

    void showBind(bool flag) => Show(WndType.E_BIND);

    void Show(WndType type)
    {
        CloseGrid();
        mShowType = type;
        login_login.Active = type == WndType.E_LOGIN;
        login_regist.Active = type == WndType.E_REGIST;
        login_bind.Active = type == WndType.E_BIND;
    }

    void changeGridShow() => accounthistory.Active = isGridShow = !isGridShow;

    void CloseGrid()
    {
        if (isGridShow) changeGridShow();
    }

    void onClickloginBg() => CloseGrid();

    void onClickLoginClose()
    {
        if (isRequestPending) return;
        if (mShowType != WndType.E_LOGIN)
        {
            onClickBackFunc();
            return;
        }
        SoundManager.Instance.playUIEffectSound("back.mp3");
        registFinish();
    }

    // Handlers for a tap next to the window and for the guest button. Only scripts connect them
    void onClickBg()
    {
        if (mShowType == WndType.E_LOGIN && closeBtn.Active) onClickLoginClose();
    }

    void onClickQuickPlay() => FlyWordManager.Instance.showSystemError(10054, true);

    void CloseForm(AccountForm form)
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        ShowLoginAgain(form);
    }

    void ShowLoginAgain(AccountForm form)
    {
        form.Clear();
        showLogin(true);
    }

    void PlayWithUnnamedAccount()
    {
        if (isRequestPending || UnnamedAccount is not { } record) return;
        LoginData.Instance.setCurAccount(record.account);
        registFinish();
    }

    void registFinish()
    {
        PopWindowManager.Instance.hide(WndNameDefine.LOGINRegist, false);
        GameStart.Instance.DelayCall(FinishDelay, PlatformManager.Instance.CurPlatform.loginFinish);
    }

    /// <summary>Starts a request to the account service, and shows the loading mask until it is answered.</summary>
    void SendRequest(IEnumerator call)
    {
        isRequestPending = true;
        LoadingManager.Instance.ShowLoading(LoadingType.MSG);
        StartCoroutine(call);
    }

    void EndRequest()
    {
        isRequestPending = false;
        LoadingManager.Instance.HideLoading(LoadingType.MSG);
    }
}
