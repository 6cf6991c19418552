namespace Client;

/// <summary>
/// A 3D model that is drawn between widgets, in front of some and behind others. It is loaded from a path or passed in by the caller.
/// </summary>
public sealed class UIModel : WoxComponent
{
    /// <summary>An offset towards the viewer that keeps flat images from hiding parts of the model.</summary>
    static readonly Vector3 frontOffset = new(0, 0, 200);

    [Authored] public string TemplatePath = "";
    [Authored] public bool AwakePlay = true;
    [Authored] public int RQAdd = 1;
    [Authored] public float Scale = 1;
    [Authored] public Vector3 Euler;
    /// <summary>The widget in front of which the model is drawn. Null uses the node's own widget.</summary>
    [Authored] public UIWidget? topWidget;

    Node? m_go;
    bool m_isInit;
    bool m_isRun;

    [ForScripts] public void setCustomModel(Node model, bool isStart)
    {
        (m_go, m_isRun) = (model, isStart);
        Place(model);
    }

    public void play()
    {
        m_isRun = true;
        if (m_go.Exists()) m_go.Active = true;
    }

    protected override void onCreated()
    {
        Node.LocalPosition += frontOffset;
        if (TemplatePath.Length > 0) GameInterface.sceneAssetMgr?.getResourceInterface(TemplatePath, OnLoaded);
    }

    protected override void onDestroyed()
    {
        if (m_isInit) GameInterface.sceneAssetMgr?.release(TemplatePath);
    }

    void OnLoaded(object? asset)
    {
        if (asset is not Template template) return;
        if (IsDestroyed)
        {
            GameInterface.sceneAssetMgr?.release(TemplatePath);
            return;
        }
        m_isInit = true;
        Place(m_go = template.Create(Node));
    }

    void Place(Node model)
    {
        model.SetParent(Node, keepWorldPose: false);
        (model.LocalPosition, model.LocalAngles) = (Vector3.Zero, Euler);
        model.LocalScale *= Scale;
        if (Scale != 1) UtilsGame.setParticelScale(model, Scale);
        model.GetOrAdd<UISortBehaviour>().init(topWidget ?? Node.Get<UIWidget>(), RQAdd);
        if (!AwakePlay && !m_isRun) model.Active = false;
    }
}
