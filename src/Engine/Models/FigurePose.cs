using System.Globalization;

namespace Engine;

/// <summary>
/// A moment of a figure's animation, written as STATE@SECOND or STATE@SECOND@TURN. TURN is the angle, in degrees, by which the figure is rotated in a
/// picture.
/// </summary>
public readonly record struct FigurePose(string State, float Second, float Turn)
{
    const string StateSetName = "battle";

    /// <exception cref="FormatException">The text is not a pose.</exception>
    public static FigurePose Parse(string text)
    {
        if (text.Split('@') is not { Length: 2 or 3 } parts || parts[0].Length == 0)
            throw new FormatException($"\"{text}\" is not a pose: expected STATE@SECOND or STATE@SECOND@TURN");
        return new FigurePose(parts[0], Number(parts[1]), parts.Length > 2 ? Number(parts[2]) : 0);
    }

    static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"not a number: {text}");

    public void Hold(Figure figure)
    {
        var animator = figure.Node.Get<Animator>()!;
        animator.Set = StateSetName;
        animator.PlayAt(State, Second);
        animator.Step(0);
        animator.Enabled = false;
    }
}
