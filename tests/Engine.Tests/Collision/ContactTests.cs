/*
 * Moves one box past another, one world step per position, and records each contact that begins.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class ContactTests
{
    [Fact]
    public void ContactIsReportedOnceEachTimeItBegins()
    {
        using var world = new World();
        var flyer = Box(world, "flyer", 0);
        var wall = Box(world, "wall", 100);
        wall.LocalAngles = new Vector3(0, 0, 90);
        var events = new List<string>();
        flyer.Add<ContactEvents>().Began += node => events.Add(node.Name);

        // Both boxes are 20 wide, so they touch when their centres are less than 20 apart: 79
        // misses, 81 touches, 90 continues that contact, 200 ends it and 110 begins the second.
        foreach (var x in new[] { 0, 79, 81, 90, 200, 110 })
        {
            flyer.LocalPosition = new Vector3(x, 0, 0);
            world.Step();
        }
        Assert.Equal(["wall", "wall"], events);

        wall.Active = false;
        world.Step();
        wall.Active = true;
        world.Step();
        Assert.Equal(3, events.Count);
    }

    static Node Box(World world, string name, float x)
    {
        var node = new Node(name, world: world) { LocalPosition = new Vector3(x, 0, 0) };
        node.Add<BoxCollider>().Size = new Vector3(20, 20, 0);
        return node;
    }
}
