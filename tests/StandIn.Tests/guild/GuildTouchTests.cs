using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class GuildTouchTests : ClientFixture
{
    public GuildTouchTests() : base(Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static Node? FindIn(string window, string path) => PopWindowManager.Instance.getWndByname(window)?.Node.Find(path);

    void Tap(string window, string path)
    {
        SpinUntil(() => FindIn(window, path) is { ActiveInHierarchy: true }, $"{window} has no {path}");
        WaitUntilIdle(30);
        new Hand(World).Click(FindIn(window, path)!);
    }

    /// <summary>
    /// Waits until the screen accepts clicks. It ignores clicks while a request is pending, and other players' actions can cause requests at any
    /// time.
    /// </summary>
    void WaitUntilIdle(int frames)
    {
        World.Run(frames);
        SpinUntil(static () => !LoadingManager.Instance.ActiveTypes.Any(), "the servers do not answer");
    }

    void Write(string path, string text)
    {
        Tap(WndNameDefine.GUILD_CREATE_WND, path);
        FindIn(WndNameDefine.GUILD_CREATE_WND, path)!.Get<UIInput>()!.Insert(text);
    }

    void FoundGuild()
    {
        GuildManager.Instance.DoOpenGuild();
        Tap(WndNameDefine.GUILD_NOTICE_WND, "CreateBtn");
        Write("ContentNode/GuildName/InputNode", "Soup Society");
        Write("ContentNode/GuildCode/InputNode", "SUN");
        Tap(WndNameDefine.GUILD_CREATE_WND, "CreatBtn");
        Tap(WndNameDefine.COMMON_DIALOG, "actionnode/shownode/Bottom/BtnOK");
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.GUILD_INFO_WND), "the guild window did not open");
    }

    Player Friend()
    {
        var friend = Player.CreateInGame(Servers, "Guest").GetAwaiter().GetResult();
        Servers.Host.Server.Run(game => game.Role(friend.RoleId)[RoleKey.Level] = 20);
        return friend;
    }

    static IEnumerable<base_message> JoinGuild(Player friend) =>
        friend.Ask(new guild_join_c2s(GuildManager.Instance.getData().p_guildid)).GetAwaiter().GetResult();

    [Fact]
    public void Guild_leader_sees_new_members_and_their_help()
    {
        FoundGuild();
        Tap(WndNameDefine.GUILD_INFO_WND, "LeftTabNode/Tag");
        var friend = Friend();
        Assert.Single(JoinGuild(friend).OfType<guild_join_success_s2c>());
        SpinUntil(static () => GuildManager.Instance.getData().p_member_count >= 2, "the leader's client did not show the new member");
        Servers.Host.Server.Run(game => game.Role(friend.RoleId).Guild!.Ask(friend.RoleId, 4, 1, game.Now + 3600));
        SpinUntil(static () => GuildManager.Instance.GetNeedHelp(), "the leader's client did not show the request for help");
        Tap(WndNameDefine.GUILD_INFO_WND, "GuildInfoePanel/GridNode/Node/HelpBtn");
        Tap(WndNameDefine.GUILD_HELP_WND, "BottomNode/HelpAllBtn");
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND), "the reward for helping did not appear");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Expelled_member_returns_to_the_town()
    {
        FoundGuild();
        Tap(WndNameDefine.GUILD_INFO_WND, "GuildInfoePanel/GridNode/Node/ContralBtn");
        Tap(WndNameDefine.GUILD_CONTRAL_WND, "ContentNode/Node");
        Change(static role => role.Guild!.Leave(role.Id));
        SpinUntil(static () => !PopWindowManager.Instance.isOpen(WndNameDefine.GUILD_INFO_WND) && !PopWindowManager.Instance.isOpen(WndNameDefine.GUILD_CONTRAL_WND), "the guild windows did not close");
        Assert.False(GuildManager.Instance.isHaveGuild());
        GuildManager.Instance.DoOpenGuild();
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.GUILD_NOTICE_WND), "the window for joining a guild did not open");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Midnight_restocks_the_guild_shop_and_allows_another_donation_request()
    {
        FoundGuild();
        Change(static role => role.Give(new rw(ResourceTypeDefine.GUILD_SCORE, 100, 0)));
        GuildManager.Instance.send_guild_mall_buy_c2s(1, 2);
        DonateManager.Instance.send_guild_donate_publish_c2s(1);
        SpinUntil(static () => GuildManager.Instance.GetHadBoughtTimes(1) == 2 && DonateManager.Instance.getIsIssue(), "the two requests were not confirmed");
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        GuildManager.Instance.send_guild_query_logs_c2s();
        SpinUntil(static () => GuildManager.Instance.GetHadBoughtTimes(1) == 0 && !DonateManager.Instance.getIsIssue(), "the new day did not reset the limits");
        Assert.Equal([], Errors);
    }

    /// <summary>
    /// After the first click, the next applicant moves up to the same position. The second click of a double click must not refuse the next applicant
    /// as well.
    /// </summary>
    [Fact]
    public void Double_click_refuses_only_one_applicant()
    {
        FoundGuild();
        Change(static role =>
        {
            foreach (var applicant in Enumerable.Range(40, 3).Select(BotPlayers.IdOf))
            {
                role.Game.Role(applicant).Guild?.Leave(applicant);
                role.Guild!.Apply(applicant);
            }
        });
        PopWindowManager.Instance.open(WndNameDefine.GUILD_APPLY_WND);
        SpinUntil(static () => Applications.Count == 3, "the three applicants did not appear");
        WaitUntilIdle(60);
        var position = Hand.Middle(Applications[0].Node.Child("bg/DenyBtn"));
        for (var tap = 0; tap < 2; tap++)
        {
            new Hand(World).Click(position);
            SpinUntil(static () => Applications.Count < 3 && !LoadingManager.Instance.ActiveTypes.Any(), "the applicant was not refused");
        }
        WaitUntilIdle(30);
        Assert.Equal(2, Applications.Count);
        // After a short pause, a click in the same position does refuse the next applicant.
        new Hand(World).Click(position);
        SpinUntil(static () => Applications.Count == 1, "the next applicant was not refused");
    }

    static List<GuildApplyCell> Applications =>
        PopWindowManager.Instance.getWndByname(WndNameDefine.GUILD_APPLY_WND)?.Node.GetAll<GuildApplyCell>().FindAll(static cell => cell.Node.ActiveInHierarchy) ?? [];
}
