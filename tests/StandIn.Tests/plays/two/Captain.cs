/*
 * Plays one side of a two-player test by running a client frame by frame and tapping its windows.
 * The login arrives as one line of text, which ClientLogin writes and parses. Nearly all steps
 * rest on WaitUntil, which keeps the client running until a condition holds and fails the test
 * after the timeout, so methods run in sequence without callbacks. Hunt, Raid, Duel and
 * TakeOutpost first bring up the team selection and then share Fight. Except for Raid, which can
 * open its own window, they expect the caller to have opened theirs.
 */
using System.Diagnostics;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A player's login and the server's port, passed to another process as one line.</summary>
public sealed record ClientLogin(string Uid, long Role, long Other, int Port, string Password)
{
    /// <summary>
    /// Parse splits this text at spaces, so the order must match there, and neither Uid nor
    /// Password may contain a space.
    /// </summary>
    public override string ToString() => $"{Uid} {Role} {Other} {Port} {Password}";

    /// <summary>
    /// Accepts exactly five pieces: "ann 7 8 5000 pw" gives Role 7, Other 8 and Port 5000. Four or
    /// six pieces throw a FormatException, as does a number that cannot be read.
    /// </summary>
    public static ClientLogin Parse(string line) => line.Split(' ') is [var uid, var role, var other, var port, var password]
        ? new(uid, long.Parse(role), long.Parse(other), int.Parse(port), password) : throw new FormatException("expected \"uid role other port password\"");
}

/// <summary>A complete client for one of two players who play together. Each client runs in its own process.</summary>
public class Captain : ServedBattleFixture
{
    /// <summary>The other player's updates can take a while on a busy machine.</summary>
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(90);

    /// <summary>
    /// Longest single drag in ScrollIntoView; greater distances take several drags.
    /// </summary>
    const float MaxDragLength = 150;

    /// <summary>
    /// Other is assigned only after the base constructor has finished, so nothing that runs in
    /// there can rely on it.
    /// </summary>
    public Captain(ClientLogin seat) : base(Servers.InOtherProcess(), () => SampleLogin.Enter(seat.Uid, seat.Role, seat.Port, seat.Password)) =>
        Other = seat.Other;

    static PopWindowManager Windows => PopWindowManager.Instance;

    /// <summary>
    /// The other player's role id, by which TakeOutpost finds that player's heroes in the group.
    /// </summary>
    public long Other { get; }

    /// <summary>The argument of the current command.</summary>
    public string Word { get; set; } = "";

    public bool IsHome => IsInCity && !Windows.isHaveOpenWnd();

    /// <summary>
    /// Checks the condition before running a frame, so one that already holds costs no time. It is
    /// evaluated again after each frame, which lets callers put repeated actions into it, as GoHome
    /// and KeepWatch do.
    /// </summary>
    public void WaitUntil(Func<bool> isSo, string otherwise)
    {
        for (var waited = Stopwatch.StartNew(); !isSo();)
        {
            // The message is built on every pass, not only on failure, so LocationText has to work
            // in any state, even while a scene loads.
            Assert.True(waited.Elapsed < timeout, $"{otherwise}; {LocationText}; {string.Join("\n", Errors)}");
            RunFrame();
        }
    }

    static string LocationText =>
        $"place {SceneManager.Instance.SceneId}, windows: {string.Join(", ", Windows.Names.Where(Windows.isOpen))}, loading: {string.Join(", ", LoadingManager.Instance.ActiveTypes)}, told: {FlyWordManager.Instance.SystemTips.LastOrDefault()}";

    /// <summary>
    /// The client advances only through calls like this one. The pause matters because the timeout
    /// measures real time, and is longer while a web request is active.
    /// </summary>
    public void RunFrame()
    {
        World.Step();
        Thread.Sleep(WebCall.HasActiveRequests ? 5 : 2);
    }

    public Node Open(string window, params object?[] arguments)
    {
        Windows.open(window, arguments);
        return WaitForWindow(window);
    }

    /// <summary>
    /// An open window is not enough: nothing may be loading either, and the world then runs on a
    /// little before the node is looked up. The window must still exist at that point.
    /// </summary>
    public Node WaitForWindow(string window)
    {
        WaitUntil(() => Windows.IsFullyOpen(window) && !LoadingManager.Instance.ActiveTypes.Any(), $"{window} does not open");
        World.Run(30);
        return Windows.getWndByname(window)!.Node;
    }

    /// <summary>
    /// Yields null until the window is fully open, so the tap also waits for the window itself.
    /// </summary>
    public void Tap(string window, string path) =>
        Tap(() => Windows.IsFullyOpen(window) ? Windows.getWndByname(window)!.Node.Find(path) : null, $"{path} in {window}");

    /// <summary>
    /// Takes a lookup instead of a node, because the node may be replaced or vanish while the world
    /// runs. It is therefore searched for again after the pause, and once more after scrolling.
    /// </summary>
    public void Tap(Func<Node?> find, string what)
    {
        WaitUntil(IsThere, $"there is no {what}");
        World.Run(30);
        WaitUntil(IsThere, $"there is no {what} any more");
        ScrollIntoView(find);
        hand.Click(find()!);

        bool IsThere() => find() is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any();
    }

    /// <summary>
    /// Returns at once if the node is in no clipping list or its middle is already visible. Gives
    /// up without an error after ten drags.
    /// </summary>
    void ScrollIntoView(Func<Node?> find)
    {
        for (var drags = 0; drags < 10; drags++)
        {
            if (find() is not { } node || ListOf(node) is not { } list) return;
            var (point, area) = (Hand.Middle(node), list.ClipArea.Transform(list.Node.Matrix));
            if (area.Contains(point)) return;
            var way = area.Center - point;
            // Drags from the centre of the list by the distance that the node is off. If that is
            // 400, the factor is 150 / 400 = 0.375 and the drag is 150 long; if it is 90, the
            // factor is capped at 1 and one drag covers it all.
            hand.Drag(area.Center, area.Center + way * Math.Min(1, MaxDragLength / way.Length()));
            World.Run(60);
        }
    }

    /// <summary>
    /// Walks up from the node itself, so the innermost clipping panel wins; null means that nothing
    /// clips the node.
    /// </summary>
    static UIPanel? ListOf(Node node)
    {
        for (var each = node; each is not null; each = each.Parent)
            if (each.Get<UIPanel>() is { IsClipping: true } list) return list;
        return null;
    }

    /// <summary>
    /// Null if the window is missing or no active cell matches, which makes this usable as a lookup
    /// for Tap.
    /// </summary>
    public Node? Cell<T>(string window, Func<T, bool> isIt) where T : Component =>
        Windows.getWndByname(window)?.Node.GetAll<T>().Find(cell => cell.Node.ActiveInHierarchy && isIt(cell))?.Node;

    public void Read(string window, string text) => WaitUntil(() => ShowsText(window, text), $"{window} does not show \"{text}\"");

    /// <summary>
    /// Part of a label's text is enough, and upper and lower case matter. A missing window counts
    /// as not showing the text.
    /// </summary>
    public static bool ShowsText(string window, string text) =>
        Windows.getWndByname(window)?.Node.GetAll<UILabel>().Exists(label => label.Node.ActiveInHierarchy && label.Text.Contains(text)) == true;

    /// <summary>Closes all windows until the player is back in town, even if new ones open in the meantime.</summary>
    public void GoHome()
    {
        // Counts only checks made in the main city, since && skips the increment elsewhere. The
        // first such check therefore closes the windows at once.
        var frame = 0;
        WaitUntil(() =>
        {
            // Closes the windows only in every 60th frame, since they take a while to close.
            if (SceneManager.Instance.P_IsInMainCity && frame++ % 60 == 0) Windows.hideAll();
            return IsHome;
        }, "the player did not return to the city");
    }

    /// <summary>
    /// Sorting comes before DistinctBy, which keeps the first of equal heroes: with two copies at
    /// 900 and 800 and another hero at 700, the result is 900 and 700. Yields at most four ids.
    /// </summary>
    static IEnumerable<long> StrongestHeroes => HeroListManager.Instance.getAllHeroData().OrderByDescending(static hero => hero.getValueInt64(AttrKeyDefine.ATTR_FIGHTFORCE))
        .DistinctBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)).Take(4).Select(static hero => hero.getValueInt64(AttrKeyDefine.ATTR_ID));

    /// <summary>Starts a battle, by default with the strongest heroes, and plays it to the end.</summary>
    public void Fight(IEnumerable<long>? team = null)
    {
        // Battle positions start at 1, in the order of the team.
        Session.send_battle_start_c2s([.. (team ?? StrongestHeroes).Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0);
        WaitUntil(static () =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");
        var result = FightUntil(WndNameDefine.BATTLE_RESULT_WND);
        // The result window takes two clicks. The second must wait until the first has brought up
        // the team.
        hand.Click(outsidePoint);
        WaitUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(outsidePoint);
    }

    /// <summary>
    /// Does not open the mail window itself, but waits for it. Its closing is taken as the sign
    /// that the mail was sent.
    /// </summary>
    public void Send(string title, string text)
    {
        var window = WaitForWindow(WndNameDefine.SENDMALL_WND);
        window.Child("TitleNode/MationInput").Get<UIInput>()!.Insert(title);
        window.Child("InfoInput").Get<UIInput>()!.Insert(text);
        Tap(WndNameDefine.SENDMALL_WND, "SendBtn");
        WaitUntil(static () => !Windows.isOpen(WndNameDefine.SENDMALL_WND), "the mail was not sent");
    }

    /// <summary>Fights once in the Storm Hunt, and returns to its window.</summary>
    public void Hunt(string button)
    {
        Tap(WndNameDefine.GUILDMYSTER_WND, $"rightbottom/{button}");
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "the team selection did not open");
        Fight();
        WaitForWindow(WndNameDefine.GUILDMYSTER_WND);
    }

    public void Raid()
    {
        if (!Windows.isOpen(WndNameDefine.GUILDTERRITORY_ROBGOING_WND)) GuildTerritoryManager.Instance.GoToRobTerritory();
        Tap(WndNameDefine.GUILDTERRITORY_ROBGOING_WND, "infonode/robotBtn");
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "the team selection did not open");
        Fight();
        GoHome();
    }

    /// <summary>
    /// With rival 0, takes the first opponent shown that can be fought; otherwise waits for the one
    /// with that role id.
    /// </summary>
    public void Duel(long rival = 0)
    {
        Tap(() => Cell<MirrorRoleCell>(WndNameDefine.MIRROR_WND, cell => cell.CanBeFought && (rival == 0 || ((MirrorRivalVo)cell.GetData()!).p_role.roleid == rival))?.Find("bgtex"), "rival to fight");
        Tap(WndNameDefine.MIRROR_FIGHT_WND, "node/defendnode/fightBtn");
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.BATTLE_PREPARE_WND), "the team selection did not open");
        Fight();
        // The duel may end in the city or back in the list of rivals, so both count, and the list
        // is closed only if it exists.
        WaitUntil(() => IsInCity || Windows.IsFullyOpen(WndNameDefine.MIRROR_WND), "the duel did not end");
        World.Run(60);
        Windows.getWndByname(WndNameDefine.MIRROR_WND)?.CloseWnd(true);
        GoHome();
    }

    /// <summary>Adds three heroes to the group, and gets ready.</summary>
    /// <param name="first">The index of the first hero. The two players must bring different heroes.</param>
    public void GetReady(int first)
    {
        var groups = GroupChallengeManager.Instance;
        // Sorted by kind, not strength, so that indexes are predictable: 0 takes the first three
        // kinds and 3 the next three. These differ between the players only if both own the same
        // kinds.
        var heroes = HeroListManager.Instance.getAllHeroData().DistinctBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID))
            .OrderBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID));
        foreach (var hero in heroes.Skip(first).Take(3)) groups.send_group_challenge_devote_hero_c2s(hero.getValueInt64(AttrKeyDefine.ATTR_ID));
        // Getting ready has to wait until the group lists exactly three heroes for this player.
        WaitUntil(() => groups.GetAllMembers().Find(static member => MainCharManager.Instance.getIsSelf(member.p_role.roleid))?.p_heros.Count == 3, "the heroes were not added to the group");
        Tap(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND, "rightbottom/readyBtn");
    }

    /// <summary>
    /// The number counts from 0 among the visible outposts; if there are too few, Tap keeps
    /// waiting.
    /// </summary>
    public void TakeOutpost(int number)
    {
        Tap(() => Windows.getWndByname(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND)?.Node.GetAll<GroupChallengeChooseCell>().Where(static cell => cell.Node.ActiveInHierarchy)
            .ElementAtOrDefault(number)?.Node.Child("herotex"), "outpost");
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.GROUP_BATTLE_PREPARE_WND), "the team selection did not open");
        // Two heroes from each of the two players make up a team of four.
        Fight(GroupChallengeManager.Instance.GetAllMembers().Where(member => member.p_role.roleid == Other || MainCharManager.Instance.getIsSelf(member.p_role.roleid))
            .SelectMany(static member => member.p_heros.Take(2)).Select(static hero => hero.heroid));
        WaitUntil(static () => Windows.IsFullyOpen(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND), "the list of outposts did not open again");
    }

    /// <summary>Opens the chests of finished watches on the guild's land, and starts the next watch on a free plot.</summary>
    public void KeepWatch()
    {
        var land = GuildTerritoryCityManager.Instance;
        WaitUntil(() => Duties(GuildTerritoryDefine.GuildTerritoryRecordState.GOING).Count == 0, "the previous guard duty did not end");
        foreach (var duty in Duties(GuildTerritoryDefine.GuildTerritoryRecordState.FINISH))
        {
            GuildTerritoryManager.Instance.send_guild_territory_recv_guard_rewards_c2s(duty.p_id);
            // Waits for the record to disappear before opening the next chest. The loop is
            // unaffected, since Duties returns a new list.
            WaitUntil(() => land.GetTerritoryInfoData()!.GetRecord(duty.p_id) is null, "the chest of a finished guard duty was not opened");
        }
        Windows.hideAll();
        var frame = 0;
        WaitUntil(() =>
        {
            // Tries again every 60 frames, since the other player may have taken the plot first.
            if (frame++ % 60 == 0 && land.GetTerritoryInfoData()!.GetAllTerritorys().Find(static plot => !plot.GetIsHadGuardRole()) is { } free)
                GuildTerritoryManager.Instance.send_guild_territory_guard_c2s(free.GetPositon());
            // Only a running duty counts as success, not the request. If no plot is free, nothing
            // is sent until the next attempt.
            return Duties(GuildTerritoryDefine.GuildTerritoryRecordState.GOING).Count > 0;
        }, "the player could not guard any plot");

        List<GTGuardRecordVo> Duties(GuildTerritoryDefine.GuildTerritoryRecordState state) =>
            land.GetTerritoryInfoData()!.GetAllRecords().FindAll(duty => duty.State == state);
    }

    public string ErrorText => string.Join("; ", Errors);
}
