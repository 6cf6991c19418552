using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The warm light that lamps and lit windows cast on the ground after dark.</summary>
static class LampGlow
{
    /// <summary>The height at which the pool of light on the ground is drawn: just above floors that players place.</summary>
    const float Height = 0.052f;
    /// <summary>Parts within this distance of each other belong to the same lamp.</summary>
    const float MaxPartDistance = 0.5f;
    /// <summary>The minimum glow at which a part of a mesh counts as a lamp, on a scale from 0 to 255.</summary>
    const byte MinGlow = 170;

    static readonly SoftDisc disc = new(new Color(0xff, 0xb4, 0x58), 12, (0, 0.5f), (0.5f, 0.2f), (1, 0));
    static readonly ConditionalWeakTable<Mesh, Mesh> cache = [];

    public static Material Material { get; } = new("Wox/scene/lamp_glow");

    /// <summary>Returns the mesh of the light, or null if the object has no lamps near the ground.</summary>
    public static Mesh? Around(Mesh thing)
    {
        var mesh = cache.GetValue(thing, Build);
        return mesh.Indices.Length > 0 ? mesh : null;
    }

    /// <summary>A lamp or a lit window. The sums over its triangles are weighted by the triangles' areas.</summary>
    sealed class Lamp
    {
        public Vector3 CenterSum, NormalSum;
        public float Area;

        public Vector3 Middle => CenterSum / Area;
    }

    static Mesh Build(Mesh thing)
    {
        var builder = new MeshBuilder { Glow = byte.MaxValue };
        foreach (var lamp in Lamps(thing)) AddGlow(builder, lamp);
        return builder.ToMesh(thing.Name + " glow");
    }

    static List<Lamp> Lamps(Mesh thing)
    {
        var lamps = new List<Lamp>();
        for (var i = 0; i < thing.Indices.Length; i += 3)
        {
            ref readonly var corner = ref thing.Vertices[thing.Indices[i]];
            if (corner.Glow < MinGlow || !IsWarm(corner.Color)) continue;
            var (a, b, c) = (corner.Position, thing.Vertices[thing.Indices[i + 1]].Position, thing.Vertices[thing.Indices[i + 2]].Position);
            var (middle, area) = ((a + b + c) / 3, Vector3.Cross(b - a, c - a).Length() / 2);
            if (area <= 0 || Vector3.Dot(corner.Normal, middle - thing.Bounds.Center) <= 0) continue;
            if (lamps.Find(lamp => Vector3.Distance(lamp.Middle, middle) < MaxPartDistance) is not { } found) lamps.Add(found = new Lamp());
            found.CenterSum += middle * area;
            found.NormalSum += corner.Normal * area;
            found.Area += area;
        }
        return lamps;
    }

    /// <summary>Whether a glowing surface has the warm colour of fire, a lamp or a window. Magic and the gloom glow in other colours.</summary>
    static bool IsWarm(Color color) => color.R > 200 && color.G > color.R * 0.55f && color.B < color.R * 0.65f;

    static void AddGlow(MeshBuilder builder, Lamp lamp)
    {
        var middle = lamp.Middle;
        var strength = Math.Clamp(MathF.Sqrt(lamp.Area) * 1.6f, 0.3f, 1) * Math.Clamp(1.35f - 0.25f * middle.Y, 0, 1);
        if (strength <= 0) return;
        var outwards = new Vector3(lamp.NormalSum.X, 0, lamp.NormalSum.Z);
        if (outwards.LengthSquared() > 0) middle += Vector3.Normalize(outwards) * (0.3f + 0.2f * middle.Y);
        disc.AddTo(builder, middle with { Y = Height }, 1.3f + 0.5f * lamp.Middle.Y, strength);
    }
}
