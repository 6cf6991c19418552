using Engine;

namespace Client.Tests.Territory;

public sealed class WarLogTests : LandFixture
{
    static readonly display_role ida = new(1, "Ida", 30, 0, 0, 0), edith = new(2, "Edith", 51, 0, 0, 0);

    static g_log WarLog(GuildLogType type, int start, int won) =>
        new((byte)type, 2, start, new PlunderWar(new("Night Bakers", "BUN", 0, "Tinholm", [0, 0, 0, 200, 1]), new("Soup Patrol", "SOU", 0, "Tinholm", [won, 0, 30 * won, 290, 6]), start).ToLogArguments());

    static g_log RaidLog(GuildLogType type, int start) => new((byte)type, 2, start, new PlunderRaid(ida, edith, start).ToLogArguments());

    [Fact]
    public void Each_war_is_listed_once_and_opens_its_own_raids()
    {
        Windows.open(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND, [GuildTerritoryBattleLogWnd.WarsTab]);
        Settle();
        GuildManager.Instance.recv_guild_logs_s2c(new guild_logs_s2c(
        [
            RaidLog(GuildLogType.WonRaid, 200), WarLog(GuildLogType.StartedWar, 200, 1), WarLog(GuildLogType.WonWar, 100, 2), RaidLog(GuildLogType.WonRaid, 100), RaidLog(GuildLogType.RepelledRaid, 100), WarLog(GuildLogType.StartedWar, 100, 2),
            new((byte)GuildLogType.StartedWar, 2, 50, ["A guild of long ago"]), new((byte)GuildLogType.Joined, 1, 40, ["Ida"]),
        ]));
        Settle();
        var window = Windows.getWndByname(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND)!.Node;
        GuildResultTitleCell[] wars = [.. window.GetAll<GuildResultTitleCell>().Where(static cell => cell.Node.ActiveInHierarchy)];
        Assert.Equal(["In progress", "Won"], wars.Select(static cell => Text(cell.Node, "bgsp/resultLb")));
        Hand.Click(wars[1].Node.Child("bgsp"));
        Settle();
        Assert.Equal(["We won", "We held"], window.GetAll<GuildTerritoryRobRecordCell>().Where(static cell => cell.Node.ActiveInHierarchy).Select(static cell => Text(cell.Node, "resultLb")));
        Assert.Equal(("2", "60"), (Text(window, "InfoNode/PandectNode/InfoNode/mySelf/0/ValueLb"), Text(window, "InfoNode/PandectNode/InfoNode/mySelf/2/ValueLb")));
        Hand.Click(window.Child("InfoNode/backBtn"));
        Assert.True(window.Child("TitleNode").Active);
    }

    static string Text(Node node, string path) => node.Child(path).Get<UILabel>()!.Text;
}
