using System.Numerics;

namespace Client;

/// <summary>A place in whole thousandths of a tile, so that battles reckon the same on every machine.</summary>
public readonly record struct Vector3Ext(int x, int y, int z)
{
    const float Thousand = 1000;

    public Vector3Ext(Vector3 position) : this(Whole(position.X), Whole(position.Y), Whole(position.Z)) { }

    public Vector3 toVector3() => new Vector3(x, y, z) / Thousand;

    public static Vector3Ext operator +(Vector3Ext a, Vector3Ext b) => new(a.x + b.x, a.y + b.y, a.z + b.z);

    static int Whole(float value) => (int)MathF.Floor(value * Thousand);
}
