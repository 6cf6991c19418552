using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A part of a 3D model: a primitive with its size, position and colour. content/art/format.md explains all fields.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "p")]
[JsonDerivedType(typeof(BallPart), "ball")]
[JsonDerivedType(typeof(LathePart), "lathe")]
[JsonDerivedType(typeof(LimbPart), "limb")]
[JsonDerivedType(typeof(BoxPart), "box")]
[JsonDerivedType(typeof(PlatePart), "plate")]
[JsonDerivedType(typeof(LockPart), "lock")]
[JsonDerivedType(typeof(StrandPart), "strand")]
[JsonDerivedType(typeof(DecalPart), "decal")]
[JsonDerivedType(typeof(MeshPart), "mesh")]
public abstract class Part
{
    Facets? made;

    /// <summary>The file, 3D model and number of the part, for error messages.</summary>
    [JsonIgnore] public string Place { get; set; } = "part";

    public string? Id { get; set; }
    public Vector3 At { get; set; }
    public Vector3 Rot { get; set; }
    public Vector3 Scale { get; set; } = Vector3.One;
    public string? Bone { get; set; }
    public string Slot { get; set; } = "main";
    public float Tone { get; set; }
    public Vector2? Grad { get; set; }
    public float Glow { get; set; }
    public float? Shine { get; set; }
    public bool Mirror { get; set; }
    public float? Crease { get; set; }
    public float? Ink { get; set; }
    public Follow? Follow { get; set; }

    [JsonIgnore] public virtual float DefaultCrease => 60;
    [JsonIgnore] public virtual float DefaultInk => 1;

    /// <summary>The ID of the <see cref="BallPart"/> on whose surface this part is. Null if the part is not on a ball.</summary>
    [JsonIgnore] public virtual string? Base => null;

    /// <summary>
    /// Copies the part into a larger 3D model that uses this part's model as a kit. Returns two copies if the part is mirrored, otherwise one.
    /// </summary>
    public IEnumerable<Part> CopyInto(PlacedKit kit)
    {
        yield return Copy(kit, this);
        if (!Mirror) yield break;
        var twin = (Part)MemberwiseClone();
        twin.At = At with { X = -At.X };
        var turn = Angles.ToRotation(Rot);
        twin.Rot = Angles.FromRotation(new Quaternion(turn.X, -turn.Y, -turn.Z, turn.W));
        twin.Scale = Scale with { X = -Scale.X };
        twin.Bone = Bone is null ? null : Rig.MirrorBoneName(Bone);
        yield return Copy(kit, twin);
    }

    static Part Copy(PlacedKit kit, Part original)
    {
        var part = (Part)original.MemberwiseClone();
        var turn = Angles.ToRotation(kit.Rot);
        part.Mirror = false;
        part.At = kit.At + Vector3.Transform(original.At * kit.Size, turn);
        part.Rot = Angles.FromRotation(turn * Angles.ToRotation(original.Rot));
        part.Scale = original.Scale * kit.Size;
        part.Slot = kit.Slots.GetValueOrDefault(original.Slot, original.Slot);
        return part;
    }

    protected abstract Solid Build(BallPart? ball);

    /// <summary>
    /// Returns the part's triangles in its own space. They are cached after the first call. Parts on the surface of a ball override this method and
    /// cache one result for each ball.
    /// </summary>
    public virtual Facets On(BallPart? ball) => made ??= Cut(ball);

    protected Facets Cut(BallPart? ball) => Facets.Of(Build(ball), Crease ?? DefaultCrease);
}

/// <summary>A 3D model within another one.</summary>
public sealed record PlacedKit
{
    public required string Kit { get; set; }
    public Vector3 At { get; set; }
    public Vector3 Rot { get; set; }
    public float Size { get; set; } = 1;
    /// <summary>Maps colour slots of the 3D model to the slots that replace them.</summary>
    public Dictionary<string, string> Slots { get; set; } = [];
}

/// <summary>A point of a 3D model that becomes a node.</summary>
public sealed record KitPoint
{
    public required string Point { get; set; }
    public Vector3 At { get; set; }
    public float Yaw { get; set; }
    /// <summary>An optional 3D model that is shown at the point. The game can hide it by deactivating the node.</summary>
    public string? Kit { get; set; }
}

/// <summary>Lets one or two further bones bend a part. Their influence grows from 0 at height Y0 to Most at height Y1.</summary>
public sealed record Follow(string[] Bones, float Y0, float Y1, float Most)
{
    public float Weight(float x, float y)
    {
        var weight = Math.Clamp((y - Y0) / (Y1 - Y0), 0f, 1f) * Most;
        return Bones.Length == 1 ? weight : weight * (0.5f + 0.5f * Math.Min(1f, MathF.Abs(x) / 0.08f));
    }

    public string Bone(float x) => Bones.Length == 1 || x >= 0 ? Bones[0] : Bones[1];
}

public abstract class SurfacePart : Part
{
    readonly System.Runtime.CompilerServices.ConditionalWeakTable<BallPart, Facets> made = [];

    public override Facets On(BallPart? ball) =>
        ball is null ? throw new ArtException($"{Place}: no ball has the id \"{Base}\"") : made.GetValue(ball, Cut);
}
