using System.Numerics;

namespace Client;

/// <summary>The form of a picture that is no rectangle.</summary>
public sealed class UIMeshDrawData
{
    public string name = "";
    public Vector3[] vertices = [];
    /// <summary>Places in the picture, 0, 0 being its lower left corner.</summary>
    public Vector2[] uv = [];
    /// <summary>The bone that each vertex follows.</summary>
    public int[] vert2bone = [];
    public int[] triangles = [];

    public int vertexCount => vertices.Length;

    public Mesh ToMesh()
    {
        var mesh = new Mesh(name) { Indices = triangles, Vertices = [.. vertices.Select((place, i) => new Vertex { Position = place, Uv = uv[i] })] };
        mesh.Changed();
        return mesh;
    }
}

/// <summary>Draws a picture of the atlas on a mesh, whose vertices may move.</summary>
public sealed class UIMeshSprite : UIWidget
{
    [Authored] public string SpriteName = "";

    public Mesh? Mesh { get; private set; }

    public void Set(UIMeshDrawData data)
    {
        Mesh = data.ToMesh();
        Repaint();
    }

    protected override void Build(QuadList quads, IUiArt art)
    {
        if (Mesh is null || SpriteName.Length == 0) return;
        var region = art.Sprite(SpriteName);
        var paint = QuadPaint.Of(Tint, region.Page);
        for (var i = 0; i + 2 < Mesh.Indices.Length; i += 3)
        {
            // A triangle is a quad with two corners in one place.
            var quad = quads.Add();
            for (var corner = 0; corner < 4; corner++)
            {
                ref readonly var vertex = ref Mesh.Vertices[Mesh.Indices[i + Math.Min(corner, 2)]];
                var uv = new Vector2(float.Lerp(region.Uv.X, region.Uv.Z, vertex.Uv.X), float.Lerp(region.Uv.W, region.Uv.Y, vertex.Uv.Y));
                quad[corner] = paint.At(vertex.Position.AsVector2(), uv);
            }
        }
    }
}
