using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Scenario;

public sealed class TalkPictures : ContentFixture
{
    void Draw(string name, int talk, int taps = 0, string then = "")
    {
        PopWindowManager.Instance.open(WndNameDefine.SCENARIOTALK_WND_NAME, [talk]);
        World.Run(120);
        for (var tap = 0; tap < taps; tap++) GuideManager.Instance.showNextTalk();
        if (then.Length > 0) new Hand(World).Click(PopWindowManager.Instance.getWndByname(WndNameDefine.SCENARIOTALK_WND_NAME)!.Node.Child(then));
        World.Run(60);
        PictureTest.Run(() =>
        {
            World.Enter();
            using var screen = PictureTest.Open(World);
            screen.Run(4, PictureTest.FileOf("talk-" + name));
        });
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }

    [Theory]
    [InlineData("left", 1001102)]
    [InlineData("right", 1001103)]
    public void Screenshot_of_a_dialogue_line(string name, int talk) => Draw(name, talk);

    [Fact]
    public void Screenshot_of_the_answers() => Draw("answers", 1001104, taps: 1);

    [Fact]
    public void Screenshot_of_the_dialogue_log() => Draw("log", 1001102, taps: 3, "node/logBtn");
}
