using System.Globalization;
using System.Numerics;

namespace Client;

/// <summary>
/// A still of the screen in strips that an animator tears apart. Whoever shows it turns the animation by hand, so that it
/// takes as many frames whatever the game's speed, and owns the still.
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

    /// <summary>Chooses one of the ways in which the animator can tear it.</summary>
    public void Show(RenderTarget still)
    {
        foreach (var strip in strips) strip.Source = still;
        state = "masknode" + (GameUtils.getRandom(4) + 1).ToString(CultureInfo.InvariantCulture);
        if (!animator.Has(state)) state = FirstState;
        PlayAt(0);
    }

    /// <summary>True once the still is torn away.</summary>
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

    /// <summary>Each strip shows its share of the screen, from left to right.</summary>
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
