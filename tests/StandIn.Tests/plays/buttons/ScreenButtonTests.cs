using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>Checks the buttons that are not in windows: in town, in battle and on the guild's land.</summary>
public sealed class ScreenButtonTests() : ClientFixture(Interface.Build, static (host, _) => SampleLogin.Begin(host, static role => new SampleLand().Prepare(role)))
{
    [Theory]
    [InlineData("city", "")]
    [InlineData("siege", "")]
    [InlineData("battle", "")]
    [InlineData("battle", "boss")]
    [InlineData("battle", "mirror")]
    [InlineData("land", "")]
    [InlineData("hunt", "")]
    public void No_screen_button_is_covered_by_another(string screen, string arguments)
    {
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        if (WindowSetups.Of(screen) is { } trial)
        {
            trial.Open(Servers.Host, screen, arguments);
            SpinUntil(() => trial.Advance(screen, arguments), $"{screen} did not open");
        }
        World.Run(3 * Clock.FramesPerSecond);
        Assert.Contains(UIManager.Instance.uiRoot!.GetAll<HitBox>(), static box => box.IsLive);
        // Leaves out the markers above people, since the markers move with the people.
        var covered = CoveredButtons.FindIn(World, UIManager.Instance.uiRoot!, static node => !node.Path.Contains("/MainUIHeadLayer/")).ToArray();
        Assert.True(covered.Length == 0, string.Join('\n', covered));
    }
}
