using System.Runtime.InteropServices;
using Mesh = Engine.Mesh;

namespace Renderer;

/// <summary>A mesh in the memory of the graphics card. Large meshes are split into pieces whose vertices fit 16-bit indices.</summary>
sealed unsafe class GpuMesh
{
    const int MaxVertices = 65535;

    sealed record Piece(uint Array, uint Vertices, uint Indices, int Count)
    {
        public InstanceBuffer.Source PoseSource;
    }

    readonly List<Piece> pieces = [];
    readonly WeakReference<Mesh> source;

    GpuMesh(Mesh mesh) => source = new WeakReference<Mesh>(mesh);

    public long LastUse { get; private set; }
    public int Version { get; private set; } = -1;
    public bool BendsInWind { get; private set; }

    /// <summary>Returns the mesh on the graphics card, after uploading any changes.</summary>
    public static GpuMesh Of(Mesh mesh, long frame, List<GpuMesh> all)
    {
        if (mesh.Handle is not GpuMesh gpu)
        {
            mesh.Handle = gpu = new GpuMesh(mesh);
            all.Add(gpu);
        }
        gpu.LastUse = frame;
        if (gpu.Version != mesh.Version) gpu.Upload(mesh);
        return gpu;
    }

    public void Unload()
    {
        Clear();
        if (source.TryGetTarget(out var mesh) && mesh.Handle == this) mesh.Handle = null;
    }

    public void Draw(InstanceBuffer? instances, int first, int count)
    {
        foreach (var piece in pieces)
        {
            Gl.BindVertexArray(piece.Array);
            if (instances is null)
            {
                Gl.DrawIndexed(piece.Count);
                continue;
            }
            instances.Bind(first, ref piece.PoseSource);
            Gl.DrawInstances(piece.Count, count);
        }
    }

    /// <summary>Describes the fields of the bound vertex buffer to the bound vertex array.</summary>
    public static void DescribeVertices()
    {
        Describe(0, 3, Gl.Float, nameof(Vertex.Position));
        Describe(1, 3, Gl.Float, nameof(Vertex.Normal));
        Describe(2, 3, Gl.Float, nameof(Vertex.OutlineNormal));
        Describe(3, 2, Gl.Float, nameof(Vertex.Uv));
        Describe(4, 4, Gl.Byte, nameof(Vertex.Color));
        Describe(5, 4, Gl.Byte, nameof(Vertex.Glow));
        Describe(6, 2, Gl.Byte, nameof(Vertex.Bone2));
    }

    static void Describe(uint slot, int parts, int kind, string field) =>
        Gl.SetAttribute(slot, parts, kind, sizeof(Vertex), (int)Marshal.OffsetOf<Vertex>(field));

    void Upload(Mesh mesh)
    {
        Clear();
        (Version, BendsInWind) = (mesh.Version, mesh.BendsInWind);
        if (mesh.Indices.Length == 0) return;
        if (mesh.Vertices.Length <= MaxVertices) Add(mesh.Vertices, Array.ConvertAll(mesh.Indices, static i => (ushort)i));
        else Split(mesh);
    }

    void Split(Mesh mesh)
    {
        var newIndices = new Dictionary<int, ushort>();
        var vertices = new List<Vertex>();
        var indices = new List<ushort>();
        for (var i = 0; i + 2 < mesh.Indices.Length; i += 3)
        {
            if (vertices.Count > MaxVertices - 3) Flush();
            for (var corner = i; corner < i + 3; corner++)
            {
                var index = mesh.Indices[corner];
                if (!newIndices.TryGetValue(index, out var newIndex))
                {
                    newIndices[index] = newIndex = (ushort)vertices.Count;
                    vertices.Add(mesh.Vertices[index]);
                }
                indices.Add(newIndex);
            }
        }
        Flush();

        void Flush()
        {
            Add(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(indices));
            newIndices.Clear();
            vertices.Clear();
            indices.Clear();
        }
    }

    void Add(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices)
    {
        var array = Gl.MakeVertexArray();
        Gl.BindVertexArray(array);
        fixed (Vertex* from = vertices)
        fixed (ushort* order = indices)
        {
            var buffer = Gl.LoadVertices(from, vertices.Length * sizeof(Vertex), false);
            DescribeVertices();
            var elements = Gl.LoadIndices(order, indices.Length * sizeof(ushort), false);
            pieces.Add(new Piece(array, buffer, elements, indices.Length));
        }
        Gl.BindVertexArray(0);
    }

    void Clear()
    {
        foreach (var piece in pieces)
        {
            Gl.DeleteVertexArray(piece.Array);
            Gl.DeleteBuffer(piece.Vertices);
            Gl.DeleteBuffer(piece.Indices);
        }
        pieces.Clear();
    }
}
