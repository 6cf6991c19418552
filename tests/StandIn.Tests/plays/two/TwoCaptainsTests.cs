using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class TwoCaptainsTests : IDisposable
{
    const string Ida = "Ida", Ottokar = "Ottokar", Xenia = "Xenia", SoupSociety = "Soup Society";
    const int NorthPlot = 10011;
    const byte Evening = 2;

    readonly Servers servers = Servers.Start().Result;
    readonly OtherCaptain ottokar;
    readonly Captain ida;
    readonly long idasRole, ottokarsRole;

    public TwoCaptainsTests()
    {
        (idasRole, ottokarsRole) = servers.Host.Server.Run(static game => (SampleLogin.PlayerOf(game, "first", Ida), SampleLogin.PlayerOf(game, "second", Ottokar)));
        foreach (var role in (long[])[idasRole, ottokarsRole]) Change(role, AddHeroes);
        var (port, password) = (servers.Host.Ports.Web, servers.Host.Server.Secrets.LoginPassword);
        ottokar = new OtherCaptain(new ClientLogin("second", ottokarsRole, idasRole, port, password));
        ida = new Captain(new ClientLogin("first", idasRole, ottokarsRole, port, password));
        ottokar.WaitForConnection(ida.RunFrame);
    }

    /// <summary>Adds heroes, so that the two players can bring different ones into a team.</summary>
    static void AddHeroes(Role role)
    {
        const int enough = 6;
        var heroes = role.Company.Heroes;
        foreach (var row in role.Game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1))
            if (heroes.Count < enough && heroes.All(hero => $"{hero.Proto}" != row.id)) role.Join(row.Number);
    }

    string RunAsOttokar(Func<Captain, string> deed, string argument = "") => ottokar.Run(deed, argument, ida.RunFrame);

    void Change(long role, Action<Role> change) => servers.Host.Server.Run(game => change(game.Role(role)));

    [Fact(Explicit = true)]
    public void Two_players_become_friends_and_exchange_mails_and_gifts()
    {
        // Ottokar already has the list of requests open when Ida's request arrives, so the list must update itself.
        RunAsOttokar(static me =>
        {
            me.Open(FRIEND_WND, 1);
            me.Tap(FRIEND_WND, "CentreNode/AdditionNode/Tab/1");
            return "";
        });
        FriendManager.Instance.send_add_friend_c2s(ottokarsRole, (int)FriendType.FRIEND);
        RunAsOttokar(static me =>
        {
            me.Read(FRIEND_WND, Ida);
            Assert.True(FriendManager.Instance.GetFriendTipShow());
            me.Tap(() => me.Cell<FriendAddCell>(FRIEND_WND, cell => ((FriendVo)cell.GetData()!).p_roleid == me.Other)?.Find("bg/ReceiveNode/AcceptBtn"), "button to accept Ida's request");
            me.WaitUntil(() => FriendManager.Instance.IsmyFriend(me.Other), "the players did not become friends");
            me.WaitUntil(() => !Captain.ShowsText(FRIEND_WND, Ida), "the accepted request is still listed");
            me.GoHome();
            return "";
        });
        ida.WaitUntil(() => FriendManager.Instance.IsmyFriend(ottokarsRole), "Ida was not notified that Ottokar has accepted");
        Assert.True(FriendManager.Instance.getFriendDataById(FriendType.FRIEND, ottokarsRole)!.p_online);

        ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatChannelType.PRIVATE, content = "Soup at eight", roleid = ottokarsRole });
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => ChatManager.Instance.HaveNewPrevateChat(), "there is no red dot for the new message");
            FriendManager.Instance.OpenTalkWnd(me.Other);
            me.Read(FRIEND_WND, "Soup at eight");
            me.WaitUntil(static () => !ChatManager.Instance.HaveNewPrevateChat(), "the red dot did not disappear");
            ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatChannelType.PRIVATE, content = "I bring a spoon", roleid = me.Other });
            return "";
        });
        FriendManager.Instance.OpenTalkWnd(ottokarsRole);
        ida.Read(FRIEND_WND, "I bring a spoon");
        LikeManager.Instance.send_like_do_c2s(ottokarsRole);
        FriendManager.Instance.send_friend_send_gift_c2s(ottokarsRole);
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => LikeManager.Instance.getLikeCount() == 1, "the like did not arrive");
            me.WaitUntil(() => FriendManager.Instance.HaveNewGiftWithId(me.Other), "the gift did not arrive");
            FriendManager.Instance.send_friend_recv_gift_c2s(me.Other);
            me.WaitUntil(() => !FriendManager.Instance.HaveNewGiftWithId(me.Other), "the gift was not accepted");
            me.GoHome();
            return "";
        });
        ida.GoHome();
        // Ida already has the list of visitors open when Ottokar likes her town, so the list must update itself.
        BuildingInfoManager.Instance.send_building_query_visit_record_c2s();
        ida.WaitForWindow(BUILDING_VISITRECORD_NAME);
        RunAsOttokar(static me =>
        {
            BuildingInfoManager.Instance.send_building_info_like_c2s(me.Other);
            return "";
        });
        ida.Read(BUILDING_VISITRECORD_NAME, Ottokar);
        ida.GoHome();
        WriteToEachOther();
        AssertNoErrors();
    }

    void WriteToEachOther()
    {
        RoleManager.Instance.send_inspect_role_base_generic_c2s(ottokarsRole);
        ida.Tap(ROLE_INFO_WND, "MailBtn");
        ida.Send("A spoon", "You left it here.");
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => MailManager.Instance.getHaveNewMail(), "the mail did not arrive");
            me.Open(MAIL_WND_NAME, MailType.PROPLE);
            me.Tap(() => me.Cell<MailCell>(MAIL_WND_NAME, static cell => cell.getTitleStr() == "A spoon"), "letter");
            me.Tap(MAILINFO_WND_NAME, "replyBtn");
            // The reply's title is already filled in.
            me.Send("", "Keep it warm.");
            me.GoHome();
            return "";
        });
        ida.WaitUntil(static () => MailManager.Instance.getAllMailData().Exists(static letter => letter.getTitle() == "Re: A spoon"), "the reply did not arrive");
        ida.GoHome();
    }

    void MakeFriends()
    {
        foreach (var (own, other) in ((long, long)[])[(idasRole, ottokarsRole), (ottokarsRole, idasRole)]) Change(own, role => role.AddRelationship(other, FriendType.FRIEND));
    }

    [Fact(Explicit = true)]
    public void Two_friends_meet_in_the_arena_although_neither_has_fought_there()
    {
        MakeFriends();
        MirrorManager.Instance.OpenMirrorListWnd();
        ida.Read(MIRROR_WND, Ottokar);
        RunAsOttokar(static me =>
        {
            MirrorManager.Instance.OpenMirrorListWnd();
            me.Read(MIRROR_WND, Ida);
            return "";
        });
        Change(ottokarsRole, WeakenRivals);
        RunAsOttokar(static me =>
        {
            me.Duel(me.Other);
            return "";
        });
        Change(idasRole, WeakenRivals);
        ida.Duel(ottokarsRole);
        MirrorManager.Instance.OpenMirrorListWnd();
        ida.WaitForWindow(MIRROR_WND);
        Assert.True(ida.Cell<MirrorRoleCell>(MIRROR_WND, cell => cell.IsBeaten && ((MirrorRivalVo)cell.GetData()!).p_role.roleid == ottokarsRole) is not null);
        AssertNoErrors();
    }

    static void WeakenRivals(Role role)
    {
        foreach (var hero in role.State<ArenaProgress>().Rivals.SelectMany(static rival => rival.Team))
            (hero.Attributes[AttrKeyDefine.ATTR_HPMAX], hero.Attributes[AttrKeyDefine.ATTR_ATTACK]) = (1, 1);
    }

    [Fact(Explicit = true)]
    public void Friend_helps_at_the_wall_after_a_call()
    {
        MakeFriends();
        Change(idasRole, static role => role.Game.Features.OfType<ZombieBosses>().Single().AddBoss(role));
        ZombieBossManager.Instance.send_zombie_boss_query_info_c2s();
        ida.Tap(ZOMBIE_BOSS_WND, "righttop/aidBtn");
        ida.Tap(ZOMBIE_AID_WND, "infonode/aidBtn");
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => ZombieBossManager.Instance.GetNeedShowTip(), "there is no red dot for the call for help");
            me.Open(SOCIAL_WND);
            me.Tap(static () => PopWindowManager.Instance.getWndByname(SOCIAL_WND)?.Node.GetAll<UILabel>()
                .Find(static label => label.Node.ActiveInHierarchy && label.Text.Contains("Come and help me"))?.Node, "link in the chat");
            me.WaitForWindow(ZOMBIE_BOSS_WND);
            me.Read(ZOMBIE_BOSS_WND, Ida);
            me.Tap(ZOMBIE_BOSS_WND, "infonode/challengeBtn");
            me.WaitUntil(static () => PopWindowManager.Instance.IsFullyOpen(BATTLE_PREPARE_WND), "the team selection did not open");
            me.Fight();
            me.WaitForWindow(ZOMBIE_BOSS_WND);
            me.GoHome();
            return "";
        });
        ida.Read(ZOMBIE_BOSS_WND, Ottokar);
        ida.GoHome();
        AssertNoErrors();
    }

    [Fact(Explicit = true)]
    public void Two_guild_members_hunt_until_the_storm_ends()
    {
        Change(idasRole, role => Guild.Create(role.Game, role.Id, SoupSociety, "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Closed, 1).Enter(ottokarsRole));
        ida.Open(GUILD_INFO_WND, 0);
        ida.Tap(GUILD_INFO_WND, "GuildInfoePanel/GridNode/Node/MysteryBtn");
        ida.Tap(GUILDMYSTER_SIGNUP_WND, "infonode/sureBtn");
        ida.Tap(GUILDMYSTER_SIGNUP_CHOOSE_WND, "infonode/sureBtn");
        ida.WaitForWindow(GUILDMYSTER_WND);
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => GuildManager.Instance.GetGuildTipShow(), "there is no red dot for the hunt");
            me.WaitUntil(static () => ChatManager.Instance.data.getChatData(ChatChannelType.GUILD)
                .Exists(static line => line.rolename == Ida && line.content.Contains("Storm Hunt")), "the guild chat does not mention the hunt");
            me.Open(GUILD_INFO_WND, 0);
            me.Tap(GUILD_INFO_WND, "GuildInfoePanel/GridNode/Node/MysteryBtn");
            me.Hunt("attackMonsterBtn");
            Assert.False(GuildManager.Instance.GetGuildTipShow());
            return "";
        });
        ida.Read(GUILDMYSTER_WND, "Places taken: 1/");
        ida.Hunt("attackBossBtn");
        ida.Read(GUILDMYSTER_WND, "Places taken: 2/");
        Change(idasRole, static role => role.Guild!.AddScore(role.Guild.Hunt!, 1_000));
        ida.Tap(GUILDMYSTER_WND, "progress/chestBtn");
        ida.Tap(() => ida.Cell<GuildMysterBoxCell>(GUILDMYSTER_BOX_WND, static _ => true)?.FindDescendant("getBtn"), "chest");
        ida.WaitForWindow(BOX_REWARD_SUCCESS_WND);
        PopWindowManager.Instance.hide(BOX_REWARD_SUCCESS_WND, false);
        servers.Clock.Ahead += TimeSpan.FromHours(3);
        ida.WaitUntil(static () => !PopWindowManager.Instance.isOpen(GUILDMYSTER_WND), "Ida's hunt window did not close at the end of the hunt");
        ida.GoHome();
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => !PopWindowManager.Instance.isOpen(GUILDMYSTER_WND), "Ottokar's hunt window did not close at the end of the hunt");
            me.WaitUntil(static () => MailManager.Instance.getAllMailData().Exists(static letter => letter.HasItems), "Ottokar's chests did not arrive by mail");
            me.GoHome();
            return "";
        });
        AssertNoErrors();
    }

    /// <summary>Ida invites Ottokar and a simulated player to a group, and all three set out.</summary>
    void EnterUndertown()
    {
        var groups = GroupChallengeManager.Instance;
        MakeFriends();
        groups.OnGoEnterGroupChallenge(false, 0);
        ida.Tap(() => ida.Cell<GroupChallengeEntranceCell>(GROUP_CHALLENGE_ENTRANCE_WND, static cell => cell.GetDataId() is 1)?.Find("iconsp"), "entrance 1");
        ida.Tap(GROUP_CHALLENGE_INFO_WND, "rightinfo/createBtn");
        ida.WaitForWindow(GROUP_CHALLENGE_PREPARE_WND);
        // Closing the window does not dissolve the group, and the entrance leads back to it.
        PopWindowManager.Instance.getWndByname(GROUP_CHALLENGE_PREPARE_WND)!.CloseWnd(true);
        ida.Tap(COMMON_DIALOG, "actionnode/shownode/Bottom/BtnCancel");
        ida.WaitUntil(static () => !PopWindowManager.Instance.isOpen(GROUP_CHALLENGE_PREPARE_WND), "the group window did not close");
        ida.Tap(() => ida.Cell<GroupChallengeEntranceCell>(GROUP_CHALLENGE_ENTRANCE_WND, static cell => cell.GetDataId() is 1)?.Find("iconsp"), "entrance to the group");
        ida.Tap(() => ida.Cell<GroupChallengePrepareCell>(GROUP_CHALLENGE_PREPARE_WND, static cell => !cell.GetIsHadMemberData())?.Find("bgsp"), "free place");
        ida.Tap(() => ida.Cell<GroupChallengeApplyCell>(GROUP_CHALLENGE_APPLY_WND, cell => cell.GetDataId() is long role && role == ottokarsRole)?.Find("bg"), "Ottokar");
        ida.Tap(() => ida.Cell<GroupChallengeApplyCell>(GROUP_CHALLENGE_APPLY_WND, cell => cell.GetDataId() is long role && role != ottokarsRole)?.Find("bg"), "neighbour");
        ida.Tap(GROUP_CHALLENGE_APPLY_WND, "NormalNode/ApplyBtn");
        RunAsOttokar(static me =>
        {
            me.Tap(static () => UIManager.Instance.tipsLayer!.GetAll<SmallTipUI>()
                .Find(static tip => tip.GetData()?.p_data?.p_role.rolename == Ida)?.Node.Find("LeftBottom/pos/action/suretBtn"), "invitation");
            me.WaitForWindow(GROUP_CHALLENGE_PREPARE_WND);
            me.Read(GROUP_CHALLENGE_PREPARE_WND, Ida);
            me.GetReady(first: 3);
            return "";
        });
        ida.Read(GROUP_CHALLENGE_PREPARE_WND, Ottokar);
        ida.GetReady(first: 0);
        ida.WaitUntil(static () => PopWindowManager.Instance.IsFullyOpen(GROUP_CHALLENGE_CHOOSE_WND) && !PopWindowManager.Instance.isOpen(GROUP_CHALLENGE_STARTTIP_WND), "the group did not set out");
        Change(idasRole, static role =>
        {
            foreach (var hero in new UndertownGroups(role.Game).RequireGroup(role).Members.SelectMany(static member => member.Heroes))
                (hero.Attributes[AttrKeyDefine.ATTR_ATTACK], hero.Attributes[AttrKeyDefine.ATTR_HPMAX], hero.Attributes[AttrKeyDefine.ATTR_HP]) = (1_000_000, 1_000_000, 1_000_000);
        });
    }

    [Fact(Explicit = true)]
    public void Two_players_complete_the_Undertown_together()
    {
        var groups = GroupChallengeManager.Instance;
        EnterUndertown();
        ida.TakeOutpost(0);
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => PopWindowManager.Instance.IsFullyOpen(GROUP_CHALLENGE_CHOOSE_WND) && !PopWindowManager.Instance.isOpen(GROUP_CHALLENGE_STARTTIP_WND), "Ottokar did not set out with the group");
            me.TakeOutpost(1);
            me.Tap(GROUP_CHALLENGE_CHOOSE_WND, "infonode/resultBtn");
            me.Read(GROUP_BATTLE_LOG_WND, Ida);
            return "";
        });
        servers.Clock.Ahead += TimeSpan.FromMinutes(31);
        ida.WaitUntil(() => !groups.GetIsInGroupChallenge() && groups.haveLogReward(), "the Undertown did not end with a reward for Ida");
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => !GroupChallengeManager.Instance.GetIsInGroupChallenge() && GroupChallengeManager.Instance.haveLogReward(), "the Undertown did not end with a reward for Ottokar");
            me.GoHome();
            return "";
        });
        ida.GoHome();
        AssertNoErrors();
    }

    [Fact(Explicit = true)]
    public void Player_continues_alone_when_the_companion_disappears()
    {
        EnterUndertown();
        ottokar.Disconnect();
        ida.TakeOutpost(0);
        servers.Clock.Ahead += TimeSpan.FromMinutes(31);
        ida.WaitUntil(static () => !GroupChallengeManager.Instance.GetIsInGroupChallenge() && GroupChallengeManager.Instance.haveLogReward(), "the Undertown did not end with a reward for Ida");
        ida.GoHome();
        Assert.Equal("", ida.ErrorText);
    }

    [Fact(Explicit = true)]
    public void Two_players_share_a_guild_and_its_land_and_lose_some_in_a_war()
    {
        FoundAndJoinGuild();
        HelpEachOther();
        GuardLand();
        PlayMonth();
        LoseWar();
        WinWar();
        AssertNoErrors();
    }

    void FoundAndJoinGuild()
    {
        GuildManager.Instance.DoOpenGuild();
        ida.Tap(GUILD_NOTICE_WND, "CreateBtn");
        foreach (var (field, text) in ((string, string)[])[("GuildName", SoupSociety), ("GuildCode", "SUN")])
        {
            ida.Tap(GUILD_CREATE_WND, $"ContentNode/{field}/InputNode");
            PopWindowManager.Instance.getWndByname(GUILD_CREATE_WND)!.Node.Child($"ContentNode/{field}/InputNode").Get<UIInput>()!.Insert(text);
        }
        ida.Tap(GUILD_CREATE_WND, "CreatBtn");
        ida.Tap(COMMON_DIALOG, "actionnode/shownode/Bottom/BtnOK");
        ida.WaitForWindow(GUILD_INFO_WND);
        PopWindowManager.Instance.getWndByname(GUILD_INFO_WND)!.Node.Get<GuildInfoWnd>()!.setChooseTab(1);
        ida.Read(GUILD_INFO_WND, Ida);
        RunAsOttokar(static me =>
        {
            GuildManager.Instance.DoOpenGuild();
            me.Tap(GUILD_NOTICE_WND, "JoinBtn");
            // Scrolls to the newest guild, which is the last one in the list.
            var list = me.WaitForWindow(GUILD_JOIN_WND).GetAll<QorGridList>().First();
            me.WaitUntil(() => list.getIsHaveDatas(), "the list of guilds is empty");
            list.DirectToIndex(Array.FindIndex(list.getDatas(), static guild => ((GuildBaseData)guild).p_guildname == SoupSociety));
            me.Tap(() => me.Cell<JoinGuildCell>(GUILD_JOIN_WND, static cell => ((GuildBaseData?)cell.GetData())?.p_guildname == SoupSociety)?.Find("bg/BtnNode"), "guild to join");
            me.WaitForWindow(GUILD_INFO_WND);
            me.Read(GUILD_INFO_WND, SoupSociety);
            me.GoHome();
            return "";
        });
        ida.Read(GUILD_INFO_WND, Ottokar);
        ida.GoHome();
        // Keeps simulated players out of the guild.
        Change(idasRole, static role => role.Guild![GuildDefine.SILL] = GuildJoinRules.Closed);
    }

    void HelpEachOther()
    {
        var building = servers.Host.Server.Run(game => game.Role(ottokarsRole).Town.Buildings.Find(building => building is { WorkType: 0, Fault: 0 } &&
            game.Role(ottokarsRole).LevelRow(building.Type, building.Level + 1) is { cost_time: > 600 } next && next.need_level <= game.Role(ottokarsRole).TownLevel)!.Id);
        RunAsOttokar(static me =>
        {
            BuildingManager.Instance.send_building_upgrade_c2s(int.Parse(me.Word), 0);
            me.WaitUntil(() => BuildingManager.Instance.GetBuildingVo(int.Parse(me.Word))!.GetIsUpGrading(), "the upgrade did not start");
            BuildingManager.Instance.send_building_construct_ask_help_c2s(int.Parse(me.Word));
            return "";
        }, $"{building}");
        ida.WaitUntil(static () => GuildManager.Instance.GetNeedHelp(), "Ida was not notified that Ottokar needs help");
        ida.Open(GUILD_HELP_WND);
        ida.Read(GUILD_HELP_WND, Ottokar);
        ida.Tap(GUILD_HELP_WND, "BottomNode/HelpAllBtn");
        RunAsOttokar(static me =>
        {
            me.WaitUntil(() => BuildingManager.Instance.GetBuildingVo(int.Parse(me.Word))!.p_helptimes == 1, "Ida's help did not arrive");
            ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatChannelType.GUILD, content = "Thank you!" });
            return "";
        }, $"{building}");
        ida.WaitUntil(static () => ChatManager.Instance.data.getChatData(ChatChannelType.GUILD).Exists(static line => line.content == "Thank you!"), "the guild chat message did not arrive");
        ida.WaitUntil(static () => PopWindowManager.Instance.IsFullyOpen(BOX_REWARD_SUCCESS_WND), "there was no reward for the help");
        ida.GoHome();
    }

    void GuardLand()
    {
        Change(idasRole, static role => role.Guild![GuildDefine.GUILD_MATERIALS] = 1000);
        GuildTerritoryManager.Instance.send_guild_territory_enter_c2s();
        RunAsOttokar(static me =>
        {
            GuildTerritoryManager.Instance.send_guild_territory_enter_c2s();
            me.WaitUntil(static () => GuildTerritoryCityManager.Instance.P_IsInBuildingScene, "Ottokar did not reach the guild's land");
            return "";
        });
        ida.WaitUntil(static () => GuildTerritoryCityManager.Instance.P_IsInBuildingScene, "Ida did not reach the guild's land");
        GuildTerritoryManager.Instance.send_guild_territory_expand_c2s(NorthPlot);
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => GuildTerritoryCityManager.Instance.GuildTerritoryIsOpen(NorthPlot), "Ottokar does not see the new plot");
            GuildTerritoryManager.Instance.send_guild_territory_guard_c2s(NorthPlot);
            return "";
        });
        ida.WaitUntil(static () => GuildTerritoryCityManager.Instance.GetTerritoryVoByPos(NorthPlot)?.GetGuardRole()?.rolename == Ottokar, "Ida does not see that Ottokar guards the plot");
    }

    /// <summary>Both players guard the land each day, and Ida spends the materials on new plots.</summary>
    void PlayMonth()
    {
        const int days = 30;
        var (land, level) = (GuildTerritoryCityManager.Instance, WithGuild(static guild => guild[GuildDefine.GUILD_LEVEL]));
        for (var day = 0; day < days; day++)
        {
            servers.Clock.Ahead += TimeSpan.FromDays(1);
            RunAsOttokar(static me =>
            {
                me.KeepWatch();
                return "";
            });
            ida.KeepWatch();
            if (GuildManager.Instance.getData().p_materials < land.GetTerritoryExpandCost()
                || land.GetAllTerritoryDatas().Find(static plot => !plot.GetIsOpen() && plot.GetIsCanOpen()) is not { } next) continue;
            GuildTerritoryManager.Instance.send_guild_territory_expand_c2s(next.GetPositon());
            ida.WaitUntil(() => land.GuildTerritoryIsOpen(next.GetPositon()), "the plot did not open");
        }
        var plots = WithGuild(static guild => guild.Commons.Plots.Count);
        Assert.True(plots > 4 && WithGuild(static guild => guild[GuildDefine.GUILD_LEVEL]) > level, $"the guild has not grown enough: {plots} plots, level {WithGuild(static guild => guild[GuildDefine.GUILD_LEVEL])}");
        Assert.Equal($"{plots}", RunAsOttokar(static _ => $"{GuildTerritoryCityManager.Instance.GetTerritoryOpenNums()}"));
        GuildTerritoryManager.Instance.send_guild_territory_set_free_war_c2s(Evening);
        ida.WaitUntil(() => WithGuild(static guild => guild.Commons.NextWarStart) > 0, "the time of the war was not set");
    }

    /// <summary>Ottokar does not fight, Ida only raids once, and the land has no guards.</summary>
    void LoseWar()
    {
        var before = WithGuild(static guild => guild.Commons.Plots.Keys.ToArray());
        servers.Clock.Ahead += TimeSpan.FromSeconds(WithGuild(static guild => guild.Commons.NextWarStart - guild.Game.Now) + 60);
        GuildTerritoryManager.Instance.GoToRobTerritory();
        ida.Tap(GUILDTERRITORY_ROBGOING_WND, "infonode/enemyguild/detectBtn");
        ida.WaitForWindow(GUILD_WIDGET_WND);
        PopWindowManager.Instance.hide(GUILD_WIDGET_WND, false);
        ida.Raid();
        servers.Clock.Ahead += TimeSpan.FromHours(1);
        ida.Open(GUILDTERRITORY_BATTLELOG_WND, GuildTerritoryBattleLogWnd.WarsTab);
        ida.Read(GUILDTERRITORY_BATTLELOG_WND, "Lost");
        var lost = Assert.Single(before.Except(WithGuild(static guild => guild.Commons.Plots.Keys.ToArray())));
        RunAsOttokar(static me =>
        {
            me.WaitUntil(() => !GuildTerritoryCityManager.Instance.GuildTerritoryIsOpen(int.Parse(me.Word)), "Ottokar still sees the lost plot");
            me.Open(GUILDTERRITORY_BATTLELOG_WND, GuildTerritoryBattleLogWnd.WarsTab);
            me.Tap(() => me.Cell<GuildResultTitleCell>(GUILDTERRITORY_BATTLELOG_WND, static _ => true)?.Find("bgsp"), "war");
            me.Read(GUILDTERRITORY_BATTLELOG_WND, Ida);
            GuildTerritoryCityManager.Instance.QuitFormGuildTerritory();
            me.GoHome();
            return "";
        }, $"{lost}");
    }

    /// <summary>Wins the next day's war: heroes guard every plot, and both players raid the other guild.</summary>
    void WinWar()
    {
        var (plots, raids) = WithGuild(static guild => (guild.Commons.Plots.Count, guild.State<GuildFame>().Counts.GetValueOrDefault((int)GuildAction.Raids)));
        foreach (var role in (long[])[idasRole, ottokarsRole])
            Change(role, static role => role.Company.Heroes.ForEach(static hero => (hero.LostHealth, hero.Level) = (0, 80)));
        Change(idasRole, static role =>
        {
            var guild = role.Guild!;
            foreach (var (pos, plot) in guild.Commons.Plots)
            {
                if (plot.Watch is null) guild.StandGuard(pos, role.Id);
                // All guards start their duty just before the war, so that no duty ends during the war.
                (plot.Watch!.Start, plot.Watch.Heroes) = (guild.Commons.NextWarStart - 60, [new display_hero(1, 20101, 1, 0)]);
            }
        });
        servers.Clock.Ahead += TimeSpan.FromSeconds(WithGuild(static guild => guild.Commons.NextWarStart - guild.Game.Now) + 60);
        RunAsOttokar(static me =>
        {
            me.Raid();
            return "";
        });
        ida.Raid();
        // Adds a victory to the war. The enemies are as strong as the heroes, so both players may have lost their raids.
        Change(idasRole, static role => role.Guild!.RecordRaid(role.Display(), role.Guild.Commons.NextWarStart, true));
        var won = WithGuild(static guild => guild.Commons.War.RaidsWon);
        servers.Clock.Ahead += TimeSpan.FromHours(1);
        ida.Open(GUILDTERRITORY_BATTLELOG_WND, GuildTerritoryBattleLogWnd.WarsTab);
        ida.Read(GUILDTERRITORY_BATTLELOG_WND, "Won");
        ida.GoHome();
        RunAsOttokar(static me =>
        {
            me.Open(GUILDTERRITORY_BATTLELOG_WND, GuildTerritoryBattleLogWnd.WarsTab);
            me.Read(GUILDTERRITORY_BATTLELOG_WND, "Won");
            me.GoHome();
            return "";
        });
        Assert.Equal((plots, raids + won), (WithGuild(static guild => guild.Commons.Plots.Count), WithGuild(static guild => guild.State<GuildFame>().Counts[(int)GuildAction.Raids])));
    }

    T WithGuild<T>(Func<Guild, T> read) => servers.Host.Server.Run(game => read(game.Role(idasRole).Guild!));

    [Fact(Explicit = true)]
    public void Open_window_shows_changes_by_the_other_player()
    {
        Change(idasRole, role =>
        {
            role.AddRelationship(ottokarsRole, FriendType.FRIEND);
            role.Game.Role(ottokarsRole).AddRelationship(role.Id, FriendType.FRIEND);
            Guild.Create(role.Game, role.Id, SoupSociety, "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Closed, 1).Enter(ottokarsRole);
        });
        RunAsOttokar(static me =>
        {
            me.Open(FRIEND_WND, 0);
            me.Tap(FRIEND_WND, "CentreNode/FriendNode/Tab/1");
            me.Read(FRIEND_WND, Ida);
            return "";
        });
        SettingManager.Instance.send_modify_name_gender_c2s(Xenia);
        RunAsOttokar(static me =>
        {
            me.Read(FRIEND_WND, Xenia);
            me.GoHome();
            me.Open(GUILD_INFO_WND, 1);
            me.Read(GUILD_INFO_WND, Xenia);
            return "";
        });
        SettingManager.Instance.send_modify_name_gender_c2s(Ida);
        RunAsOttokar(static me =>
        {
            me.Read(GUILD_INFO_WND, Ida);
            return "";
        });
        GuildManager.Instance.send_guild_promotion_c2s(ottokarsRole);
        GuildManager.Instance.send_guild_modify_notice_c2s("Soup at nine");
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => GuildManager.Instance.getData().p_position == 3, "Ottokar was not promoted");
            me.WaitUntil(() => me.Cell<GuildMemberCell>(GUILD_INFO_WND, static cell => cell.GetData() is GuildMemberData { p_position: 3 }) is not null, "the member list does not show Ottokar's new position");
            PopWindowManager.Instance.getWndByname(GUILD_INFO_WND)!.Node.Get<GuildInfoWnd>()!.setChooseTab(0);
            me.Read(GUILD_INFO_WND, "Soup at nine");
            return "";
        });
        MailManager.Instance.send_mail_send_c2s(4, Ottokar, "Spoon", "You left it here.");
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => MailManager.Instance.getHaveNewMail(), "the mail did not arrive");
            PopWindowManager.Instance.getWndByname(GUILD_INFO_WND)!.Node.Get<GuildInfoWnd>()!.setChooseTab(1);
            return "";
        });
        GuildManager.Instance.send_guild_kick_member_c2s(ottokarsRole);
        RunAsOttokar(static me =>
        {
            me.WaitUntil(static () => !GuildManager.Instance.isHaveGuild() && !PopWindowManager.Instance.isOpen(GUILD_INFO_WND), "Ottokar still sees the guild");
            me.GoHome();
            return "";
        });

        // Ottokar leaves the game, and Ida sees a few minutes later that he is offline.
        ida.Open(FRIEND_WND, 0);
        ida.Tap(FRIEND_WND, "CentreNode/FriendNode/Tab/1");
        ida.Read(FRIEND_WND, Ottokar);
        AssertNoErrors();
        ottokar.Disconnect();
        servers.Clock.Ahead += TimeSpan.FromMinutes(5);
        ida.WaitUntil(() => !FriendManager.Instance.getFriendDataById(FriendType.FRIEND, ottokarsRole)!.p_online, "Ottokar is still shown as online");
        ida.GoHome();
    }

    [Fact(Explicit = true)]
    public void Open_guild_lists_follow_applications_donations_and_calls_for_help()
    {
        Change(idasRole, static role => Guild.Create(role.Game, role.Id, SoupSociety, "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.ByApplication, 1));
        ida.Open(GUILD_APPLY_WND);
        RunAsOttokar(static me =>
        {
            me.Open(GUILD_JOIN_WND, GuildApplyOpenType.GUILD_APPLY);
            me.Tap(() => me.Cell<JoinGuildCell>(GUILD_JOIN_WND, static cell => ((GuildBaseData?)cell.GetData())?.p_guildname == SoupSociety)?.Find("bg/BtnNode"), "guild to apply to");
            me.WaitUntil(static () => GuildManager.Instance.GetApplyList().Count == 1, "the application was not sent");
            return "";
        });
        ida.Tap(() => ida.Cell<GuildApplyCell>(GUILD_APPLY_WND, cell => ((g_be_applied?)cell.GetData())?.role.roleid == ottokarsRole)?.Find("bg/AgreeBtn"), "application from Ottokar");
        RunAsOttokar(static me =>
        {
            me.WaitForWindow(GUILD_INFO_WND);
            me.GoHome();
            return "";
        });
        ida.WaitUntil(() => !Captain.ShowsText(GUILD_APPLY_WND, Ottokar), "the accepted application is still listed");
        ida.GoHome();

        ida.Open(GUILD_DONATELIST_WND);
        RunAsOttokar(static me =>
        {
            me.Open(GUILD_DONATELIST_WND);
            DonateManager.Instance.send_guild_donate_publish_c2s(1);
            me.Read(GUILD_DONATELIST_WND, Ottokar);
            return "";
        });
        ida.Tap(() => ida.Cell<DonateCell>(GUILD_DONATELIST_WND, cell => ((g_donate?)cell.GetData())?.publish_role.roleid == ottokarsRole)?.Find("bg/TaskType/BtnNode"), "donation request from Ottokar");
        RunAsOttokar(static me =>
        {
            me.Read(GUILD_DONATELIST_WND, "1/6");
            me.GoHome();
            return "";
        });
        ida.GoHome();

        ida.Open(GUILD_HELP_WND);
        Change(ottokarsRole, static role => role.Guild!.Ask(role.Id, 4, 1, role.Game.Now + 3600));
        ida.Read(GUILD_HELP_WND, Ottokar);
        ida.GoHome();
        AssertNoErrors();
    }

    void AssertNoErrors()
    {
        Assert.Equal("", ida.ErrorText);
        Assert.Equal("", RunAsOttokar(static me => me.ErrorText));
    }

    public void Dispose()
    {
        // Prints the server's log, which usually shows why a player got stuck.
        if (TestContext.Current.TestState?.Result == TestResult.Failed) Console.WriteLine(string.Join("\n", servers.Lines));
        ottokar.Dispose();
        ida.Dispose();
        servers.DisposeAsync().AsTask().Wait();
    }
}
