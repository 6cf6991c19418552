/*
 * Takes pictures of the chapter road and of the window about a level, at various standings of the
 * player. The lower Draw opens one thing and takes one picture; it rests on the upper one, which
 * hands out the screen for tests that take several. Each test sets the standing before it opens a
 * window.
 */
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Exploration;

/// <summary>The road and the windows on the way to a level, for the eye.</summary>
public sealed class ChapterPictures : ContentFixture
{
    static PopWindowManager Windows => PopWindowManager.Instance;

    void Draw(Action<Renderer.Window> draw) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        draw(screen);
        // The messages are joined so that a failure shows them in full.
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    });

    void Draw(string name, Action open, int frames = 50) => Draw(screen =>
    {
        open();
        screen.Run(frames, PictureTest.FileOf("way-" + name));
    });

    static void Road(int level = 0) => Windows.open(WndNameDefine.EXPLORE_CAHPTER_WND, [level]);

    /// <summary>
    /// Standings from the first level to the end of the road; Road gets its default level 0 here.
    /// </summary>
    [Theory]
    [InlineData("first", 1, new[] { 0 }, true)]
    [InlineData("reward", 9, new[] { 8 }, false)]
    [InlineData("middle", 20, new[] { 11, 2 }, true)]
    [InlineData("end", 99, new[] { 38, 38, 38 }, true)]
    public void A_standing(string name, int level, int[] done, bool isRewarded) => Draw(name, () =>
    {
        Standing.At(level, done, isRewarded);
        Road();
    });

    [Fact(Explicit = true)]
    public void Every_chapter_by_day_by_night_and_in_the_gloom() => Draw(screen =>
    {
        Standing.At(60, [36, 20, 6]);
        // One level stands for each chapter and difficulty, the one with index 2, and both numbers
        // go into the file's name.
        foreach (var level in explore_section_proto.Instance._table.Where(static row => row.index == 2))
        {
            Road(int.Parse(level.id));
            screen.Run(45, PictureTest.FileOf($"way-road-{level.difficulty}-{level.own_chapter}"));
            // The old road gets 20 frames to go away before the next one opens.
            Windows.hideAll();
            World.Run(20);
        }
    });

    [Theory]
    [InlineData(2003, 30)]
    [InlineData(12002, 30)]
    [InlineData(28004, 99)]
    public void A_level(int level, int player) => Draw($"level-{level}", () =>
    {
        Standing.At(player, [38, 38, 38]);
        // Gives the player an item before the window opens, so it is there from the first frame.
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(7, 3102, 9, 9001)));
        Windows.open(WndNameDefine.EXPLORE_LEVELINFO_WND, [level]);
    });
}
