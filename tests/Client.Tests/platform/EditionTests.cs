using Engine;

namespace Client.Tests.Platform;

public sealed class EditionTests : EditionFixture
{
    /// <summary>For each edition, the SDK's methods for a login and a purchase, and the messages with which the SDK refuses them.</summary>
    static readonly Dictionary<string, (string Login, string Pay, string LoginRefusal, string PayRefusal)> sdkCalls = new()
    {
        ["GooglePlay"] = (Luvia + "login", Luvia + "pay", "", ""),
        ["Marl"] = (Marl + "login", Marl + "purchase", """{"action":"login","ret":"0","account":""}""", """{"action":"purchase","ret":0,"data":"no money"}"""),
        ["Brindle"] = (Brindle + "login", Brindle + "purchase", """{"action":"login","ret":0,"id":"7"}""", """{"action":"purchase","ret":0,"data":"no money"}"""),
        ["Orrin"] = (Orrin + "Login", Orrin + "OpenPayCenter", """{"NeskCBType":0}""", """{"NeskCBType":3}"""),
    };

    readonly List<bool> purchases = [];

    JavaListener? listener;

    object? KeepListener(object?[] arguments)
    {
        listener = arguments.OfType<JavaListener>().Single();
        return null;
    }

    void Pay(PlatformBase edition) => edition.pay("7", "tinholm.pack.7", (isPaid, _) => purchases.Add(isPaid), 4.99f);

    [Theory]
    [InlineData("GPTest")]
    [InlineData("GooglePlay")]
    [InlineData("Marl")]
    [InlineData("Brindle")]
    [InlineData("Orrin")]
    public void Players_can_log_in_and_pay_without_traces_in_the_log(string name)
    {
        var edition = CreateEdition(name);
        LogIn(edition);
        Assert.Equal([true], Logins);
        Assert.Equal(name, $"{edition.ChannelType}".Replace("GooglePlayTest", "GPTest"));
        Assert.All([edition.Account!, edition.LoginSign, edition.LoginTime], Assert.NotEmpty);
        if (sdkCalls.ContainsKey(name))
        {
            Pay(edition);
            Settle();
            Assert.Equal([true], purchases);
        }
        Assert.Empty(LoadingManager.Instance.ActiveTypes);

        // At the next start, the player is logged in automatically.
        CreateEdition(name).login(Logins.Add);
        Settle();
        Assert.Equal([true, true], Logins);
        Assert.Empty(Errors);
        var log = WrittenLog.Of(DataFolder);
        Assert.All([edition.Account!, edition.LoginSign, SystemInfo.DeviceId, "sign="], secret => Assert.DoesNotContain(secret, log));
    }

    [Fact]
    public void Unknown_edition_is_logged_and_starts_the_Test_edition()
    {
        Assert.IsType<PlatformTest>(CreateEdition("Brindel"));
        Assert.Contains("unknown edition \"Brindel\"", WrittenLog.Of(DataFolder));
    }

    public static TheoryData<string, string> FailureCases()
    {
        var all = new TheoryData<string, string>();
        foreach (var edition in sdkCalls.Keys)
            foreach (var failure in new[] { "missing", "refused", "unreadable", "silent" }) all.Add(edition, failure);
        return all;
    }

    [Theory]
    [MemberData(nameof(FailureCases))]
    public void Player_can_continue_after_any_SDK_error(string name, string failure)
    {
        Prepare = () => JavaBridge.SetHandler(Luvia + "setLoginCallback", KeepListener);
        var (login, pay, loginRefusal, payRefusal) = sdkCalls[name];
        var edition = CreateEdition(name);
        Break(login, loginRefusal);
        LogIn(edition);
        RunSeconds(61);
        // If the SDK never responds to the login, the login's callback is not called. The login window has its own timeout.
        Assert.Equal(failure == "silent" ? [] : [false], Logins);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);

        Break(pay, payRefusal);
        Pay(edition);
        RunSeconds(61);
        Assert.Equal([false], purchases);
        Assert.Empty(LoadingManager.Instance.ActiveTypes);

        void Break(string method, string refusal)
        {
            if (failure == "missing") JavaBridge.RemoveHandler(method);
            else JavaBridge.SetHandler(method, arguments =>
            {
                if (failure == "silent") return null;
                // Luvia, the SDK of the Google Play edition, calls methods of listener objects. The other SDKs send texts.
                if (name != "GooglePlay") Say(failure == "refused" ? refusal : "{ oops");
                // The SDK Luvia sends no texts, so there is no unreadable text to test. Instead, the test case "unreadable" has a login that succeeds
                // without an account, and a purchase that fails.
                else if (method == login) listener!.Call(failure == "refused" ? "onError" : "onSuccess", 3);
                else arguments.OfType<JavaListener>().Single().Call("onFaild", 3);
                return null;
            });
        }
    }

    [Fact]
    public void Earlier_purchase_does_not_end_the_current_one()
    {
        var edition = CreateEdition("Marl");
        RecordCalls(Marl + "purchase");
        Pay(edition);
        Say("""{ "action": "repurchase", "ret": 1, "data": "old order", "type": "phone" }""");
        Settle();
        Assert.Empty(purchases);
        Say("""{ "action": "purchase", "ret": 0, "data": "no money" }""");
        Settle();
        Assert.Equal([false], purchases);
    }

    /// <summary>If logins without a player ID were accepted, all these players would share one account, or be stuck at the login.</summary>
    [Theory]
    [InlineData("Brindle", Brindle + "autologin", """{"action":"login","ret":1,"id":"","type":"google"}""")]
    [InlineData("Marl", Marl + "login", """{"action":"login","ret":"1","account":""}""")]
    [InlineData("Orrin", Orrin + "Login", """{"NeskCBType":0,"uuid":"","username":"","signature":"s"}""")]
    public void Login_without_a_player_ID_is_refused(string name, string login, string answer)
    {
        var edition = CreateEdition(name);
        JavaBridge.SetHandler(login, _ =>
        {
            Say(answer);
            return null;
        });
        LogIn(edition);
        Assert.Equal([false], Logins);
        Assert.Null(edition.Account);
    }

    [Fact]
    public void Unnamed_linked_account_is_ignored_and_a_different_one_restarts_the_game()
    {
        Prepare = () => JavaBridge.SetHandler(Luvia + "setLoginCallback", KeepListener);
        var edition = CreateEdition("GooglePlay");
        JavaBridge.SetHandler(Luvia + "login", _ =>
        {
            Tell("onSuccess", "a1", "t1");
            return null;
        });
        LogIn(edition);
        listener!.Call("onBindAccount", "oops");
        World.Run(1);
        Assert.Equal(("a1", "t1"), (edition.Account, edition.LoginSign));
        Tell("onBindAccount", "a1", "t2");
        Assert.Equal(("t2", GameState.LOADING), (edition.LoginSign, Global.gameState));
        // The new signature belongs to a different account, so the game restarts.
        Tell("onBindAccount", "b1", "t3");
        Assert.Equal(("b1", GameState.RESTART), (edition.Account, Global.gameState));

        void Tell(string method, string account, string token)
        {
            listener!.Call(method, new Dictionary<string, object?> { ["account"] = account, ["token"] = token });
            World.Run(1);
        }
    }

    [Fact]
    public void Late_login_counts_and_a_different_account_restarts_the_game()
    {
        var edition = CreateEdition("Brindle");
        JavaBridge.SetHandler(Brindle + "autologin", _ => null);
        edition.login(Logins.Add);
        RunSeconds(61);
        Say("""{ "action": "login", "ret": 1, "id": "a", "type": "google" }""");
        World.Run(2);
        Assert.Equal([true], Logins);
        Say("""{ "action": "login", "ret": 1, "id": "a", "type": "google" }""");
        World.Run(2);
        Assert.NotEqual(GameState.RESTART, Global.gameState);
        Say("""{ "action": "login", "ret": 1, "id": "b", "type": "google" }""");
        World.Run(1);
        Assert.Equal((GameState.RESTART, 1), (Global.gameState, Logins.Count));
    }

    [Fact]
    public void Editions_without_a_shop_refuse_purchases_and_show_a_price()
    {
        var pack = new recharge_protoItem { price_ext = [6, 900] };
        foreach (var (name, price) in new[] { ("Test", "¥6"), ("GPTest", "") })
        {
            var edition = CreateEdition(name);
            Pay(edition);
            Assert.Equal(price, edition.getItemLocalPriceStr(pack));
        }
        Assert.Equal([false, false], purchases);
    }

    [Fact]
    public void Login_choice_interrupted_by_a_restart_is_forgotten()
    {
        LoginData.Instance.addAccountToHistoryData(new AccountData { account = "captain", uid = "u1" });
        LoginData.Instance.setCurAccount("captain");
        var edition = CreateEdition("Test");
        edition.login(Logins.Add);
        edition.showAccoutInfo();
        // The account was deleted, and the player creates a new one.
        LoginData.Instance.setCurAccount("");
        edition.login(Logins.Add);
        LoginData.Instance.setCurAccount("captain");
        edition.loginFinish();
        Assert.Equal([true, true], Logins);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(null, true)]
    public void Back_key_is_left_to_an_SDK_that_handles_it(bool? answer, bool isOurs)
    {
        var edition = CreateEdition("GooglePlay");
        JavaBridge.SetHandler(Luvia + "exitGameHook", _ => answer);
        Assert.Equal(isOurs, edition.exitgame_hook());
    }

    [Fact]
    public void Signatures_are_made_from_account_time_and_password()
    {
        WebResponse = """{ "result": "ok", "content": "g1" }""";
        var edition = CreateEdition("GPTest");
        LogIn(edition);
        var device = UtilsGame.MD5Encrypt(SystemInfo.DeviceId);
        Assert.Equal($"http://account.example/api/channel/ucenter/login?username={device}&type=guest&sign={UtilsGame.MD5Encrypt(device + "@guest")}", Requests.Single());
        Assert.Equal((("g1", "g1", true), UtilsGame.MD5Encrypt("g1" + edition.LoginTime + "abcdefghij")),
            ((edition.Account!, edition.DisplayName, edition.IsNew), edition.LoginSign));
    }

    [Fact]
    public void Orrin_waits_for_its_SDK_and_shows_the_stores_prices()
    {
        Prepare = () => JavaBridge.SetHandler(Orrin + "NeskInit", KeepListener);
        Set(AppConfig.CONFIG_OF_STORE_PRE_FIX, "pack.{0}");
        var edition = CreateEdition("Orrin");
        Assert.False(edition.IsInit);
        listener!.Call("onSuccess", 1, "");
        World.Run(1);
        Assert.True(edition.IsInit);
        var packs = new TableSource("recharge_proto", [], new Translations([]), new RowNames());
        packs.Add("test", """{ "5_1": { "store_id": "7" }, "6_1": { "store_id": "7" }, "5_2": { "store_id": "8" } }""");
        LoadTable(new recharge_proto(), System.Text.Encoding.UTF8.GetString(packs.Pack()));
        var calls = RecordCalls(Orrin + "initLocalPrice");
        ChargeManager.Instance.initLocalItemPrice();
        ChargeManager.Instance.initLocalItemPrice();
        Assert.Equal([@"pack.7\tpack.8"], calls);
        var pack = new recharge_protoItem { store_id = "07" };
        Assert.Equal("", edition.getItemLocalPriceStr(pack));
        Say("""{ "NeskCBType": 7, "data": "{ \"pack.7\": \"£3\" }" }""");
        RecordCalls(Orrin + "OpenPayCenter");
        var ends = new List<bool>();
        edition.pay("1", "pack.7", (isPaid, _) => ends.Add(isPaid), 2.99f);
        Say("""{ "NeskCBType": 7, "data": "no prices" }""");
        World.Run(1);
        Assert.Equal("£3", edition.getItemLocalPriceStr(pack));
        Assert.Empty(ends);
        Assert.Equal("$2.99", ChargeManager.Instance.getDefaultPrice(new recharge_protoItem { us_price = 2.99f }));
    }
}
