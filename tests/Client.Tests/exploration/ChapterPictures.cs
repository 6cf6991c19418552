/*
 * Draws the exploration windows into picture files. Each test sets the player's progress with
 * Standing, supplies further data through server messages, and opens a window. The Draw methods
 * put this inside a running world with a screen, let it run for some frames and save the result
 * under a name that starts with "way-". The animation test uses Strip instead, to get a series of
 * moments in one picture.
 */
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Exploration;

public sealed class ChapterPictures : ContentFixture
{
    static PopWindowManager Windows => PopWindowManager.Instance;

    /// <summary>
    /// The world is entered before the screen opens, since tests open their windows inside the draw
    /// callback. Logged errors are checked after drawing, so a picture that was saved can still
    /// belong to a failed test.
    /// </summary>
    void Draw(Action<Renderer.Window> draw) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        draw(screen);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    });

    /// <summary>
    /// Opens the window inside the world that the other overload has entered. The default of 50
    /// frames gives opening animations time to end before the picture is saved.
    /// </summary>
    void Draw(string name, Action open, int frames = 50) => Draw(screen =>
    {
        open();
        screen.Run(frames, PictureTest.FileOf("way-" + name));
    });

    /// <summary>
    /// Tests that don't aim at a particular level pass 0 by default.
    /// </summary>
    static void OpenChapterMap(int level = 0) => Windows.open(WndNameDefine.EXPLORE_CAHPTER_WND, [level]);

    [Theory]
    [InlineData("reward", 9, new[] { 8 }, false)]
    [InlineData("middle", 20, new[] { 11, 2 }, true)]
    public void Screenshot_of_exploration_progress(string name, int level, int[] done, bool isRewarded) => Draw(name, () =>
    {
        Standing.At(level, done, isRewarded);
        OpenChapterMap();
    });

    /// <summary>
    /// Explicit tests run only on request. This one saves many pictures from a single screen.
    /// </summary>
    [Fact(Explicit = true)]
    public void Screenshot_of_every_chapter_at_every_difficulty() => Draw(screen =>
    {
        Standing.At(60, [36, 20, 6]);
        // Taking only rows with index 2 avoids opening the same map for every level. The file name
        // is made from difficulty and chapter, so two rows that share both would overwrite each
        // other.
        foreach (var level in explore_section_proto.Instance._table.Where(static row => row.index == 2))
        {
            OpenChapterMap(level.Number);
            screen.Run(45, PictureTest.FileOf($"way-road-{level.difficulty}-{level.own_chapter}"));
            // The map is closed and given 20 frames to disappear, so that the next one opens from
            // the same state.
            Windows.hideAll();
            World.Run(20);
        }
    });

    [Theory]
    [InlineData(12002, 30)]
    public void Screenshot_of_a_level(int level, int player) => Draw($"level-{level}", () =>
    {
        Standing.At(player, [38, 38, 38]);
        // Adds the item that the level asks for. The test after this one leaves it out to show a
        // level without tickets.
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(7, 3102, 9, 9001)));
        Windows.open(WndNameDefine.EXPLORE_LEVELINFO_WND, [level]);
    });

    [Fact]
    public void Screenshot_of_a_level_without_tickets() => Draw("level-no-tickets", () =>
    {
        Standing.At(30, [38, 38, 38]);
        Windows.open(WndNameDefine.EXPLORE_LEVELINFO_WND, [2003]);
        // The page must be open before its button can be clicked. The frames that Draw runs
        // afterwards then show the answer to the click.
        World.Run(40);
        new Hand(World).Click(Windows.getWndByname(WndNameDefine.EXPLORE_LEVELINFO_WND)!.Node.Child("infonode/sweepBtn"));
    });

    [Theory]
    [InlineData("large-team", WndNameDefine.EXPLORE_PREPARE_WND, 6001)]
    [InlineData("lucky", WndNameDefine.EXPLORE_LUCKSTARINFO_WND, 2003)]
    public void Screenshot_of_team_windows(string name, string window, int level) => Draw(name, () =>
    {
        Standing.At(30, [8]);
        // The heroes differ so that the cards do too: levels fall from 60 to 33 and health from
        // 4000 to 1300. The fourth would have 3100 but gets 0, to show a hero who can't fight.
        Heroes.Heroes.SetOwned([.. ((int[])[50101, 50201, 40101, 40201, 40301, 30101, 30201, 30301, 20101, 20201])
            .Select(static (proto, i) => Heroes.Heroes.Of(i + 1, proto, 60 - 3 * i, hp: i == 3 ? 0 : 4000 - 300 * i, hpMax: 4000))]);
        ExploreManager.Instance.recv_explore_update_member_count_heroids_s2c(new(new explore_member_count_heroids((byte)explore_section_proto.Instance.FindById(level)!.maxjoin_num, [1, 2, 3])));
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c([new(new building_base(5, 105, 70070, 1, 2, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])], [], [], [], []));
        // The ids 1 to 10 match those of the owned heroes. Of the three lucky ones, 20301 isn't
        // owned, so the picture covers that case too.
        var offer = new explore_section_prepare_s2c(level, [.. Enumerable.Range(1, 10).Select(static id => new battle_hero_status(id, (byte)(id % 4 + 1), new display_hero(), []))],
            [50101, 40201, 20301]);
        Windows.open(WndNameDefine.EXPLORE_PREPARE_WND, [new ExplorePrepareWndData(offer)]);
        // The list of lucky heroes opens on top of the preparation window, so both cases share the
        // steps above and only the second goes on.
        if (window == WndNameDefine.EXPLORE_PREPARE_WND) return;
        World.Run(40);
        Windows.open(window, [offer.lucky_protoids.ToList()]);
    });

    [Theory]
    [InlineData("limited", 30, 1)]
    public void Screenshot_of_the_challenge_hub(string name, int level, int tab) => Draw("hub-" + name, () =>
    {
        Standing.At(level, [8]);
        // The limited events are started before the hub opens, so that it finds them when it
        // builds its tabs.
        GroupChallengeManager.Instance.recv_group_challenge_activity_start_s2c(new(1, 4000, []));
        FlexibleManager.Instance.recv_flexible_ins_act_start_s2c(new(1, 90_000, 101, []));
        LimitAdventureManager.Instance.recv_limit_adventure_start_s2c(new(1, 0, 500_000, 0, 0, []));
        SallyManager.Instance.recv_sally_init_s2c(new sally_init_s2c([new(1, 101, [], [], [], 3, 0, 0, 0, [])]));
        Windows.open(WndNameDefine.CHALLENGE_ENTRANCE_WND);
        World.Run(20);
        ((ChallengeEntranceWnd)Windows.getWndByname(WndNameDefine.CHALLENGE_ENTRANCE_WND)!).SetChooseTab(tab);
    });

    [Fact]
    public void Screenshot_of_a_sweep() => Draw("sweep", () =>
    {
        Standing.At(30, [8]);
        Windows.open(WndNameDefine.EXPLORE_SWEEP_WND, [2003]);
        World.Run(30);
        // The result arrives while the sweep window is already open, and fills it with rewards.
        ExploreManager.Instance.recv_explore_sweep_success_s2c(new(2003, [new rw(1, 6, 0), new rw(7, 36, 0), new rw(6, 120, 0), new rw(120301, 1, 0), new rw(4011, 2, 0)]));
    });

    [Theory(Explicit = true)]
    [InlineData("opens")]
    [InlineData("darkens")]
    [InlineData("turns")]
    [InlineData("level")]
    public void Screenshots_of_chapter_map_animations(string name) => Strip.Draw("way-" + name, World, () =>
    {
        // Strip.Draw doesn't go through the Draw methods above, so the world is entered here.
        World.Enter();
        Standing.At(60, [12, 10]);
        OpenChapterMap();
        // Returning at once lets the strip begin with the opening itself. The other cases wait 60
        // frames for it to end, then click what starts their animation.
        if (name == "opens") return;
        World.Run(60);
        var (hand, window) = (new Hand(World), Windows.getWndByname(WndNameDefine.EXPLORE_CAHPTER_WND)!.Node);
        hand.Click(name switch
        {
            "darkens" => window.Child("toppanel/rightbottom/moveunvisible/difficulty/difficulty_2/chooseBtn"),
            "turns" => window.GetAll<ExploreChapterCell>().Single(static cell => cell.GetData().Equals(2)).Node.Child("node/iconsp"),
            _ => window.GetAll<ExploreLevelCell>().Single(static cell => cell.GetData().Equals(3001)).Node.Child("bgsp"),
        });
    }, every: 3, count: 12, columns: 4, scale: 0.35f);
}
