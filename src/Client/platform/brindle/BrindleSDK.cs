/*
 * Translates the game's calls into calls of the publisher's Java class, by method name. Account,
 * purchase and page methods go directly to the kit. Event methods go through Report, which drops
 * them unless the game runs as this edition. track_stage and track_charge first look up the
 * service's token for a stage or a charge, and skip the adjust event if there is none.
 */
namespace Client;

/// <summary>The publisher's SDK of the Brindle edition: logins, linked accounts, purchases, service pages and events.</summary>
public static class BrindleSDK
{
    public const string EditionName = "Brindle";

    const int FirstStage = 1000, LastStage = 5999;

    static readonly PublisherKit kit = new("com.brindle.lib.GameMiscSingleton");
    /// <summary>
    /// Maps names used by the game, such as "1001_start" or "charge_7", to tokens. The list is read
    /// at the first lookup, and a name that occurs twice in it makes the reading throw.
    /// </summary>
    static readonly Lazy<Dictionary<string, string>> tokens = new(() => TokenList.Read("adjust.tokens"));

    static bool IsUsed => GameLauncher.platformName == EditionName;

    public static void autologin() => kit.Call("autologin");
    public static void login(int type) => kit.Call("login", type);
    public static void logout() => kit.Call("logout");
    /// <summary>
    /// An answer that is null or not a string becomes an empty text, so callers can search it
    /// without a null check.
    /// </summary>
    public static string getLinked() => kit.Call("getLinked") as string ?? "";
    public static void createLinking(int type) => kit.Call("createLinking", type);
    public static void deleteLinking(int type) => kit.Call("deleteLinking", type);
    public static void deleteMember() => kit.Call("deleteMember");
    /// <summary>
    /// The Java method takes extInfo before server, the reverse of the parameters here. Both are
    /// strings, so the compiler would not notice a mix-up.
    /// </summary>
    public static void pay(string productId, string server, string extInfo) => kit.Call("purchase", productId, extInfo, server);
    public static void consume(string productId, string orderId) => kit.Tell("consume", productId, orderId);
    public static bool showCS() => kit.Tell("showCS");
    public static bool showForum() => kit.Tell("showForum");
    public static void SetApiPushOpenOrClose(bool pushopen) => kit.Tell("setRemoteNotificationEnable", pushopen ? 1 : 0);
    public static void doAcheive(string acheiveid) => kit.Tell("doGoogleAcheive", acheiveid);
    public static void showGameRating() => kit.Tell("showGameRating");
    public static void queryAndConsume() => kit.Tell("queryAndConsume");

    public static void tapjoy_track_event(string msg) => Report("tapjoy_track_event", msg);
    public static void adjust_track_event(string msg) => Report("adjust_track_event", msg);
    public static void adjust_track_charge(string msg, double revenue) => Report("adjust_track_charge", msg, revenue);
    public static void show_placement(string placement) => Report("tapjoy_show_placement", placement);

    /// <summary>
    /// Reports the start or the end of a section of the story to the analytics services. One of these services only receives the end.
    /// </summary>
    public static void track_stage(int id, bool startorend)
    {
        // Leaving here also keeps other editions from reading the token list.
        if (!IsUsed) return;
        if (tokens.Value.TryGetValue($"{id}_{(startorend ? "start" : "end")}", out var token)) adjust_track_event(token);
        // The number is not padded: 3012 gives "stage312" and 3007 gives "stage37". The range
        // keeps the first part to one digit, so two stages cannot share a name.
        if (!startorend && id is >= FirstStage and <= LastStage) tapjoy_track_event($"stage{id / 1000}{id % 1000}");
    }

    public static void track_charge(int id, double revenue)
    {
        // The key is the charge's number, and a charge that is not in the list is not reported.
        if (tokens.Value.TryGetValue($"charge_{id}", out var token)) adjust_track_charge(token, revenue);
    }

    static void Report(string method, params object[] arguments)
    {
        if (IsUsed) kit.Tell(method, arguments);
    }
}
