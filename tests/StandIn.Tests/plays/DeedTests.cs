namespace StandIn.Tests;

public sealed class DeedTests
{
    [Fact]
    public void No_two_actions_have_the_same_number() =>
        Assert.Empty(Enum.GetNames<Deed>().GroupBy(Enum.Parse<Deed>).Where(static same => same.Count() > 1).SelectMany(static same => same));
}
