namespace Client;

/// <summary>Assigns each model view its own position in the scene, so that no view shows the model of a different one.</summary>
public sealed class ModelViewManager : BaseManager<ModelViewManager>
{
    public static readonly int MAX_VIEW_NUM = 100;

    internal const string CameraPath = "3DModelCamera/3DModelCamera";
    const int None = -1;

    /// <summary>For each position of a model view: whether it is free.</summary>
    readonly bool[] m_viewList = [.. Enumerable.Repeat(true, MAX_VIEW_NUM)];

    /// <summary>Preloads the camera for model views. Otherwise the first figure in a window would appear late.</summary>
    public void start() => new PreloadedTemplate(PathManager.Instance.getUITemplatePath(CameraPath)).Load();

    /// <returns>A free index, which is then reserved. -1 if all are in use.</returns>
    public int requireViewIndex()
    {
        var index = Array.IndexOf(m_viewList, true);
        if (index != None) m_viewList[index] = false;
        return index;
    }

    public void turnbackViewIndex(int i) => m_viewList[i] = true;
}
