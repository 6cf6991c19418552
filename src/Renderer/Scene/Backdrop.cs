using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Renderer;

/// <summary>
/// What stands still: ground, buildings, sky. Without a graphics card they take most of a picture's time, so they are drawn once,
/// and what moves is drawn over a copy. While the player drags the land along, each picture takes its part of a larger one.
/// </summary>
sealed class Backdrop(FramebufferPool surfaces) : IDisposable
{
    /// <summary>Pictures without a change after which the camera rests; while it is dragged along it often halts for a moment.</summary>
    const int Calm = 3, Halt = 10;
    /// <summary>So much of the view's width and height lies on each side of it while it slides.</summary>
    const float Edge = 0.15f;
    /// <summary>Pixels by which things may slide apart before they are drawn anew, and how many pictures it takes for that to be worth it.</summary>
    const float Parting = 12;
    const int Term = 12;

    readonly BackdropReprojection? slide = DriverMemory.IsDrawnByProcessor ? BackdropReprojection.Load(surfaces) : null;
    SceneUniforms light;
    (ClearKind Clear, Engine.Color Background, float Lamps, uint Layers, bool IsBlowing) air;
    (Matrix4x4 Clip, Vector3 Eye) camera;
    int rests;
    bool hasMoved;

    /// <summary>The pictures so far. Things remember the last that shows them.</summary>
    int number;
    /// <summary>Things in the picture, and those that the last view saw resting beside it.</summary>
    int shown, lacking;
    Framebuffer? picture;
    bool isSliding;
    (float Low, float High) heights;
    /// <summary>What stands highest, once the camera was found below it. A picture tells where its points are seen from above alone.</summary>
    float peak = float.MinValue;
    /// <summary>How often it has been shown.</summary>
    int shows;

    /// <summary>Light, air and camera have been the same for a while.</summary>
    public bool IsCalm => rests >= (isSliding ? Halt : Calm);

    /// <summary>How the picture is drawn.</summary>
    public CameraView View { get; private set; }

    /// <summary>What of it tells heights in place of alpha, as one that slides does.</summary>
    public Vector4 Heights => isSliding ? new Vector4(heights.Low + (heights.High - heights.Low) / 510 - View.Eye.Y, 1 / (heights.High - heights.Low), 0, 0) : default;

    /// <summary>Finds out what rests.</summary>
    /// <param name="isOld">It has to be drawn anew.</param>
    /// <returns>Where it is drawn; null when all is drawn each time.</returns>
    public Framebuffer? Find(RenderScene around, in SceneUniforms uniforms, Camera from, float lamps, in CameraView view, Framebuffer to, long frame, out bool isOld)
    {
        isOld = false;
        var known = Follow(around);
        if (IsNew(uniforms, (from.Clear, from.Background, lamps, from.CullingMask, uniforms.Wind != Vector4.Zero)))
        {
            (rests, hasMoved, picture, isSliding, peak) = (0, false, null, false, float.MinValue);
            camera = (view.Clip, view.Eye);
            return null;
        }
        FollowCamera(view);
        // It is copied aside, not into the window.
        var isStill = IsCalm && to.Frame != 0;
        if (isStill) hasMoved = false;
        else if (!hasMoved || slide is null || view.Eye.Y <= peak || !BackdropReprojection.LooksDown(view)) return null;

        var wanted = isStill ? view : view.Wider(Vector2.Round(view.Size * Edge));
        if (surfaces.Get(isStill ? "backdrop" : "slide", (int)wanted.Size.X, (int)wanted.Size.Y, frame, withDepth: true) is not { } surface) return null;
        isOld = surface != picture || known != shown || lacking > 0 || !(isStill ? (View.Clip, View.Eye) == camera : Fits(view));
        if (isOld) Begin(surface, wanted, !isStill);
        return surface;
    }

    bool Fits(in CameraView view) => BackdropReprojection.Covers(View, view, heights) && (shows < Term || BackdropReprojection.Parting(View, view, heights) < Parting);

    void Begin(Framebuffer surface, in CameraView wanted, bool slides)
    {
        (picture, View, isSliding) = (surface, wanted, slides);
        number++;
        (shown, lacking, shows) = (0, 0, 0);
        heights = (0, 0.1f);
    }

    /// <summary>The picture has been drawn.</summary>
    /// <returns>False when it cannot be shown after all.</returns>
    public bool End(long frame)
    {
        if (!isSliding) return true;
        if (View.Eye.Y <= heights.High)
        {
            (picture, peak) = (null, heights.High);
            return false;
        }
        slide!.Prepare(picture!, frame);
        return true;
    }

    /// <summary>Covers a surface, distances included.</summary>
    public void Show(Framebuffer to, in CameraView view, long frame)
    {
        if (isSliding) slide!.Show(picture!, View, to, view, heights, frame);
        else picture!.CopyTo(to, withDepth: true);
        lacking = 0;
        shows++;
    }

    /// <summary>Whether a thing belongs into the picture, which shows it from now on.</summary>
    public bool Takes(MeshView thing, MaterialState material)
    {
        if (!MayRest(thing, material) || MotionTracker.Of(thing) is not { IsCalm: true } rest) return false;
        rest.ShownIn = number;
        shown++;
        var (low, high) = rest.Heights(thing);
        heights = (Math.Min(heights.Low, low), Math.Max(heights.High, high));
        return true;
    }

    /// <summary>Whether a thing is still to be drawn, since the picture does not show it.</summary>
    public bool Lacks(MeshView thing, MaterialState material)
    {
        if (thing is SkinView) return true;
        var rest = MotionTracker.Of(thing);
        if (rest.ShownIn == number) return false;
        if (rest.IsCalm && MayRest(thing, material)) lacking++;
        return true;
    }

    /// <summary>See-through things that stand up are drawn from the back to the front. What lies under a figure soon moves again.</summary>
    bool MayRest(MeshView thing, MaterialState material) => thing is not SkinView && !material.Kind.StandsIn && material.IsPlain
        && (!material.SeeThrough || material.Kind.LiesFlat) && !(air.IsBlowing && thing.Mesh!.Bends);

    /// <returns>How many of the things in the picture are still as it shows them.</returns>
    int Follow(RenderScene around)
    {
        var known = 0;
        foreach (var thing in around.Views)
        {
            if (thing is SkinView) continue;
            var rest = MotionTracker.Of(thing);
            rest.Follow(thing);
            if (rest.ShownIn == number) known++;
        }
        return known;
    }

    void FollowCamera(in CameraView view)
    {
        var now = (view.Clip, view.Eye);
        rests = now == camera ? rests + 1 : 0;
        hasMoved |= rests == 0;
        camera = now;
    }

    /// <summary>Whatever changes about light and air changes all bodies.</summary>
    bool IsNew(SceneUniforms lightNow, (ClearKind, Engine.Color, float, uint, bool) airNow)
    {
        // What follows from the camera, and what is drawn each time.
        lightNow = lightNow with { ClipX = default, ClipY = default, ClipZ = default, ClipW = default, Eye = default, Wind = default, Bloom = default };
        if (lightNow.FlashColor.W == 0) lightNow.Flash = default;
        if (airNow == air && Bytes(ref lightNow).SequenceEqual(Bytes(ref light))) return false;
        (light, air) = (lightNow, airNow);
        return true;
    }

    static ReadOnlySpan<byte> Bytes(ref SceneUniforms values) => MemoryMarshal.AsBytes(new ReadOnlySpan<SceneUniforms>(ref values));

    public void Dispose() => slide?.Dispose();
}
