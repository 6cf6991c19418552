namespace Client;

/// <summary>How long a text has to stay that goes by itself.</summary>
public static class ReadingTime
{
    /// <summary>For people who read slowly, or in a language that they are only learning: 200 letters a minute.</summary>
    const float SecondsALetter = 0.3f;

    public static float Of(string text) => UIInput.WeightOf(text) * SecondsALetter;
}
