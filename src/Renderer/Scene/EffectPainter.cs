using System.Numerics;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>Draws what particles, rings and trails made for one view.</summary>
sealed unsafe class EffectPainter : IDisposable
{
    readonly Stream<Vertex> solid = new(GpuMesh.DescribeVertices);
    readonly Stream<SparkVertex> sparks = new(DescribeSparks);

    public EffectBatch Batch { get; } = new();

    public void Gather(RenderScene around, in VisibilityFilter sight, Vector3 eye, Quaternion turn, bool parallel)
    {
        Batch.Begin(eye, turn, parallel);
        foreach (var effect in around.Effects)
        {
            if (effect.IsLive && sight.Includes(effect.Node)) effect.Draw(Batch);
        }
        solid.Upload(Batch.Solid);
        sparks.Upload(Batch.Sparks);
    }

    /// <param name="poses">Holds one pose that moves the world to the camera.</param>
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
        Rlgl.SetVertexAttribute(0, 3, 0x1406, false, sizeof(SparkVertex), 0);
        Rlgl.SetVertexAttribute(1, 2, 0x1406, false, sizeof(SparkVertex), sizeof(Vector3));
        Rlgl.SetVertexAttribute(2, 4, 0x1401, true, sizeof(SparkVertex), sizeof(Vector3) + sizeof(Vector2));
        for (uint slot = 0; slot < 3; slot++) Rlgl.EnableVertexAttribute(slot);
    }

    /// <summary>Triangles that are new in every frame.</summary>
    sealed class Stream<T>(Action describe) : IDisposable where T : unmanaged
    {
        const int MostVertices = 65535;

        ushort[] order = new ushort[1024];
        uint array, vertices, indices;
        int vertexRoom, indexRoom;
        InstanceBuffer.Source source;

        public int Count { get; private set; }

        public void Upload(TriangleList<T> list)
        {
            Count = 0;
            if (list.IndexCount == 0) return;
            if (list.VertexCount > MostVertices) Log.ErrorOnce("More effects than one view can hold; some are left out");
            if (list.VertexCount > vertexRoom || list.IndexCount > indexRoom) Make(list);
            for (var i = 0; i + 2 < list.IndexCount; i += 3)
            {
                var (a, b, c) = (list.Indices[i], list.Indices[i + 1], list.Indices[i + 2]);
                if (Math.Max(a, Math.Max(b, c)) > MostVertices) break;
                order[Count++] = (ushort)a;
                order[Count++] = (ushort)b;
                order[Count++] = (ushort)c;
            }
            fixed (T* from = list.Vertices) Rlgl.UpdateVertexBuffer(vertices, from, list.VertexCount * sizeof(T), 0);
            Rlgl.EnableVertexArray(array);
            fixed (ushort* from = order) Rlgl.UpdateVertexBufferElements(indices, from, Count * sizeof(ushort), 0);
            Rlgl.DisableVertexArray();
        }

        public void Draw(InstanceBuffer? poses, int pose)
        {
            if (Count == 0) return;
            Rlgl.EnableVertexArray(array);
            if (poses is null)
            {
                Rlgl.DrawVertexArrayElements(0, Count, null);
                return;
            }
            poses.Bind(pose, ref source);
            Rlgl.DrawVertexArrayElementsInstanced(0, Count, null, 1);
        }

        void Make(TriangleList<T> list)
        {
            Dispose();
            vertexRoom = list.Vertices.Length;
            indexRoom = list.Indices.Length;
            order = new ushort[indexRoom];
            array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(array);
            fixed (T* from = list.Vertices) vertices = Rlgl.LoadVertexBuffer(from, vertexRoom * sizeof(T), true);
            describe();
            fixed (ushort* from = order) indices = Rlgl.LoadVertexBufferElement(from, indexRoom * sizeof(ushort), true);
            Rlgl.DisableVertexArray();
        }

        public void Dispose()
        {
            if (array == 0) return;
            Rlgl.UnloadVertexArray(array);
            Rlgl.UnloadVertexBuffer(vertices);
            Rlgl.UnloadVertexBuffer(indices);
            array = 0;
            vertexRoom = indexRoom = 0;
            source = default;
        }
    }
}
