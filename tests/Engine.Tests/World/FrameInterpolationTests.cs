using System.Numerics;

namespace Engine.Tests;

public sealed class FrameInterpolationTests : IDisposable
{
    readonly World world = new();
    readonly Node node;
    readonly Camera camera;

    public FrameInterpolationTests()
    {
        node = new Node("walker");
        camera = new Node("camera").Add<Camera>();
        _ = world.Interpolation;
        world.Run(2);
    }

    [Fact]
    public void Nodes_and_camera_are_drawn_at_interpolated_positions_without_being_moved()
    {
        var child = new Node("hand", node) { LocalPosition = Vector3.UnitY };
        world.Run(1);
        Move(() =>
        {
            node.LocalPosition = new(0.5f, 0, 0);
            (node.LocalPosition, node.LocalScale) = (new(1, 0, 0), new(3));
            (camera.Node.Position, camera.FieldOfView) = (new(0, 0, -1), 40);
        });
        world.Interpolation.Show(0.5f, () =>
        {
            Assert.Equal(new Vector3(0.5f, 2, 0), child.Position);
            Assert.Equal((new Vector3(0, 0, -0.5f), 50f), (camera.Node.Position, camera.FieldOfView));
            Assert.Equal(0.5f * Clock.SecondsPerFrame, world.Clock.Lag, 5);
        });
        Assert.Equal(new Vector3(1, 3, 0), child.Position);
        Assert.Equal((new Vector3(0, 0, -1), 40f, 0f), (camera.Node.Position, camera.FieldOfView, world.Clock.Lag));
    }

    public static TheoryData<string, Action<Node, Camera>> JumpCases => new()
    {
        { "too far", static (node, _) => node.LocalPosition = new(3, 0, 0) },
        { "shown again", static (node, _) => MoveOneUnit(node).Active = true },
        { "to another parent", static (node, _) => MoveOneUnit(node).SetParent(new Node("parent")) },
        { "mirrored", static (node, _) => MoveOneUnit(node).LocalScale = new(-1, 1, 1) },
        { "while the camera jumps", static (node, camera) => camera.Node.LocalAngles = new(0, 90 * MoveOneUnit(node).Position.X, 0) },
        { "with a new camera", static (node, _) => MoveOneUnit(node).World.Find("camera")!.Clone() },
    };

    static Node MoveOneUnit(Node node)
    {
        node.LocalPosition = new(1, 0, 0);
        return node;
    }

    [Theory]
    [MemberData(nameof(JumpCases))]
    public void Jumps_are_not_interpolated(string how, Action<Node, Camera> jump)
    {
        if (how == "shown again") node.Active = false;
        Move(() => jump(node, camera));
        var there = node.Position;
        world.Interpolation.Show(0.5f, () => Assert.Equal(there, node.Position));
    }

    [Fact]
    public void Large_movements_of_the_interface_are_interpolated()
    {
        node.Add<UIPanel>();
        world.Run(1);
        Move(() => node.LocalPosition = new(500, 0, 0));
        world.Interpolation.Show(0.5f, () => Assert.Equal(250, node.Position.X));
    }

    /// <summary>Moves nodes within a frame, as the game does.</summary>
    void Move(Action move)
    {
        world.Input += move;
        world.Run(1);
        world.Input -= move;
    }

    public void Dispose() => world.Dispose();
}
