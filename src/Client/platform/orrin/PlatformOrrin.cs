/*
 * Connects the game to the publisher's SDK for one edition: start, login, purchases, account pages
 * and player events. Creation calls Init, and IsInit stays false until the SDK reports INIT.
 * Answers arrive either through SuccessDelegate and FaildDelegate or as JSON text through
 * BrigeDelegate. Both paths go through Queue and meet in OnSuccess and OnFailure, which finish the
 * login or purchase that is waiting. A failed start leads to a question from which the player can
 * run Init again.
 */
using System.Text.Json.Nodes;

namespace Client;

/// <summary>The Orrin edition. The game cannot start until the publisher's SDK is ready.</summary>
public sealed class PlatformOrrin : KitEdition
{
    /// <summary>The action to which an answer from the SDK refers.</summary>
    public enum INeskListenter { INIT = 1, LOGIN = 2, PAY = 3, LOGOUT = 4 }

    /// <summary>If the SDK fails to start, the game waits this many seconds before it asks the player whether to try again.</summary>
    const float StartFailureDelay = 10;

    readonly KitQuestion start;
    /// <summary>
    /// Set by a successful INIT and not cleared afterwards, so a later failure cannot make the
    /// edition unready again.
    /// </summary>
    bool isReady;
    /// <summary>
    /// Prices by product, null until the first price list has been read. A new list replaces the
    /// old one as a whole.
    /// </summary>
    JsonObject? mlocalPrices;

    public PlatformOrrin() => start = new KitQuestion(this);

    public override PlatformChannelType ChannelType => PlatformChannelType.Orrin;

    public static PlatformOrrin addToScene(Node go) => go.GetOrAdd<PlatformOrrin>();

    public override bool IsInit => isReady;

    protected override void onCreated() => Init();

    public override void login(Action<bool> loginComplete)
    {
        LoggerHelper.Info("OrrinSDK login");
        base.login(loginComplete);
        // Only starts the login. The result comes later as a LOGIN answer, which leads to
        // HandleLogin or FailLogin.
        AskForLogin(OrrinSDK.login, FailLogin);
    }

    public override void switchAccount() => showAccoutInfo();
    public override void showFAQ() => showAccoutInfo();
    public override void showAccoutInfo() => ShowNotOpenUnless(OrrinSDK.showUserCenter());

    public override void OnLoginRejected() => RenewSignature();
    public override bool HasCustomerService => true;

    public override void showCS() => ShowNotOpenUnless(OrrinSDK.showCS());

    public override void logout() => DialogManager.Instance.showDialog(Text("Common_notice_text_0005"), _ => Leave(OrrinSDK.logout), null);

    public override void pay(string chargeid, string product_id, Action<bool, string> result, params object?[] args)
    {
        // The first extra argument is the price. The invariant culture keeps 4.99 as "4.99" even
        // where the device would write "4,99". Without an argument the price is empty text.
        var price = Convert.ToString(args.FirstOrDefault(), CultureInfo.InvariantCulture) ?? "";
        LoggerHelper.Info($"OrrinSDK pay {chargeid} {product_id} {price}");
        Purchase.Ask(() => OrrinSDK.pay(product_id, price, RoleLevel, PurchaseInfo(chargeid)), result);
    }

    public override void pay_complete(int chargeid, recharge_protoItem good) =>
        OrrinSDK.customEvent("pay_complete", good.us_price.ToString(CultureInfo.InvariantCulture));

    public override void entrygame(bool isFirst) => OrrinSDK.setUserInfo($"{RoleId}", ServerId, RoleName, isFirst);
    public override void createrole() => OrrinSDK.customEvent("createrole", "");
    public override void levelup(int lastlevel, int newLevel) => OrrinSDK.customEvent("levelup", $"{newLevel}");

    /// <summary>
    /// Returns empty text before the prices have arrived, for an item without a product, and for a
    /// product missing from the list, because the indexer then gives null.
    /// </summary>
    public override string getItemLocalPriceStr(recharge_protoItem? proto) =>
        mlocalPrices is not null && ChargeManager.ProductOf(proto) is { } product ? $"{mlocalPrices[product]}" : "";

    public void initLocalPrice(string msg) => Read(msg, prices => mlocalPrices = prices, isAwaited: false);

    [ForScripts] public void userSwitch() => Queue(Restart);

    /// <summary>Receives messages from the phone's native code.</summary>
    public void BrigeDelegate(string msg) => Queue(() => Read(msg, answer =>
    {
        // Several numbers share one meaning: 2 and 4 both end the purchase as paid, 3 and 5 as
        // failed. A login passes on the whole message, since HandleLogin reads the account's
        // fields from it. Numbers without a case are ignored.
        switch (Number(answer, "NeskCBType"))
        {
            case 0: OnSuccess(INeskListenter.LOGIN, msg); break;
            case 1 or 6: OnSuccess(INeskListenter.LOGOUT, msg); break;
            case 2 or 4: OnSuccess(INeskListenter.PAY, msg); break;
            case 3 or 5: OnFailure(INeskListenter.PAY, 0, msg); break;
            case 7: initLocalPrice($"{answer["data"]}"); break;
        }
    }));

    /// <summary>
    /// The cast accepts any number. One that the enum does not define, such as 5, matches no case
    /// in OnSuccess and is only logged.
    /// </summary>
    void SuccessDelegate(int kind, string info) => Queue(() => OnSuccess((INeskListenter)kind, info));

    void FaildDelegate(int kind, int code, string message) => Queue(() => OnFailure((INeskListenter)kind, code, message));

    void OnSuccess(INeskListenter kind, string info)
    {
        LoggerHelper.Info($"PlatForm Succsess:{kind}");
        switch (kind)
        {
            case INeskListenter.INIT:
                start.OnAnswered();
                isReady = true;
                break;
            case INeskListenter.LOGIN: Read(info, HandleLogin); break;
            case INeskListenter.PAY: Purchase.End(true); break;
            case INeskListenter.LOGOUT: OnLoggedOut(); break;
        }
    }

    /// <summary>
    /// A failed LOGOUT has no case here, so it is logged and changes nothing else.
    /// </summary>
    void OnFailure(INeskListenter kind, int code, string message)
    {
        LoggerHelper.Error($"PlatForm Faild:{kind} code:{code}");
        switch (kind)
        {
            case INeskListenter.INIT:
                start.OnAnswered();
                // If a success still arrives during this delay, AskToRetryStart finds isReady set
                // and does not ask.
                DelayCall(StartFailureDelay, AskToRetryStart);
                break;
            case INeskListenter.LOGIN: FailLogin(); break;
            case INeskListenter.PAY: Purchase.End(false, $"Code:{code} {message}"); break;
        }
    }

    void HandleLogin(JsonObject info)
    {
        var account = Name(info, "uuid");
        var name = Field(info, "username");
        var signature = Name(info, "signature");
        mDisplayName = name;
        mLoginSign = signature;
        mLoginTime = $"{TimeUtils.GetTime()}";
        CompleteLogin(account);
    }

    void Init() => start.Ask(() => OrrinSDK.init(SuccessDelegate, FaildDelegate), AskToRetryStart);

    /// <summary>
    /// Asks the player whether to try again, since this edition cannot start without its SDK. Uses the loading screen for the question, because no
    /// other window exists yet.
    /// </summary>
    void AskToRetryStart()
    {
        if (isReady) return;
        // Without this, OrrinSDK.init would find its listener still set and return at once, so the
        // new attempt would never reach the SDK.
        OrrinSDK.AllowInitRetry();
        GameLauncher.Instance?.showAlert(Message(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY), Message(AppConfig.VERSION_MSG_OK_BUTTON),
            Message(AppConfig.VERSION_MSG_QUIT_BUTTON), Init, App.Quit);
    }
}
