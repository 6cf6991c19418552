using System.Numerics;
using Engine;

namespace Client.Tests.Effects;

/// <summary>Tests movements that are added to an animation: swinging hair, weapon trails, and runs to a target and back.</summary>
public class BoneTests : GameFixture
{
    [Fact]
    public void Hair_swings_and_returns_to_its_length()
    {
        var figure = new Node("figure");
        var root = new Node("root", figure) { LocalPosition = new Vector3(0, 2, 0) };
        var tip = new Node("tip", new Node("middle", root) { LocalPosition = new Vector3(0, -0.4f, 0) }) { LocalPosition = new Vector3(0, -0.4f, 0) };
        figure.Add(new WoxDynamicBone { m_Root = root });
        World.Run(3);
        var rest = tip.Position;
        figure.LocalPosition = new Vector3(0.3f, 0, 0);
        World.Run(1);
        Assert.InRange(tip.Position.X, rest.X, rest.X + 0.28f);
        Assert.Equal(0.4f, Vector3.Distance(tip.Position, tip.Parent!.Position), 3);
        World.Run(200);
        Assert.True(Vector3.Distance(rest + new Vector3(0.3f, 0, 0), tip.Position) < 0.01f);
    }

    [Theory]
    [InlineData(WoxDynamicBoneCollider.Bound.Outside, 0, 0.2f, 0.6f)]
    [InlineData(WoxDynamicBoneCollider.Bound.Outside, 0, 0.9f, 0.9f)]
    [InlineData(WoxDynamicBoneCollider.Bound.Inside, 0, 0.9f, 0.6f)]
    [InlineData(WoxDynamicBoneCollider.Bound.Outside, 4, 0.2f, 0.6f)]
    [InlineData(WoxDynamicBoneCollider.Bound.Inside, 4, 0.9f, 0.6f)]
    public void Colliders_keep_bones_outside_or_inside(WoxDynamicBoneCollider.Bound bound, float height, float from, float to)
    {
        var collider = new Node("collider").Add(new WoxDynamicBoneCollider { m_Bound = bound, m_Height = height });
        // A collider with a height is a capsule along the X axis. Distances are measured from its centre line, so it must make no difference that the
        // point is not at the middle of this line.
        var point = new Vector3(height > 0 ? 1 : 0, from, 0);
        collider.Collide(ref point, 0.1f);
        Assert.Equal(to, point.Y, 4);
    }

    [Fact]
    public void Weapon_leaves_a_fading_trail()
    {
        var hand = new Node("hand");
        hand.Add<Animator>();
        var trail = new Node("blade", hand) { LocalPosition = new Vector3(0, 0, 1) }.Add(new WoxWeaponTrail { time = 0.3f, desiredTime = 0.3f });
        World.Run(2);
        for (var i = 1; i <= 6; i++)
        {
            hand.LocalPosition = new Vector3(i, 0, 0);
            World.Step();
        }
        Assert.InRange(trail.SectionCount, 30, 60);
        Assert.NotEmpty(trail.Node.Get<MeshView>()!.Mesh!.Vertices);
        World.Run(12);
        Assert.Empty(trail.Node.Get<MeshView>()!.Mesh!.Vertices);
    }

    [Fact]
    public void Figure_runs_to_a_target_and_back_in_a_curve()
    {
        var body = new Node("Bip001", new Node("figure")) { LocalPosition = new Vector3(0, 1, 0) };
        var isOver = false;
        var move = body.Parent!.Add<SpecialAnimEllipseMove>();
        move.startAction(new Vector3(4, 0, 0), () => isOver = true, 2);
        World.Run(30);
        Assert.True(Vector3.Distance(new Vector3(4, 1, 0), body.Position) < 0.02f);
        World.Run(15);
        Assert.True(Vector3.Distance(new Vector3(2, 1, -0.667f), body.Position) < 0.02f);
        World.Run(17);
        Assert.True(isOver);
        Assert.Equal(new Vector3(0, 1, 0), body.LocalPosition);
        Assert.False(move.Exists());
    }

    [Fact]
    public void A_model_follows_the_progress_of_an_action()
    {
        var figure = new Node("figure");
        var move = figure.Add<SpecialAnimMoveToTarget>();
        move.startAction(new Vector3(4, 5, 0), null, 0.2f, 0.6f, 0.8f);
        float At(float time)
        {
            move.ActorEventUpdate(time);
            return figure.Position.X;
        }
        Assert.Equal([0, 2, 4, 4, 2, 0], new[] { 0.1f, 0.4f, 0.6f, 0.7f, 0.9f, 1 }.Select(At).Select(x => MathF.Round(x, 3)));
    }
}
