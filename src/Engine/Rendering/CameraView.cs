namespace Engine;

/// <summary>
/// A camera's view of the world, for an image of a given size. Works without a window. Positions in the image start at the lower left corner.
/// </summary>
public readonly struct CameraView
{
    /// <summary>The maximum distance of interface objects from the interface's plane.</summary>
    const float MaxInterfaceDepth = 2000;

    readonly Plane left, right, bottom, top, near, far;

    public Vector3 Eye { get; }
    public Vector2 Size { get; }
    /// <summary>Transforms points relative to <see cref="Eye"/> to clip space, from -1 to 1 on all three axes.</summary>
    public Matrix4x4 ViewProjection { get; }

    public CameraView(Camera camera, float width, float height)
        : this(Matrix4x4.Transpose(Matrix4x4.CreateFromQuaternion(camera.Node.Rotation)) * ProjectionOf(camera, width / height), new Vector2(width, height), camera.Node.Position)
    {
    }

    CameraView(in Matrix4x4 clip, Vector2 size, Vector3 eye)
    {
        ViewProjection = clip;
        Size = size;
        Eye = eye;
        left = FrustumPlane(clip, 1, 0, 0);
        right = FrustumPlane(clip, -1, 0, 0);
        bottom = FrustumPlane(clip, 0, 1, 0);
        top = FrustumPlane(clip, 0, -1, 0);
        near = FrustumPlane(clip, 0, 0, 1);
        far = FrustumPlane(clip, 0, 0, -1);
    }

    /// <summary>
    /// Returns the view of the flat interface space, with its origin at the centre of the screen. A negative width mirrors the image.
    /// </summary>
    public static CameraView Flat(Vector2 units, Vector2 pixels) =>
        new(Matrix4x4.CreateScale(2 / units.X, 2 / units.Y, 1 / MaxInterfaceDepth), pixels, default);

    /// <summary>Returns the same view, enlarged by a number of pixels on each side.</summary>
    public CameraView Wider(Vector2 edge)
    {
        var size = Size + 2 * edge;
        return new CameraView(ViewProjection * Matrix4x4.CreateScale(Size.X / size.X, Size.Y / size.Y, 1), size, Eye);
    }

    /// <summary>Whether a sphere may be visible. Its centre is relative to <see cref="Eye"/>.</summary>
    public bool Sees(Vector3 middle, float radius) =>
        Plane.DotCoordinate(left, middle) > -radius && Plane.DotCoordinate(right, middle) > -radius &&
        Plane.DotCoordinate(near, middle) > -radius && Plane.DotCoordinate(bottom, middle) > -radius &&
        Plane.DotCoordinate(top, middle) > -radius && Plane.DotCoordinate(far, middle) > -radius;

    /// <summary>Converts a world position to pixels. The z value is the distance along the view direction, negative behind the camera.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var p = Vector4.Transform(world - Eye, ViewProjection);
        var w = MathF.Abs(p.W) < 1e-6f ? 1e-6f : p.W;
        return new Vector3((p.X / w + 1) / 2 * Size.X, (p.Y / w + 1) / 2 * Size.Y, w);
    }

    public Ray RayThrough(Vector2 point)
    {
        var x = point.X / Size.X * 2 - 1;
        var y = point.Y / Size.Y * 2 - 1;
        if (!Matrix4x4.Invert(ViewProjection, out var back)) return new Ray(Eye, Vector3.UnitZ);
        var start = Unproject(new Vector4(x, y, -1, 1), back);
        var end = Unproject(new Vector4(x, y, 1, 1), back);
        return new Ray(Eye + start, Vector3.Normalize(end - start));
    }

    static Vector3 Unproject(Vector4 point, in Matrix4x4 back)
    {
        var p = Vector4.Transform(point, back);
        return new Vector3(p.X, p.Y, p.Z) / p.W;
    }

    static Matrix4x4 ProjectionOf(Camera camera, float aspect)
    {
        var (near, far) = (camera.Near, Math.Max(camera.Far, camera.Near + 0.01f));
        var depth = far - near;
        if (camera.Orthographic)
        {
            var size = camera.OrthographicSize;
            return new Matrix4x4(1 / (size * aspect), 0, 0, 0, 0, 1 / size, 0, 0, 0, 0, 2 / depth, 0, 0, 0, -(far + near) / depth, 1);
        }
        var zoom = 1 / MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        return new Matrix4x4(zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0, -2 * far * near / depth, 0);
    }

    static Plane FrustumPlane(in Matrix4x4 m, float x, float y, float z) => Plane.Normalize(new Plane(
        m.M14 + x * m.M11 + y * m.M12 + z * m.M13,
        m.M24 + x * m.M21 + y * m.M22 + z * m.M23,
        m.M34 + x * m.M31 + y * m.M32 + z * m.M33,
        m.M44 + x * m.M41 + y * m.M42 + z * m.M43));
}
