namespace StandIn.Tests;

public sealed class DeedTests
{
    [Fact]
    public void No_two_deeds_share_a_number() =>
        Assert.Empty(Enum.GetNames<Deed>().GroupBy(Enum.Parse<Deed>).Where(static same => same.Count() > 1).SelectMany(static same => same));
}
