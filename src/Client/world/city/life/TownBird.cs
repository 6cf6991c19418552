/*
 * Moves a bird along an oval and flaps its wings, computing the whole pose from the clock in each
 * frame. Number shifts the phase, path and height, so that birds with the same middle differ.
 */
namespace Client;

sealed class TownBird : Component
{
    const float Height = 7.5f, CircleSpeed = 0.2f, FlapSpeed = 11, FlapAngle = 38, BankAngle = 18;

    readonly Node[] wings = new Node[2];

    public Vector3 Middle { get; init; }
    public int Number { get; init; }

    protected override void OnCreate()
    {
        Show(Node, "bird");
        // Mirrors the second wing by a negative X scale, so both use one mesh.
        for (var i = 0; i < wings.Length; i++) Show(wings[i] = new Node("wing", Node) { LocalScale = new Vector3(i == 0 ? 1 : -1, 1, 1) }, "bird.wing");
    }

    protected override void OnUpdate()
    {
        var time = (float)World.Clock.Time;
        var turn = time * CircleSpeed + Number * 0.45f;
        Node.Position = PositionAt(turn);
        // Tilts the bird around its own axis first, then turns it towards a point slightly ahead
        // on its path.
        Node.Rotation = Quaternion.Concatenate(Angles.ToRotation(new Vector3(0, 0, BankAngle)), Angles.Look(PositionAt(turn + 0.02f) - PositionAt(turn), Vector3.UnitY));
        // With a cycle of about 9 seconds, the bird glides for roughly 4 and flaps for 5.
        var isGliding = MathF.Sin(time * 0.7f + Number * 2) > 0.2f;
        var lift = isGliding ? 8 : FlapAngle * MathF.Sin(time * FlapSpeed + Number);
        wings[0].LocalAngles = new Vector3(0, 0, lift);
        wings[1].LocalAngles = new Vector3(0, 0, -lift);
    }

    /// <summary>Returns a point on the bird's path, which is a wide oval that changes a little with each round.</summary>
    Vector3 PositionAt(float turn) =>
        Middle + new Vector3(MathF.Cos(turn) * (9 - Number), Height + Number * 0.5f + 0.6f * MathF.Sin(turn * 1.7f), MathF.Sin(turn) * (6 + 0.8f * MathF.Sin(turn * 0.6f)));

    static void Show(Node node, string kit) => node.Add(new MeshView { Mesh = Prop.Mesh(kit), Material = Prop.Material, CastsShadow = false });
}
