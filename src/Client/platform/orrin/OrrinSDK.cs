namespace Client;

/// <summary>The SDK of the Orrin edition: logins, purchases, service pages and events.</summary>
public static class OrrinSDK
{
    public const string EditionName = "Orrin";

    static readonly PublisherKit kit = new("com.uvet.lib.GameMiscSingleton");

    static JavaListener? userListener;

    /// <summary>
    /// Initializes the SDK, unless this has already been done since the start of the program. The callbacks receive the type of an answer and its
    /// details.
    /// </summary>
    public static void init(Action<int, string> success, Action<int, int, string> failure)
    {
        if (userListener is not null) return;
        userListener = new JavaListener("com.fenwick.nesk.INeskListenter",
            ("onSuccess", answer => success(Number(answer, 0), answer.ElementAtOrDefault(1) as string ?? "")),
            ("onFaild", answer => failure(Number(answer, 0), Number(answer, 1), answer.ElementAtOrDefault(2) as string ?? "")));
        try
        {
            kit.Call("NeskInit", Setting(AppConfig.CONFIG_OF_ORRIN_ID), Setting(AppConfig.CONFIG_OF_ORRIN_KEY), userListener);
        }
        catch (JavaException)
        {
            userListener = null;
            throw;
        }
    }

    public static void tryPreInit(Action<int, string> success, Action<int, int, string> failure)
    {
        if (PlatformManager.EditionName == EditionName) init(success, failure);
    }

    /// <summary>Lets the next <see cref="init"/> try again after the SDK has failed to start.</summary>
    internal static void AllowInitRetry() => userListener = null;

    public static void login()
    {
        if (userListener is null) throw new JavaException("please set the user listener first!!");
        kit.Call("Login");
    }

    public static void logout()
    {
        if (userListener is not null) kit.Call("Logout");
    }

    public static void initLocalPrice(string product) => kit.Tell("initLocalPrice", product);
    public static bool showUserCenter() => kit.Tell("showUserCenter");
    public static bool showCS() => kit.Tell("openFeedback");
    public static void customEvent(string eventstar, string args) => kit.Tell("customEvent", eventstar, args);
    public static void pay(string productId, string price, int level, string extInfo) => kit.Call("OpenPayCenter", productId, price, level, extInfo);
    public static void setUserInfo(string roleId, string serverId, string roleName, bool isfirst) => kit.Tell("setUserInfo", roleId, serverId, roleName, isfirst);

    static int Number(object?[] answer, int index) => answer.ElementAtOrDefault(index) as int? ?? 0;
}
