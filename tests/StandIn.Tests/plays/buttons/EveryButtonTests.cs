using Client;
using Client.Tests;

namespace StandIn.Tests;

/// <summary>
/// Clicks each button of each window that can be reached from town, and reports errors and buttons that do nothing. Run with "--long"; the results
/// are in artifacts/buttons.
/// </summary>
public sealed class EveryButtonTests
{
    const int MinButtons = 600;

    /// <summary>
    /// Buttons that may do nothing: the only tab of a hero with a single robot, the heading of an empty list of friends, the player's own chat
    /// messages, which cannot be translated, and a button that only scripts use.
    /// </summary>
    static readonly string[] idleButtons =
    [
        "HeroDollInfoWnd mainPanel/LeftNode/1:", "FriendWnd CentreNode/FriendNode/Content/Node/FriendTitleCell[1]/bg:",
        "SocialWnd NewChatPanel/contentview/contentgrid/NewChatCell[]/RoleNode/msgbgsp/msgbgcontentsp:", "CommonRewardBoxWithRandomWnd bode/random/randombtn:",
    ];

    /// <summary>
    /// Windows that are left out. The first three only open in other editions. The last one is the map, where a click moves the team.
    /// </summary>
    static readonly string[] excludedWindows = [WndNameDefine.LOGIN_Marl, WndNameDefine.LOGIN_ThirdParty, WndNameDefine.CUSTOMERSERVER_WND, WndNameDefine.EXPLORE_ENTERSECTION_WND];

    /// <param name="isAlone">Whether the player has no guild and no friends. Otherwise, the player has both, and also land, mails and many things to claim.</param>
    [Theory(Explicit = true)]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Every_button_does_something(bool isAlone)
    {
        await using var servers = await Servers.Start();
        var doors = new ButtonResults();
        // Repeats the visit until it finds nothing new, since some buttons lead away for good: into a fight, to another town or out of the game.
        for (var before = -1; doors.Touches > before;)
        {
            before = doors.Touches;
            using var visit = new ButtonVisit(servers, doors, isAlone || before > 0 ? null : PrepareCompany);
            visit.Walk();
        }
        await CheckResults(doors, isAlone ? "alone" : "in-company");
    }

    static async Task CheckResults(ButtonResults doors, string report)
    {
        var folder = Directory.CreateDirectory(Path.Combine(SourceTree.Top, "artifacts/buttons")).FullName;
        await File.WriteAllLinesAsync(Path.Combine(folder, $"{report}.txt"), doors.Report, TestContext.Current.CancellationToken);
        var faults = string.Join('\n', doors.Errors.Where(static fault => !Array.Exists(idleButtons, fault.StartsWith)));
        Assert.True(faults.Length == 0, faults);
        Assert.True(doors.Count >= MinButtons, $"only {doors.Count} buttons were found");
    }

    /// <summary>
    /// Most windows only open on certain days or after certain actions. The test creates these conditions before it opens the windows.
    /// </summary>
    [Fact(Explicit = true)]
    public async Task Every_button_does_something_in_windows_opened_by_name()
    {
        await using var servers = await Servers.Start();
        var (doors, done) = (new ButtonResults(), new HashSet<string>());
        string[] names = [];
        for (var before = -1; doors.Touches + done.Count > before;)
        {
            before = doors.Touches + done.Count;
            using var visit = new ButtonVisit(servers, doors, PrepareExperiencedPlayer);
            if (names.Length == 0)
                names = [.. PopWindowManager.Instance.Names.Except(Client.Tests.Windows.Interface.EntryWindows).Except(excludedWindows).Order()];
            visit.WalkThrough(names, done);
        }
        await CheckResults(doors, "opened");
        Assert.Equal([], names.Except(done));
    }

    internal static void PrepareExperiencedPlayer(Role role)
    {
        SampleRoad.SetProgress(role);
        foreach (var trial in WindowSetups.All)
        {
            try
            {
                trial.Prepare(role);
            }
            catch (Exception fault) when (fault is Refusal or InvalidDataException)
            {
                // Ignores the error: a setup can fail because of changes that an earlier setup has made.
            }
        }
    }

    internal static void PrepareCompany(Role role)
    {
        foreach (var trial in (IWindowSetup[])[new SampleGuild(), new SampleLand(), new SampleFriends(), new SamplePost(), new SamplePass(), new SampleTasks()])
            trial.Prepare(role);
    }
}
