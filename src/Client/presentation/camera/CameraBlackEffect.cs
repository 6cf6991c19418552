namespace Client;

/// <summary>
/// Darkens the world while at least one request for it is active. A separate camera draws the figures in the Black_Character layers on top, so that
/// they stay visible.
/// </summary>
public sealed class CameraBlackEffect() : BaseCameraEffect(EffectType.BLACK)
{
    public enum BlackType
    {
        NORMAL = 1,
        SPECIAL = 2,
    }

    const string BlackCameraName = "BlackCamera";
    const float BackdropDistance = 6.6f;
    const float NearPlaneOffset = 0.1f;

    static readonly uint figureLayers = Layers.Mask(Layer.Black_Character, Layer.Black_CharacterEffect);

    readonly PreloadedTemplate m_specialblackAniTemplate = new("Prefabs/Item/Camera/CameraBlackPrefab.prefab");
    readonly PreloadedTemplate m_specialblackGoTemplate = new("Prefabs/Item/Camera/jineng_teixie.prefab");
    readonly PreloadedTemplate m_blackGoTemplate = new("Prefabs/Item/Camera/BlackEffect.prefab");
    readonly List<BlackScreenEffect> m_blackeffect = [];
    Node? m_specialblackBgAniGo;
    Node? m_specialblackGo;
    Node? m_blackGo;
    Camera? m_kBlackCamera;

    public bool IsBlacking { get; private set; }

    public Camera? BlackCamera => m_kBlackCamera.Exists() ? m_kBlackCamera : null;

    public void LoadBlackBoard()
    {
        m_specialblackAniTemplate.Load();
        m_specialblackGoTemplate.Load();
        m_blackGoTemplate.Load();
    }

    public void BlackScreen(int type, int durationtime, int animId, Action? callback)
    {
        m_blackeffect.Add(new BlackScreenEffect(type, durationtime, animId, callback));
        EnableBlackCamera(true);
    }

    /// <summary>Darkens the world until the effect is stopped.</summary>
    public void ShowBlackScreen()
    {
        if (!m_blackeffect.Exists(static request => request.type == (int)BlackType.NORMAL)) BlackScreen((int)BlackType.NORMAL, int.MaxValue, 0, null);
    }

    public void StopByType(int blacktype)
    {
        m_blackeffect.RemoveAll(request => request.type == blacktype);
        updateBlackCamera();
    }

    public override void Stop()
    {
        m_blackeffect.Clear();
        EnableBlackCamera(false);
    }

    /// <param name="duration">The time since the last update, in milliseconds.</param>
    public void onUpdate(int duration, int curTime)
    {
        if (m_blackeffect.Count == 0) return;
        // Runs the callbacks after the loop, since they may add new requests to the list.
        var (count, ended) = (m_blackeffect.Count, default(List<BlackScreenEffect>));
        for (var i = 0; i < count; i++)
        {
            m_blackeffect[i].gotime += duration;
            if (m_blackeffect[i].IsOver) (ended ??= []).Add(m_blackeffect[i]);
        }
        if (ended is not null)
        {
            m_blackeffect.RemoveAll(ended.Contains);
            ended.ForEach(static request => request.callback?.Invoke());
        }
        updateBlackCamera();
    }

    public void ResetBlackCamera()
    {
        if (BlackCamera is not { } black || CameraManager.Instance.GetWorldCamera() is not { } world) return;
        black.FieldOfView = world.FieldOfView;
        black.Near = world.Near;
        black.Far = world.Far;
        (black.Node.Position, black.Node.Rotation) = (world.Node.Position, world.Node.Rotation);
    }

    void EnableBlackCamera(bool flag)
    {
        if (IsBlacking == flag) return;
        IsBlacking = flag;
        if (flag)
        {
            InitBlackCamera();
            BlackCamera?.CullingMask = figureLayers;
            BeginBlackBg();
        }
        else
        {
            BlackCamera?.CullingMask = 0;
            ShowBackdrop(null);
        }
    }

    /// <summary>Prepares the separate camera for figures. Creates it if it does not exist yet, or if it was destroyed with its scene.</summary>
    void InitBlackCamera()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } world) return;
        if (!m_kBlackCamera.Exists()) m_kBlackCamera = new Node(BlackCameraName, world.Node).Add<Camera>();
        m_kBlackCamera.CopyFrom(world);
        m_kBlackCamera.Clear = ClearKind.Depth;
        m_kBlackCamera.Depth = world.Depth + 1;
    }

    void BeginBlackBg()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } world) return;
        if (!m_specialblackBgAniGo.Exists()) MakeBackdrops(world);
        // Places the board just beyond the camera's near plane.
        if (m_blackGo.Exists())
            (m_blackGo.Position, m_blackGo.Rotation) = (world.Node.Position + world.Node.Forward * (world.Near + NearPlaneOffset), world.Node.Rotation);
        updateBlackCamera();
    }

    void MakeBackdrops(Camera world)
    {
        m_specialblackBgAniGo = m_specialblackAniTemplate.Create(world.Node);
        if (m_specialblackBgAniGo is null) return;
        m_specialblackBgAniGo.Get<Animator>()?.Enabled = false;
        m_blackGo = m_blackGoTemplate.Create(m_specialblackBgAniGo);
        m_specialblackGo = m_specialblackGoTemplate.Create(m_specialblackBgAniGo.Find("PosNode"));
        if (m_specialblackGo is null) return;
        m_specialblackGo.LocalAngles = new Vector3(180, 0, 0);
        m_specialblackGo.LocalPosition = new Vector3(0, 0, BackdropDistance);
    }

    /// <summary>Darkens the world in the way that the latest request demands. Ends the darkening if there is no request.</summary>
    void updateBlackCamera()
    {
        if (m_blackeffect.Count == 0)
        {
            EnableBlackCamera(false);
            return;
        }
        var request = m_blackeffect[^1];
        ShowBackdrop(request.type);
        if (request.type != (int)BlackType.SPECIAL || !m_specialblackBgAniGo.Exists()) return;
        if (m_specialblackBgAniGo.Get<BlackPosEffect>()?.getClipByType(request.type) is not { } clip || m_specialblackBgAniGo.Get<Animator>() is not { } animator)
            return;
        if (animator.LengthOf(clip) is > 0 and var length) animator.Pose(clip, request.gotime / 1000f / length);
    }

    void ShowBackdrop(int? type)
    {
        if (m_blackGo.Exists()) m_blackGo.Active = type is not null and not (int)BlackType.SPECIAL;
        if (m_specialblackGo.Exists()) m_specialblackGo.Active = type == (int)BlackType.SPECIAL;
    }
}
