using static Client.WorldManager.SceneCallPriority;

namespace Client.Tests.City;

/// <summary>Tests callbacks that are delayed until the player is back in the city.</summary>
public sealed class SceneCallTests : GameFixture
{
    readonly List<string> calls = [];

    static WorldManager Worlds => WorldManager.Instance;

    [Theory]
    [InlineData(BACK_WND, GUIDE_HIGH, "-first second")]
    [InlineData(GUIDE_HIGH, BACK_WND, "-second first")]
    [InlineData(BACK_WND, BACK_WND, "-first second")]
    public void Only_the_more_important_or_newer_scene_call_is_kept(WorldManager.SceneCallPriority first, WorldManager.SceneCallPriority second, string expected)
    {
        RegisterCall("first", first);
        RegisterCall("second", second);
        Worlds.callSceneChangedFunc(false);
        Worlds.callSceneChangedFunc(false);
        Assert.Equal(expected, string.Join(' ', calls));
    }

    [Theory]
    [InlineData(BACK_WND, 1, "", true)]
    [InlineData(GUIDE_HIGH, 1, "call", false)]
    [InlineData(BACK_WND, 0, "call", true)]
    public void Scene_call_interrupts_only_hints_or_less_important_lessons(WorldManager.SceneCallPriority priority, int mask, string expected, bool guides)
    {
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], mask_type = mask });
        RegisterCall("call", priority);
        Worlds.callSceneChangedFunc(false);
        Assert.Equal((expected, guides, false), (string.Join(' ', calls), GuideManager.Instance.getIsGuiding(), Worlds.getIsHaveSceneChangedFunc()));
    }

    void RegisterCall(string name, WorldManager.SceneCallPriority priority) =>
        Worlds.addSceneChangedFunc(_ => calls.Add(name), null, priority, () => calls.Add("-" + name), false);
}
