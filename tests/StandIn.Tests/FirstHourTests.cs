using Client;
using Client.Tests.Windows;
using Engine;
using GuideTriggerType = Client.GuideDefine.GuideTriggerType;

namespace StandIn.Tests;

/// <summary>A new player does as the lessons say, from one to the next.</summary>
public sealed class FirstHourTests : ClientFixture
{
    /// <summary>Of a pupil who sees what to do: seconds, and frames between two touches, or before he looks at the board by himself.</summary>
    const int Patience = 120, Between = 6, Idle = 90;

    const int Yard = 103, Infirmary = 105, Juniper = 40101, Scratch = 100;

    static GuideManager Guide => GuideManager.Instance;
    static ExploreManager Road => ExploreManager.Instance;

    readonly Wanderer player;
    readonly Hand hand;
    readonly List<int> steps = [];
    readonly HashSet<int> brokenOff = [];
    bool breaksOff;

    public FirstHourTests() : base(Interface.Build, SampleLogin.BeginAnew)
    {
        (player, hand) = (new Wanderer(World), new Hand(World));
        SpinUntil(static () => Wanderer.IsInCity || Guide.getIsGuiding(), "the city does not stand");
    }

    protected override string State => $"after steps {string.Join(' ', steps)}, now {Guide.CurrentStep}, on top {Wanderer.Top}; ";

    static bool IsPaid(int quest) => TaskManager.Instance.getStage() > quest / 100 % 100 || TaskManager.Instance.GetStageTaskDataByProtoId(quest)?.p_state == TASK_STATE.HISTORY;

    /// <summary>As if the program had ended and begun anew: what has been learnt is known, and all windows are closed.</summary>
    void BreakOff()
    {
        Guide.stopGuide();
        PopWindowManager.Instance.hideAll();
        World.Run(Between);
        Guide.TriggerEvent(GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
    }

    /// <summary>Follows the finger until something is so. Whom nobody leads looks at the board.</summary>
    void Follow(Func<bool> isDone) => SpinUntil(() =>
    {
        var step = Guide.CurrentStep;
        if (isDone()) return true;
        if (breaksOff && step != 0 && brokenOff.Add(step) && !Road.GetIsExploreScene()) BreakOff();
        if (World.Clock.Frame % Between != 0) return false;
        if (step == 0 && World.Clock.Frame % Idle == 0 && Wanderer.IsInCity) hand.Click(UICenterManager.Instance.p_mainWnd!.Node.FindDeep("guideBtn")!);
        if (Pupil.Next() is not var (from, to)) return false;
        if (step != 0 && steps.LastOrDefault() != step) steps.Add(step);
        hand.Drag(from, to);
        return false;
    }, "the lessons do not go on", Patience);

    /// <summary>Nobody likes to wait for a building.</summary>
    void Mend(int type)
    {
        Follow(() => BuildingManager.Instance.GetCanUseBuilding(type)!.GetIsCountTime());
        Change(role =>
        {
            var building = role.Town.Buildings.Find(building => building.Type == type)!;
            building.Ends = role.Game.Now;
            role.TellTime(building);
        });
        Global.httpClietnMgr.ForceHeartBeat();
    }

    /// <summary>Walks through a level of the road.</summary>
    void Explore(int level)
    {
        player.PlayUntil(() => Road.GetLevelIsPass(level) && !Road.GetIsInExplore());
        SpinUntil(static () => Wanderer.IsInCity || Guide.getIsGuiding(), "there is no way home");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lessons_lead_from_the_first_ruin_to_the_infirmary(bool isRestless)
    {
        breaksOff = isRestless;
        Mend(Yard);
        Follow(static () => IsPaid(600101));
        Follow(static () => Road.GetIsExploreScene());
        Explore(1001);
        Follow(static () => IsPaid(600103));
        Follow(static () => IsPaid(600201));
        Assert.Contains(HeroListManager.Instance.getAllHeroData(), static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID) == Juniper);
        Mend(Infirmary);
        Follow(static () => IsPaid(600202));
        Change(static role => role.Change(role.Company.Heroes[0], static hero => hero.Hurt = Scratch));
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(TreatManager.Instance.HaveNeedtreatHero, "nobody is hurt");
        BreakOff();
        Follow(static () => IsPaid(600203));
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}
