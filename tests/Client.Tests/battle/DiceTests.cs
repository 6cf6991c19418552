namespace Client.Tests.Battle;

public class DiceTests
{
    [Fact]
    public void Battle_random_numbers_follow_the_seed_and_wounds_have_their_own()
    {
        BattleRandom.seed(1, 2, 3);
        Assert.Equal([51, 673], [BattleRandom.uniform(1000), BattleRandom.uniform(1000)]);

        BattleRandom.seed(255, 255, 255);
        Assert.Equal((256, 256, 256), BattleRandom.State);
        BattleRandom.uniformunusual(1000);
        Assert.Equal((256, 256, 256), BattleRandom.State);
        Assert.Equal([0, 1, 2, 3, 4], BattleRandom.getRandomList(5).Order());
    }

    [Theory]
    [InlineData(3, 4, 0, 600, 800, 0)]
    [InlineData(1000, 1000, 0, 707, 707, 0)]
    [InlineData(-1000, -1000, 0, -708, -708, 0)]
    [InlineData(1, 1, 0, 1000, 1000, 0)]
    [InlineData(0, 0, 0, 0, 0, 0)]
    public void Directions_are_rounded_down(int x, int y, int z, int toX, int toY, int toZ) =>
        Assert.Equal(new Vector3Ext(toX, toY, toZ), new Vector3Ext(x, y, z).normalized);

    [Fact]
    public void Positions_are_stored_in_whole_thousandths()
    {
        Assert.Equal(new Vector3Ext(0, -1, 1234), new Vector3Ext(new System.Numerics.Vector3(0.0005f, -0.0005f, 1.2345f)));
        Assert.Equal(1732, Vector3Ext.Distance(default, Vector3Ext.one));
        Assert.Equal(new Vector3Ext(2, -3, 0), new Vector3Ext(5, -5) * 0.5f);
        Assert.Equal("{vector3ext,1,2,3}", new Vector3Ext(1, 2, 3).ToString());
        Assert.Throws<IndexOutOfRangeException>(() => Vector3Ext.one[3]);
    }
}
