namespace Client;

/// <summary>
/// Shows an image of the screen in strips that move apart, as if the screen were torn. The caller must release the image. The caller also advances
/// the animation by the same time in every frame, so that slow frames do not shorten it.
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
        SliceImage(UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
    }

    /// <summary>Shows the image and selects a random animation.</summary>
    public void Show(RenderTarget image)
    {
        foreach (var strip in strips) strip.Source = image;
        state = "masknode" + (GameUtils.getRandom(4) + 1).ToString(CultureInfo.InvariantCulture);
        if (!animator.Has(state)) state = FirstState;
        PlayAt(0);
    }

    /// <summary>
    /// Shows the animation as it looks after the given time. Returns true once the animation has ended and the image has disappeared.
    /// </summary>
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

    /// <summary>Assigns a part of the image to each strip, from left to right.</summary>
    void SliceImage(int width, int height)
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
