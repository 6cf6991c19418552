using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>
/// An edition with a publisher's SDK. The SDK can answer at any time and on any thread. Its answers are queued, and handled in order as soon as the
/// game can show windows.
/// </summary>
public abstract class KitEdition : PlatformBase
{
    readonly Lock gate = new();
    List<Action> callresults = [];

    /// <summary>This time is short, because the screen is blocked while the game waits for the SDK.</summary>
    const float LogoutTimeoutSeconds = 5;

    readonly KitQuestion logoutQuestion;

    /// <summary>
    /// Whether the game has been restarted to get a new login signature from the publisher, because the servers had refused the old one. If the
    /// servers also refuse the new signature, the game is not restarted again.
    /// </summary>
    bool isSignatureRenewed;

    protected KitEdition()
    {
        Login = new KitQuestion(this);
        Purchase = new KitRequest(this, "PLATFORM_NO_ANSWER_STR");
        logoutQuestion = new KitQuestion(this);
    }

    /// <summary>Whether the player can choose how to log in. If false, the SDK uses the account that it remembers.</summary>
    protected bool CanChooseLoginMethod { get; private set; }

    protected KitQuestion Login { get; }
    protected KitRequest Purchase { get; }

    /// <summary>Returns a text that identifies a purchase for the server and the publisher.</summary>
    protected static string PurchaseInfo(string chargeid) => $"{ServerId},{chargeid},{RoleId}";

    protected static string ServerId => LoginManager.Instance.CurServerVo?.serverID ?? "";
    protected static long RoleId => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);
    protected static string RoleName => $"{MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)}";
    protected static int RoleLevel => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL);

    protected override void OnUpdate()
    {
        if (GameStart.Instance.IsStartingSession) return;
        List<Action> answers;
        lock (gate)
        {
            if (callresults.Count == 0) return;
            (answers, callresults) = (callresults, []);
        }
        foreach (var answer in answers) Handle(answer);
    }

    /// <summary>Adds an answer of the SDK to the queue. Can be called from any thread.</summary>
    protected void Queue(Action answer)
    {
        lock (gate) callresults.Add(answer);
    }

    /// <summary>Handles an answer from the SDK, which should be a JSON object. If the answer cannot be read, all waiting requests fail.</summary>
    /// <param name="isAwaited">Whether a request may be waiting for this answer. If false, an unreadable answer has no effect.</param>
    protected void Read(string text, Action<JsonObject> handle, bool isAwaited = true)
    {
        try
        {
            handle(JsonNode.Parse(text) as JsonObject ?? throw new JsonException("no object"));
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException or FormatException)
        {
            // Logs only the type of the error, since the text may contain an account or a signature.
            LoggerHelper.Error($"a response from the publisher's SDK cannot be read: {e.GetType().Name}");
            if (isAwaited) FailAll();
        }
    }

    /// <summary>Returns a required field of an answer. Throws an exception if the field is missing.</summary>
    protected static string Field(JsonObject answer, string name) => answer[name]?.ToString() ?? throw new FormatException(name);

    /// <summary>
    /// Returns a field that identifies the player. Throws an exception if the field is empty, because all players with an empty name would share one
    /// account.
    /// </summary>
    protected static string Name(JsonObject answer, string name) => Field(answer, name) is { Length: > 0 } text ? text : throw new FormatException(name);

    protected static int Number(JsonObject answer, string name) => (int)double.Parse(Field(answer, name), CultureInfo.InvariantCulture);

    protected virtual void FailAll()
    {
        Login.Fail();
        Purchase.Fail();
    }

    /// <summary>
    /// Ends a login with this account. The login's time and signature must be set before this call. If the game did not request this login and was
    /// using a different account, the game restarts with the new account.
    /// </summary>
    protected void CompleteLogin(string account)
    {
        Login.OnAnswered();
        CanChooseLoginMethod = false;
        var isOther = mAccount is not null && mAccount != account;
        mAccount = account;
        if (mLoginComplete is null)
        {
            if (isOther) Restart();
            return;
        }
        var finished = mLoginComplete;
        mLoginComplete = null;
        if (Global.isSessionOpen) finished(true);
    }

    /// <summary>
    /// Asks the SDK for the player's account. If there is no answer in time, only hides the loading mask. The game itself then asks the player what
    /// to do.
    /// </summary>
    protected void AskForLogin(Action call, Action onFailure) => Login.Ask(call, onFailure, HideWaiting);

    /// <summary>SDKs may request this choice too late or twice, so nothing happens if the player is already logged in.</summary>
    protected void AskForLoginMethod(string window)
    {
        if (mLoginComplete is null) return;
        // Stops the timeout, so that the player has unlimited time to choose.
        Login.OnAnswered();
        HideWaiting();
        if (Global.isSessionOpen) PopWindowManager.Instance.open(window);
    }

    /// <summary>Reports a failed login. If the SDK still sends an account later, the login succeeds after all.</summary>
    protected void FailLogin()
    {
        Login.OnAnswered();
        if (Global.isSessionOpen) mLoginComplete?.Invoke(false);
    }

    public override void ResetLoginMethod() => CanChooseLoginMethod = true;

    /// <summary>
    /// Restarts the game to get a new login signature from the publisher, since the old one may have expired. Does not restart the game twice in a
    /// row, so that the player can see why the new signature was refused.
    /// </summary>
    protected void RenewSignature()
    {
        isSignatureRenewed = !isSignatureRenewed;
        if (isSignatureRenewed) Restart();
    }

    /// <summary>Logs the player out and offers all ways to log in, even if the SDK does not answer.</summary>
    protected void Leave(Action call)
    {
        ResetLoginMethod();
        ShowWaiting();
        logoutQuestion.Ask(call, Restart, patience: LogoutTimeoutSeconds);
    }

    /// <summary>Handles a logout, whether the player or the publisher has started it.</summary>
    protected void OnLoggedOut()
    {
        logoutQuestion.OnAnswered();
        CanChooseLoginMethod = false;
        Restart();
    }

    protected static void Restart()
    {
        if (Global.isSessionOpen) GameStart.Instance.restartGame(false);
    }

    protected static void ShowWaiting() => LoadingManager.Instance.ShowLoading(LoadingType.MSG);

    protected static void HideWaiting()
    {
        if (Global.isSessionOpen) LoadingManager.Instance.HideLoading(LoadingType.MSG);
    }

    protected static void Tip(string text)
    {
        if (Global.isSessionOpen) FlyWordManager.Instance.showSystemTips(text);
    }

    /// <summary>Tells the player if the SDK could not show one of its own pages.</summary>
    protected static void ShowNotOpenUnless(bool isShown)
    {
        if (!isShown) Tip(Text("FUNCTION_IS_NOT_OPEN"));
    }

    /// <summary>Handles an answer from the SDK. Catches exceptions, so that later answers are still handled.</summary>
    static void Handle(Action answer)
    {
        try
        {
            answer();
        }
        catch (Exception e)
        {
            Log.Exception(e, "handling a response from the publisher's SDK");
        }
    }
}
