namespace Renderer;

/// <summary>
/// Shows an image of the land as it looks from a slightly different camera position. Points that are missing from the image are filled with
/// neighbouring pixels.
/// </summary>
sealed class BackdropReprojection(SceneProgram slide, SceneProgram search, FramebufferPool surfaces) : IDisposable
{
    /// <summary>To find what a ray hits, it is followed through the image in steps. StepLength is in pixels.</summary>
    const float StepLength = 1.5f;
    const int MaxSteps = 40;
    /// <summary>The minimum for a usable image, in image pixels per pixel of the view.</summary>
    const float MinResolution = 0.85f;
    /// <summary>
    /// Rays are followed for square blocks of pixels, not for each pixel. A block is then copied as a whole. This is the side length of a block, in
    /// pixels.
    /// </summary>
    const int BlockSize = 4;

    readonly uint page = Gl.MakeVertexArray();

    public static BackdropReprojection? Load(FramebufferPool surfaces)
    {
        if (SceneProgram.Load("slide", "slide") is not { } slide) return null;
        return SceneProgram.Load("slide", "search") is { } search ? new BackdropReprojection(slide, search, surfaces) : null;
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
        if (((mapping.ImagePointOf(Vector2.UnitX, ground) - mapping.ImagePointOf(Vector2.Zero, ground)) * picture.Size).Length() < MinResolution * view.Size.X)
            return false;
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

    public void Show(Framebuffer picture, in CameraView from, Framebuffer to, in CameraView view, (float Low, float High) heights, long frame)
    {
        if (surfaces.Get("blocks", (to.Width + BlockSize - 1) / BlockSize, (to.Height + BlockSize - 1) / BlockSize, frame) is not { } blocks) return;
        var mapping = new ViewMapping(from, view);
        var m = view.ViewProjection;
        var straight = new Vector3(m.M14, m.M24, m.M34);
        var pixels = new Vector4(picture.Width, picture.Height, 1, 1);
        var steps = Math.Clamp((int)MathF.Ceiling(ParallaxOf(from, view, heights) / StepLength), 1, MaxSteps);
        var depth = 0.5f + Vector3.Dot(straight, new Vector3(m.M13, m.M23, m.M33)) / straight.LengthSquared() / 2;
        ReadOnlySpan<Vector4> values =
        [
            mapping.Start * pixels, mapping.Right * pixels, mapping.Up * pixels, mapping.Shift * pixels,
            new(heights.Low - view.Eye.Y, heights.High - heights.Low, 1f / steps, 0),
            new(depth, m.M43 / 2, (float)blocks.Width / to.Width, (float)blocks.Height / to.Height),
        ];
        PostEffects.Begin();
        blocks.Use();
        Draw(search, picture, values);
        to.Use();
        Gl.EnableDepthTest();
        Gl.EnableDepthMask();
        Gl.SetDepthFunction(Gl.Always);
        Gl.BindTexture(1, blocks.Texture);
        Draw(slide, picture, values);
        Gl.BindTexture(1, 0);
        Gl.SetDepthFunction(Gl.LessOrEqual);
        PostEffects.End();
    }

    void Draw(SceneProgram program, Framebuffer picture, ReadOnlySpan<Vector4> values)
    {
        program.Use();
        program.SetParameters(values);
        PostEffects.DrawFullScreen(page, picture.Texture);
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
        Gl.DeleteVertexArray(page);
        slide.Dispose();
        search.Dispose();
    }
}
