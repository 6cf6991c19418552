/*
 * Plays SDK answers at chosen moments and checks which purchase or login they are counted for.
 * Where a test needs silence from the SDK, it first replaces the Java method with a recorder, lets
 * the waiting time run out with RunSeconds, and then delivers the answer itself through Say. The
 * results are read from the callbacks, the recorded calls, the web requests and the stored
 * preferences.
 */
using Engine;

namespace Client.Tests.Platform;

/// <summary>
/// Tests responses from publishers' SDKs that arrive late, when the player has already started something else. The responses do not say which request
/// they belong to.
/// </summary>
public sealed class LateAnswerTests : EditionFixture
{
    /// <summary>
    /// Neither answer names its login method, so only the account in the later web request shows
    /// which answer was used.
    /// </summary>
    const string TwitterLogin = """{ "action": "login", "ret": "1", "account": "bird" }""", FacebookLogin = """{ "action": "login", "ret": "1", "account": "book" }""";

    [Theory]
    [InlineData("Brindle", Brindle + "purchase", """{"action":"purchase","ret":1,"data":""}""")]
    [InlineData("Orrin", Orrin + "OpenPayCenter", """{"NeskCBType":2}""")]
    [InlineData("Marl", Marl + "purchase", """{"action":"purchase","ret":1,"data":"order","type":"phone"}""")]
    public void Next_purchase_waits_for_the_SDKs_late_answer(string name, string method, string answer)
    {
        var (edition, ends) = (CreateEdition(name), new List<string>());
        var calls = RecordCalls(method);
        Pay("1");
        RunSeconds(61);
        // Purchase 1 has ended as failed by now, but its answer is still due. Purchase 2 is
        // therefore refused without an SDK call, and the answer then ends purchase 1 a second
        // time, as paid. Only then does purchase 3 reach the SDK, as call number two.
        Pay("2");
        Say(answer);
        Settle();
        Pay("3");
        Assert.Equal(["1 False", "2 False", "1 True"], ends);
        Assert.Equal(2, calls.Count);
        // After five minutes, purchases are possible again, even if the SDK has never answered.
        RunSeconds(301);
        Pay("4");
        Assert.Equal(3, calls.Count);

        void Pay(string id) => edition.pay(id, "tinholm.pack." + id, (isPaid, _) => ends.Add($"{id} {isPaid}"), 4.99f);
    }

    /// <summary>
    /// If the game combined an account with the wrong login method, the player would get a new character, and could not return to the old one.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Account_is_assigned_to_the_login_method_it_was_requested_with(bool isFirstAnswered)
    {
        // The stored type makes Twitter the method of the first login, which gets no answer before
        // its time runs out.
        Preferences.SetString(PlatformMarl.PREF_SAVE_MARL_LOGIN_TYPE, PlatformMarl.LOGIN_TYPE_TWITTER);
        var edition = (PlatformMarl)CreateEdition("Marl");
        foreach (var method in (string[])["autologin", "login"]) RecordCalls(Marl + method);
        edition.login(Logins.Add);
        RunSeconds(61);
        edition.ResetLoginMethod();
        edition.login(Logins.Add);
        Settle();
        edition.onBtn2();
        // Set only after the button was pressed, because the new request may have to wait for the
        // old answer. If it is sent then, it must carry 2, and the answer arrives while the call
        // is still running.
        JavaBridge.SetHandler(Marl + "autologin", arguments =>
        {
            Assert.Equal(2, arguments[0]);
            Say(FacebookLogin);
            return null;
        });
        if (isFirstAnswered) Say(TwitterLogin);
        Say(FacebookLogin);
        Settle();
        Say(TwitterLogin);
        Settle();
        Assert.All(Requests, static url => Assert.Contains("username=book&type=facebook", url));
        // Assert.All also passes for an empty list. Single() proves that a login took place, and
        // that the two login calls reported only one end between them.
        Assert.Equal((true, GameState.LOADING), (Logins.Single(), Global.gameState));
    }

    [Theory]
    [InlineData("Marl")]
    [InlineData("Brindle")]
    public void Logged_in_player_is_not_asked_to_log_in(string name)
    {
        LogIn(CreateEdition(name));
        Say("""{ "action": "showlogin" }""");
        Settle();
        Assert.Empty(Windows.OpenWindowNames);
    }

    [Fact]
    public void Next_start_uses_the_last_successful_login_method()
    {
        var edition = (PlatformMarl)CreateEdition("Marl");
        edition.login(Logins.Add);
        Settle();
        edition.onBtn2();
        Settle();
        var taken = Requests.Single();
        edition.ResetLoginMethod();
        edition.login(Logins.Add);
        Settle();
        // The server rejects the login with the other button, so that method must not be
        // remembered. The next start has to repeat the request in "taken", whatever its own result
        // is.
        WebResponse = """{ "result": "no" }""";
        edition.onBtn1();
        Settle();
        CreateEdition("Marl").login(Logins.Add);
        Settle();
        Assert.Equal(taken, Requests[^1]);
    }

    [Fact]
    public void First_start_after_an_update_logs_in_without_a_question()
    {
        Preferences.SetString(Marl + "account", "old");
        Preferences.SetString(PlatformMarl.PREF_SAVE_MARL_LOGIN_TYPE, PlatformMarl.LOGIN_TYPE_FACEBOOK);
        CreateEdition("Marl").login(Logins.Add);
        Settle();
        Assert.Contains("username=old&type=facebook", Requests.Single());
        Assert.Equal([true], Logins);
    }

    [Fact]
    public void Receipt_is_sent_until_it_was_processed()
    {
        // A page like this can come from a public network instead of the payment server. It
        // confirms nothing, so the receipt must stay stored under the prefix of its own SDK.
        WebResponse = "<html>Please log in to this network</html>";
        foreach (var (name, kit) in new[] { ("Marl", Marl), ("Brindle", Brindle), ("Orrin", Orrin) })
        {
            CreateEdition(name).pay("1", "tinholm.pack.1", static (_, _) => { }, 4.99f);
            Settle();
            Assert.NotEmpty(Preferences.GetString(kit + "paid"));
        }
    }
}
