namespace Client;

/// <summary>
/// A name above a figure, as a part of the 3D world. The name always faces the camera. It gets larger with its distance from the camera, so that it
/// stays readable.
/// </summary>
public sealed class CreatureHead : BaseHead
{
    const float m_minScale = 2.4f, m_scaleDis = 3;

    string m_name;
    UILabel? m_nameLb;
    float m_offsetY;
    bool m_isMainPlayer;

    public CreatureHead(string name)
    {
        m_name = name;
        m_path = PathManager.Instance.getUITemplatePath("Field/PlayerHead");
    }

    public void AddToParent(Node owner, Node parent, float offsetY, bool isMainPlayer)
    {
        m_headTransform = owner;
        m_offsetY = offsetY;
        m_isMainPlayer = isMainPlayer;
        Load(() => parent, LoadComplete);
    }

    /// <param name="args">Two elements: the name, and the figure's node.</param>
    public override void ReInit(object?[] args)
    {
        m_name = $"{args[0]}";
        m_headTransform = args[1] as Node;
        setName();
    }

    public override void updatePos()
    {
        if (!m_head.Exists() || !m_headTransform.Exists() || CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        m_head.Position = m_headTransform.Position + new Vector3(0, m_offsetY, 0);
        m_head.Rotation = camera.Node.Rotation;
        m_head.LocalScale = new Vector3(MathF.Max(m_minScale, Vector3.Distance(camera.Node.Position, m_head.Position) / m_scaleDis));
    }

    void LoadComplete()
    {
        m_nameLb = m_head!.Find("NamePart/Name")?.Get<UILabel>();
        setName();
    }

    void setName()
    {
        if (!m_nameLb.Exists()) return;
        m_nameLb.Text = m_name;
        m_nameLb.Color = m_isMainPlayer ? ColorDefine.NAME_YELLOW : ColorDefine.BLUE;
        updatePos();
    }
}
