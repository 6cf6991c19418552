namespace Client;

public sealed class UIMeshDrawData
{
    public string name = "";
    public Vector3[] vertices = [];
    /// <summary>The texture coordinates of the vertices. (0, 0) is the lower left corner of the image.</summary>
    public Vector2[] uv = [];
    public int[] vert2bone = [];
    public int[] triangles = [];

    public int vertexCount => vertices.Length;

    public Mesh ToMesh() => new(name, [.. vertices.Select((position, i) => new Vertex { Position = position, Uv = uv[i] })], triangles);
}

/// <summary>Draws an image on a mesh instead of a rectangle, so that animations can move the vertices.</summary>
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
            // Draws each triangle as a quad whose last two corners are identical, since the interface can only draw quads.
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
