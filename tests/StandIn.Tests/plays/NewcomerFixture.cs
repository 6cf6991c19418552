using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>Simulates a new player who follows the tutorial, from the repair of the first building to the first treatment in the infirmary.</summary>
public abstract class NewcomerFixture : ClientFixture
{
    const int TimeoutSeconds = 120, FramesBetweenClicks = 6;
    /// <summary>The number of frames between two clicks on the task button while no lesson is running.</summary>
    const int FramesBetweenTaskClicks = 90;

    const int Yard = 103, Infirmary = 105, Juniper = 40101;

    protected static GuideManager Guide => GuideManager.Instance;
    static ExploreManager Explorations => ExploreManager.Instance;

    private protected readonly Wanderer player;
    protected readonly Hand hand;
    readonly List<int> steps = [];
    bool hasLeft;

    protected NewcomerFixture() : base(Interface.Build, SampleLogin.Restart) => (player, hand) = (new Wanderer(World), new Hand(World));

    /// <param name="prepare">Changes the player before the login.</param>
    protected NewcomerFixture(Servers servers, Action<Role>? prepare) : base(servers, Interface.Build, (host, _) => SampleLogin.Restart(host, prepare)) =>
        (player, hand) = (new Wanderer(World), new Hand(World));

    protected override string State =>
        $"tutorial steps {string.Join(' ', steps)}, now {Guide.CurrentStep}, top window {Wanderer.Top}{Wanderer.Question}, open windows {string.Join(' ', PopWindowManager.Instance.OpenWindowNames)}, "
        + $"messages {string.Join(" / ", FlyWordManager.Instance.SystemTips)}; ";

    static bool IsRewardClaimed(int quest) =>
        TaskManager.Instance.getStage() > quest / 100 % 100 || TaskManager.Instance.GetStageTaskDataByProtoId(quest)?.p_state == TASK_STATE.HISTORY;

    static bool IsHome => Wanderer.IsInCity || Guide.getIsGuiding() && ExplorationBot.IsInCity;

    /// <summary>Called each time the player reaches a step of the tutorial. Returns whether the player leaves the game there.</summary>
    protected virtual bool LeavesAt(int step) => false;

    /// <summary>Plays the first hour. Returns false if the player has left before the end.</summary>
    protected bool PlayHour()
    {
        player.PlayUntil(() => IsHome || IsLeaving());
        Repair(Yard);
        FollowTutorial(static () => IsRewardClaimed(600101));
        Explore(1001);
        FollowTutorial(static () => IsRewardClaimed(600103));
        FollowTutorial(static () => IsRewardClaimed(600201));
        if (!hasLeft) Assert.Contains(HeroListManager.Instance.getAllHeroData(), static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID) == Juniper);
        Repair(Infirmary);
        FollowTutorial(static () => IsRewardClaimed(600202));
        // The lesson about the infirmary needs wounded heroes. If the player has left the game in between, they may already be healed.
        if (!hasLeft && TaskManager.Instance.GetStageTaskDataByProtoId(600203)?.p_state == TASK_STATE.UNFINISH)
            Assert.True(TreatManager.Instance.HaveNeedtreatHero(), "no hero is wounded, so the lesson about the infirmary shows nothing");
        FollowTutorial(static () => IsRewardClaimed(600203));
        return !hasLeft;
    }

    /// <summary>Follows the tutorial's finger until a condition is true. Without a lesson, clicks the task button.</summary>
    void FollowTutorial(Func<bool> isDone) => SpinUntil(() =>
    {
        if (hasLeft || isDone() || IsLeaving()) return true;
        if (World.Clock.Frame % FramesBetweenClicks != 0) return false;
        if (Guide.CurrentStep == 0 && World.Clock.Frame % FramesBetweenTaskClicks == 0 && Wanderer.IsInCity)
            hand.Click(UICenterManager.Instance.p_mainWnd!.Node.FindDescendant("guideBtn")!);
        // If the game was interrupted during an exploration, it asks whether to return there. Confirms this.
        if (DialogManager.Instance.CommonDialog?.Node.FindDescendant("BtnOK") is { } button) hand.Click(button);
        else if (TutorialBot.Next() is var (from, to)) hand.Drag(from, to);
        return false;
    }, "the tutorial did not continue", TimeoutSeconds);

    bool IsLeaving()
    {
        if (Guide.CurrentStep is not (not 0 and var step) || step == steps.LastOrDefault()) return false;
        steps.Add(step);
        return hasLeft = LeavesAt(step);
    }

    void Repair(int type)
    {
        StartRepair(type);
        if (!hasLeft && IsRuin(type)) FinishRepair(type);
    }

    protected void StartRepair(int type) => FollowTutorial(() => !IsRuin(type) || Work(type).GetIsCountTime());

    protected void FinishRepair(int type, int secondsLeft = 0)
    {
        Change(role =>
        {
            var building = role.Town.Buildings.Find(building => building.Type == type)!;
            building.WorkEndTime = role.Game.Now + secondsLeft;
            role.SendCountdown(building);
        });
        Global.httpClietnMgr.ForceHeartBeat();
    }

    static BuildingVo Work(int type) => BuildingManager.Instance.GetCanUseBuilding(type)!;

    static bool IsRuin(int type) => Work(type).GetIsNeedRestore();

    void Explore(int level)
    {
        FollowTutorial(() => Explorations.GetLevelIsPass(level) || Explorations.GetIsExploreScene());
        if (!hasLeft) player.PlayUntil(() => Explorations.GetLevelIsPass(level) && !Explorations.GetIsInExplore() || IsLeaving());
        FollowTutorial(static () => IsHome);
    }

    /// <summary>Stops the current lesson and closes all windows, as a restart of the game would. Finished lessons stay finished.</summary>
    protected void SimulateRestart()
    {
        Guide.stopGuide();
        PopWindowManager.Instance.hideAll();
        World.Run(FramesBetweenClicks);
        Guide.TriggerEvent(GuideDefine.GuideTriggerType.JoinScene, SceneDefine.SCENE_ID_MAINCITY);
    }
}
