using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>
/// An edition whose publisher's kit answers when it likes and on any thread. Answers wait for the next frame in which the
/// player can be told of them, and are handled in their order.
/// </summary>
public abstract class KitEdition : PlatformBase
{
    readonly Lock gate = new();
    List<Action> callresults = [];

    /// <summary>Seconds that a player waits for the kit's farewell, in which nothing can be touched.</summary>
    const float FarewellTime = 5;

    readonly KitQuestion leaving;

    /// <summary>The servers have refused the last proof, too.</summary>
    bool isRenewed;

    protected KitEdition() => (Login, Purchase, leaving) = (new KitQuestion(this), new KitRequest(this), new KitQuestion(this));

    /// <summary>The player says himself how he comes in, whatever the kit remembers of him.</summary>
    protected bool IsChoosing { get; private set; }

    protected KitQuestion Login { get; }
    protected KitRequest Purchase { get; }

    /// <summary>What the server and the publisher find a purchase again by.</summary>
    protected static string PurchaseInfo(string chargeid) => $"{ServerId},{chargeid},{RoleId}";

    protected static string ServerId => LoginManager.Instance.CurServerVo?.serverID ?? "";
    protected static long RoleId => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);
    protected static string RoleName => $"{MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)}";
    protected static int RoleLevel => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL);

    protected override void OnUpdate()
    {
        if (GameStart.Instance.IsBeginning) return;
        List<Action> answers;
        lock (gate)
        {
            if (callresults.Count == 0) return;
            (answers, callresults) = (callresults, []);
        }
        foreach (var answer in answers) Handle(answer);
    }

    /// <summary>Takes an answer from any thread.</summary>
    protected void Queue(Action answer)
    {
        lock (gate) callresults.Add(answer);
    }

    /// <summary>Handles an answer that should be a JSON object. One that cannot be read ends what waits for it.</summary>
    /// <param name="isAwaited">Otherwise nothing waits for it, and it is only dropped.</param>
    protected void Read(string text, Action<JsonObject> handle, bool isAwaited = true)
    {
        try
        {
            handle(JsonNode.Parse(text) as JsonObject ?? throw new JsonException("no object"));
        }
        catch (Exception e) when (e is JsonException or ArgumentException or InvalidOperationException or FormatException)
        {
            // The text may name an account or prove a login.
            LoggerHelper.Error($"an answer of the publisher's kit cannot be read: {e.GetType().Name}");
            if (isAwaited) FailAll();
        }
    }

    /// <summary>A text that an answer must have.</summary>
    protected static string Field(JsonObject answer, string name) => answer[name]?.ToString() ?? throw new FormatException(name);

    /// <summary>Who the player is. All those whom a kit leaves without a name would share one game.</summary>
    protected static string Name(JsonObject answer, string name) => Field(answer, name) is { Length: > 0 } text ? text : throw new FormatException(name);

    protected static int Number(JsonObject answer, string name) => (int)double.Parse(Field(answer, name), CultureInfo.InvariantCulture);

    protected virtual void FailAll()
    {
        Login.Fail();
        Purchase.Fail();
    }

    /// <summary>
    /// The account, its time and its sign are known. If the publisher changed it by itself, the game begins anew with it.
    /// </summary>
    protected void LoggedIn(string account)
    {
        Login.Answered();
        IsChoosing = false;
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
    /// Asks the kit who plays. Over a silent one the login flow asks the player by itself: here only the mask goes.
    /// </summary>
    protected void AskForLogin(Action call, Action onFailure) => Login.Ask(call, onFailure, HideWaiting);

    /// <summary>Lets the player choose how he comes in. Whoever is in already is left alone: kits ask for it late, or twice.</summary>
    protected void AskForKind(string window)
    {
        if (mLoginComplete is null) return;
        // Whoever chooses may take any time.
        Login.Answered();
        HideWaiting();
        if (Global.isSessionOpen) PopWindowManager.Instance.open(window);
    }

    /// <summary>The login may still succeed later.</summary>
    protected void LoginFailed()
    {
        Login.Answered();
        if (Global.isSessionOpen) mLoginComplete?.Invoke(false);
    }

    public override void ChooseAgain() => IsChoosing = true;

    /// <summary>The publisher's proof may have grown too old at the gate: the next session gets a new one. If that is refused as well, the player reads why.</summary>
    protected void Renew()
    {
        isRenewed = !isRenewed;
        if (isRenewed) Restart();
    }

    /// <summary>Logs the player out, and lets him choose anew who he is, also if the kit says nothing.</summary>
    protected void Leave(Action call)
    {
        ChooseAgain();
        ShowWaiting();
        leaving.Ask(call, Restart, patience: FarewellTime);
    }

    /// <summary>The player is logged out, whoever wanted it.</summary>
    protected void HasLeft()
    {
        leaving.Answered();
        IsChoosing = false;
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

    /// <summary>For pages of the kit's own.</summary>
    protected static void ShowNotOpenUnless(bool isShown)
    {
        if (!isShown) Tip(Text("FUNCTION_IS_NOT_OPEN"));
    }

    /// <summary>One answer that fails must not cost the others.</summary>
    static void Handle(Action answer)
    {
        try
        {
            answer();
        }
        catch (Exception e)
        {
            Log.Exception(e, "an answer of the publisher's kit");
        }
    }
}
