using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>The pose of one copy of a mesh, relative to the camera.</summary>
[StructLayout(LayoutKind.Sequential)]
struct Instance
{
    public Vector4 RowX, RowY, RowZ;
    /// <summary>Only x is used: the height of the ground minus the height of the camera.</summary>
    public Vector4 GroundHeight;

    public Instance(in Matrix4x4 m, Vector3 eye, float ground)
    {
        RowX = new Vector4(m.M11, m.M21, m.M31, m.M41 - eye.X);
        RowY = new Vector4(m.M12, m.M22, m.M32, m.M42 - eye.Y);
        RowZ = new Vector4(m.M13, m.M23, m.M33, m.M43 - eye.Z);
        GroundHeight = new Vector4(ground - eye.Y, 0, 0, 0);
    }
}

/// <summary>The poses of everything that is drawn in one view, in a single buffer that never shrinks.</summary>
sealed unsafe class InstanceBuffer : IDisposable
{
    const uint FirstSlot = 7;

    Instance[] items = new Instance[1024];
    int count, room;
    uint buffer;
    /// <summary>A unique number for the buffer. The driver's own number is not unique, since drivers reuse the numbers of deleted buffers.</summary>
    int number;
    static int lastNumber;

    public void Clear() => count = 0;

    public int Add(ReadOnlySpan<Instance> more)
    {
        var first = count;
        count += more.Length;
        if (count > items.Length) Array.Resize(ref items, Math.Max(count, items.Length * 2));
        more.CopyTo(items.AsSpan(first));
        return first;
    }

    public void Upload()
    {
        fixed (Instance* from = items)
        {
            if (room < items.Length)
            {
                Dispose();
                room = items.Length;
                buffer = Gl.LoadVertices(from, room * sizeof(Instance), true);
                number = ++lastNumber;
            }
            else if (count > 0)
            {
                Gl.UpdateVertices(buffer, from, count * sizeof(Instance), room * sizeof(Instance));
            }
        }
    }

    /// <summary>
    /// The buffer and index from which a vertex array reads its poses. Remembered for each vertex array, so that unchanged scenes need no new
    /// binding.
    /// </summary>
    public record struct Source(int Buffer, int First);

    /// <summary>Makes the bound vertex array read its poses from this buffer, starting at an index.</summary>
    public void Bind(int first, ref Source known)
    {
        if (known == new Source(number, first)) return;
        var isNew = known.Buffer == 0;
        known = new Source(number, first);
        Gl.BindVertices(buffer);
        for (var row = 0; row < 4; row++)
        {
            var slot = FirstSlot + (uint)row;
            Gl.SetAttribute(slot, 4, Gl.Float, sizeof(Instance), first * sizeof(Instance) + row * sizeof(Vector4));
            if (isNew) Gl.SetPerInstance(slot);
        }
    }

    public void Dispose()
    {
        if (buffer != 0) Gl.DeleteBuffer(buffer);
        buffer = 0;
        room = 0;
    }
}
