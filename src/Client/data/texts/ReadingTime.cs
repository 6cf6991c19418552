namespace Client;

/// <summary>The time, in seconds, that a text should stay visible before it disappears.</summary>
public static class ReadingTime
{
    /// <summary>The time for reading a character. Ten characters per second suit people who read slowly or are still learning the language.</summary>
    const float SecondsPerCharacter = 0.1f;

    public static float Of(string text) => UIInput.WeightOf(text) * SecondsPerCharacter;
}
