namespace Engine;

/// <summary>Shows a value from 0 to 1 as the width of its foreground.</summary>
public class UIProgressBar : Component
{
    const int MinWidth = 4;

    [Authored] float value = 1f;
    /// <summary>
    /// The widget whose width shows the value. By default, this is the first sprite among the node's descendants, or else the node's own widget.
    /// </summary>
    [Authored] UIWidget? foreground;
    [Authored] int fullWidth;
    float minImageWidth;

    public event Action<float>? Changed;

    public float Value
    {
        get => value;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0f, 1f);
            if (this.value == value) return;
            this.value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    public UIWidget? Foreground
    {
        get => foreground;
        set
        {
            foreground = value;
            fullWidth = 0;
            Show();
        }
    }

    /// <summary>The foreground's width at a value of 1, which is its original width.</summary>
    public int FullWidth => fullWidth;

    protected internal override void OnCreate()
    {
        foreground ??= Node.GetAll<UISprite>(true).Find(s => s.Node != Node) ?? Node.Get<UISprite>();
        Show();
    }

    protected virtual void Show()
    {
        if (foreground is null) return;
        if (fullWidth == 0) Measure(foreground);
        // Uses a minimum width, so that values just above 0 are visible.
        var width = MathF.Max(fullWidth * value, MinWidth);
        foreground.Enabled = value > 0;
        if (foreground is UISprite sprite && sprite.Fill == SpriteFill.Horizontal && minImageWidth > 0)
        {
            // Shows only a part of the image if the bar is too short for the image's round ends.
            sprite.FillAmount = MathF.Min(1, width / minImageWidth);
            width = MathF.Max(width, minImageWidth);
        }
        foreground.Width = (int)MathF.Round(width);
    }

    void Measure(UIWidget widget)
    {
        fullWidth = widget.Width;
        // Moves the pivot to the left side, so that the bar grows from there.
        widget.Pivot = (Pivot)((int)widget.Pivot / 3 * 3);
        if (widget is not UISprite { Fill: SpriteFill.None } sprite) return;
        minImageWidth = sprite.MinSize.X;
        if (minImageWidth > 0) sprite.Fill = SpriteFill.Horizontal;
    }
}
