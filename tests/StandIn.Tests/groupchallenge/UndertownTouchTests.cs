using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class UndertownTouchTests : ServedBattleFixture
{
    const int HugeStrength = 1_000_000;

    static PopWindowManager Windows => PopWindowManager.Instance;
    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    static Node? FindIn(string window, string path) => Windows.IsFullyOpen(window) ? Windows.getWndByname(window)!.Node.Find(path) : null;

    void Tap(string window, string path) => Tap(() => FindIn(window, path), $"{window}/{path}");

    void TapWhenPriceIsShown(string window, string path, string price)
    {
        SpinUntil(() => FindIn(window, price) is { ActiveInHierarchy: true }, $"{window} has no price");
        Assert.Equal("Stamina for each fight: 6", FindIn(window, price)!.Get<UILabel>()!.Text);
        Tap(window, path);
    }

    void Tap(Func<Node?> find, string what)
    {
        SpinUntil(() => find() is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"{what} is not there");
        World.Run(30);
        hand.Click(find()!);
    }

    void AdvanceSeconds(int seconds)
    {
        for (var i = 0; i < seconds; i++)
        {
            Servers.Clock.Ahead += TimeSpan.FromSeconds(1);
            World.Run(70);
        }
    }

    static Group GroupOf(Role role) => new UndertownGroups(role.Game).RequireGroup(role);

    void StartChallenge()
    {
        Groups.OnGoEnterGroupChallenge(false, 0);
        Tap(static () => Windows.getWndByname(GROUP_CHALLENGE_ENTRANCE_WND)?.Node.GetAll<GroupChallengeEntranceCell>()
            .FirstOrDefault(static cell => cell.GetDataId() is 1)?.Node.Child("iconsp"), "the first door");
        TapWhenPriceIsShown(GROUP_CHALLENGE_INFO_WND, "rightinfo/createBtn", "rightinfo/price/priceLb");
        Tap(static () => Windows.getWndByname(GROUP_CHALLENGE_PREPARE_WND)?.Node.GetAll<GroupChallengePrepareCell>()
            .FirstOrDefault(static cell => cell.Node.ActiveInHierarchy && !cell.GetIsHadMemberData())?.Node.Child("bgsp"), "a free place");
        for (var i = 0; i < 2; i++)
        {
            var number = i;
            Tap(() => Windows.getWndByname(GROUP_CHALLENGE_APPLY_WND)?.Node.GetAll<GroupChallengeApplyCell>().Where(static cell => cell.Node.ActiveInHierarchy)
                .ElementAtOrDefault(number)?.Node.Child("bg"), "a neighbour");
        }
        Tap(GROUP_CHALLENGE_APPLY_WND, "NormalNode/ApplyBtn");
        foreach (var hero in HeroListManager.Instance.getAllHeroData().DistinctBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)).Take(3))
            Groups.send_group_challenge_devote_hero_c2s(hero.getValueInt64(AttrKeyDefine.ATTR_ID));
        SpinUntil(static () => Groups.GetAllMembers()[0].p_heros.Count == 3, "the heroes did not join the group");
        TapWhenPriceIsShown(GROUP_CHALLENGE_PREPARE_WND, "rightbottom/readyBtn", "infonode/priceLb");
        AdvanceSeconds(16);
        SpinUntil(static () => Groups.GetAllMembers().Count == 3 && Groups.GetGroupChallengeStage() == (int)GroupChallengeDefine.Stage.CHALLENGE, "the group's challenge did not start");
        SpinUntil(static () => Windows.IsFullyOpen(GROUP_CHALLENGE_CHOOSE_WND) && !Windows.isOpen(GROUP_CHALLENGE_STARTTIP_WND), "the outposts did not appear");
    }

    void Fight(int number, Action? atTheEnd = null)
    {
        Change(static role =>
        {
            foreach (var hero in GroupOf(role).Members[0].Heroes)
                (hero.Attributes[AttrKeyDefine.ATTR_ATTACK], hero.Attributes[AttrKeyDefine.ATTR_HPMAX], hero.Attributes[AttrKeyDefine.ATTR_HP]) = (HugeStrength, HugeStrength, HugeStrength);
        });
        Tap(() => Windows.getWndByname(GROUP_CHALLENGE_CHOOSE_WND)?.Node.GetAll<GroupChallengeChooseCell>().Where(static cell => cell.Node.ActiveInHierarchy)
            .ElementAtOrDefault(number)?.Node.Child("herotex"), "an outpost");
        SpinUntil(static () => Windows.IsFullyOpen(GROUP_BATTLE_PREPARE_WND), "the team selection did not open");
        var team = Groups.GetAllMembers()[0].p_heros.Take(2);
        Session.send_battle_start_c2s([.. team.Select(static (hero, i) => new battle_location((byte)(i + 1), hero.heroid))], 0);
        SpinUntil(static () => Session.IsInbattle, "no battle begins");
        var result = FightUntil(BATTLE_RESULT_WND);
        atTheEnd?.Invoke();
        hand.Click(outsidePoint);
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(outsidePoint);
    }

    [Fact]
    public void Three_outposts_can_be_cleared_and_a_bots_victory_replayed()
    {
        StartChallenge();
        for (var number = 0; number < 3; number++)
        {
            Fight(number);
            SpinUntil(static () => Windows.IsFullyOpen(GROUP_CHALLENGE_CHOOSE_WND), "the outposts did not appear again");
            Assert.Equal(number + 1, Groups.GetOutpostDatas().Count(static outpost => outpost.GetOutpostIsHadBeaten()));
        }
        AdvanceSeconds(61);
        Tap(GROUP_CHALLENGESELFFIN_WND, "Action/infonode/checkBtn");
        Tap(GROUP_BATTLE_LOG_WND, "Content/Cell1/bg/Point0/bg/movieSp");
        SpinUntil(static () => Session.IsInbattleScene, "the replay did not start");
        for (var frame = 0; frame < 20_000 && Session.IsInbattleScene; frame++)
        {
            CloseMonsterInfo();
            World.Step();
        }
        SpinUntil(static () => Windows.IsFullyOpen(GROUP_CHALLENGE_CHOOSE_WND), "the outposts did not appear again");
        Groups.send_group_challenge_quit_c2s();
        SpinUntil(static () => Groups.haveLogReward(), "the group's reward did not arrive");
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Player_returns_home_if_the_time_ends_behind_a_result()
    {
        StartChallenge();
        Fight(0);
        SpinUntil(static () => Windows.IsFullyOpen(GROUP_CHALLENGE_CHOOSE_WND), "the outposts did not appear again");
        Fight(1, () =>
        {
            Servers.Clock.Ahead += TimeSpan.FromMinutes(31);
            SpinUntil(static () => !Groups.GetIsInGroupChallenge(), "the group's challenge did not end");
            World.Run(60);
            Assert.True(Windows.IsFullyOpen(BATTLE_RESULT_WND));
        });
        SpinUntil(static () => Windows.IsFullyOpen(GROUP_CHALLENGE_ENTRANCE_WND), "the Undertown's entrance window did not open");
        World.Run(30);
        Windows.getWndByname(GROUP_CHALLENGE_ENTRANCE_WND)!.CloseWnd(true);
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Equal([], Errors);
    }
}
