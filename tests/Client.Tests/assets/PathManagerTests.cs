namespace Client.Tests.Assets;

public class PathManagerTests : GameFixture
{
    [Theory]
    [InlineData("Login", "UI/Login/Login")]
    [InlineData("top_dialog", "UI/MessageBox/MessageBox")]
    [InlineData("GuildMemberContralWnd", "UI/Guild/GuildContralWnd", "UI/Base/BaseWndBagSmallNode")]
    [InlineData("HeroUpLevelWnd", "UI/HeroUpLevel/HeroUpLevelWnd", "UI/BaseHero/BaseHeroCell", "UI/BaseItem/BaseSpecialCell", "UI/BaseHero/BaseChooseHeroNode")]
    public void Window_needs_its_own_template_and_the_shared_ones(string window, params string[] templates) =>
        Assert.Equal(templates.Select(path => $"Prefabs/{path}.prefab"), PathManager.Instance.getWndTemplatePath(window));

    /// <summary>Scripts add the extension to these constants, so the constants must not contain one.</summary>
    [Fact]
    public void Shared_templates_are_known_by_short_names() =>
        Assert.DoesNotContain(typeof(PathManager).GetFields(), constant => Path.HasExtension((string?)constant.GetRawConstantValue()));

    [Fact]
    public void Scripts_provide_templates_for_unknown_windows()
    {
        Assert.Null(PathManager.Instance.getWndTemplatePath("ScriptedWnd"));
        Entry.RunScript("function getLuaWndPrefabPath(name) return { 'Scripted/' .. name } end");
        Assert.Equal(["Scripted/ScriptedWnd"], PathManager.Instance.getWndTemplatePath("ScriptedWnd")!);
        Assert.Null(PathManager.Instance.getWndPanelTemplatePath("ScriptedWnd"));
    }
}
