namespace Client;

/// <summary>The time, in seconds, that a text should stay visible before it disappears.</summary>
public static class ReadingTime
{
    /// <summary>Ten characters per second, for people who read slowly or are still learning the language.</summary>
    const float SecondsPerCharacter = 0.1f;

    public static float Of(string text) => UIInput.WeightOf(text) * SecondsPerCharacter;
}
