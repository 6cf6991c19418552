using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>A new player does as the lessons say, from one to the next.</summary>
public sealed class FirstHourTests : ClientFixture
{
    /// <summary>Of a pupil who sees what to do.</summary>
    const int Patience = 20, Between = 6;

    static GuideManager Guide => GuideManager.Instance;

    readonly Wanderer player;
    readonly Hand hand;
    readonly List<int> steps = [];

    public FirstHourTests() : base(Interface.Build, SampleLogin.BeginAnew)
    {
        (player, hand) = (new Wanderer(World), new Hand(World));
        SpinUntil(static () => Wanderer.IsInCity || Guide.getIsGuiding(), "the city does not stand");
    }

    protected override string State => $"after steps {string.Join(' ', steps)}, now {Guide.CurrentStep}, on top {Wanderer.Top}; {string.Join(",", PopWindowManager.Instance.Showing)} jobs {string.Join(",", LoadingManager.Instance.Jobs)} hidden {PopWindowManager.Instance.getWndByname("GuideWnd")?.Node.Child("guidenode").Active}; ";

    /// <summary>Follows the finger until a step is over.</summary>
    void Learn(int last)
    {
        SpinUntil(() =>
        {
            var step = Guide.CurrentStep;
            if (steps.LastOrDefault() == last && step != last) return true;
            if (World.Clock.Frame % Between != 0 || Pupil.Next() is not var (from, to)) return false;
            if (step != 0 && steps.LastOrDefault() != step) steps.Add(step);
            hand.Drag(from, to);
            return false;
        }, $"step {last} does not end", Patience * 3);
    }

    /// <summary>Nobody likes to wait.</summary>
    void Hurry(int type, int wait)
    {
        if (Guide.CurrentStep != wait) Learn(wait - 2);
        SpinUntil(() => Guide.CurrentStep == wait, "nobody works");
        Change(role =>
        {
            var building = role.Town.Buildings.Find(building => building.Type == type)!;
            building.Ends = role.Game.Now;
            role.TellTime(building);
        });
        Global.httpClietnMgr.ForceHeartBeat();
    }

    [Fact]
    public void The_lessons_lead_from_the_first_ruin_to_the_first_tower()
    {
        Learn(203);
        Hurry(103, 205);
        Learn(206);
        Learn(308);
        player.PlayUntil(static () => Wanderer.IsInCity || Guide.CurrentStep == 391);
        Learn(393);
        Learn(504);
        Learn(593);
        Learn(603);
        Learn(703);
        Learn(1401);
        Learn(793);
        Hurry(105, 805);
        Learn(806);
        Change(static role => role.Change(role.Company.Heroes[0], static hero => hero.Hurt = 100));
        Global.httpClietnMgr.ForceHeartBeat();
        Learn(893);
        Learn(904);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}
