using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>
/// Draws everything that does not move (ground, buildings, sky) into a framebuffer once. Each frame then starts with a copy of it, and only adds the
/// moving objects. Without a graphics card, this saves most of a frame's time. A sliding backdrop is larger than the view: while the player drags the
/// land, each frame shows a part of it.
/// </summary>
sealed class Backdrop(FramebufferPool surfaces) : IDisposable
{
    /// <summary>
    /// The number of frames without a change after which the camera counts as being at rest. After a drag, more frames are needed, since the camera
    /// often stops for a moment while the player drags the land.
    /// </summary>
    const int RestFrames = 3, RestFramesAfterDrag = 10;
    /// <summary>The margin on each side of a sliding backdrop, as a fraction of the view's width and height.</summary>
    const float SlideMargin = 0.15f;
    /// <summary>
    /// While the camera moves, each frame shows a shifted part of the same backdrop. If its error in perspective exceeds this number of pixels, the
    /// backdrop is drawn again.
    /// </summary>
    const float MaxParallax = 12;
    /// <summary>The minimum number of frames for which a backdrop is used while the camera moves.</summary>
    const int MinBackdropFrames = 12;

    readonly BackdropReprojection? reprojection = Gl.IsSoftware ? BackdropReprojection.Load(surfaces) : null;
    SceneUniforms light;
    (ClearKind Clear, Engine.Color Background, float Lamps, uint Layers, bool IsBlowing) atmosphere;
    (Matrix4x4 Clip, Vector3 Eye) camera;
    int framesAtRest;
    bool hasMoved;

    /// <summary>The number of the current backdrop. Each object remembers the number of the last backdrop that shows it.</summary>
    int number;
    /// <summary>The number of objects in the current backdrop.</summary>
    int shownCount;
    /// <summary>The number of motionless objects that are not in the backdrop yet.</summary>
    int missingCount;
    Framebuffer? picture;
    bool isSliding;
    (float Low, float High) heights;
    /// <summary>
    /// While the camera moves, the backdrop only works if the camera is above all objects. If a backdrop could not be used because the camera was too
    /// low, this field is set to the height of the highest object. The next attempt waits until the camera is above this height.
    /// </summary>
    float minCameraHeight = float.MinValue;
    int framesShown;

    /// <summary>Whether light, atmosphere and camera have been the same for a while.</summary>
    public bool IsAtRest => framesAtRest >= (isSliding ? RestFramesAfterDrag : RestFrames);

    public CameraView View { get; private set; }

    /// <summary>
    /// If the backdrop stores heights in its alpha channel, x is the lowest height relative to the camera, and y is 1 divided by the range of
    /// heights. Otherwise, all values are 0.
    /// </summary>
    public Vector4 Heights =>
        isSliding ? new Vector4(heights.Low + (heights.High - heights.Low) / 510 - View.Eye.Y, 1 / (heights.High - heights.Low), 0, 0) : default;

    /// <summary>Finds the framebuffer for everything that does not move.</summary>
    /// <param name="isOld">Whether the backdrop must be drawn again.</param>
    /// <returns>The framebuffer for the backdrop, or null if everything must be drawn in this frame.</returns>
    public Framebuffer? Find(RenderScene scene, in SceneUniforms uniforms, Camera from, float lamps, in CameraView view, Framebuffer to, long frame, out bool isOld)
    {
        isOld = false;
        var known = TrackObjects(scene);
        if (IsNew(uniforms, (from.Clear, from.Background, lamps, from.CullingMask, uniforms.Wind != Vector4.Zero)))
        {
            framesAtRest = 0;
            hasMoved = false;
            picture = null;
            isSliding = false;
            minCameraHeight = float.MinValue;
            camera = (view.ViewProjection, view.Eye);
            return null;
        }
        TrackCamera(view);
        // The backdrop of a camera at rest is copied into the target. This is impossible if the target is the window itself (framebuffer 0).
        var isStill = IsAtRest && to.Frame != 0;
        if (isStill) hasMoved = false;
        else if (!hasMoved || reprojection is null || view.Eye.Y <= minCameraHeight || !BackdropReprojection.LooksDown(view)) return null;

        var wanted = isStill ? view : view.Wider(Vector2.Round(view.Size * SlideMargin));
        if (surfaces.Get(isStill ? "backdrop" : "slide", (int)wanted.Size.X, (int)wanted.Size.Y, frame, withDepth: true) is not { } surface) return null;
        isOld = surface != picture || known != shownCount || missingCount > 0 || !(isStill ? (View.ViewProjection, View.Eye) == camera : Fits(view));
        if (isOld) Begin(surface, wanted, !isStill);
        return surface;
    }

    bool Fits(in CameraView view) =>
        BackdropReprojection.Covers(View, view, heights) && (framesShown < MinBackdropFrames || BackdropReprojection.ParallaxOf(View, view, heights) < MaxParallax);

    void Begin(Framebuffer surface, in CameraView wanted, bool slides)
    {
        picture = surface;
        View = wanted;
        isSliding = slides;
        number++;
        shownCount = missingCount = framesShown = 0;
        heights = (0, 0.1f);
    }

    /// <summary>Finishes a backdrop that has been drawn.</summary>
    /// <returns>False if the backdrop cannot be used.</returns>
    public bool End()
    {
        if (!isSliding) return true;
        if (View.Eye.Y <= heights.High)
        {
            (picture, minCameraHeight) = (null, heights.High);
            return false;
        }
        return true;
    }

    /// <summary>Copies the backdrop to a framebuffer, including its depth.</summary>
    public void Show(Framebuffer to, in CameraView view, long frame)
    {
        if (isSliding) reprojection!.Show(picture!, View, to, view, heights, frame);
        else picture!.CopyTo(to, withDepth: true);
        missingCount = 0;
        framesShown++;
    }

    /// <summary>Adds an object to the backdrop if it is at rest.</summary>
    /// <returns>Whether the object belongs in the backdrop.</returns>
    public bool TryAdd(MeshView thing, MaterialState material)
    {
        if (!CanBeInBackdrop(thing, material) || MotionTracker.Of(thing) is not { IsAtRest: true } rest) return false;
        rest.BackdropNumber = number;
        shownCount++;
        var (low, high) = rest.HeightRangeOf(thing);
        heights = (Math.Min(heights.Low, low), Math.Max(heights.High, high));
        return true;
    }

    /// <summary>Whether an object must be drawn because the backdrop does not show it.</summary>
    public bool MustDraw(MeshView thing, MaterialState material)
    {
        if (thing is SkinView) return true;
        var rest = MotionTracker.Of(thing);
        if (rest.BackdropNumber == number) return false;
        if (rest.IsAtRest && CanBeInBackdrop(thing, material)) missingCount++;
        return true;
    }

    /// <summary>
    /// Figures, blob shadows and plants in the wind cannot be in the backdrop, since they move. Upright transparent objects cannot be in it either,
    /// since they must be drawn from back to front.
    /// </summary>
    bool CanBeInBackdrop(MeshView thing, MaterialState material) => thing is not SkinView && !material.Kind.IsFallbackShadow && material.IsPlain
        && (!material.IsTransparent || material.Kind.LiesFlat) && !(atmosphere.IsBlowing && thing.Mesh!.BendsInWind);

    /// <returns>The number of objects in the backdrop that have not changed since it was drawn.</returns>
    int TrackObjects(RenderScene scene)
    {
        var known = 0;
        foreach (var thing in scene.Views)
        {
            if (thing is SkinView) continue;
            var rest = MotionTracker.Of(thing);
            rest.Update(thing);
            if (rest.BackdropNumber == number) known++;
        }
        return known;
    }

    void TrackCamera(in CameraView view)
    {
        var now = (view.ViewProjection, view.Eye);
        framesAtRest = now == camera ? framesAtRest + 1 : 0;
        hasMoved |= framesAtRest == 0;
        camera = now;
    }

    /// <summary>Whether the light or the atmosphere has changed, which changes the look of everything.</summary>
    bool IsNew(SceneUniforms lightNow, (ClearKind, Engine.Color, float, uint, bool) airNow)
    {
        // Ignores the camera's values, since the camera is checked separately. Also ignores wind and bloom, which do not change the stored backdrop.
        lightNow = lightNow with { ClipX = default, ClipY = default, ClipZ = default, ClipW = default, Eye = default, Wind = default, Bloom = default };
        if (lightNow.FlashColor.W == 0) lightNow.Flash = default;
        if (airNow == atmosphere && Bytes(ref lightNow).SequenceEqual(Bytes(ref light))) return false;
        (light, atmosphere) = (lightNow, airNow);
        return true;
    }

    static ReadOnlySpan<byte> Bytes(ref SceneUniforms values) => MemoryMarshal.AsBytes(new ReadOnlySpan<SceneUniforms>(ref values));

    public void Dispose() => reprojection?.Dispose();
}
