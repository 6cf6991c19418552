namespace Client;

/// <summary>How long a text has to stay that goes by itself.</summary>
public static class ReadingTime
{
    /// <summary>For people who read slowly, or in a language that they are only learning: ten letters a second.</summary>
    const float SecondsPerCharacter = 0.1f;

    public static float Of(string text) => UIInput.WeightOf(text) * SecondsPerCharacter;
}
