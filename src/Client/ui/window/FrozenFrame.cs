namespace Client;

/// <summary>Full windows do not cut in: the last picture stays until the new one is filled, and then fades.</summary>
public sealed class FrozenFrame : WoxComponent
{
    const int Depth = 5990, FadeFrames = 4, LongestWait = 12, Lingering = 2;

    RenderTarget? still;
    UITexture texture = null!;
    BaseWnd? coming;
    int waited, faded;

    /// <param name="picture">Belongs to this component from now on.</param>
    /// <param name="window">Who comes; none when what lay below shows again.</param>
    public void Show(RenderTarget picture, BaseWnd? window)
    {
        // One full window has gone, and the next is already there: what lies below both was not seen yet, and goes on being covered.
        if (still is not null && faded == 0 && coming is null && window is not null)
        {
            CaptureBG.Instance.GiveBack(picture);
            (coming, waited) = (window, 0);
            return;
        }
        Clear();
        (still, coming, waited, faded) = (picture, window, 0, 0);
        (texture.Source, texture.Alpha) = (picture, 1);
        texture.SetSize(picture.Width, picture.Height);
        Node.Active = true;
    }

    protected override void onCreated()
    {
        Node.Add<UIPanel>().Depth = Depth;
        texture = Node.Add<UITexture>();
    }

    protected override void OnUpdate()
    {
        if (coming is { IsDestory: false } && !coming.GetIsBaseWndTriggerComplete() && ++waited < LongestWait) return;
        // Another window may follow at once.
        if (coming is null && ++waited <= Lingering) return;
        texture.Alpha = 1 - ++faded / (FadeFrames + 1f);
        if (faded > FadeFrames) Clear();
    }

    protected override void onDestroyed()
    {
        Clear();
        base.onDestroyed();
    }

    void Clear()
    {
        if (still is null) return;
        CaptureBG.Instance.GiveBack(still);
        still = null;
        texture.Source = null;
        Node.Active = false;
    }
}
