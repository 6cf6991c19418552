namespace Engine;

/// <summary>A random number generator. The same seed gives the same numbers on every machine and in every version of the game.</summary>
public struct Dice(int seed, int salt = 0)
{
    ulong state = (ulong)(uint)seed << 32 | (uint)salt;

    public float Next()
    {
        state += 0x9E3779B97F4A7C15;
        var z = state;
        z = (z ^ z >> 30) * 0xBF58476D1CE4E5B9;
        z = (z ^ z >> 27) * 0x94D049BB133111EB;
        return (float)((z ^ z >> 31) >> 40) / (1 << 24);
    }

    public float Within(float low, float high) => low + (high - low) * Next();
    public float Within(Vector2 range) => Within(range.X, range.Y);
    public int Below(int count) => (int)(Next() * count);
    public T Pick<T>(IReadOnlyList<T> from) => from[Below(from.Count)];
}
