using System.Text.Json;

namespace Client;

// Moves an account to another device. The player enters a transfer code and a password there, and a web service checks both.
public sealed partial class SettingManager
{
    const float RequestTimeout = 10;
    const string Ok = "ok";
    const string AccountSalt = "ACCOUNT_SALT";

    string Inheritcode = "";
    string Inheritpass = "";

    /// <summary>The number of seconds for which the transfer code is still valid.</summary>
    public int lefttime { get; private set; }

    /// <summary>
    /// Whether the account has no known transfer code, although the method's name suggests the opposite. In this case, the player can request one.
    /// </summary>
    public bool HaveInheritDate() => Inheritcode.Length == 0;
    [NotForScripts]
    public string getInheritCode() => Inheritcode;
    [NotForScripts]
    public string getInheritPass() => Inheritpass;

    /// <summary>
    /// The instructions for moving the game to another computer. Null if transfer codes work instead. They do not work if the game's servers run on
    /// this computer, since such servers only know the codes that they have created themselves.
    /// </summary>
    public static string? TransferInstructions => GameLauncher.DataLocation is { } folder ? Text("INHERIT_NEW_COMPUTER_STR", folder) : null;

    static PlatformBase Edition => PlatformManager.Instance.CurPlatform;

    /// <summary>
    /// The account's ID. It is used instead of the account's name, because other players know the name and could take the account over with it.
    /// </summary>
    static string AccountId => LoginData.Instance.getCurAccountData()?.uid is { Length: > 0 } uid ? uid : Edition.Account ?? "";

    public static string GetInheritUrl() => Setting(AppConfig.CONFIG_OF_INHERITINFO_URL);

    [NotForScripts]
    public static string make_sign(string[] @params) => UtilsGame.MD5Encrypt(string.Join('@', @params) + Setting(AccountSalt));

    /// <summary>Requests the transfer code that the account already has.</summary>
    public void TestInheritDate() => SendTransferRequest("query", [("server_account", AccountId)], reply =>
    {
        var content = IsOk(reply) ? reply.GetProperty("content") : default;
        if (IsOk(reply))
            StoreTransferCode(content.GetProperty("code").GetString()!, content.GetProperty("pass").GetString()!, int.Parse(content.GetProperty("left_time").ToString()));
        else StoreTransferCode("", "", 0);
    }, static () => PopWindowManager.Instance.hide(WndNameDefine.SETTING_WND, false));

    [NotForScripts]
    public void BuildInheritDate(string password) => SendTransferRequest("rand", [("server_account", AccountId), ("pass", password), .. Login()], reply =>
    {
        if (IsOk(reply)) StoreTransferCode(reply.GetProperty("content").GetString()!, password, lefttime);
        else ShowBackWWWError(ReasonOf(reply));
    });

    [NotForScripts]
    public void GetInheritDate(string password, string code) => SendTransferRequest("usecode", [("server_account", AccountId), ("code", code), ("pass", password), .. Login()], reply =>
    {
        if (!IsOk(reply))
        {
            ShowBackWWWError(ReasonOf(reply));
            return;
        }
        _ = reply.GetProperty("content");
        PopWindowManager.Instance.hide(WndNameDefine.INHERIT_WND_NAME, false);
        Notify("INHERIT_SUCCESS_TIPS_STR");
        GameStart.Instance.DelayCall(0, static () => GameStart.Instance.restartGame(false));
    });

    /// <summary>Cancels the account's transfer code.</summary>
    public void RebuildInherit() => SendTransferRequest("clear", [("server_account", AccountId)], reply =>
    {
        if (!IsOk(reply)) ShowBackWWWError(ReasonOf(reply));
        StoreTransferCode(IsOk(reply) ? "" : Inheritcode, IsOk(reply) ? "" : Inheritpass, IsOk(reply) ? 0 : lefttime);
    });

    /// <summary>Shows a message about an error that the service has reported. If there is no text for this error, shows a general message.</summary>
    public static void ShowBackWWWError(string reason)
    {
        var text = Text("INHERIT_" + reason.Replace('-', '_').ToUpperInvariant());
        FlyWordManager.Instance.showSystemTips(text.Length > 0 ? text : Text("INHERIT_NORMAL_ERROR"));
    }

    [NotForScripts]
    void StoreTransferCode(string code, string password, int left)
    {
        Inheritcode = code;
        Inheritpass = password;
        lefttime = left;
        Event.INHERIT_UPDATE_INFO.Publish();
    }

    static (string, string)[] Login() => [("username", Edition.OriAccount ?? ""), ("type", Edition.LoginType ?? "")];

    static bool IsOk(JsonElement reply) => reply.GetProperty("result").GetString() == Ok;

    static string ReasonOf(JsonElement reply) => reply.TryGetProperty("reason", out var reason) ? reason.ToString() : "";

    /// <summary>
    /// Sends a request to the service. The signature is calculated from the values in the given order. URLs are never logged, since they contain the
    /// password.
    /// </summary>
    /// <param name="givenUp">Called if there was no response and the player does not want to try again.</param>
    [NotForScripts]
    static void SendTransferRequest(string what, (string Key, string Value)[] values, Action<JsonElement> answer, Action? givenUp = null)
    {
        var sign = make_sign([.. values.Select(static value => value.Value)]);
        var query = string.Join('&', values.Append(("sign", sign)).Select(static value => $"{value.Item1}={Uri.EscapeDataString(value.Item2)}"));
        LoadingManager.Instance.ShowLoading(LoadingType.MSG);
        // Ignores the response if the session has ended, since a different player may have logged in.
        var end = GameStart.Instance.InThisSession<string?>(reply =>
        {
            LoadingManager.Instance.HideLoading(LoadingType.MSG);
            if (reply is null || !Read(reply, answer)) OfferToAskAgain();
        });
        WebLoader.Instance.loadText($"{GetInheritUrl()}/api/channel/ucenter/{what}?{query}", reply => end(reply.Text), _ => end(null), RequestTimeout);

        void OfferToAskAgain() => DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = Text("Login_server_error"),
            showBtnType = DialogShowBtnType.ONE,
            btnMidstr = Text("ServerListReqRetry"),
            btnMidFunc = _ => SendTransferRequest(what, values, answer, givenUp),
            closeFunc = _ => givenUp?.Invoke(),
        });
    }

    /// <summary>Returns false if the service's response is not valid.</summary>
    [NotForScripts]
    static bool Read(string text, Action<JsonElement> answer)
    {
        try
        {
            using var json = JsonDocument.Parse(text);
            answer(json.RootElement);
            return true;
        }
        catch (Exception fault) when (fault is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            LoggerHelper.Error("The account transfer service sent an invalid response");
            return false;
        }
    }
}
