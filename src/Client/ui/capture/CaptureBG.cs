using System.Numerics;

namespace Client;

/// <summary>Stills of what cameras see now, in the size of the interface: behind windows, and for changes of scene.</summary>
public sealed partial class CaptureBG : BaseManager<CaptureBG>
{
    const int KeptTargets = 2;

    static readonly uint figures = Layers.Mask(Layer.Character, Layer.CharacterEffect);

    readonly List<RenderTarget> free = [];
    Material? m_kBlurMaterial;
    RenderTarget? m_kBlurTexture;
    Camera? blurred;
    Vector3 m_lastBlurPos;

    static Graphics Graphics => World.Current.Service<Graphics>();
    static int Width => UIScreen.Instance.getScreenW();
    static int Height => UIScreen.Instance.getScreenH();

    /// <summary>A blurred still of half the size. It belongs to this manager, and the next one takes its place; while the camera rests, it stays.</summary>
    /// <param name="iDownSample">How often the picture is halved once more before it is blurred.</param>
    public RenderTarget Capture(Camera camera, float fBlurSize, int iDownSample, int iBlurIterations)
    {
        if (m_kBlurTexture is not null && blurred == camera && camera.Node.Position == m_lastBlurPos) return m_kBlurTexture;
        (blurred, m_lastBlurPos) = (camera, camera.Node.Position);
        var (width, height) = ((Width + 1) / 2, (Height + 1) / 2);
        var source = CaptureTextureByCamera(camera, width, height);
        m_kBlurMaterial ??= new Material("Wox/ui/Blur");
        var halvings = iDownSample & 31;
        var small = Copied(source, Math.Max(1, width >> halvings), Math.Max(1, height >> halvings), 0);
        for (var i = 0; i < iBlurIterations; i++)
        {
            m_kBlurMaterial.Set("_Parameter", fBlurSize / (1 << halvings) + i);
            small = Replaced(Replaced(small, 1), 2);
        }
        m_kBlurTexture ??= new RenderTarget(width, height);
        Graphics.Copy(small, m_kBlurTexture);
        GiveBack(small);
        GiveBack(source);
        return m_kBlurTexture;
    }

    /// <summary>A grey still, which belongs to the caller.</summary>
    public RenderTarget CaptureGrayTexture(Camera camera)
    {
        var source = CaptureTextureByCamera(camera);
        var still = new RenderTarget(source.Width, source.Height);
        Graphics.Copy(source, still, new Material("Wox/Unlit/Transparent GrayColored"));
        GiveBack(source);
        return still;
    }

    /// <summary>What the camera sees. Whoever asks gives the target back.</summary>
    public RenderTarget CaptureTextureByCamera(Camera camera) => CaptureTextureByCamera(camera, Width, Height);

    public RenderTarget CaptureTextureByCamera(Camera camera, int width, int height)
    {
        var target = Take(width, height);
        Render(camera, target);
        return target;
    }

    /// <summary>The figures alone, without what stands around them.</summary>
    [ForScripts] public RenderTarget CaptureOnlyModelTextureByCamera(Camera camera) => CaptureLayers(camera, figures);

    /// <summary>The place alone, without its figures.</summary>
    public RenderTarget CapturePlaceByCamera(Camera camera) => CaptureLayers(camera, camera.CullingMask & ~figures);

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

    /// <summary>The whole screen: the world and over it the interface.</summary>
    public RenderTarget CaptureAllTexture()
    {
        var target = Take(Width, Height);
        if (CameraManager.Instance.GetWorldCamera() is { Enabled: true } world) Render(world, target);
        if (CameraManager.Instance.GetUIRootCamera() is { } ui) Render(ui, target);
        return target;
    }

    /// <summary>Takes back a target that is no longer shown, for the next still of its size.</summary>
    public void GiveBack(RenderTarget target)
    {
        if (free.Contains(target)) return;
        free.Add(target);
        if (free.Count <= KeptTargets) return;
        Graphics.Drop(free[0]);
        free.RemoveAt(0);
    }

    /// <summary>One of this size that nobody uses.</summary>
    public RenderTarget Take(int width, int height)
    {
        if (free.Find(target => target.Width == width && target.Height == height) is not { } found) return new RenderTarget(width, height);
        free.Remove(found);
        return found;
    }

    static void Render(Camera camera, RenderTarget target)
    {
        var before = camera.Target;
        camera.Target = target;
        Graphics.Render(camera);
        camera.Target = before;
    }

    RenderTarget Copied(RenderTarget from, int width, int height, int pass)
    {
        var copy = Take(width, height);
        Graphics.Copy(from, copy, m_kBlurMaterial, pass);
        return copy;
    }

    RenderTarget Replaced(RenderTarget from, int pass)
    {
        var copy = Copied(from, from.Width, from.Height, pass);
        GiveBack(from);
        return copy;
    }
}
