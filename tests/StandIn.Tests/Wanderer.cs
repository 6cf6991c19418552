/*
 * Plays the client by itself: it looks which window is on top and does the one thing that a table
 * holds for it. PlayUntil steps the world, leaves battles to the automatic fighter and touches at
 * intervals until the caller's condition holds. Each touch is a single move; what comes of it is
 * seen on a later round, so the methods for single windows keep no state and may do nothing. A
 * window that stays too long ends the test with the list of the last ones met.
 */
using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A player on the road, who touches whatever the screen offers next.</summary>
sealed class Wanderer
{
    /// <summary>
    /// Counted in frames: twenty seconds of game time without a new window are too long, and
    /// touches are six frames apart.
    /// </summary>
    const int Patience = 20 * Clock.FramesPerSecond, Between = 6;

    static readonly Vector2 beside = new(0, -350);

    readonly World world;
    readonly Hand hand;
    readonly Dictionary<string, Action<Node>> touches;

    public Wanderer(World world)
    {
        (this.world, hand) = (world, new Hand(world));
        // The keys are the names that Top returns. A window without an entry is left alone, and
        // PlayUntil fails when its patience is over; a new kind of window therefore needs an entry
        // here.
        touches = new()
        {
            [City] = _ => hand.Click(UICenterManager.Instance.p_mainWnd!.Node.Child("shownode/selfnode").Find("BottomRight/pos/HPanel/pos/first/explore")!),
            [WndNameDefine.EXPLORE_CAHPTER_WND] = ChooseLevel,
            [WndNameDefine.EXPLORE_LEVELINFO_WND] = window => Touch(window, "infonode/challengeBtn"),
            [WndNameDefine.EXPLORE_PREPARE_WND] = ChooseTeam,
            [WndNameDefine.COMMON_BOX_REWARD_WND_NAME] = window => Touch(window, "bode/bottom/getBtn"),
            [WndNameDefine.BAR_SINGLEDRAW_WND] = _ => hand.Click(beside),
            [WndNameDefine.EXPLORE_COLLECTINFO_WND] = window => Touch(window, "infonode/effectnode/boxnode"),
            [WndNameDefine.EXPLORE_STUFFACTION_WND] = window => hand.Click(window.GetAll<ExploreStuffActionCell>().First().Node.Find("pos1_1/choosenode")!),
            [WndNameDefine.EXPLORE_CAMPINFO_WND] = window => Touch(window, "infonode/rightmiddle/actionnode/searchBtn"),
            [WndNameDefine.EXPLORE_STARMALL_WND] = _ => PopWindowManager.Instance.OnCurWndBackClose(),
            [WndNameDefine.EXPLORE_FAVOR_WND] = Answer,
            [WndNameDefine.BOX_REWARD_SUCCESS_WND] = _ => hand.Click(beside),
            [WndNameDefine.BATTLE_PREPARE_WND] = window => Touch(window, "rightbottom/challengeBtn"),
            [WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND] = _ => hand.Click(beside),
            [WndNameDefine.BATTLE_RETRY_WND] = window => Touch(window, "actionnode/shownode/Bottom/QuitBtn"),
            [WndNameDefine.BATTLE_RESULT_WND] = _ => hand.Click(beside),
            [WndNameDefine.EXPLORE_FIN_WND] = _ => hand.Click(beside),
            [WndNameDefine.EXPLORE_ENTERSECTION_WND] = GoOn,
        };
    }

    /// <summary>Each window that was touched, in turn.</summary>
    public List<string> Met { get; } = [];

    const string City = "city";

    /// <summary>The window on top, or the city.</summary>
    public static string Top => PopWindowManager.Instance.Showing.LastOrDefault(PopWindowManager.Instance.IsStanding) ?? (IsInCity ? City : "");

    /// <summary>
    /// An open window rules the city out even before it stands. While one is still opening, Top is
    /// therefore empty and nothing is touched.
    /// </summary>
    public static bool IsInCity =>
        !BattleManager.Instance.IsInbattleScene && SceneManager.Instance.P_IsInMainCity && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } && !PopWindowManager.Instance.isHaveOpenWnd();

    /// <summary>Touches its way until something is so.</summary>
    public void PlayUntil(Func<bool> isDone)
    {
        // stillSince is the frame at which something last moved on; the difference to frame is
        // what patience measures.
        for (var (frame, stillSince) = (0, 0); !isDone(); frame++)
        {
            world.Step();
            if (BattleManager.Instance.IsInbattle)
            {
                UICenterManager.Instance.SetIsAuto(true);
                // A battle counts as progress however long it lasts, so patience starts afresh
                // when it ends.
                stillSince = frame;
                // With no window over the battle there is nothing to touch. If one stands there,
                // such as the news about a monster, the loop goes on and treats it like any other.
                if (Top.Length == 0) continue;
            }
            Thread.Sleep(1);
            // Asks again because the step may just have fulfilled the condition, and a further
            // touch would lead away from it.
            if (frame % Between != 0 || isDone()) continue;
            // Kept from before the touch, which may itself close the window and change Top.
            var before = Top;
            // No window goes by the name of the city, so there the main window's node is passed
            // on.
            if (touches.TryGetValue(before, out var touch)) touch(PopWindowManager.Instance.getWndByname(before)?.Node ?? UICenterManager.Instance.p_mainWnd!.Node);
            // Coming upon the same window again does not renew patience. One met at frame 600 and
            // touched in vain since then fails once 20 seconds' worth of frames have passed.
            if (before.Length > 0 && before != Met.LastOrDefault())
            {
                Met.Add(before);
                stillSince = frame;
            }
            Assert.True(frame - stillSince < Patience, $"nothing goes on at \"{Top}\" after {string.Join(", ", Met.TakeLast(8))}; level {ExploreManager.Instance.GetLastEnterSection()}");
        }
    }

    void Touch(Node window, string path) => hand.Click(window.Find(path)!);

    /// <summary>A reward that waits, else the level to which the chapter's task has led the marker, else the chapter that comes next.</summary>
    void ChooseLevel(Node window)
    {
        const string reward = "toppanel/lefttop/moveunvisible/passreward/rewardnode/";
        // If the next chapter is chosen already and no level bears a marker, nothing is tapped,
        // and the window is looked at again on a later round.
        if (window.Find(reward + "readyLb") is { ActiveInHierarchy: true }) Touch(window, reward + "itempos");
        else if (window.GetAll<ExploreLevelCell>().FirstOrDefault(static level => level.Node.Find("choosenode")!.ActiveInHierarchy) is { } level) hand.Click(level.Node.Find("bgsp")!);
        else if (window.GetAll<ExploreChapterCell>().FirstOrDefault(static chapter => !ExploreManager.Instance.GetChapterPassRewardIsHadGot((int)chapter.GetData()!, 1)) is { } next && !next.Node.Find("choosetagsp")!.Active)
            hand.Click(next.Node.Find("node/iconsp")!);
    }

    /// <summary>Whoever went last, or those who stand first in the list.</summary>
    void ChooseTeam(Node window)
    {
        var team = (ExplorePrepareWnd)PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_PREPARE_WND)!;
        // Takes two rounds: the first chooses up to three heroes, a later one finds them chosen
        // and sets off. The array is made before the first tap, as tapping may change the list.
        if (team.GetHadChooseHeroNums() == 0)
            foreach (var hero in window.GetAll<BaseHeroWithStateChooseCell>().Take(3).ToArray()) hand.Click(hero.Node.Find("choosebtn")!);
        else Touch(window, "rightbottom/challengeBtn");
    }

    /// <summary>The first answer; a touch beside it ends the moment.</summary>
    void Answer(Node window)
    {
        // Looks at the first option alone; if it is missing or hidden, the tap goes to -600, -350,
        // left of the usual spot.
        if (window.GetAll<ExploreFavorOptionCell>().FirstOrDefault() is { Node.ActiveInHierarchy: true } answer) hand.Click(answer.Node);
        else hand.Click(beside with { X = -600 });
    }

    /// <summary>To the first site that invites.</summary>
    void GoOn(Node window)
    {
        // While no site shows its sign, for instance because the team is still on its way, nothing
        // is tapped.
        if (window.GetAll<ExploreSiteCell>().FirstOrDefault(static site => site.Node.Find("nexttip")!.Active) is { } next) hand.Click(next.Node.Find("chooseBtn")!);
    }
}
