using System.Numerics;

namespace Client.Tests.Territory;

public sealed class PlotTests : LandFixture
{
    [Fact]
    public void A_point_near_the_middle_of_a_plot_belongs_to_it()
    {
        foreach (var pos in (int[])[CentrePlot, NorthPlot, NorthEastPlot, 9009, 1001, 2001, 12034])
        {
            var middle = Land.GetTilePosToWorldPos(pos);
            for (var turn = 0f; turn < MathF.Tau; turn += 0.3f)
            {
                var point = middle + new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn)) * 0.75f;
                Assert.Equal(pos, GuildTerritoryCityManager.GetTitleVectorToCoordinatePos(Land.GetWorldPosToTitlePos(point)));
            }
        }
        Assert.Equal(new Vector2Int(1, 1), Land.GetWorldPosToTitlePos(new Vector3(50, 0, 50)));
        Assert.Equal(140, Land.GetWorldPosToTitlePos(new Vector3(-900, 0, 0)).x);
    }

    [Theory]
    [InlineData(1001, -1.35f, -2.3382684f)]
    [InlineData(2001, -2.7f, -1.5588456f)]
    [InlineData(1002, -1.35f, -3.897114f)]
    public void Plot_columns_are_alternately_shifted_by_half_a_plot(int pos, float x, float z)
    {
        var position = Land.GetTilePosToWorldPos(pos);
        Assert.Equal(0, Vector3.Distance(new Vector3(x, position.Y, z), position), 4);
    }

    [Theory]
    [InlineData(10010, "10011 11010 11009 10009 9009 9010")]
    [InlineData(11010, "11011 12011 12010 11009 10010 10011")]
    [InlineData(10012, "11011 10011 9011")]
    public void Only_existing_plots_count_as_neighbours(int pos, string neighbours) => Assert.Equal(neighbours, string.Join(' ', GuildTerritoryManager.Instance.GetTerritoryArounds(pos)));

    [Fact]
    public void Each_plot_costs_more_than_the_last_and_must_touch_an_open_one()
    {
        var costs = new List<int>();
        for (var open = 0; open < 3; open++)
        {
            Open([.. ((int[])[CentrePlot, NorthPlot]).Take(open).Select(static pos => Plot(pos))]);
            costs.Add(Land.GetTerritoryExpandCost());
        }
        Assert.Equal([100, 130, 180], costs);
        Assert.True(new GuildTerritoryVo(9009).GetIsCanOpen());
        Assert.False(new GuildTerritoryVo(10008).GetIsCanOpen());
        Assert.Equal(19, Land.GetAllTerritoryDatas().Count);
    }

    [Fact]
    public void Building_cost_depends_on_the_neighbours_levels()
    {
        Open(Plot(CentrePlot, 3, 2), Plot(NorthPlot, 1, 1));
        Assert.Equal((3, 80, 100), (PlotAt(CentrePlot).GetAroundFacilityLevel(), PlotAt(CentrePlot).GetFacilityLevelUpCost(), PlotAt(CentrePlot).GetFacilityChangeCost()));
        Assert.Equal((false, true), (Land.GetCanChangeToBuildingTypeByPos(CentrePlot, 1), Land.GetCanChangeToBuildingTypeByPos(CentrePlot, 3)));
    }

    [Theory]
    [InlineData(500, 0, 0, 10, 300, 0, 15, 45)]
    [InlineData(500, 0, 250, 10, 300, 0, 19, 45)]
    [InlineData(500, 0, 1000, 10, 300, 0, 30, 45)]
    [InlineData(0, 5, 0, 10, 300, 0, 10, 30)]
    [InlineData(500, 5, 0, 10, 300, 100, 20, 70)]
    [InlineData(500, 0, 0, 10, 900, 0, 15, 100)]
    [InlineData(500, 0, 0, 10, 1000, 0, 15, 100)]
    public void Watch_finds_more_on_rich_and_inspired_land(int prosperity, int inspired, int income, int count, int rate, int luck, int found, int percent)
    {
        var plot = new GuildTerritoryVo(Plot(CentrePlot, 0, 0, 0, new g_t_bonus(6, 0, inspired), new g_t_bonus(4, 5, income), new g_t_bonus(5, 5, luck), new g_t_bonus(4, 6, 9000)));
        Assert.Equal((found, percent), GuardRules.Find(plot.GetBonusValueByType, prosperity, 5, count, rate));
    }

    [Fact]
    public void Floor_uses_its_quarter_of_the_image() =>
        Assert.Equal([new(0.5f, 0), new(1, 0), new(0.5f, 0.5f)], Enumerable.Range(0, 3).Select(static state => GuildTerritoryFloor.GetUVByState(state, new Vector2(1, 1))));
}
