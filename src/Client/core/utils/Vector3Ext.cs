namespace Client;

/// <summary>
/// A position or direction in whole thousandths of a tile, so that battles have the same result on every machine. A direction has the length 1000.
/// Results are calculated in single precision and rounded down.
/// </summary>
public record struct Vector3Ext(int x, int y, int z)
{
    public Vector3Ext(int x, int y) : this(x, y, 0) { }

    public Vector3Ext(Vector3 position) : this(Floor(position.X * (float)Units.PerTile), Floor(position.Y * (float)Units.PerTile), Floor(position.Z * (float)Units.PerTile)) { }

    public static Vector3Ext zero => default;
    public static Vector3Ext one => new(1000, 1000, 1000);
    public static Vector3Ext forward => new(0, 0, 1000);
    public static Vector3Ext back => new(0, 0, -1000);
    public static Vector3Ext up => new(0, 1000, 0);
    public static Vector3Ext down => new(0, -1000, 0);
    public static Vector3Ext left => new(-1000, 0, 0);
    public static Vector3Ext right => new(1000, 0, 0);

    public int this[int index]
    {
        readonly get => index switch { 0 => x, 1 => y, 2 => z, _ => throw InvalidIndex() };
        set
        {
            if (index == 0) x = value;
            else if (index == 1) y = value;
            else if (index == 2) z = value;
            else throw InvalidIndex();
        }
    }

    public readonly Vector3Ext normalized => Normalize(this);

    public readonly Vector3 toVector3() => new(x / (float)Units.PerTile, y / (float)Units.PerTile, z / (float)Units.PerTile);

    public readonly int magnitude() => Floor((float)Math.Sqrt(Floor(SquaredLength())));

    [ForScripts] public static int Magnitude(Vector3Ext a) => a.magnitude();

    /// <summary>Returns a vector with the same direction and the length of one tile, which is 1000 units.</summary>
    public static Vector3Ext Normalize(Vector3Ext value)
    {
        var length = value.magnitude();
        return length < 1 ? zero : value * (float)Units.PerTile / length;
    }

    public static long Dot(Vector3Ext lhs, Vector3Ext rhs) => unchecked(lhs.x * rhs.x + lhs.y * rhs.y + lhs.z * rhs.z);

    public static int Distance(Vector3Ext a, Vector3Ext b) => Floor((float)Math.Sqrt((a - b).SquaredLength()));

    public static Vector3Ext operator +(Vector3Ext a, Vector3Ext b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3Ext operator -(Vector3Ext a, Vector3Ext b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3Ext operator -(Vector3Ext a) => new(-a.x, -a.y, -a.z);
    public static Vector3Ext operator *(Vector3Ext a, float d) => new(Floor(a.x * d), Floor(a.y * d), Floor(a.z * d));
    public static Vector3Ext operator *(float d, Vector3Ext a) => a * d;
    public static Vector3Ext operator /(Vector3Ext a, float d) => new(Floor(a.x / d), Floor(a.y / d), Floor(a.z / d));

    public override readonly string ToString() => $"{{vector3ext,{x},{y},{z}}}";
    public readonly string ToString(string format) => $"({x}, {y}, {z})";

    readonly int SquaredLength() => unchecked(x * x + y * y + z * z);

    static int Floor(float value) => (int)MathF.Floor(value);

    static IndexOutOfRangeException InvalidIndex() => new("Invalid Vector3 index!");
}
