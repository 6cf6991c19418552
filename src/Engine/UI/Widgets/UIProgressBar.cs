namespace Engine;

/// <summary>Shows a part from 0 to 1 as the width of its foreground.</summary>
public class UIProgressBar : Component
{
    [Authored] float value = 1f;
    /// <summary>What grows; without one the first sprite below the node does.</summary>
    [Authored] UIWidget? foreground;
    [Authored] int fullWidth;

    /// <summary>The value has changed.</summary>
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

    /// <summary>The foreground's width at 1: the one it was made with.</summary>
    public int FullWidth => fullWidth;

    protected internal override void OnCreate()
    {
        foreground ??= Node.GetAll<UISprite>(true).Find(s => s.Node != Node);
        Show();
    }

    protected virtual void Show()
    {
        if (foreground is null) return;
        if (fullWidth == 0)
        {
            fullWidth = foreground.Width;
            // The bar grows from its left end, wherever its picture was pinned.
            foreground.Pivot = (Pivot)((int)foreground.Pivot / 3 * 3);
        }
        foreground.Width = Math.Max(1, (int)MathF.Round(fullWidth * value));
        foreground.Enabled = value > 0;
    }
}
