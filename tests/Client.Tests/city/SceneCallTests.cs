using static Client.WorldManager.SceneCallPriority;

namespace Client.Tests.City;

/// <summary>Tests callbacks that are not called before the player is back in the city.</summary>
public sealed class SceneCallTests : GameFixture
{
    readonly List<string> heard = [];

    static WorldManager Ways => WorldManager.Instance;

    [Theory]
    [InlineData(BACK_WND, GUIDE_HIGH, "-first second")]
    [InlineData(GUIDE_HIGH, BACK_WND, "-second first")]
    [InlineData(BACK_WND, BACK_WND, "-first second")]
    public void Only_the_more_important_or_newer_scene_call_is_kept(WorldManager.SceneCallPriority first, WorldManager.SceneCallPriority second, string expected)
    {
        Ask("first", first);
        Ask("second", second);
        Ways.callSceneChangedFunc(false);
        Ways.callSceneChangedFunc(false);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Theory]
    [InlineData(BACK_WND, 1, "", true)]
    [InlineData(GUIDE_HIGH, 1, "call", false)]
    [InlineData(BACK_WND, 0, "call", true)]
    public void Scene_call_interrupts_only_hints_or_less_important_lessons(WorldManager.SceneCallPriority priority, int mask, string expected, bool guides)
    {
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], mask_type = mask });
        Ask("call", priority);
        Ways.callSceneChangedFunc(false);
        Assert.Equal((expected, guides, false), (string.Join(' ', heard), GuideManager.Instance.getIsGuiding(), Ways.getIsHaveSceneChangedFunc()));
    }

    void Ask(string name, WorldManager.SceneCallPriority priority) => Ways.addSceneChangedFunc(_ => heard.Add(name), null, priority, () => heard.Add("-" + name), false);
}
