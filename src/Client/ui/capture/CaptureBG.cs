namespace Client;

/// <summary>Captures camera images, which windows use as backgrounds. When the scene changes, an image of the old scene fades out.</summary>
public sealed class CaptureBG : BaseManager<CaptureBG>
{
    const int MaxFreeTargets = 2;

    static readonly uint characterLayers = Layers.Mask(Layer.Character, Layer.CharacterEffect);
    static readonly Vector2[] corners = [Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One];

    public Node? m_kScreenPlane;
    public Material? m_kRenderMaterial;
    public Action? FinishFunc;
    /// <summary>The distance from the camera to <see cref="m_kScreenPlane"/>.</summary>
    public float Distance = 1;

    readonly List<RenderTarget> free = [];
    Material? m_kBlurMaterial;
    RenderTarget? m_kBlurTexture;
    Camera? blurredCamera;
    Vector3 m_lastBlurPos;
    static Graphics Graphics => World.Current.Service<Graphics>();
    static int Width => UIScreen.Instance.getScreenW();
    static int Height => UIScreen.Instance.getScreenH();

    /// <summary>
    /// Returns a blurred image of what the camera shows, at half the screen's resolution. If the camera has not moved since the last call, returns
    /// the same image again. The manager owns the image and overwrites it at the next capture.
    /// </summary>
    /// <param name="iDownSample">How many more times the resolution is halved before the image is blurred.</param>
    public RenderTarget Capture(Camera camera, float fBlurSize, int iDownSample, int iBlurIterations)
    {
        if (m_kBlurTexture is not null && blurredCamera == camera && camera.Node.Position == m_lastBlurPos) return m_kBlurTexture;
        (blurredCamera, m_lastBlurPos) = (camera, camera.Node.Position);
        var (width, height) = ((Width + 1) / 2, (Height + 1) / 2);
        var source = CaptureTextureByCamera(camera, width, height);
        m_kBlurMaterial ??= new Material("Wox/ui/Blur");
        var halvings = iDownSample & 31;
        var small = CopyOf(source, Math.Max(1, width >> halvings), Math.Max(1, height >> halvings), 0);
        for (var i = 0; i < iBlurIterations; i++)
        {
            m_kBlurMaterial.Set("_Parameter", fBlurSize / (1 << halvings) + i);
            small = ReplaceByCopy(ReplaceByCopy(small, 1), 2);
        }
        m_kBlurTexture ??= new RenderTarget(width, height) { ShowsScreen = true };
        Graphics.Copy(small, m_kBlurTexture);
        GiveBack(small);
        GiveBack(source);
        return m_kBlurTexture;
    }

    /// <summary>Returns a grey image of what the camera shows. The caller owns the image.</summary>
    public RenderTarget CaptureGrayTexture(Camera camera)
    {
        var source = CaptureTextureByCamera(camera);
        var grey = new RenderTarget(source.Width, source.Height) { ShowsScreen = true };
        Graphics.Copy(source, grey, new Material("Wox/Unlit/Transparent GrayColored"));
        GiveBack(source);
        return grey;
    }

    /// <summary>Captures what a camera shows. The caller must return the render target with <see cref="GiveBack"/>.</summary>
    public RenderTarget CaptureTextureByCamera(Camera camera) => CaptureTextureByCamera(camera, Width, Height);

    public RenderTarget CaptureTextureByCamera(Camera camera, int width, int height)
    {
        var target = Take(width, height);
        Render(camera, target);
        return target;
    }

    [ForScripts] public RenderTarget CaptureOnlyModelTextureByCamera(Camera camera) => CaptureLayers(camera, characterLayers);

    /// <summary>The image does not contain the characters' effects either.</summary>
    public RenderTarget CaptureWithoutCharacters(Camera camera) => CaptureLayers(camera, camera.CullingMask & ~characterLayers);

    RenderTarget CaptureLayers(Camera camera, uint layers)
    {
        var node = new Node("TempCamera", camera.Node.Parent) { Position = camera.Node.Position, Rotation = camera.Node.Rotation };
        var copy = node.Add<Camera>();
        copy.CopyFrom(camera);
        copy.CullingMask = layers;
        var target = CaptureTextureByCamera(copy);
        node.DestroyNow();
        return target;
    }

    /// <summary>Captures the whole screen: the world, and the interface on top of it.</summary>
    public RenderTarget CaptureAllTexture()
    {
        var target = Take(Width, Height);
        if (CameraManager.Instance.GetWorldCamera() is { Enabled: true } world) Render(world, target);
        if (CameraManager.Instance.GetUIRootCamera() is { } ui) Render(ui, target);
        return target;
    }

    /// <summary>Must be called when a captured image is no longer shown. Its render target is then reused for the next capture.</summary>
    public void GiveBack(RenderTarget target)
    {
        if (free.Contains(target)) return;
        free.Add(target);
        if (free.Count <= MaxFreeTargets) return;
        Graphics.Drop(free[0]);
        free.RemoveAt(0);
    }

    /// <summary>Returns an unused render target of this size, or creates one.</summary>
    public RenderTarget Take(int width, int height)
    {
        if (free.Find(target => target.Width == width && target.Height == height) is not { } found) return new RenderTarget(width, height);
        free.Remove(found);
        found.ShowsScreen = false;
        return found;
    }

    static void Render(Camera camera, RenderTarget target)
    {
        var before = camera.Target;
        camera.Target = target;
        Graphics.Render(camera);
        camera.Target = before;
        target.ShowsScreen = true;
    }

    RenderTarget CopyOf(RenderTarget from, int width, int height, int pass)
    {
        var copy = Take(width, height);
        Graphics.Copy(from, copy, m_kBlurMaterial, pass);
        return copy;
    }

    RenderTarget ReplaceByCopy(RenderTarget from, int pass)
    {
        var copy = CopyOf(from, from.Width, from.Height, pass);
        GiveBack(from);
        return copy;
    }

    public Node? GetPlane() => m_kScreenPlane;

    public void SetAlpha(float _fAlpha) => m_kRenderMaterial?.Set("_alpha", _fAlpha);

    public void Clear() => m_kScreenPlane?.Active = false;

    /// <summary>
    /// Returns the corners of the screen in the local space of <see cref="m_kScreenPlane"/>: lower left, lower right, upper left, upper right.
    /// </summary>
    public Vector3[] CalcVerts()
    {
        if (m_kScreenPlane is null || CameraManager.Instance.GetWorldCamera() is not { } camera) return [];
        var view = camera.View;
        return Array.ConvertAll(corners, corner =>
        {
            var ray = view.RayThrough(corner * view.Size);
            var depth = Vector3.Dot(ray.Direction, Vector3.Transform(Vector3.UnitZ, camera.Node.Rotation));
            return m_kScreenPlane.ToLocal(view.Eye + ray.Direction * (Distance / depth));
        });
    }

    [ForScripts] public Mesh CreateScreenPlaneMesh() => CreateQuad(CalcVerts(), corners);

    [ForScripts] public static Mesh CreatePlaneMesh() => CreateQuad(
        [new Vector3(1, 0, 1), new Vector3(1, 0, -1), new Vector3(-1, 0, 1), new Vector3(-1, 0, -1)],
        [Vector2.One, Vector2.UnitX, Vector2.UnitY, Vector2.Zero]);

    static Mesh CreateQuad(Vector3[] positions, Vector2[] uvs) => new("screen plane",
        [.. positions.Zip(uvs, (position, uv) => new Vertex { Position = position, Uv = uv, Color = Color.White, Glow = 255 })],
        positions.Length == 4 ? [0, 2, 1, 1, 2, 3] : []);
}
