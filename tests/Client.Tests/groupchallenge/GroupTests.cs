using Client.Tests.Arena;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Client.Tests.GroupChallenge.SampleGroups;
using Stage = Shared.GroupChallengeDefine.Stage;

namespace Client.Tests.GroupChallenge;

public sealed class GroupTests : WindowFixture
{
    const int Level = 30;

    static GroupChallengeManager Manager => GroupChallengeManager.Instance;

    public GroupTests() => MainCharManager.Instance.initBaseData(new o(7, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, Level)]));

    static string LatestTip => FlyWordManager.Instance.SystemTips.LastOrDefault() ?? "";

    static SmallTipUI? Notice => UIManager.Instance.tipsLayer!.GetAll<SmallTipUI>().FirstOrDefault();
    static bool IsNoticeVisible => Notice?.Node.Child("LeftBottom/pos").Active == true;

    Node Open(string name, params object?[] list)
    {
        Windows.open(name, list);
        Settle();
        Settle();
        Assert.Equal([], Errors);
        return Windows.getWndByname(name)!.Node;
    }

    void EnterTown()
    {
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_MAINCITY, _ => { }, null, true, true);
        Settle();
        SmallTipsManager.Instance.OnChangeSceneFin();
        Settle();
    }

    static void Invite(long id, string name)
    {
        var now = ServerDataTimeManager.Instance.getCurrentTimeStamp();
        Manager.recv_group_challenge_add_invite_s2c(new(new gc_invite(Rivals.Player(id, name), now, 1, 1)));
    }

    GroupBattlePrepareWnd OpenLineUp(gc_group_member[] members)
    {
        Manager.recv_group_challenge_init_s2c(Stand(Stage.CHALLENGE, true, members));
        BattleManager.Instance.recv_battle_before_info_s2c(new((byte)BattleType.GROUP_CHALLENGE, 1, [new battle_feature(101_010, 60, 9, 600, [], 0, 250)],
            [.. members.SelectMany(static member => member.heros).Select(static hero => new battle_hero_status(hero.heroid, 0, hero, [kvobject.Of(AttrKeyDefine.ATTR_HP, 10L)]))], 0, 0));
        Settle();
        Settle();
        return (GroupBattlePrepareWnd)Windows.getWndByname(WndNameDefine.GROUP_BATTLE_PREPARE_WND)!;
    }

    [Fact]
    public void Only_two_heroes_can_be_borrowed_from_each_member()
    {
        gc_group_member[] members = [Member(7), Member(8)];
        var window = OpenLineUp(members);
        foreach (var hero in members[1].heros) ChooseHero(window, hero.heroid);
        Assert.Equal(("At most two heroes per captain", 2), (LatestTip, members[1].heros.Count(hero => window.GetIsHadChoosedHeroId(hero.heroid))));
    }

    void ChooseHero(GroupBattlePrepareWnd window, long hero) =>
        Hand.Click(window.Node.GetAll<BaseHeroChooseCell>().Single(cell => hero.Equals(cell.GetDataId())).Node.GetAll<HitBox>().First().Node);

    [Fact]
    public void Next_attempt_starts_with_the_last_team_if_all_heroes_are_available()
    {
        using var outbox = new Outbox();
        gc_group_member[] members = [Member(7), Member(8)];
        long[] team = [members[0].heros[1].heroid, members[1].heros[2].heroid];
        var window = OpenLineUp(members);
        Assert.Equal(0, window.GetHadChooseHeroNums());
        foreach (var hero in team) ChooseHero(window, hero);
        Hand.Click(window.Node.Child("rightbottom/challengeBtn"));
        Windows.hide(window.MyWndname, false);
        window = OpenLineUp(members);
        Assert.Equal((2, true), (window.GetHadChooseHeroNums(), team.All(window.GetIsHadChoosedHeroId)));
        Manager.recv_group_challenge_delete_member_s2c(new(8));
        Settle();
        Assert.Equal(0, window.GetHadChooseHeroNums());
        Windows.hide(window.MyWndname, false);
        Assert.Equal(0, OpenLineUp([members[0], Member(9)]).GetHadChooseHeroNums());
    }

    /// <summary>While a message about the group's start or victory is visible, the back key must not offer to leave the game.</summary>
    [Theory]
    [InlineData(WndNameDefine.GROUP_CHALLENGE_STARTTIP_WND)]
    [InlineData(WndNameDefine.GROUP_CHALLENGESELFFIN_WND)]
    public void Back_key_closes_group_messages_only(string window)
    {
        Open(window);
        Assert.True(Windows.GetIsCurCanBackCloseWnd());
        Windows.OnCurWndBackClose();
        Settle();
        Assert.False(Windows.isOpen(window));
    }

    [Theory]
    [InlineData(WndNameDefine.GROUP_MONSTERINFO_WND)]
    [InlineData(WndNameDefine.GROUP_CHAT_WND)]
    public void Group_windows_close_when_the_group_is_disbanded(string window)
    {
        Manager.recv_group_challenge_init_s2c(Stand(Stage.PREPARE, true, [Member(7), Member(8)]));
        Open(window);
        Manager.recv_group_challenge_disband_s2c(new());
        Settle();
        Assert.False(Windows.isOpen(window));
    }

    [Fact]
    public void Heroes_of_a_member_who_left_are_gone_from_the_lineup()
    {
        gc_group_member[] members = [Member(7), Member(8)];
        var window = OpenLineUp(members);
        Windows.onSetWndVisible(window.MyWndname, false);
        Manager.recv_group_challenge_delete_member_s2c(new(8));
        Windows.onSetWndVisible(window.MyWndname, true);
        Settle();
        Assert.Equal([], Errors);
        Assert.Equal(members[0].heros.Select(static hero => (object?)hero.heroid), window.Node.GetAll<BaseHeroChooseCell>().Select(static cell => cell.GetDataId()));
        Hand.Click(window.Node.GetAll<BaseHeroChooseCell>().First().Node.GetAll<HitBox>().First().Node);
        Assert.True(window.GetIsHadChoosedHeroId(members[0].heros[0].heroid));
    }

    [Theory]
    [InlineData(1, 60, 3, false)]
    [InlineData(1, 20, 3, true)]
    [InlineData(1, 0, 0, true)]
    [InlineData(4, 90, 0, false)]
    [InlineData(4, 60, 0, true)]
    public void Log_marks_victories_beyond_the_rewarded_ones(int entrance, int marks, int goodwill, bool says)
    {
        const byte won = 1;
        Manager.recv_group_challenge_add_record_s2c(new(new gc_record(5, entrance, 100, [new gc_record_member(Rivals.Player(7), [won, won, won], [], 0)], marks, goodwill)));
        Assert.Equal(says, Open(WndNameDefine.GROUP_CHALLENGE_LOG_WND).Child("LogInfoPanel/LogCon/paidLb").ActiveInHierarchy);
    }

    [Fact]
    public void Question_before_leaving_a_group_fight_names_the_lost_stamina()
    {
        Manager.recv_group_challenge_init_s2c(Stand(Stage.CHALLENGE, true, Member(7), Member(8)));
        (BattleManager.Instance.p_statu, BattleManager.Instance.p_battleType) = (BattleManager.BattleMgrStatu.FIGHTING, BattleType.GROUP_CHALLENGE);
        Assert.EndsWith("\nYou will not get the 6 stamina back.", BattleManager.Instance.Mode.LeaveQuestion(static () => { }).info);
    }

    [Fact]
    public void Latest_invitation_is_shown_before_earlier_ones()
    {
        using var outbox = new Outbox();
        EnterTown();
        Manager.recv_group_challenge_init_s2c(Stand(Stage.NULL));
        Invite(1, "Ada");
        Settle();
        Invite(2, "Bram");
        Settle();
        Assert.Equal(2, Notice!.GetData()!.Inviter);
        Assert.Equal("Not now", Notice.Node.Child("LeftBottom/pos/action/quitBtn/btnLb").Get<UILabel>()!.Text);
        Assert.Equal("Enemies: level 25", Notice.Node.Child("LeftBottom/pos/invite/foesLb").Get<UILabel>()!.Text);
        Hand.Click(Notice.Node.Child("LeftBottom/pos/action/quitBtn"));
        Settle();
        Assert.Equal(("group_challenge_refuse_invite 2", 1), (outbox.Read(), Notice!.GetData()!.Inviter));
        Manager.recv_group_challenge_delete_invite_s2c(new(1));
        Settle();
        Assert.Null(Notice);
    }

    [Fact]
    public void Invitation_disappears_after_the_player_has_had_time_to_see_it()
    {
        EnterTown();
        Manager.recv_group_challenge_init_s2c(Stand(Stage.NULL));
        Invite(1, "Ada");
        Open(WndNameDefine.GROUP_CHALLENGE_LOG_WND);
        World.Run(1000);
        Assert.False(IsNoticeVisible);
        Windows.hide(WndNameDefine.GROUP_CHALLENGE_LOG_WND, false);
        Settle();
        Assert.True(IsNoticeVisible);
        World.Run(1000);
        Assert.False(IsNoticeVisible);
        Assert.NotEmpty(Manager.GetInviteList());
    }

    [Fact]
    public void Invitation_waits_until_the_players_own_group_has_finished()
    {
        EnterTown();
        foreach (var (stage, isVisible) in ((Stage, bool)[])[(Stage.PREPARE, true), (Stage.CHALLENGE, false), (Stage.NULL, true)])
        {
            Manager.recv_group_challenge_update_stage_s2c(new((byte)stage, 60));
            if (Notice is null) Invite(1, "Ada");
            Settle();
            Assert.Equal(isVisible, IsNoticeVisible);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Invitation_does_not_replace_the_notice_that_the_players_own_group_is_starting(bool isLoading)
    {
        EnterTown();
        if (isLoading) LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE);
        Manager.recv_group_challenge_update_stage_s2c(new((byte)Stage.LOADING, 60));
        Settle();
        Invite(1, "Ada");
        Settle();
        if (isLoading)
        {
            LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE);
            SmallTipsManager.Instance.OnChangeSceneFin();
            Settle();
        }
        Assert.Equal((0, true), (Notice!.GetData()!.Inviter, IsNoticeVisible));
        Manager.recv_group_challenge_update_stage_s2c(new((byte)Stage.NULL, 0));
        RunSeconds(2);
        Assert.Equal((1, true), (Notice!.GetData()!.Inviter, IsNoticeVisible));
    }

    [Fact]
    public void Double_click_on_ready_counts_once()
    {
        using var outbox = new Outbox();
        Manager.recv_group_challenge_init_s2c(Stand(Stage.PREPARE, true, Member(7), Member(8)));
        var button = Open(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND).Child("rightbottom/readyBtn");
        foreach (var isReady in (byte[])[1, 0])
        {
            Hand.Click(button);
            Manager.recv_group_challenge_update_ready_tag_s2c(new(7, isReady));
            Hand.Click(button);
            World.Run(20);
        }
        // Heartbeats contain no message.
        Assert.Equal([typeof(group_challenge_ready_c2s), typeof(group_challenge_cancel_ready_c2s)], outbox.Sent.OfType<base_message>().Select(static message => message.GetType()));
    }

    [Fact]
    public void Invitation_from_outside_the_town_is_shown_in_the_town()
    {
        Manager.recv_group_challenge_init_s2c(Stand(Stage.NULL));
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE);
        Invite(1, "Ada");
        Settle();
        Assert.Null(Notice);
        LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE);
        SmallTipsManager.Instance.OnChangeSceneFin();
        Settle();
        Assert.False(IsNoticeVisible);
        EnterTown();
        Assert.True(IsNoticeVisible);
    }

    [Fact]
    public void Invitation_that_returns_after_a_newer_one_has_only_the_rest_of_its_time()
    {
        EnterTown();
        Manager.recv_group_challenge_init_s2c(Stand(Stage.NULL));
        Invite(1, "Ada");
        World.Run(400);
        Invite(2, "Bram");
        Settle();
        Manager.recv_group_challenge_delete_invite_s2c(new(2));
        Assert.Equal(1, Notice!.GetData()!.Inviter);
        World.Run(400);
        Assert.Null(Notice);
    }
}
