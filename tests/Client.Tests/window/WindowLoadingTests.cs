using Engine;

namespace Client.Tests.Windows;

public sealed class WindowLoadingTests : WindowFixture
{
    const string FullScreenWindow = WndNameDefine.MAIL_WND_NAME, SmallWindow = WndNameDefine.MAINLINE_CHOOSE_WND;

    sealed class LateWnd : BaseWnd
    {
        public override void setData(object?[]? list)
        {
            m_nsyncnameList.Add("hero");
            base.setData(list);
        }
    }

    /// <summary>Pretends that the program has a window. Without one, the game shows no transitions between full-screen windows.</summary>
    sealed class GraphicsWithWindow : Graphics
    {
        public override bool HasWindow => true;
    }

    static FrozenFrame[] FrozenFrames => [.. UIManager.Instance.msgLayer!.GetAll<FrozenFrame>()];

    /// <summary>Opens a window whose content is still loading.</summary>
    BaseWnd Open(string name)
    {
        var template = new TemplateLibrary();
        template.ReadText("UI/Sample/Sample panel\n a", "sample.ui");
        foreach (var path in PathManager.Instance.getWndTemplatePath(name)!) Assets.Add(path, template.Find("UI/Sample/Sample")!);
        Assets.Add("hero", "a hero's cell");
        if (Windows.Names.Contains(name)) Windows.UnregistFunc(name);
        regist<LateWnd>(name);
        Assets.IsHoldingBack = true;
        Windows.open(name);
        Assets.Deliver();
        return Windows.getWndByname(name)!;
    }

    [Fact]
    public void Window_is_hidden_until_it_is_loaded()
    {
        var panel = Open(SmallWindow).Node.Get<UIPanel>()!;
        Assert.True(panel.IsHidden);
        Assets.Deliver();
        Assert.False(panel.IsHidden);
    }

    [Fact]
    public void Full_screen_window_fades_in_over_the_last_frame_and_fades_out()
    {
        World.SetService<Graphics>(new GraphicsWithWindow());
        Open(SmallWindow);
        Assert.Empty(FrozenFrames);
        Open(FullScreenWindow);
        World.Run(8);
        Assert.Equal(1, FrozenFrames.Single().Node.Get<UITexture>()!.Alpha);
        Assets.Deliver();
        World.Run(2);
        Assert.InRange(FrozenFrames.Single().Node.Get<UITexture>()!.Alpha, 0.2f, 0.8f);
        Settle();
        Assert.Empty(FrozenFrames);
        Windows.hide(FullScreenWindow, false);
        Assert.Single(FrozenFrames);
        Settle();
        Assert.Empty(FrozenFrames);
        Open(FullScreenWindow);
        Assets.Deliver();
        Settle();
        Windows.hideAll();
        Assert.Single(FrozenFrames);
    }

    /// <summary>
    /// If the second window opens after five frames, the first window's last image is already fading out. It must then become opaque again.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void Last_frame_covers_the_gap_between_two_full_windows(int frames)
    {
        World.SetService<Graphics>(new GraphicsWithWindow());
        Open(FullScreenWindow);
        Assets.Deliver();
        Settle();
        Windows.hide(FullScreenWindow, false);
        World.Run(frames);
        Open(FullScreenWindow);
        World.Run(2);
        Assert.Equal(1, FrozenFrames.Single().Node.Get<UITexture>()!.Alpha);
        Assets.Deliver();
        Settle();
        Assert.Empty(FrozenFrames);
    }
}
