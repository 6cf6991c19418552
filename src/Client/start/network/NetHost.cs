namespace Client;

/// <summary>Gives the network layer access to the login data, the loading mask and the dialogs.</summary>
sealed class NetHost : INetHost
{
    public string Account => LoginData.Instance.uid;
    public long Role => Convert.ToInt64(MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_ID));
    public string? RelayAddress => ServerGateMgr.Instance.isOpen ? ServerGateMgr.Instance.getBestDomain() : null;
    public bool IsChangingScene => LoadingManager.Instance.isInSceneLoading();

    public void SetScreenBlocked(bool isHeld)
    {
        if (isHeld) LoadingManager.Instance.ShowLoading(LoadingType.MSG);
        else LoadingManager.Instance.HideLoading(LoadingType.MSG);
    }

    public void EndPushWait() => LoadingManager.Instance.HideLoading(LoadingType.TCP_CONNECT);

    public bool AskToReconnect(Action goOn, Action leave, string? reason) => Global.isSessionOpen && DialogManager.Instance.ShowTopDialog(new DialogArgs
    {
        info = reason ?? (GameLauncher.GetServerError?.Invoke() is { } fault ? GameLauncher.ServerErrorText(fault) : Text("NetWork_RECONNECT_TIP_STR")),
        btnRightstr = Text("NetWork_RECONNECT_CONTINUE"),
        btnLeftstr = Text("DIALOG_RETURN_LOGIN"),
        btnLeftIconstr = "bead_petrol",
        btnRightIconstr = "bead_ember",
        btnRightFunc = _ => goOn(),
        btnLeftFunc = _ => leave(),
        IsShowcloseBtn = false,
    });

    public void HideReconnectQuestion() => PopWindowManager.Instance.hide(WndNameDefine.TOP_DIALOG, false);

    [NotForScripts]
    public void FindServer(string address, Action done)
    {
        if (ServerGateMgr.Instance.isOpen) ServerGateMgr.Instance.serverDiscountHook();
        else LoginManager.Instance.serverDiscountHook(address);
        LoginManager.Instance.checkServerConnected(_ => done());
    }

    public void ReturnToLogin() => GameStart.Instance.restartGame(false);
}
