using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Exploration;

public sealed class RoadPictures : ContentFixture
{
    static ExploreManager Explorer => ExploreManager.Instance;

    void Draw(string name, Action open, int frames = 60, Action? then = null, int last = 40) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        SampleRun.Team(90, 45, 0, 70);
        open();
        screen.Run(frames);
        // Skips the dialogue at the start of the level.
        PopWindowManager.Instance.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
        then?.Invoke();
        screen.Run(last, PictureTest.FileOf("road-" + name));
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    });

    static void StartFloor(int floor, params int[] visited) => Explorer.recv_explore_return_s2c(SampleRun.Return(floor, visited));

    [Theory]
    [InlineData("lamps", 10021, 49, 20)]
    [InlineData("woods", 20022, 49, 52)]
    [InlineData("yard", 30052, 49, 21, 41)]
    public void Screenshot_of_a_floor(string name, int floor, params int[] visited) => Draw(name, () => StartFloor(floor, visited), then: () => SampleRun.Find(4, 9));

    [Theory]
    [InlineData("camp")]
    [InlineData("chest")]
    [InlineData("stall")]
    [InlineData("moment")]
    [InlineData("leaving")]
    public void Screenshot_of_a_site(string name) => Draw(name, () => StartFloor(20022, 49, 52), then: () =>
    {
        switch (name)
        {
            case "camp": Explorer.recv_explore_camp_info_s2c(new(3)); break;
            case "chest": Explorer.recv_explore_collect_info_s2c(new()); break;
            case "stall": Explorer.recv_explore_star_mall_s2c(new([.. Enumerable.Range(1, 8)
                .Select(static i => new explore_star_mall_goods(i, i % 3 == 0 ? 8 : rand_mall_proto.Instance.FindById(i)!.cost_value, (byte)(i == 4 ? 1 : 0)))])); break;
            case "leaving": Explorer.QuitExplore(); break;
            case "moment": Explorer.recv_explore_intimacy_event_s2c(new(1)); break;
        }
    });

    [Theory]
    [InlineData("yard", 30051)]
    [InlineData("sand", 40011)]
    [InlineData("snow", 50011)]
    [InlineData("wall", 60011)]
    [InlineData("gloom", 80011)]
    public void Screenshot_of_a_camp(string land, int floor) => Draw("camp-" + land, () => StartFloor(floor, SampleRun.Floor(floor).sites[0].site), then: () => Explorer.recv_explore_camp_info_s2c(new(3)));

    [Theory]
    [InlineData("find", 11003)]
    [InlineData("finds", 11001, 0, 11005)]
    public void Screenshot_of_offered_finds(string name, params int[] finds) => Draw(name, () => StartFloor(20022, 49, 52), then: () =>
    {
        SampleRun.Find(1, 0);
        if (finds.Length == 1) Explorer.recv_explore_new_stuff_s2c(new(finds[0]));
        else Explorer.recv_explore_stuff_options_s2c(new(finds));
    });

    [Fact]
    public void The_team() => Draw("team", () => StartFloor(20022, 49, 52), then: () => PopWindowManager.Instance.open(WndNameDefine.EXPLORE_TEAMINFO_WND));

    [Fact]
    public void Trophies() => Draw("trophies", () => StartFloor(20022, 49, 52), then: () =>
    {
        SampleRun.Find(0, 13);
        PopWindowManager.Instance.open(WndNameDefine.EXPLORE_TROPHY_WND);
    });

    [Theory]
    [InlineData("won", 1, 90)]
    [InlineData("narrow", 1, 9)]
    [InlineData("lost", 0, 0)]
    public void Screenshot_of_a_level_result(string name, byte success, int health) => Draw("end-" + name, () => StartFloor(20022, 49, 52), then: () =>
    {
        SampleRun.Team(health, health, health, health);
        Explorer.recv_explore_section_pass_s2c(new(2002, success));
    });

    [Fact]
    public void Screenshot_of_reactions_to_an_answer() => Draw("answer", () => StartFloor(20022, 49, 52), then: () =>
    {
        Explorer.recv_explore_intimacy_event_s2c(new(1));
        World.Run(40);
        Explorer.recv_explore_intimacy_event_option_success_s2c(new(11, [new(1, 3), new(2, -2), new(3, 10), new(4, 0)]));
    });

    [Fact]
    public void Screenshots_of_a_chest_opening() => Strip.Draw("road-chest-opens", World, () =>
    {
        World.Enter();
        SampleRun.Team(90, 45, 0, 70);
        StartFloor(20022, 49, 52);
        World.Run(60);
        Explorer.recv_explore_collect_info_s2c(new());
        World.Run(30);
        Explorer.recv_explore_collect_recv_success_s2c(new([new rw(2, 30, 0), new rw(7, 120, 0)]));
    }, every: 4, count: 9, columns: 3, scale: 0.4f);

    [Theory]
    [InlineData("walk", 1)]
    [InlineData("leap", 2)]
    public void Screenshots_of_the_moving_team(string name, byte updateType) => Strip.Draw("road-" + name, World, () =>
    {
        World.Enter();
        SampleRun.Team(90, 45, 0, 70);
        StartFloor(20022, 49, 52);
        World.Run(60);
        Explorer.recv_explore_cur_site_update_s2c(new(23, updateType));
    }, every: 3, count: 9, columns: 3, scale: 0.4f);

    [Fact]
    public void Screenshots_of_reaching_the_next_floor() => Strip.Draw("road-floor", World, () =>
    {
        World.Enter();
        SampleRun.Team(90, 45, 0, 70);
        StartFloor(20021, 49, 64);
        World.Run(60);
        Explorer.recv_explore_enter_new_floor_s2c(new(SampleRun.Floor(20022, 49), 49));
    }, every: 5, count: 16, columns: 4, scale: 0.3f);

    [Fact]
    public void Screenshot_of_map_effects() => Draw("effects", () => StartFloor(20022, 49, 52), then: () =>
    {
        Explorer.recv_explore_cur_site_update_s2c(new(23, 2));
        Explorer.recv_explore_error_s2c(new(GameValueDefine.ERROR_EXPLORE_ALL_DEAD_ID));
    }, last: 8);
}
