using Client;

namespace StandIn.Tests;

/// <summary>
/// Checks that a client keeps working, in town and in its windows, while a guild member and a stranger send random requests to the server. Run with
/// "--long".
/// </summary>
public sealed class OthersTests : HeroWindowFixture
{
    const int Requests = 12_000, BatchSize = 12, RequestsPerWindow = 20 * BatchSize;

    static readonly string[] windowNames =
    [
        "", WndNameDefine.SOCIAL_WND, WndNameDefine.FRIEND_WND, WndNameDefine.GUILD_INFO_WND, WndNameDefine.MAIL_WND_NAME, WndNameDefine.GUILD_DONATELIST_WND,
        WndNameDefine.GUILD_HELP_WND, WndNameDefine.ZOMBIE_FRIENDBOSS_WND,
    ];

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    public void Random_requests_of_others_do_not_disturb_a_player(int seed)
    {
        Change(static role =>
        {
            foreach (var trial in (IWindowSetup[])[new SampleGuild(), new SampleLand(), new SampleFriends()]) trial.Prepare(role);
        });
        Player[] others = [CreatePlayer("Matey"), CreatePlayer("Strange")];
        var (dice, window) = (new Random(seed), "");
        var forger = new RandomRequests(Servers, dice);
        foreach (var other in others) RecordAnswer(forger, other.Enter(other.RoleId));
        Type[] requests = [.. forger.Requests.Except(SweepFixture.sessionEndingRequests)];
        for (var requestCount = 0; requestCount < Requests; requestCount += BatchSize)
        {
            if (requestCount % RequestsPerWindow == 0)
            {
                Servers.Clock.Ahead += TimeSpan.FromMinutes(dice.Next(30));
                BringTogether(others[0].RoleId);
                if (window.Length > 0) Windows.hide(window, true);
                window = windowNames[dice.Next(windowNames.Length)];
                if (window.Length > 0) Windows.open(window, []);
            }
            for (var i = 0; i < BatchSize; i++)
                RecordAnswer(forger, others[dice.Next(others.Length)].Ask(AimAtPlayer(forger.Make(requests[dice.Next(requests.Length)]), dice)));
            World.Run(dice.Next(1, 12));
            Assert.True(Errors.Count == 0 && Global.isSessionOpen, $"error after {requestCount} requests, window \"{window}\": {string.Join("\n", Errors)}");
        }
        SpinUntil(static () => IsScreenUnlocked, "the screen stays locked");
    }

    Player CreatePlayer(string name) => Servers.CreateSettledPlayer(name).Result;

    static void RecordAnswer(RandomRequests forger, Task<base_message[]> answer)
    {
        foreach (var message in answer.Result) forger.LearnFrom(message);
    }

    /// <summary>Puts both players into one guild again, since the random requests may have separated them.</summary>
    void BringTogether(long mate) => Change(role =>
    {
        const byte deputy = 2;
        if (role.Guild is null) new SampleGuild().Prepare(role);
        if (role.Guild!.Find(mate) is not null) return;
        role.Game.Role(mate).Guild?.Leave(mate);
        role.Guild.Enter(mate, deputy);
    });

    /// <summary>Replaces about half of the role IDs in a request with the player's.</summary>
    base_message AimAtPlayer(base_message request, Random dice)
    {
        foreach (var field in request.GetType().GetFields().Where(static field => field.FieldType == typeof(long) && field.Name.Contains("role")))
            if (dice.Next(2) == 0) field.SetValue(request, RoleId);
        return request;
    }
}
