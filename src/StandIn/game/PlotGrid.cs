namespace StandIn;

static class PlotGrid
{
    const int ColumnOffset = 1000;

    public static int[] NeighboursOf(int pos)
    {
        var (odd, next) = (pos / ColumnOffset & 1, ColumnOffset);
        return [pos + 1, pos + next + odd, pos + next + odd - 1, pos - 1, pos - next + odd - 1, pos - next + odd];
    }
}
