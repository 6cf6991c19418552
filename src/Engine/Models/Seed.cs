namespace Engine;

/// <summary>Converts a name to a number that is the same in every run.</summary>
public static class Seed
{
    public static uint Of(string name)
    {
        var hash = 2166136261u;
        foreach (var letter in name) hash = (hash ^ letter) * 16777619u;
        return hash ^ hash >> 15;
    }
}
