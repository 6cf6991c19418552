namespace Client;

/// <summary>
/// An image of the screen in strips, which an animator tears apart. The caller owns the image and advances the animation, so that it takes the same
/// number of frames at any game speed.
/// </summary>
sealed class TornScreenshot
{
    const string FirstState = "masknode1";

    readonly UITexture[] strips;
    readonly Animator animator;
    string state = FirstState;

    public TornScreenshot(Node root)
    {
        var mask = root.Child("masknode");
        animator = mask.Get<Animator>()!;
        animator.Mode = AnimatorMode.Unscaled;
        animator.Enabled = false;
        strips = [.. mask.Child("tearTexture").Children.Select(strip => strip.Get<UITexture>()!)];
        Cut(UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
    }

    /// <summary>Shows the image and selects one of the animator's tearing animations.</summary>
    public void Show(RenderTarget image)
    {
        foreach (var strip in strips) strip.Source = image;
        state = "masknode" + (GameUtils.getRandom(4) + 1).ToString(CultureInfo.InvariantCulture);
        if (!animator.Has(state)) state = FirstState;
        PlayAt(0);
    }

    /// <summary>Returns true when the image is completely torn away.</summary>
    public bool PlayAt(float seconds)
    {
        animator.Enabled = true;
        animator.PlayAt(state, seconds);
        animator.Step(0);
        animator.Enabled = false;
        return seconds >= animator.LengthOf(state);
    }

    public void Clear()
    {
        foreach (var strip in strips) strip.Source = null;
    }

    /// <summary>Each strip shows its part of the screen, from left to right.</summary>
    void Cut(int width, int height)
    {
        var share = 1f / strips.Length;
        for (var i = 0; i < strips.Length; i++)
        {
            strips[i].Part = new Vector4(i * share, 0, (i + 1) * share, 1);
            strips[i].SetSize((int)MathF.Ceiling(width * share), height);
            strips[i].Node.LocalPosition = new Vector3(((i + 0.5f) * share - 0.5f) * width, 0, 0);
        }
    }
}
