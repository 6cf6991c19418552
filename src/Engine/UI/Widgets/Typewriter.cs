namespace Engine;

/// <summary>
/// Shows the text of its label character by character. The speed does not depend on the game's time scale. The whole text is laid out first, so that
/// visible characters do not move when new ones appear.
/// </summary>
public sealed class Typewriter : Component
{
    /// <summary>The number of characters that fade in at the same time.</summary>
    const int FadingCharacters = 3;

    [Authored] float lettersPerSecond = 50;
    /// <summary>
    /// The pause after a comma, as the number of characters that would appear in this time. After a sentence, it is three times as long.
    /// </summary>
    [Authored] float rest = 4;

    UILabel label = null!;
    string text = "";
    int next;
    float pendingCharacters;

    public bool IsTyping { get; private set; }

    /// <summary>Raised when the whole text is visible, also after <see cref="Complete"/>.</summary>
    public event Action? Finished;

    public void Restart()
    {
        text = label.Marks ? UILabel.StripTags(label.Text) : label.Text;
        next = 0;
        pendingCharacters = 0;
        IsTyping = true;
        label.Repaint();
    }

    public void Complete()
    {
        if (!IsTyping) return;
        IsTyping = false;
        label.Repaint();
        Finished?.Invoke();
    }

    protected internal override void OnCreate()
    {
        label = Node.Get<UILabel>() ?? throw new InvalidOperationException($"{Node.Name} has no label to write on");
        label.GlyphsLaidOut += HideUntyped;
    }

    protected internal override void OnDestroy() => label.GlyphsLaidOut -= HideUntyped;

    protected internal override void OnUpdate()
    {
        if (!IsTyping) return;
        for (pendingCharacters += World.Clock.UnscaledDelta * lettersPerSecond; pendingCharacters > 0 && next < text.Length; next++)
            pendingCharacters -= 1 + PauseAfter(next);
        if (next < text.Length) label.Repaint();
        else Complete();
    }

    /// <summary>Returns the pause after a character. Punctuation marks within a word or number cause no pause.</summary>
    float PauseAfter(int index) => index + 1 >= text.Length || !char.IsWhiteSpace(text[index + 1]) ? 0 : text[index] switch
    {
        ',' or ';' or ':' or '،' or '؛' => rest,
        '.' or '!' or '?' or '؟' or '…' => rest * 3,
        _ => 0,
    };

    void HideUntyped(UILabel _, Span<UiVertex> vertices, ReadOnlySpan<int> textIndices)
    {
        if (!IsTyping) return;
        for (var i = 0; i < textIndices.Length; i++)
        {
            var opacity = Math.Clamp((next - textIndices[i]) / (float)(FadingCharacters + 1), 0, 1);
            foreach (ref var vertex in vertices.Slice(i * 4, 4)) vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * opacity) };
        }
    }
}
