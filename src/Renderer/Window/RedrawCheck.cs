using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Finds out whether a new frame would look like the last one, for example while the player reads a full-screen window. Such a frame is still drawn
/// from time to time, in case another program has damaged the window's content.
/// </summary>
sealed class RedrawCheck(World world, UiArt art)
{
    /// <summary>The maximum number of frames for which an unchanged image is not redrawn: one second.</summary>
    const int MaxUnchangedFrames = Clock.FramesPerSecond;

    (int List, int Pictures, (int, int) Size, bool HasFocus) shown;
    long lastDrawnFrame;

    /// <summary>Whether the window already shows the current frame. If false, the caller must draw the frame, which then counts as shown.</summary>
    public bool IsUpToDate((int, int) size, bool hasFocus)
    {
        var list = world.Ui.Draw();
        var now = (list.Version, HashPictureVersions(list), size, hasFocus);
        var isSame = now == shown && !art.PhotoQueue.IsBusy && !HasDynamicContent(list) && IsSceneEmpty;
        if (isSame && world.Clock.Frame - lastDrawnFrame < MaxUnchangedFrames) return true;
        (shown, lastDrawnFrame) = (now, world.Clock.Frame);
        return false;
    }

    public bool IsSceneEmpty
    {
        get
        {
            var scene = world.Service<RenderScene>();
            return scene.Cameras.TrueForAll(scene.SeesNothing);
        }
    }

    /// <summary>
    /// Whether the interface contains particles, 3D objects or rendered images. These can change without any change to the draw list.
    /// </summary>
    static bool HasDynamicContent(DrawList list) =>
        list.Commands.Exists(static command => command.CustomDrawing is not null || command.Texture is RenderTarget);

    static int HashPictureVersions(DrawList list)
    {
        var versions = new HashCode();
        foreach (ref readonly var command in CollectionsMarshal.AsSpan(list.Commands))
            if (command.Texture is Picture picture) versions.Add(picture.Version);
        return versions.ToHashCode();
    }
}
