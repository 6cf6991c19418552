namespace StandIn;

static class PlotGrid
{
    const int Column = 1000;

    public static int[] Around(int pos)
    {
        var (odd, next) = (pos / Column & 1, Column);
        return [pos + 1, pos + next + odd, pos + next + odd - 1, pos - 1, pos - next + odd - 1, pos - next + odd];
    }
}
