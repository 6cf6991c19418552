using static Shared.BarDefine;

namespace StandIn;

public sealed class SampleGuests() : Showcase(new()
{
    [BAR_SINGLEDRAW_WND] = static () => [new BarDrawSingleData(BarDrawFromType.BARDRAW, guests[0], true)],
    [BAR_FIVEDRAW_WND] = static () => [new BarDrawSuccessData(new bar_draw_success_s2c(0, HeroDraw.DrawsPerBatch, guests, [guests[0], guests[4]], 30))],
    [RECRUITREWARD_WND] = static () => [1, 1, false, guests[..5].ToList(), (Func<string>)(static () => "23:12:08"), false],
})
{
    static readonly int[] guests = [50601, 30101, 30201, 40101, 40301, 30501, 30301, 20201, 30401, 50101];
}
