namespace Client;

/// <summary>Assigns each 3D model view its own position in the scene, so that its camera does not see the models of other views.</summary>
public sealed class ModelViewManager : BaseManager<ModelViewManager>
{
    public static readonly int MAX_VIEW_NUM = 100;

    internal const string CameraPath = "3DModelCamera/3DModelCamera";
    const int None = -1;

    /// <summary>Whether each position for a model view is free.</summary>
    readonly bool[] m_viewList = [.. Enumerable.Repeat(true, MAX_VIEW_NUM)];

    /// <summary>Preloads the camera for model views. Otherwise, the first model in a window would appear late.</summary>
    public void start() => new PreloadedTemplate(PathManager.Instance.getUITemplatePath(CameraPath)).Load();

    /// <returns>The index of a free position, which is then reserved. -1 if there is none.</returns>
    public int requireViewIndex()
    {
        var index = Array.IndexOf(m_viewList, true);
        if (index != None) m_viewList[index] = false;
        return index;
    }

    public void turnbackViewIndex(int i) => m_viewList[i] = true;
}
