/*
 * Forwards the game's requests to the publisher's SDK and turns its answers into C# callbacks.
 * LuviaSDK makes its calls through one PublisherKit; answers arrive later through JavaListener
 * objects, and account data becomes a LuviaUser. LuviaSDKLog sends its events over the same kit,
 * but only in the Google Play edition. Methods that use kit.Call throw a JavaException if the SDK
 * or the method is missing, while those that use Tell or Confirms return or ignore false.
 */
namespace Client;

/// <summary>A player's account at the publisher.</summary>
public sealed record LuviaUser(string Account, string AccountType, bool New, string Token, bool Anonymous, string DisplayName)
{
    /// <summary>
    /// Does not fail on unexpected data: if the argument is not a dictionary, or a field is missing
    /// or has another type, texts become "" and flags false. Callers must therefore check the
    /// account and token for being empty before they use them.
    /// </summary>
    internal static LuviaUser From(object? userdata)
    {
        var fields = userdata as Dictionary<string, object?> ?? [];
        return new LuviaUser(Text("account"), Text("accountType"), fields.GetValueOrDefault("isNew") is true, Text("token"),
            fields.GetValueOrDefault("isAnonymous") is true, Text("displayName"));

        string Text(string name) => fields.GetValueOrDefault(name) as string ?? "";
    }
}

public static class LuviaSDK
{
    public const string EditionName = "GooglePlay";

    const float PreInitTimeoutSeconds = 10;

    static readonly PublisherKit kit = new("com.luvia.sdk.LuviaGame");

    /// <summary>Initializes the SDK before the login. Editions without this SDK are ready immediately.</summary>
    public static void tryPreInit(Action<bool> listener)
    {
        if (PlatformManager.EditionName != EditionName)
        {
            listener(true);
            return;
        }
        var isOver = false;
        // The SDK may not answer at all, so the listener gets false after 10 seconds. Without a
        // GameLauncher instance, there is no such limit.
        GameLauncher.Instance?.DelayCall(PreInitTimeoutSeconds, () => End(false));
        try
        {
            init(End);
        }
        catch (JavaException e)
        {
            LoggerHelper.Error(e.Message);
            End(false);
        }

        void End(bool isReady)
        {
            // The SDK's answer, the exception and the timeout all end here, and only the first one
            // counts. For example, if the SDK reports success after 3 seconds, the listener gets
            // true, and the timeout at 10 seconds returns here.
            if (isOver) return;
            isOver = true;
            listener(isReady);
        }
    }

    public static void init(Action<bool> listener) => kit.Call("sdkInitialize", PublisherKit.Activity,
        new JavaListener("com.luvia.sdk.i.ISdkInitListener", ("onSuccess", _ => listener(true)), ("onError", _ => listener(false))), false);

    /// <summary>Sets the callbacks for logins. The SDK may call them at any time, not only after a request.</summary>
    public static void setUserListerner(Action<LuviaUser> success, Action<int> error, Action<LuviaUser> bind, Action switched) =>
        kit.Call("setLoginCallback", new JavaListener("com.luvia.sdk.i.ILoginListener",
            ("onSuccess", user => success(LuviaUser.From(user.FirstOrDefault()))),
            ("onError", errno => error(Number(errno))),
            ("onBindAccount", user => bind(LuviaUser.From(user.FirstOrDefault()))),
            ("onSwitchAccount", _ => switched())));

    /// <summary>
    /// Only starts the login. The result comes through the callbacks of setUserListerner, which
    /// must be registered before.
    /// </summary>
    public static void login() => kit.Call("login");

    public static bool showUserCenter() => kit.Tell("showUserCenter");

    /// <summary>Returns true if the SDK itself asks the player whether to leave.</summary>
    public static bool exitHook(Action<bool> callback) =>
        kit.Confirms("exitGameHook", PublisherKit.Activity,
            new JavaListener("com.luvia.sdk.i.IExitListener", ("onSuccess", _ => callback(true)), ("onCancel", _ => callback(false))));

    public static void pay(string id, string orderId, Action successDelegate, Action<int> errorDelegate) =>
        kit.Call("pay", PublisherKit.Activity, id, "", orderId,
            new JavaListener("com.luvia.sdk.i.IPayListener", ("onSuccess", _ => successDelegate()), ("onFaild", errno => errorDelegate(Number(errno)))));

    /// <summary>
    /// A missing method only leads to a warning in the log, so entering the game does not depend on
    /// this call.
    /// </summary>
    public static void setUserInfo(string roleId, string serverId, string roleName, string roleLevel) =>
        kit.Tell("setUserInfo", roleId, serverId, roleName, roleLevel);

    /// <summary>Sends an event. The first argument is its name.</summary>
    internal static void customEvent(params object[] arguments) => kit.Tell("customEvent", [PublisherKit.Activity, .. arguments]);

    /// <summary>
    /// Returns 0 if the SDK passes no argument or one that is not an int, so 0 can also mean that
    /// there was no usable number.
    /// </summary>
    static int Number(object?[] arguments) => arguments.FirstOrDefault() as int? ?? 0;
}

/// <summary>Sends events to the publisher of the Google Play edition. Does nothing in other editions.</summary>
public static class LuviaSDKLog
{
    const string KeyPrefix = "luviasdk_log_";

    static readonly OnceEvents onceEvents = new(KeyPrefix);

    static bool IsUsed => PlatformManager.EditionName == LuviaSDK.EditionName;

    /// <summary>Sends an event once per installation.</summary>
    public static void LogOnce(string eventName)
    {
        // Checks the edition first, so that in other editions the event does not reach onceEvents
        // at all.
        if (IsUsed) onceEvents.Send(eventName, () => customEvent(eventName));
    }

    [ForScripts] public static void LogRepeate(string eventName) => customEvent(eventName);

    public static void customEvent(string eventName) => Send(eventName);
    public static void customEvent(string eventName, int num) => Send(eventName, num);
    public static void customEvent(string eventName, string label, int acc) => Send(eventName, label, acc);
    public static void customEvent(string eventName, string label, string json) => Send(eventName, label, json);

    /// <summary>
    /// The arguments keep their order, and LuviaSDK puts the activity in front. For example,
    /// customEvent("a", 5) reaches the SDK as activity, "a", 5.
    /// </summary>
    static void Send(params object[] arguments)
    {
        if (IsUsed) LuviaSDK.customEvent(arguments);
    }
}
