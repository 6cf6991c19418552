using System.Numerics;
using Engine;

namespace Bench;

[Comparison("a headless frame with 10,000 moving nodes", "a plain loop over structs", aim: 10)]
public class NodeBench
{
    const int GroupCount = 1000, GroupSize = 10;
    const float TurnAngle = 0.01f;

    sealed class Mover : Component
    {
        protected override void OnUpdate()
        {
            Node.LocalPosition += new Vector3(0.001f, 0, 0);
            Node.LocalRotation *= step;
        }
    }

    struct Body
    {
        public int Parent;
        public Vector3 Position;
        public Quaternion Rotation;
        public Vector3 Scale;
        public Matrix4x4 Matrix;
    }

    static readonly Quaternion step = Quaternion.CreateFromYawPitchRoll(TurnAngle, 0, 0);

    readonly World world = new();
    readonly Node[] nodes = new Node[GroupCount * GroupSize];
    readonly Body[] bodies = new Body[GroupCount * GroupSize];

    /// <summary>Creates groups of nodes. Each group has one parent with chains of child nodes, like the bones of a figure.</summary>
    public NodeBench()
    {
        for (var i = 0; i < nodes.Length; i++)
        {
            var member = i % GroupSize;
            var parent = member == 0 ? -1 : i - Math.Min(member, 1 + member % 3);
            nodes[i] = new Node("node", parent < 0 ? null : nodes[parent], world: world) { LocalPosition = new Vector3(i, 1, 0) };
            nodes[i].Add<Mover>();
            bodies[i] = new Body { Parent = parent, Position = new Vector3(i, 1, 0), Rotation = Quaternion.Identity, Scale = Vector3.One };
        }
    }

    [Benchmark]
    public float Ours()
    {
        world.Step();
        var sum = 0f;
        foreach (var node in nodes) sum += node.Matrix.M41;
        return sum;
    }

    [Benchmark(Baseline = true)]
    public float Peer()
    {
        var sum = 0f;
        for (var i = 0; i < bodies.Length; i++)
        {
            ref var body = ref bodies[i];
            body.Position += new Vector3(0.001f, 0, 0);
            body.Rotation *= step;
            var local = Matrix4x4.CreateScale(body.Scale) * Matrix4x4.CreateFromQuaternion(body.Rotation) * Matrix4x4.CreateTranslation(body.Position);
            body.Matrix = body.Parent < 0 ? local : local * bodies[body.Parent].Matrix;
            sum += body.Matrix.M41;
        }
        return sum;
    }
}
