namespace Client;

/// <summary>
/// Draws a single 3D model into the texture of a window. The model is placed far away from the scene, so that nothing else appears in the image.
/// </summary>
public sealed class ModelViewCamera : WoxComponent
{
    const int None = -1;
    const float Distance = 50, First = -1000, Depth = 4;
    const float FieldOfView = 30;
    const float FarMargin = 20;
    const float Percent = 100;

    /// <summary>Half of the height that is visible at a distance of 1 from the camera.</summary>
    static readonly float TanHalfFieldOfView = MathF.Tan(FieldOfView / 2 * Angles.ToRadians);

    int m_index = None;
    bool m_isEmpty;
    Vector3 tempVec;
    Node ModelPoint = null!;
    Node? m_backgroud;
    Node? m_lightfrom;
    UITexture? m_uitexture;
    int m_rdtexture_W, m_rdtexture_H;
    Camera camera = null!;

    public bool m_isNeedBg { get; private set; } = true;

    /// <summary>Whether the model can cast shadows on itself. Set it before <see cref="Init"/>.</summary>
    public bool m_isNeedShadow { get; set; }

    /// <summary>
    /// The extra space on each side of the widget for a swinging weapon, as a fraction of the widget's size. Must be set before
    /// <see cref="SetTargetTexture"/> is called.
    /// </summary>
    public float Overhang { get; set; }

    public RenderTarget? m_rdTxture { get; private set; }

    bool HasSlot => m_index != None;

    public void Init(bool showpostprogress)
    {
        camera = Node.Get<Camera>()!;
        ModelPoint = Node.Child("ModelPosition");
        m_backgroud = Node.Find("BackGroud");
        m_lightfrom = ModelPoint.Find("DirectLight");
        m_backgroud?.Active = m_isNeedBg;
        m_lightfrom?.Active = false;
        Node.Find("PostProcess")?.Active = showpostprogress;
        m_index = ModelViewManager.Instance.requireViewIndex();
        if (HasSlot) Node.Position = new Vector3(m_index * Distance + First, 0, Depth);
        else camera.Enabled = false;
    }

    public void SetTargetTexture(Node textureObj, int tw, int th)
    {
        m_uitexture = textureObj.Get<UITexture>();
        (m_rdtexture_W, m_rdtexture_H) = (tw, th);
        if (tw == th) m_uitexture?.SetSize(m_uitexture.Height, m_uitexture.Height);
        m_uitexture?.Overhang = Overhang;
        CreateRdTexture();
    }

    /// <param name="eulerY">The model's rotation in degrees.</param> <param name="autoPosition">Whether the camera's distance depends on the model's
    /// size.</param> <param name="footRate">How far the model's feet are above the lower edge of the image, in percent of the image's height.</param>
    public void setModelDisplay(BaseModel model, Vector3 pos, float eulerY, bool autoPosition, int footRate)
    {
        if (!HasSlot) return;
        camera.Clear = ClearKind.Color;
        camera.FieldOfView = 2 * MathF.Atan(TanHalfFieldOfView * (1 + 2 * Overhang)) * Angles.ToDegrees;
        var root = model.p_ModelNode!;
        root.SetParent(ModelPoint, keepWorldPose: false);
        (root.LocalPosition, root.LocalAngles) = (pos, new Vector3(0, eulerY, 0));
        ModelPoint.LocalPosition = tempVec;
        UtilsGame.SetObjectLayer(Layer.UIModel, root, onlySetObjLayer: true);
        if (autoPosition) SetPositionByHegit(HeightOf(root) * Percent / (Percent - footRate), footRate);
        SetShadowShow(true);
    }

    public void setModelEmpty(bool isEmpty)
    {
        if (m_isEmpty == isEmpty) return;
        m_isEmpty = isEmpty;
        SetShadowShow(!isEmpty);
        camera.Enabled = !isEmpty && HasSlot;
    }

    /// <summary>Moves the model to the distance at which the visible area has the given height.</summary>
    /// <param name="footRate">How far the model's feet are above the lower edge of the image, in percent of the height.</param>
    public void SetPositionByHegit(float height, int footRate)
    {
        if (!HasSlot) return;
        var away = height / (2 * TanHalfFieldOfView);
        ModelPoint.LocalPosition = new Vector3(0, footRate * height / Percent - height / 2, away);
        camera.Far = away + FarMargin;
        adJustBackgroud(camera.Far);
    }

    public void SetModuleViewPos(Vector3 vec) => ModelPoint.LocalPosition = tempVec = vec;

    public void SetShadowShow(bool isshow)
    {
        if (HasSlot && m_isNeedShadow && GamePerformance.Instance.IsSelfShadow) m_lightfrom?.Active = isshow;
    }

    public void setCameraBackColor() => camera.Background = default;

    public void setBgVisible(bool value)
    {
        m_isNeedBg = value;
        m_backgroud?.Active = value;
    }

    [ForScripts] public void PlayAnimator(Node node, string state) => node.Get<Animator>()?.Play(state);

    public void SetDisable()
    {
        camera.Enabled = false;
        ReleaseTexture();
        m_lightfrom?.Active = false;
    }

    public void SetEnable()
    {
        camera.Enabled = !m_isEmpty && HasSlot;
        CreateRdTexture();
        SetShadowShow(true);
    }

    protected override void onEnabled()
    {
        if (camera is not null) SetEnable();
    }

    protected override void onDisabled()
    {
        if (camera is not null) SetDisable();
    }

    protected override void onDestroyed()
    {
        if (HasSlot) ModelViewManager.Instance.turnbackViewIndex(m_index);
        m_index = None;
        m_uitexture = null;
        ReleaseTexture();
    }

    void CreateRdTexture()
    {
        if (!m_uitexture.Exists() || m_rdTxture is not null) return;
        m_rdTxture = new RenderTarget(m_rdtexture_W, m_rdtexture_H);
        camera.Target = m_rdTxture;
        m_uitexture.Source = m_rdTxture;
    }

    void ReleaseTexture()
    {
        if (m_uitexture.Exists() && m_uitexture.Source == m_rdTxture) m_uitexture.Source = null;
        camera?.Target = null;
        if (m_rdTxture is not null) World.Service<Graphics>().Drop(m_rdTxture);
        m_rdTxture = null;
    }

    void adJustBackgroud(float distance)
    {
        if (m_backgroud is null) return;
        var behind = distance - 0.01f;
        var height = 2 * behind * MathF.Tan(camera.FieldOfView / 2 * Angles.ToRadians);
        var aspect = m_rdtexture_H == 0 ? 1 : (float)m_rdtexture_W / m_rdtexture_H;
        m_backgroud.LocalPosition = new Vector3(0, 0, behind);
        m_backgroud.LocalScale = new Vector3(aspect * height, height, 1);
    }

    static float HeightOf(Node root)
    {
        var foot = root.Position;
        var bounds = new Bounds(foot, foot);
        foreach (var view in root.GetAll<SkinView>().Where(view => view.Mesh is not null))
        {
            var mesh = view.Mesh!.Bounds;
            bounds = bounds.Union(view.Node.ToWorld(mesh.Min)).Union(view.Node.ToWorld(mesh.Max));
        }
        return bounds.Size.Y;
    }
}
