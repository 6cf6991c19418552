using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class ShapeTests : GameFixture
{
    readonly Node node;

    public ShapeTests() => node = new Node("shape");

    [Fact]
    public void Chart_animates_from_old_to_new_values()
    {
        var chart = node.Add<RadarMap>();
        chart.SetDatas([1, 0.5f, 1, 0.5f, 1]);
        Vector2[] Points() => [.. World.Ui.Draw().Vertices.Take(5 * 4).Chunk(4).Select(quad => quad[2].Position)];
        Assert.Equal(new Vector2(100, 0), Points()[0]);
        Assert.True(Vector2.Distance(new Vector2(15.45f, 47.55f), Points()[1]) < 0.01f);
        chart.SetDatas([0, 0, 0, 0, 0.2f]);
        World.Run(5);
        Assert.True(Points()[0].X is > 10 and < 90);
        World.Run(11);
        Assert.Equal((0f, 20f), (Points()[0].X, MathF.Round(Points()[4].Length(), 3)));
    }

    [Fact]
    public void Thrown_object_peaks_halfway()
    {
        var points = Row3dMash.Points(Vector3.Zero, new Vector3(0, 0, 10), 45, 1).ToArray();
        Assert.Equal((30, 2.5f), (points.Length, MathF.Round(points[15].Y, 3)));
        Assert.True(Vector3.Distance(new Vector3(0, 2.5f, 5), points[15]) < 0.001f);
        Assert.True(points[^1].Z < 10);
        var line = node.Add<Row3dMash>();
        line.SetDatas(Vector3.Zero, new Vector3(300, 0, 0), 45, 0);
        Assert.False(line.getIsReady());
    }

    static Mesh Triangle() => new() { Vertices = new Vertex[3], Indices = [0, 1, 2] };

    static MeshAnimationAsset MovementClip(string name, params (float Time, float Height)[] moments) => new()
    {
        name = name,
        _ActionName = name,
        _VertexNumber = 3,
        _FullTime = 1,
        _VerticesAnimationArray = [.. moments.Select(m => new MeshAnimKeyFrame(m.Time, [new(0, m.Height, 0), new(1, m.Height, 1), new(1, m.Height, 0)]))],
    };

    [Fact]
    public void Mesh_vertices_are_interpolated_between_keyframes()
    {
        var mesh = Triangle();
        var player = new MeshAnimationPlayCom();
        player.Init(mesh);
        var ended = 0;
        player.Play(MovementClip("up", (0.5f, 10), (1, 20)), false, () => ended++);
        float After(int frames)
        {
            for (var frame = 0; frame < frames; frame++)
            {
                World.Step();
                player.Update();
            }
            return MathF.Round(mesh.Vertices[0].Position.Y, 2);
        }
        Assert.Equal((6f, 16f), (After(9), After(15)));
        After(10);
        Assert.Equal((1, 1f), (ended, MathF.Abs(mesh.Vertices[0].Normal.Y)));
    }

    [Fact]
    public void Other_nodes_with_the_same_mesh_do_not_move()
    {
        var shared = Triangle();
        var (moving, still) = (node.Add(new MeshView { Mesh = shared }), new Node("still").Add(new MeshView { Mesh = shared }));
        node.Add(new MeshAnimationPlayer { _MeshAnimationAsset = MovementClip("up", (1, 10)) });
        World.Run(16);
        Assert.Equal((5f, 0f), (MathF.Round(moving.Mesh!.Vertices[0].Position.Y), still.Mesh!.Vertices[0].Position.Y));
    }

    [Fact]
    public void Mesh_animations_follow_their_transitions()
    {
        var controller = new MeshAnimatorController
        {
            _MeshAnimationVertexNumber = 3,
            _MeshAnimationAssets = [MovementClip("rise", (0, 0), (1, 10)), MovementClip("fall", (0, 10), (1, 0))],
            _MeshAnimationLoops = [false, false],
            _MeshAnimationTransitions = [new(0, 1), new(1, -1)],
            _MeshAnimationTransitionType = [false, false],
            _MeshAnimationTransitionName = ["go", ""],
            _HasExitTimes = [false, false],
        };
        var view = node.Add(new MeshView { Mesh = Triangle() });
        var animator = node.Add(new MeshAnimator { _MeshAnimatorController = controller, _AnimationPlaySpeed = 10 });
        World.Run(6);
        Assert.Equal(6, view.Mesh!.Vertices[0].Position.Y, 0.01f);
        World.Run(10);
        Assert.Equal("rise", animator.GetCurrentState());
        animator.SetBool("go", true);
        World.Run(10);
        Assert.Equal("fall", animator.GetCurrentState());

        var picture = new Node("picture").Add<UIMeshSprite>();
        picture.Set(new UIMeshDrawData { vertices = new Vector3[3], uv = new Vector2[3], triangles = [0, 1, 2] });
        var ui = picture.Node.Add(new UIMeshAnimator { _MeshControllerAsset = controller });
        World.Run(45);
        Assert.True(picture.Mesh!.Vertices[0].Position.Y is > 3 and < 7, "the second animation did not follow the first");
        World.Run(60);
        ui.Play("nobody");
        ui.Play("rise");
        World.Run(15);
        Assert.True(picture.Mesh.Vertices[0].Position.Y is > 3 and < 7);
    }
}
