using Client;

namespace StandIn.Tests;

/// <summary>
/// If the player has no bandage, the lesson about treatment heals the hero immediately and for free, instead of using a bed in the infirmary.
/// </summary>
public sealed class CureLessonTests() : NewcomerFixture(Servers.Start().Result, Prepare)
{
    const int SayAhTask = 600203, Juniper = 40101, FramesBetweenClicks = 6;

    static void Prepare(Role role)
    {
        foreach (var type in (BuildingDefine.BuildingType[])[BuildingDefine.BuildingType.TRAINING, BuildingDefine.BuildingType.TREATMENT])
            role.Town.Buildings.Find(building => building.Type == (int)type)!.Level = 1;
        role.Journey.PassCounts[1001] = 1;
        role.Pay(Things.Bandage, (int)role.Count(Things.Bandage));
        role.Join(Juniper).LostHealth = 60;
        var story = role.State<Story>();
        story.LastCompletedStage = 1;
        story.Stage = 2;
        story.Tasks = [role.NewTask(SayAhTask)];
    }

    [Fact]
    public void Lesson_heals_a_hero_immediately_and_for_free()
    {
        var (gold, slept) = (ItemUtil.getItemNum(ResourceTypeDefine.GOLD), false);
        SpinUntil(() =>
        {
            slept |= TreatManager.Instance.getAllData().Exists(static room => room.p_heroid > 0);
            if (TaskManager.Instance.GetStageTaskDataByProtoId(SayAhTask)?.p_state != TASK_STATE.UNFINISH) return true;
            if (World.Clock.Frame % FramesBetweenClicks == 0 && TutorialBot.Next() is var (from, to)) hand.Drag(from, to);
            return false;
        }, "nobody is healed", 60);
        Assert.Equal((gold, false), (ItemUtil.getItemNum(ResourceTypeDefine.GOLD), slept));
        Assert.Equal([], Errors);
    }
}
