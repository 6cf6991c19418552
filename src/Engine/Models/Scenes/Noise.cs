namespace Engine;

/// <summary>Smooth random values over a plane, from 0 to 1.</summary>
public static class Noise
{
    public static float At(float x, float z, int seed)
    {
        var (x0, z0) = (MathF.Floor(x), MathF.Floor(z));
        var (u, v) = (Smooth(x - x0), Smooth(z - z0));
        var near = float.Lerp(Corner(x0, z0, seed), Corner(x0 + 1, z0, seed), u);
        var far = float.Lerp(Corner(x0, z0 + 1, seed), Corner(x0 + 1, z0 + 1, seed), u);
        return float.Lerp(near, far, v);
    }

    static float Smooth(float t) => t * t * (3 - 2 * t);

    static float Corner(float x, float z, int seed) => new Dice(seed, unchecked((int)x * 73856093 ^ (int)z * 19349663)).Next();
}
