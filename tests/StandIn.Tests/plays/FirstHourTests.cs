using Client;

namespace StandIn.Tests;

/// <summary>Plays the first hour twice: once as intended, and once with an interruption in each step.</summary>
public sealed class FirstHourTests : NewcomerFixture
{
    readonly HashSet<int> interruptedSteps = [];
    bool restartsAtEachStep;

    protected override bool LeavesAt(int step)
    {
        if (restartsAtEachStep && interruptedSteps.Add(step) && !ExploreManager.Instance.GetIsExploreScene()) SimulateRestart();
        return false;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lessons_lead_from_the_first_ruin_to_the_infirmary(bool isRestless)
    {
        this.restartsAtEachStep = isRestless;
        Assert.True(PlayHour());
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}

/// <summary>A lesson may offer something that the player cannot pay for. The next lesson must not lead the player back to the same offer.</summary>
public sealed class PennilessHourTests
{
    const int TavernLesson = 7, YardLesson = 2;

    [Theory]
    [InlineData(TavernLesson)]
    [InlineData(YardLesson)]
    public async Task Player_is_not_led_twice_to_an_unaffordable_offer(int lesson)
    {
        await using var servers = await Servers.Start();
        using var visit = new Visit(servers, lesson == TavernLesson ? CompleteFirstStage : null);
        visit.AssertOtherLessonStarts(lesson);
    }

    /// <summary>
    /// Marks the first stage of the story as completed. Does not give the stage's reward, a ticket for the tavern, since this player has already used
    /// it.
    /// </summary>
    static void CompleteFirstStage(Role role)
    {
        role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.TRAINING)!.Level = 1;
        role.Journey.PassCounts[1001] = 1;
        var story = role.State<Story>();
        story.LastCompletedStage = 1;
        story.Stage = 2;
        story.Tasks = [.. role.Game.Table<step_quest_proto>().FindById(2)!.tasklist.Select(role.NewTask)];
    }

    sealed class Visit(Servers servers, Action<Role>? prepare) : NewcomerFixture(servers, prepare)
    {
        const int FramesBetweenClicks = 6;

        static readonly string[] paymentWindows = [WndNameDefine.NORMALCHARGE_WND, WndNameDefine.BAR_UI_WND, WndNameDefine.BUILDING_RESTORE_WND, WndNameDefine.STAGETASK_WND];

        public void AssertOtherLessonStarts(int lesson)
        {
            Change(static role =>
            {
                foreach (var resource in (int[])[ResourceTypeDefine.GOLD, ResourceTypeDefine.ELECTOR]) role.Pay(resource, role.Count(resource));
            });
            var hasGivenUp = false;
            SpinUntil(() =>
            {
                if (hasGivenUp && Guide.getIsGuiding() && !Array.Exists(paymentWindows, PopWindowManager.Instance.isOpen)) return true;
                if (World.Clock.Frame % FramesBetweenClicks != 0) return false;
                if (hasGivenUp || IsTooExpensive)
                {
                    hasGivenUp = true;
                    foreach (var counter in paymentWindows) PopWindowManager.Instance.hide(counter, false);
                }
                else if (DialogManager.Instance.CommonDialog?.Node.FindDescendant("BtnOK") is { } button) hand.Click(button);
                else if (TutorialBot.Next() is var (from, to)) hand.Drag(from, to);
                return false;
            }, "the tutorial did not start another lesson", 60);
            Assert.NotEqual(lesson, Guide.CurrentStep / 100);
        }

        static bool IsTooExpensive =>
            PopWindowManager.Instance.isOpen(WndNameDefine.NORMALCHARGE_WND) || FlyWordManager.Instance.SystemTips.Contains("You do not meet all requirements.");
    }
}

/// <summary>At each step of the tutorial, ends the program once without warning, and continues with a new client. Run with "--long".</summary>
public sealed class BrokenHourTests
{
    /// <summary>The ID of the tutorial's first step, which is in the prologue's battle.</summary>
    const int FirstStep = 101;

    [Fact(Explicit = true)]
    public async Task First_hour_can_be_completed_with_an_interruption_at_every_step()
    {
        await using var servers = await Servers.Start();
        var met = new HashSet<int>();
        for (var isOver = false; !isOver;)
        {
            using var visit = new Visit(servers, met);
            isOver = visit.PlayAndCheck();
        }
        Assert.True(met.Count > 30 && met.Contains(FirstStep), string.Join(' ', met));
    }

    /// <summary>
    /// One session of a new player. It ends at the first tutorial step that no earlier session has reached. Only the first session starts with the
    /// prologue.
    /// </summary>
    sealed class Visit(Servers servers, HashSet<int> met) : NewcomerFixture(servers, met.Count == 0 ? static role => role.State<RoleRecord>().HasFinishedPrologue = false : null)
    {
        protected override bool LeavesAt(int step) => met.Add(step);

        public bool PlayAndCheck()
        {
            var isOver = PlayHour();
            Assert.True(Errors.Count == 0, string.Join("\n", Errors));
            return isOver;
        }
    }
}
