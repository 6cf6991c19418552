using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

/// <summary>
/// Tells when a new picture would be the old one, as in a full window that the player reads. Now and then there is one all the
/// same, for whatever has lain over the window.
/// </summary>
sealed class RedrawCheck(World world, UiArt art)
{
    (int List, int Pictures, (int, int) Size, bool HasFocus) shown;
    long drawnAt;

    /// <summary>Whether all that is there is in the window already. If not, it counts as drawn from now on.</summary>
    public bool Holds((int, int) size, bool hasFocus, TimeSpan longest)
    {
        var list = world.Ui.Draw();
        var now = (list.Version, FramesOf(list), size, hasFocus);
        var isSame = now == shown && !art.Darkroom.IsBusy && !HasForeign(list) && IsSceneEmpty;
        if (isSame && Stopwatch.GetElapsedTime(drawnAt) < longest) return true;
        (shown, drawnAt) = (now, Stopwatch.GetTimestamp());
        return false;
    }

    public bool IsSceneEmpty
    {
        get
        {
            var around = world.Service<RenderScene>();
            return around.Cameras.TrueForAll(around.SeesNothing);
        }
    }

    /// <summary>What draws itself moves as it likes.</summary>
    static bool HasForeign(DrawList list) => list.Commands.Exists(static command => command.Foreign is not null || command.Texture is RenderTarget);

    static int FramesOf(DrawList list)
    {
        var sum = new HashCode();
        foreach (ref readonly var command in CollectionsMarshal.AsSpan(list.Commands))
            if (command.Texture is Picture picture) sum.Add(picture.Version);
        return sum.ToHashCode();
    }
}
