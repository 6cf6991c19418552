namespace Engine;

/// <summary>The bones of one kind of figure. Parents come before their children.</summary>
public sealed class Rig
{
    readonly string[] names;
    readonly int[] parents;
    readonly BoneRecipe[] bones;

    public Rig(string name, RigRecipe recipe)
    {
        Name = name;
        Recipe = recipe;
        names = [.. recipe.Bones.Keys];
        bones = [.. recipe.Bones.Values];
        parents = Array.ConvertAll(bones, b => b.Parent is null ? -1 : Array.IndexOf(names, b.Parent));
        for (var i = 0; i < parents.Length; i++)
        {
            if (bones[i].Parent is not null && (parents[i] < 0 || parents[i] >= i))
                throw new ArtException($"content/art/rigs.json: {name}, {names[i]}: its parent \"{bones[i].Parent}\" must come first");
        }
        if (IndexOf(recipe.Root) < 0) throw new ArtException($"content/art/rigs.json: {name}: there is no bone \"{recipe.Root}\"");
    }

    public string Name { get; }
    public RigRecipe Recipe { get; }
    public int Count => names.Length;

    public string NameOf(int bone) => names[bone];
    public int ParentOf(int bone) => parents[bone];
    public BoneRecipe this[int bone] => bones[bone];
    public int IndexOf(string name) => Array.IndexOf(names, name);

    public float ToneAt(float y)
    {
        var tone = Recipe.Rise.X;
        var low = Recipe.Rise.Y;
        var high = Recipe.Rise.Z;
        return high <= low ? 0 : tone * (1 - Math.Clamp((y - low) / (high - low), 0, 1));
    }

    public RigPose Rest(float size = 1, IReadOnlyDictionary<string, Vector3>? shape = null)
    {
        var pose = new RigPose(size, new Vector3[Count], new Vector3[Count], new Matrix4x4[Count]);
        for (var i = 0; i < Count; i++)
        {
            var parent = parents[i];
            pose.Scales[i] = shape is not null && shape.TryGetValue(bones[i].Group, out var scale) ? scale : Vector3.One;
            pose.Offsets[i] = bones[i].At * (parent < 0 ? new Vector3(size) : pose.Scales[parent]);
            var local = Matrix4x4.CreateFromQuaternion(Angles.ToRotation(bones[i].Rot)) * Matrix4x4.CreateTranslation(pose.Offsets[i]);
            pose.Matrices[i] = parent < 0 ? Matrix4x4.CreateScale(size) * local : local * pose.Matrices[parent];
        }
        return pose;
    }

    /// <summary>Returns the name of the same bone on the other side of the body, by exchanging R and L.</summary>
    public static string MirrorBoneName(string bone) => string.Join(' ', bone.Split(' ').Select(w => w switch { "R" => "L", "L" => "R", _ => w }));
}

/// <summary>
/// Size is the scale of the whole figure. Each array has one element per bone: the scale of the body part to which the bone belongs, the bone's
/// offset from its parent, and the bone's transform within the figure.
/// </summary>
public readonly record struct RigPose(float Size, Vector3[] Scales, Vector3[] Offsets, Matrix4x4[] Matrices);
