namespace Renderer;

sealed unsafe class EffectPainter : IDisposable
{
    readonly Stream<Vertex> solid = new(GpuMesh.DescribeVertices);
    readonly Stream<SparkVertex> sparks = new(DescribeSparks);

    public EffectBatch Batch { get; } = new();

    public void Gather(RenderScene scene, in VisibilityFilter sight, Vector3 eye, Quaternion turn, bool parallel)
    {
        Batch.Begin(eye, turn, parallel);
        foreach (var effect in scene.Effects)
        {
            if (effect.IsLive && sight.Includes(effect.Node)) effect.Draw(Batch);
        }
        solid.Upload(Batch.Solid);
        sparks.Upload(Batch.Sparks);
    }

    /// <param name="poses">The buffer of all poses. The entry at the index <paramref name="pose"/> converts positions in the world to positions
    /// relative to the camera.</param>
    public void DrawSolid(InstanceBuffer poses, int pose) => solid.Draw(poses, pose);

    public void DrawSparks() => sparks.Draw(null, 0);

    public bool HasSolid => solid.Count > 0;
    public bool HasSparks => sparks.Count > 0;

    public void Dispose()
    {
        solid.Dispose();
        sparks.Dispose();
    }

    static void DescribeSparks()
    {
        Gl.SetAttribute(0, 3, Gl.Float, sizeof(SparkVertex), 0);
        Gl.SetAttribute(1, 2, Gl.Float, sizeof(SparkVertex), sizeof(Vector3));
        Gl.SetAttribute(2, 4, Gl.Byte, sizeof(SparkVertex), sizeof(Vector3) + sizeof(Vector2));
    }

    /// <summary>Uploads and draws triangles that are different in every frame.</summary>
    sealed class Stream<T>(Action describe) : IDisposable where T : unmanaged
    {
        const int MaxVertices = 65535;

        ushort[] order = new ushort[1024];
        uint array, vertices, indices;
        int vertexCapacity, indexCapacity;
        InstanceBuffer.Source source;

        public int Count { get; private set; }

        public void Upload(TriangleList<T> list)
        {
            Count = 0;
            if (list.IndexCount == 0) return;
            if (list.VertexCount > MaxVertices) Log.ErrorOnce("Too many effects in one view; some are not drawn");
            if (list.VertexCount > vertexCapacity || list.IndexCount > indexCapacity) Make(list);
            for (var i = 0; i + 2 < list.IndexCount; i += 3)
            {
                var (a, b, c) = (list.Indices[i], list.Indices[i + 1], list.Indices[i + 2]);
                if (Math.Max(a, Math.Max(b, c)) > MaxVertices) break;
                order[Count++] = (ushort)a;
                order[Count++] = (ushort)b;
                order[Count++] = (ushort)c;
            }
            fixed (T* from = list.Vertices) Gl.UpdateVertices(vertices, from, list.VertexCount * sizeof(T), vertexCapacity * sizeof(T));
            Gl.BindVertexArray(array);
            fixed (ushort* from = order) Gl.UpdateIndices(indices, from, Count * sizeof(ushort), indexCapacity * sizeof(ushort));
            Gl.BindVertexArray(0);
        }

        public void Draw(InstanceBuffer? poses, int pose)
        {
            if (Count == 0) return;
            Gl.BindVertexArray(array);
            if (poses is null)
            {
                Gl.DrawIndexed(Count);
                return;
            }
            poses.Bind(pose, ref source);
            Gl.DrawInstances(Count, 1);
        }

        void Make(TriangleList<T> list)
        {
            Dispose();
            vertexCapacity = list.Vertices.Length;
            indexCapacity = list.Indices.Length;
            order = new ushort[indexCapacity];
            array = Gl.MakeVertexArray();
            Gl.BindVertexArray(array);
            fixed (T* from = list.Vertices) vertices = Gl.LoadVertices(from, vertexCapacity * sizeof(T), true);
            describe();
            fixed (ushort* from = order) indices = Gl.LoadIndices(from, indexCapacity * sizeof(ushort), true);
            Gl.BindVertexArray(0);
        }

        public void Dispose()
        {
            if (array == 0) return;
            Gl.DeleteVertexArray(array);
            Gl.DeleteBuffer(vertices);
            Gl.DeleteBuffer(indices);
            array = 0;
            vertexCapacity = indexCapacity = 0;
            source = default;
        }
    }
}
