using System.Numerics;
using Client.Tests.City;
using Engine;
using State = Client.CityZombie.State;

namespace Client.Tests.Zombies;

/// <summary>Tests for the zombies that only decorate the city.</summary>
public sealed class CityZombieTests : CityFixture
{
    [Fact]
    public void Decorative_zombies_walk_and_rest_until_they_are_sent_away()
    {
        var crowd = new CityZombieManager();
        crowd.InitZombies();
        World.Run(20);
        Assert.All(crowd.GetZombies(), static zombie => Assert.Equal(State.MOVE, zombie.p_state));
        var positions = crowd.GetZombies().Select(static zombie => zombie.p_go!.Position).ToArray();
        World.Run(30);
        Assert.All(crowd.GetZombies().Zip(positions), static each => Assert.True(Vector3.Distance(each.First.p_go!.Position, each.Second) > 0.3f));
        var first = crowd.GetZombies()[0];
        for (var frame = 0; frame < 300 && first.p_state == State.MOVE; frame++) World.Step();
        Assert.Equal(State.IDLEATTACK, first.p_state);
        World.Run(110);
        Assert.Equal(State.IDLEATTACK, first.p_state);
        for (var frame = 0; frame < 300 && first.p_state != State.MOVE; frame++) World.Step();
        Assert.Equal(State.MOVE, first.p_state);
        var node = first.p_go!;
        crowd.ClearZombies();
        World.Step();
        Assert.False(node.Exists());
        Assert.Equal([], Errors);
    }
}
