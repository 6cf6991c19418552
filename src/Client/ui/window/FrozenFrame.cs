namespace Client;

/// <summary>
/// Avoids flickering between two windows that fill the screen. The previous frame stays visible until the new window is filled, and then fades.
/// </summary>
public sealed class FrozenFrame : WoxComponent
{
    const int Depth = 5990, FadeFrames = 4, MaxWaitFrames = 12, FramesBeforeFade = 2;

    RenderTarget? image;
    UITexture texture = null!;
    BaseWnd? nextWindow;
    int waitedFrames, fadedFrames;

    /// <param name="picture">The previous frame. This component releases it.</param>
    /// <param name="window">The window that opens. Null if an earlier window becomes visible again.</param>
    public void Show(RenderTarget picture, BaseWnd? window)
    {
        // If a window opens immediately after another one has closed, keeps the image that was captured before the first window closed, since this is
        // the image that the player saw last.
        if (image is not null && fadedFrames == 0 && nextWindow is null && window is not null)
        {
            CaptureBG.Instance.GiveBack(picture);
            (nextWindow, waitedFrames) = (window, 0);
            return;
        }
        Clear();
        image = picture;
        nextWindow = window;
        waitedFrames = fadedFrames = 0;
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
        if (nextWindow is { IsDestory: false } && !nextWindow.GetIsBaseWndTriggerComplete() && ++waitedFrames < MaxWaitFrames) return;
        // Waits a few frames before fading the image, since another window may open immediately.
        if (nextWindow is null && ++waitedFrames <= FramesBeforeFade) return;
        texture.Alpha = 1 - ++fadedFrames / (FadeFrames + 1f);
        if (fadedFrames > FadeFrames) Clear();
    }

    protected override void onDestroyed() => Clear();

    void Clear()
    {
        if (image is null) return;
        CaptureBG.Instance.GiveBack(image);
        image = null;
        texture.Source = null;
        Node.Active = false;
    }
}
