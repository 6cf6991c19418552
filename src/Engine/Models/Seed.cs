namespace Engine;

/// <summary>Converts a name to a number that is the same in every run.</summary>
public static class Seed
{
    public static uint Of(string name)
    {
        var hash = (uint)State.HashOf(name);
        return hash ^ hash >> 15;
    }
}
