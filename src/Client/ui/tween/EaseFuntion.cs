namespace Client;

/// <summary>The ways from one value to another. Each takes the time, the start, the change and the whole time.</summary>
public static class EaseFuntion
{
    public static float Linear(float t, float b, float c, float d) => t >= d ? b + c : b + c * t / d;
}
