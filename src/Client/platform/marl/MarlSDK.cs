namespace Client;

/// <summary>The SDK of the Marl edition: logins, purchases, mail and events.</summary>
public static class MarlSDK
{
    public const string EditionName = "Marl";

    static readonly PublisherKit kit = new("com.marl.lib.GameMiscSingleton");

    /// <summary>The publisher's names for sections of the story, by the game's IDs. The publisher only counts events of these sections.</summary>
    static readonly Dictionary<string, string> stages = new() { ["2005"] = "2_5", ["3003"] = "3_3", ["3004"] = "3_4" };

    static bool IsUsed => GameLauncher.platformName == EditionName;

    public static void init() => kit.Tell("Iab_init");
    public static void login(int type) => kit.Call("login", type);
    public static void autologin(int type) => kit.Call("autologin", type);
    public static void logout() => kit.Call("logout");
    public static void pay(string productId, string extInfo) => kit.Call("purchase", productId, extInfo);
    public static void consume(string productId) => kit.Tell("consume", productId);
    public static bool sendMail(string title, string content) => kit.Tell("sendMail", title, content);
    public static bool showCS() => kit.Tell("showCS");
    public static void showForum() => kit.Tell("showForum");
    public static void showGameRating() => kit.Tell("showGameRating");
    public static void queryAndConsume() => kit.Tell("queryAndConsume");

    /// <summary>
    /// Reports an event to the publisher. Replaces the IDs of some story sections and gift packs with the publisher's own event names.
    /// </summary>
    public static void track_event(string name, string arg)
    {
        if (!IsUsed) return;
        if (name == "af_level_achieved_stage")
        {
            if (!stages.TryGetValue(arg, out var stage)) return;
            (name, arg) = ($"{name}_{stage}", "");
        }
        if (name == "af_purchase_package") name = arg switch
        {
            "1021" => "af_purchase_newcomer_10ren",
            "1022" => "af_purchase_newcomer_seichou",
            _ => name,
        };
        kit.Tell("appsflyers_track_event", name, arg);
    }

    public static void track_charge(int chargeid, double revenue)
    {
        const int monthCard = 1001;
        var kind = chargeid == monthCard ? "monthlypass" : Math.Truncate(revenue).ToString(CultureInfo.InvariantCulture);
        if (IsUsed) kit.Tell("appsflyers_track_charge", "af_purchase_" + kind, revenue);
    }

    public static void track_buildevent(int type, int level)
    {
        const int lamphouse = 101, hospital = 103;
        if (type == lamphouse) track_event($"af_level_achieved_console_{level}", "");
        if (type == hospital) track_event($"af_level_achieved_hospital_{level}", "");
    }
}
