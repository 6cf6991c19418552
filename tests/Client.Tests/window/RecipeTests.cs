using Engine;

namespace Client.Tests.Windows;

/// <summary>Opens a sample window that is made like those in docs/recipes.md.</summary>
public sealed class RecipeTests : WindowFixture
{
    [Fact]
    public void Window_needs_only_a_template_a_class_and_one_line_of_registration()
    {
        var window = Open();
        Assert.Equal(5, LevelTexts(window).Length);
        Hand.Click(window.Node.Child("cheerBtn"));
        Assert.All(LevelTexts(window), level => Assert.Equal("Level 2", level));
        Hand.Click(window.Node.Child("closeBtn"));
        Assert.False(Windows.isOpen(Name));
    }

    const string Name = WndNameDefine.ACTIVITY_ENTRY_WND;

    RosterWnd Open()
    {
        var library = GameTemplates.Read();
        library.ReadAssembly(GetType().Assembly);
        foreach (var path in PathManager.Instance.getWndTemplatePath(Name)!) Assets.Add(path, library.Find("UI/Sample/RosterWnd")!);
        Windows.UnregistFunc(Name);
        regist<RosterWnd>(Name);
        HeroVo[] heroes = [.. Enumerable.Range(1, 40).Select(number => new HeroVo($"Guard {number}"))];
        Windows.open(Name, [heroes]);
        Settle();
        return (RosterWnd)Windows.getWndByname(Name)!;
    }

    static string[] LevelTexts(RosterWnd window) =>
        [.. window.Node.GetAll<HeroCell>().Select(cell => cell.Node.Child("levelLb").Get<UILabel>()!.Text)];
}
