namespace Engine;

/// <summary>Lets the text of its label appear letter by letter, in real time. The label's lines are laid out whole, so nothing moves.</summary>
public sealed class Typewriter : Component
{
    /// <summary>How many letters appear one after the other before the first of them stands out fully.</summary>
    const int Fading = 3;

    [Authored] float lettersPerSecond = 50;
    /// <summary>How many letters' time passes after a comma, and three times as much after a sentence.</summary>
    [Authored] float rest = 4;

    UILabel label = null!;
    string text = "";
    int next, shown;
    float credit;

    public bool IsTyping { get; private set; }

    /// <summary>Runs each time a text has been written to its end, also when somebody did not want to wait.</summary>
    public event Action? Finished;

    /// <summary>Writes what the label holds from its first letter on.</summary>
    public void Restart()
    {
        text = label.Marks ? UILabel.StripMarks(label.Text) : label.Text;
        (next, shown, credit, IsTyping) = (0, 0, 0, true);
        label.Repaint();
    }

    /// <summary>Shows the rest at once.</summary>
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
        label.Filled += Cover;
    }

    protected internal override void OnDestroy() => label.Filled -= Cover;

    protected internal override void OnUpdate()
    {
        if (!IsTyping) return;
        for (credit += World.Clock.UnscaledDelta * lettersPerSecond; credit > 0 && next < text.Length; next++)
        {
            if (!char.IsWhiteSpace(text[next])) shown++;
            credit -= 1 + RestAfter(next);
        }
        if (next < text.Length) label.Repaint();
        else Complete();
    }

    /// <summary>A sign in the middle of a word or number is no pause.</summary>
    float RestAfter(int place) => place + 1 >= text.Length || !char.IsWhiteSpace(text[place + 1]) ? 0 : text[place] switch
    {
        ',' or ';' or ':' => rest,
        '.' or '!' or '?' or '…' => rest * 3,
        _ => 0,
    };

    void Cover(UILabel _, Span<UiVertex> vertices)
    {
        if (!IsTyping) return;
        for (var letter = Math.Max(0, shown - Fading); letter < vertices.Length / 4; letter++)
        {
            var part = Math.Clamp((shown - letter) / (float)(Fading + 1), 0, 1);
            foreach (ref var vertex in vertices.Slice(letter * 4, 4)) vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * part) };
        }
    }
}
