using System.Numerics;
using System.Text.RegularExpressions;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Plays the first hour as a player who follows the tutorial for a while, then clicks at random, and sometimes ends the program without warning.
/// There must always be a way out. Run with "--long"; a failure shows the last clicks.
/// </summary>
public sealed class ThoughtlessHourTests
{
    const int Minute = 60 * Clock.FramesPerSecond, Hour = 60 * Minute;

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public Task Random_clicks_never_block_the_player_for_ten_seconds(int seed) => Play(new Random(seed), Hour, static (servers, isFirst) => new ThoughtlessVisit(servers, isFirst));

    /// <summary>Resources that new players may lack when a lesson needs them. Each test case repeatedly takes one of them away.</summary>
    public enum Shortage { Gold, Power, Essence, Stamina, Health, Items, Room }

    public static MatrixTheoryData<Shortage, bool> Shortages => new(Enum.GetValues<Shortage>(), [false, true]);

    /// <param name="isSettled">Whether all features of the game are open to the player.</param>
    [Theory(Explicit = true)]
    [MemberData(nameof(Shortages))]
    public Task Random_clicks_never_block_a_player_who_lacks_something(Shortage want, bool isSettled) =>
        Play(new Random((int)want), Hour / 2, (servers, _) => new ThoughtlessVisit(servers, isFirst: false, isSettled) { RandomChange = role => RemoveResource(role, want) });

    static async Task Play(Random dice, int frames, Func<Servers, bool, ThoughtlessVisit> visitAnew)
    {
        await using var servers = await Servers.Start();
        using var hand = new RandomClicker(dice);
        for (var left = frames; left > 0;)
        {
            using var visit = visitAnew(servers, left == frames);
            left -= visit.Play(dice, hand, dice.Next(1, 10) * Minute);
        }
    }

    static void RemoveResource(Role role, Shortage want)
    {
        switch (want)
        {
            case Shortage.Health:
                foreach (var hero in role.Company.Heroes.Where(hero => !role.IsBusy(hero.Id)).ToArray()) HeroCondition.SetHealth(role, hero, 0);
                break;
            case Shortage.Items:
                foreach (var item in role.Bag.Items.Where(static item => !item.IsWorn).ToArray()) role.Take(item, item.Count);
                break;
            case Shortage.Room:
                while (role.Company.Heroes.Count < role.HeroCapacity) role.Join(role.FirstHero);
                role.FillBag();
                break;
            default:
                var resource = want switch { Shortage.Gold => ResourceTypeDefine.GOLD, Shortage.Power => ResourceTypeDefine.ELECTOR, Shortage.Essence => ResourceTypeDefine.ESSENCE, _ => ResourceTypeDefine.PHYSICAL };
                role.Pay(resource, role.Count(resource));
                break;
        }
    }
}

/// <param name="isFirst">Whether the prologue is still to come.</param>
/// <param name="isSettled">Whether the player has many items and resources, and has finished the tutorial.</param>
sealed partial class ThoughtlessVisit(Servers servers, bool isFirst, bool isSettled = false)
    : ClientFixture(servers, Interface.Build, (host, _) => isSettled ? SampleLogin.Begin(host)
        : SampleLogin.Restart(host, isFirst ? static role => role.State<RoleRecord>().HasFinishedPrologue = false : null))
{
    const int TimeoutFrames = 10 * Clock.FramesPerSecond, FramesBetweenClicks = 6, StepsPerMoodChange = 100, MaxFrames = 12 * TimeoutFrames, StepsPerChange = 20;

    static readonly Vector2[] outsidePoints = [new(-660, -370), new(0, -230)];

    RandomClicker? clicker;
    string lastScreen = "";
    long lostSinceFrame;

    public Action<Role>? RandomChange { get; init; }

    protected override string State =>
        $"{ScreenSummary}\nclickable: {string.Join(' ', ClickableNodes.Select(static node => node.Name))}\n{clicker?.LastTouches}\n";

    static bool IsPlaying => Global.isSessionOpen && Global.gameState == GameState.GAMING;

    /// <summary>If this text changes, something has happened.</summary>
    static string ScreenSummary => string.Join(' ', (object?[])
    [
        SceneManager.Instance.SceneId, GuideManager.Instance.CurrentStep, .. PopWindowManager.Instance.OpenWindowNames, .. LoadingManager.Instance.ActiveTypes, BattleManager.Instance.p_statu,
        BattleManager.Instance.p_BattleCore is { } battle ? $"{battle.p_statu} {battle.p_currentWaveroundNum} {battle.IsInSelfAction} {battle.getTeamAliveNum(2)}" : "",
        PopWindowManager.Instance.getWndByname(WndNameDefine.SCENARIOTALK_WND_NAME)?.Node.GetAll<UILabel>().Sum(static label => label.Text.Length),
    ]);

    /// <returns>The number of frames that have passed.</returns>
    public int Play(Random dice, RandomClicker hand, int frames)
    {
        clicker = hand;
        var (passed, idleFrames, isObedient) = (0, 0, true);
        while (passed < frames && IsPlaying)
        {
            // Closes the settings, since the test has no other languages to load and no accounts to change.
            PopWindowManager.Instance.hide(WndNameDefine.SETTING_WND, false);
            if (dice.Next(StepsPerMoodChange) == 0) isObedient = !isObedient;
            if (RandomChange is not null && dice.Next(StepsPerChange) == 0) Change(RandomChange);
            if (isObedient && NextInstruction is var (from, to)) new Hand(World).Drag(from, to);
            else hand.Touch(World, Wanderer.Top);
            passed += RunFrames(dice.Next(1, 2 * FramesBetweenClicks)) + 2;
            idleFrames = IsNew() ? 0 : idleFrames + FramesBetweenClicks;
            // Computes State only after an error, since this is slow. Between two sessions, State is not available.
            if (Errors.Count > 0 && IsPlaying) Assert.Fail(State);
            if (!IsPlaying || !IsLost) lostSinceFrame = World.Clock.Frame;
            if (World.Clock.Frame - lostSinceFrame >= TimeoutFrames) Assert.Fail($"a lesson is active, but shows nothing; {State}");
            if (idleFrames < TimeoutFrames || !IsPlaying) continue;
            passed += CloseEverything();
            idleFrames = 0;
        }
        return passed;
    }

    static (Vector2 From, Vector2 To)? NextInstruction =>
        TutorialBot.Next() ?? (ExplorationBot.Next() is { } node ? (Hand.Middle(node), Hand.Middle(node)) : null);

    bool IsNew()
    {
        if (!IsPlaying || ScreenSummary is var sight && sight == lastScreen) return false;
        lastScreen = sight;
        return true;
    }

    /// <summary>
    /// Runs frames. Waits for the server's responses after each frame, since the test runs frames faster than the server can respond.
    /// </summary>
    int RunFrames(int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            World.Step();
            SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 100);
        }
        return frames;
    }

    /// <summary>Closes, skips and confirms everything until the player can act freely.</summary>
    /// <returns>The number of frames that have passed.</returns>
    int CloseEverything()
    {
        var frames = 0;
        for (var (turn, idleFrames) = (0, 0); IsPlaying && !IsFree; turn++)
        {
            if (idleFrames >= TimeoutFrames || frames >= MaxFrames) Assert.Fail($"the player is stuck; {State}");
            // Waits in real time while the game is loading, since loading takes equally long however fast the frames run.
            if (LoadingManager.Instance.ActiveTypes.Any()) Thread.Sleep(1000 * FramesBetweenClicks / Clock.FramesPerSecond);
            // In every third turn, clicks next to the window. This closes an explanation that may cover the exit.
            new Hand(World).Click(turn % 3 < 2 && ExitButton(turn) is { } exit ? Hand.Middle(exit) : outsidePoints[turn / 3 % outsidePoints.Length]);
            frames += RunFrames(FramesBetweenClicks) + 2;
            idleFrames = IsNew() ? 0 : idleFrames + FramesBetweenClicks + 2;
        }
        return frames;
    }

    /// <summary>
    /// Whether a lesson is running but does not show the player what to do. Always false while the battle settings are open, since they may cover the
    /// lesson.
    /// </summary>
    static bool IsLost => GuideManager.Instance.getIsGuiding() && !IsGuideShown && DialogManager.Instance is { CommonDialog: null, TopDialog: null }
        && !PopWindowManager.Instance.isOpen(WndNameDefine.BATTLESETING_WND);

    bool IsFree => IsButtonReachable("guideBtn", UICenterManager.Instance.p_mainWnd?.Node) || BattleManager.Instance.p_BattleCore is { GetIsCanChooseUnit: true }
        && ClickableNodes.Any(static box => box.GetInParents<BattleCommandUnitSetCell>() is not null);

    bool IsButtonReachable(string name, Node? window) =>
        window?.FindDescendant(name) is { ActiveInHierarchy: true } button && World.Ui.Touch.Pick(Hand.Middle(button)) == button;

    IEnumerable<Node> ClickableNodes =>
        UIManager.Instance.uiRoot!.GetAll<HitBox>().Select(static box => box.Node).Where(node => node.ActiveInHierarchy && RandomClicker.CanClick(World, node));

    /// <summary>Returns the OK button of a question if there is one. Otherwise, returns a different exit button in each turn.</summary>
    Node? ExitButton(int turn)
    {
        Node[] exits = [.. ClickableNodes.Where(static node => ExitName().IsMatch(node.Name))];
        return Array.Find(exits, static node => node.Name == "BtnOK") ?? (exits.Length > 0 ? exits[turn % exits.Length] : ExplorationBot.Next());
    }

    [GeneratedRegex("close|jump|quit|BtnOK|skip|sure|back", RegexOptions.IgnoreCase)]
    private static partial Regex ExitName();
}
