namespace Engine;

public sealed class MeshPart : Part
{
    public required Vector3[] V { get; init; }
    public required int[][] F { get; init; }

    protected override Solid Build(BallPart? ball)
    {
        var solid = new Solid();
        solid.Points.AddRange(V);
        foreach (var face in F)
        {
            if (Array.Exists(face, i => i < 0 || i >= V.Length)) throw new ArtException($"{Place}: a face refers to a missing point");
            solid.AddFace(face);
        }
        return solid;
    }
}
