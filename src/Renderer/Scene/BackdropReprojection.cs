namespace Renderer;

/// <summary>
/// Shows an image of the land as it looks from a slightly different camera position. Points that are missing from the image are filled with
/// neighbouring pixels.
/// </summary>
sealed class BackdropReprojection(SceneProgram slide, SceneProgram start, SceneProgram peaks, FramebufferPool surfaces) : IDisposable
{
    /// <summary>
    /// The image is drawn as a grid with this number of columns and rows. Only the corners of the cells are calculated exactly. The cells are small
    /// enough to interpolate all points between the corners linearly.
    /// </summary>
    const int Columns = 24, Rows = 16;
    /// <summary>To find the colour of a pixel, its ray is followed through the image in steps. StepLength is in pixels.</summary>
    const float StepLength = 1.5f;
    const int MaxSteps = 40;
    /// <summary>The minimum for a usable image, in image pixels per pixel of the view.</summary>
    const float MinResolution = 0.85f;
    /// <summary>
    /// The starting points of rays are calculated for square blocks of pixels, not for each pixel. This is the side length of a block, in pixels.
    /// </summary>
    const int BlockSize = 8;

    readonly uint net = Gl.MakeVertexArray();

    public static BackdropReprojection? Load(FramebufferPool surfaces)
    {
        if (SceneProgram.Load("slide", "slide") is not { } slide) return null;
        if (SceneProgram.Load("slide", "start") is not { } start) return null;
        return SceneProgram.Load("page", "peaks") is { } peaks ? new BackdropReprojection(slide, start, peaks, surfaces) : null;
    }

    /// <summary>Whether all rays of a view point down to the land, so that nothing in it is far away.</summary>
    public static bool LooksDown(in CameraView view) => new ViewMapping(view, view).HighestRay < 0;

    /// <summary>
    /// Whether a picture from another camera position contains everything in the view, in enough detail. The heights are those of the lowest and the
    /// highest point of the scene.
    /// </summary>
    public static bool Covers(in CameraView picture, in CameraView view, (float Low, float High) heights)
    {
        var mapping = new ViewMapping(picture, view);
        if (view.Eye.Y <= heights.High) return false;
        var ground = heights.Low - view.Eye.Y;
        if (((mapping.ImagePointOf(Vector2.UnitX, ground) - mapping.ImagePointOf(Vector2.Zero, ground)) * picture.Size).Length() < MinResolution * view.Size.X) return false;
        foreach (var corner in Corners)
        {
            foreach (var height in (ReadOnlySpan<float>)[heights.Low, heights.High])
            {
                var there = mapping.ImagePointOf(corner, height - view.Eye.Y);
                if (Vector2.Clamp(there, Vector2.Zero, Vector2.One) != there) return false;
            }
        }
        return true;
    }

    /// <summary>
    /// Returns the maximum parallax between two views, in pixels: how far the highest point of the scene moves relative to the ground.
    /// </summary>
    public static float ParallaxOf(in CameraView picture, in CameraView view, (float Low, float High) heights)
    {
        var mapping = new ViewMapping(picture, view);
        var max = 0f;
        foreach (var corner in Corners)
            max = Math.Max(max, ((mapping.ImagePointOf(corner, heights.Low - view.Eye.Y) - mapping.ImagePointOf(corner, heights.High - view.Eye.Y)) * picture.Size).Length());
        return max;
    }

    static ReadOnlySpan<Vector2> Corners => new Vector2[] { new(0, 0), new(1, 0), new(0, 1), new(1, 1) };

    /// <summary>
    /// Prepares an image that will be shown from other camera positions. For each square of pixels, this method stores the height of the highest
    /// object nearby. <see cref="Show"/> traces a ray down to the land for each pixel, and can start the ray just above this height.
    /// </summary>
    public void Prepare(Framebuffer picture, long frame)
    {
        if (GetPeakMap(picture, "highest", frame) is not { } highest || GetPeakMap(picture, "peaks", frame) is not { } peakMap) return;
        PostEffects.Begin();
        peaks.Use();
        Fill(picture, highest, new(BlockSize, 0, BlockSize, 0));
        Fill(highest, peakMap, new(1, 1, 3, 0));
        PostEffects.End();

        void Fill(Framebuffer from, Framebuffer to, Vector4 squares)
        {
            to.Use();
            peaks.SetParameters(squares);
            PostEffects.DrawFullScreen(net, from.Texture);
        }
    }

    Framebuffer? GetPeakMap(Framebuffer picture, string purpose, long frame) => surfaces.Get(purpose, picture.Width / BlockSize + 1, picture.Height / BlockSize + 1, frame);

    public void Show(Framebuffer picture, in CameraView from, Framebuffer to, in CameraView view, (float Low, float High) heights, long frame)
    {
        if (GetPeakMap(picture, "peaks", frame) is not { } peakMap || surfaces.Get("starts", to.Width / BlockSize + 1, to.Height / BlockSize + 1, frame) is not { } starts) return;
        var mapping = new ViewMapping(from, view);
        var (low, high) = (heights.Low - view.Eye.Y, heights.High - view.Eye.Y);
        var m = view.ViewProjection;
        var straight = new Vector3(m.M14, m.M24, m.M34);
        ReadOnlySpan<Vector4> values =
        [
            mapping.Start, mapping.Right, mapping.Up, mapping.Shift,
            new(low, high, 1f / Math.Clamp((int)MathF.Ceiling(ParallaxOf(from, view, heights) / StepLength), 1, MaxSteps), 0),
            new(0.5f + Vector3.Dot(straight, new Vector3(m.M13, m.M23, m.M33)) / straight.LengthSquared() / 2, m.M43 / 2, Columns, Rows),
            new((float)starts.Width / to.Width, (float)starts.Height / to.Height, (float)picture.Width / BlockSize, (float)picture.Height / BlockSize),
        ];
        PostEffects.Begin();
        starts.Use();
        Draw(start, peakMap, values);
        to.Use();
        Gl.EnableDepthTest();
        Gl.EnableDepthMask();
        Gl.SetDepthFunction(Gl.Always);
        Gl.BindTexture(1, starts.Texture);
        Draw(slide, picture, values);
        Gl.BindTexture(1, 0);
        Gl.SetDepthFunction(Gl.LessOrEqual);
        PostEffects.End();
    }

    void Draw(SceneProgram program, Framebuffer from, ReadOnlySpan<Vector4> values)
    {
        program.Use();
        program.SetParameters(values);
        Gl.BindTexture(0, from.Texture);
        Gl.BindVertexArray(net);
        Gl.DrawTriangles(Columns * Rows * 6);
    }

    /// <summary>
    /// Maps points of a view to points of an image, both with coordinates from 0 to 1. The ray through the point (x, y) of the view is Start + x *
    /// Right + y * Up. Shift corrects this ray for the distance between the two cameras. The point in the image is the ray's X and Y, divided by its
    /// Z. W is the vertical component of the ray's direction in the scene.
    /// </summary>
    readonly struct ViewMapping
    {
        public readonly Vector4 Start, Right, Up, Shift;

        public ViewMapping(in CameraView picture, in CameraView view)
        {
            var (m, clip) = (view.ViewProjection, picture.ViewProjection);
            // Skips views without perspective, such as the interface, which show no land.
            if (!Matrix4x4.Invert(new Matrix4x4(m.M11, m.M12, m.M14, 0, m.M21, m.M22, m.M24, 0, m.M31, m.M32, m.M34, 0, 0, 0, 0, 1), out var back)) return;
            Start = Ray(-1, -1, 1);
            Right = Ray(2, 0, 0);
            Up = Ray(0, 2, 0);
            Shift = In(view.Eye - picture.Eye);

            Vector4 Ray(float x, float y, float distance) => In(Vector3.TransformNormal(new Vector3(x, y, distance), back));

            Vector4 In(Vector3 way)
            {
                var p = Vector4.Transform(new Vector4(way, 0), clip);
                return new Vector4((p.X + p.W) / 2, (p.Y + p.W) / 2, p.W, way.Y);
            }
        }

        public float HighestRay => Start.W + Math.Max(Right.W, 0) + Math.Max(Up.W, 0);

        /// <param name="height">The height of the point, relative to the camera.</param>
        public Vector2 ImagePointOf(Vector2 at, float height)
        {
            var ray = Start + at.X * Right + at.Y * Up;
            var p = ray + ray.W / height * Shift;
            return new Vector2(p.X, p.Y) / p.Z;
        }
    }

    public void Dispose()
    {
        Gl.DeleteVertexArray(net);
        slide.Dispose();
        start.Dispose();
        peaks.Dispose();
    }
}
