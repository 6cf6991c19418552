using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>A player on the road, who touches whatever the screen offers next.</summary>
sealed class Wanderer
{
    const int Patience = 20 * Clock.FramesPerSecond, Between = 6;

    static readonly Vector2 beside = new(0, -350);

    readonly World world;
    readonly Hand hand;
    readonly Dictionary<string, Action<Node>> touches;

    public Wanderer(World world)
    {
        (this.world, hand) = (world, new Hand(world));
        touches = new()
        {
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

    public static string Top => PopWindowManager.Instance.Showing.LastOrDefault(PopWindowManager.Instance.IsStanding) ?? "";

    /// <summary>Touches its way until something is so.</summary>
    public void PlayUntil(Func<bool> isDone)
    {
        for (var (frame, stillSince) = (0, 0); !isDone(); frame++)
        {
            world.Step();
            if (BattleManager.Instance.IsInbattle)
            {
                UICenterManager.Instance.SetIsAuto(true);
                stillSince = frame;
                if (Top.Length == 0) continue;
            }
            Thread.Sleep(1);
            if (frame % Between != 0) continue;
            var before = Top;
            if (touches.TryGetValue(before, out var touch)) touch(PopWindowManager.Instance.getWndByname(before)!.Node);
            if (before.Length > 0 && before != Met.LastOrDefault())
            {
                Met.Add(before);
                stillSince = frame;
            }
            Assert.True(frame - stillSince < Patience, $"nothing goes on at \"{Top}\" after {string.Join(", ", Met)}");
        }
    }

    void Touch(Node window, string path) => hand.Click(window.Find(path)!);

    /// <summary>The first answer; a touch beside it ends the moment.</summary>
    void Answer(Node window)
    {
        if (window.GetAll<ExploreFavorOptionCell>().FirstOrDefault() is { Node.ActiveInHierarchy: true } answer) hand.Click(answer.Node);
        else hand.Click(beside with { X = -600 });
    }

    /// <summary>To the first site that invites.</summary>
    void GoOn(Node window)
    {
        if (window.GetAll<ExploreSiteCell>().FirstOrDefault(static site => site.Node.Find("nexttip")!.Active) is { } next) hand.Click(next.Node.Find("chooseBtn")!);
    }
}
