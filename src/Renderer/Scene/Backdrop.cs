using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

/// <summary>
/// What stands still while the camera does: ground, buildings, sky. Without a graphics card they take most of a picture's time,
/// so they are drawn once, and what moves is drawn over a copy.
/// </summary>
sealed class Backdrop(Surfaces surfaces)
{
    /// <summary>Frames without a change after which something rests.</summary>
    const int Calm = 3;

    sealed class Body
    {
        public Instance[] Poses = [];
        public int Version, Frames;
        public bool IsShown;
    }

    readonly Dictionary<(GpuMesh, MaterialState), Body> bodies = new(ByReference.Instance);
    SceneUniforms light;
    (ClearKind Clear, Engine.Color Background, float Lamps) view;
    Surface? picture;
    int shown;

    /// <summary>Light, air and camera were the same in the last two pictures.</summary>
    public bool IsCalm { get; private set; }

    /// <summary>Finds out what rests, and marks it.</summary>
    /// <param name="isOld">It has to be drawn anew.</param>
    /// <returns>Where it is drawn; null when all moves, as it does while the camera moves.</returns>
    public Surface? Find(DrawSet seen, in SceneUniforms uniforms, Camera camera, float lamps, Surface to, long frame, out bool isOld)
    {
        isOld = false;
        IsCalm = !IsNew(uniforms with { Wind = default, Bloom = default }, (camera.Clear, camera.Background, lamps));
        if (!IsCalm || to.Frame == 0) return null;
        var isBlowing = uniforms.Wind != Vector4.Zero;
        var (resting, known) = (0, 0);
        foreach (var batch in seen.Used)
        {
            if (!Rests(batch, isBlowing, out var body)) continue;
            batch.Rests = true;
            resting++;
            if (body.IsShown) known++;
        }
        if (resting == 0 || surfaces.Get("backdrop", to.Width, to.Height, frame, withDepth: true) is not { } surface) return null;
        isOld = surface != picture || resting != known || known != shown;
        if (isOld) Remember(surface, seen.Used, resting);
        return surface;
    }

    /// <summary>Covers a surface of the same size, distances included.</summary>
    public void Show(Surface to) => picture!.CopyTo(to, withDepth: true);

    /// <summary>Whatever changes about light, air and camera changes all bodies.</summary>
    bool IsNew(SceneUniforms lightNow, (ClearKind, Engine.Color, float) viewNow)
    {
        if (viewNow == view && Bytes(ref lightNow).SequenceEqual(Bytes(ref light))) return false;
        (light, view) = (lightNow, viewNow);
        Forget();
        return true;
    }

    static ReadOnlySpan<byte> Bytes(ref SceneUniforms values) => MemoryMarshal.AsBytes(new ReadOnlySpan<SceneUniforms>(ref values));

    bool Rests(Batch batch, bool isBlowing, out Body body)
    {
        if (!bodies.TryGetValue((batch.Mesh, batch.Material), out body!)) bodies[(batch.Mesh, batch.Material)] = body = new Body();
        var poses = MemoryMarshal.AsBytes(batch.Items);
        if (body.Version == batch.Mesh.Version && poses.SequenceEqual(MemoryMarshal.AsBytes(body.Poses.AsSpan()))) body.Frames++;
        else (body.Poses, body.Version, body.Frames) = (batch.Items.ToArray(), batch.Mesh.Version, 0);
        // See-through things that stand up are drawn from the back to the front. What lies under a figure soon moves again.
        return body.Frames >= Calm && !batch.Material.Kind.StandsIn && batch.Material.IsPlain && (!batch.Material.SeeThrough || batch.Material.Kind.LiesFlat) && !(isBlowing && batch.Mesh.Bends);
    }

    void Remember(Surface surface, List<Batch> batches, int resting)
    {
        (picture, shown) = (surface, resting);
        foreach (var body in bodies.Values) body.IsShown = false;
        foreach (var batch in batches) bodies[(batch.Mesh, batch.Material)].IsShown = batch.Rests;
    }

    /// <summary>Lets go of what no picture has shown since a frame.</summary>
    public void Sweep(long olderThan)
    {
        foreach (var (mesh, material) in bodies.Keys)
        {
            if (mesh.LastUse < olderThan) bodies.Remove((mesh, material));
        }
    }

    void Forget()
    {
        bodies.Clear();
        picture = null;
    }
}
