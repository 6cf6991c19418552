using Client.Tests.Assets;

namespace Client.Tests.Farm;

public sealed class PlotTests : GameFixture
{
    const int Cabbage = 1, Hours = 4 * 3600, Me = 7;

    public PlotTests() => LoadGameTables();

    [Opens(WndNameDefine.FARMLAND_WND)]
    static object?[] Field() => [new BuildingVo(901, 5005, 1)];

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    static FarmLandGridVo Plot(int age, int type = Cabbage, bool hasPests = false, params long[] thieves) =>
        new(new farmland_grid(1, type, Now - age, hasPests ? [1] : [], thieves));

    [Theory]
    [InlineData(4, 4, 1, -1, -1)]
    [InlineData(4, 4, 4, 1, 1)]
    [InlineData(6, 4, 3, 2, -1)]
    [InlineData(6, 4, 4, -2, 1)]
    public void Plots_fill_the_field_row_by_row(int width, int depth, int index, float x, float z)
    {
        var position = BuildingCrop.PositionOf(index, new Vector2Int(width, depth));
        Assert.Equal((x, z), (position.X, position.Z));
    }

    [Fact]
    public void Crop_is_ripe_as_soon_as_its_time_is_over()
    {
        Assert.Equal((1, false), (Plot(Hours - 1).GetRipeLeftTime(), Plot(Hours - 1).GetIsRipe()));
        Assert.Equal((0, true), (Plot(Hours).GetRipeLeftTime(), Plot(Hours).GetIsRipe()));
        Assert.NotEqual(Plot(0).GetModelResId(), Plot(Hours).GetModelResId());
        // Empty plots and unknown crops never ripen.
        foreach (var type in (int[])[0, 999])
            Assert.Equal((int.MaxValue, 0, false), (Plot(Hours, type).GetRipeLeftTime(), Plot(Hours, type).GetModelResId(), Plot(Hours, type).GetIsCanBeSteal(Me)));
    }

    [Fact]
    public void Fruit_is_ripe_as_soon_as_its_time_is_over()
    {
        const int pearTree = 1001, hours = 8 * 3600;
        var (young, ripe) = (Tree(pearTree, hours - 1), Tree(pearTree, hours));
        Assert.Equal((1, false), (young.GetRipeLeftTime(), young.GetIsRipe()));
        Assert.Equal((0, true), (ripe.GetRipeLeftTime(), ripe.GetIsRipe()));
        Assert.False(Tree(999, hours).GetIsRipe());

        static FruitTreeVo Tree(int type, int age) => new(new fruit_tree(5, type, Now - age, []));
    }

    [Fact]
    public void Pests_do_not_affect_ripe_crops() => Assert.Equal((true, false), (Plot(0, hasPests: true).GetIsHadPest(), Plot(Hours, hasPests: true).GetIsHadPest()));

    [Theory]
    [InlineData(true, Hours)]
    [InlineData(true, Hours, 1, 2)]
    [InlineData(false, Hours, 1, 2, 3)]
    [InlineData(false, Hours, Me)]
    [InlineData(false, 0)]
    public void Limited_number_of_guests_can_each_take_one_thing(bool may, int age, params int[] guests)
    {
        long[] thieves = [.. guests.Select(static guest => (long)guest)];
        Assert.Equal(may, Plot(age, thieves: thieves).GetIsCanBeSteal(Me));
        Assert.Equal(may, new FruitTreeVo(new fruit_tree(5, 1001, Now - 2 * age, thieves)).GetIsCanBeSteal(Me));
    }
}
