namespace Client;

/// <summary>Gives each model view its own position in the scene, so that no view shows the model of a different one.</summary>
public sealed class ModelViewManager : BaseManager<ModelViewManager>
{
    public static readonly int MAX_VIEW_NUM = 100;

    internal const string CameraPath = "3DModelCamera/3DModelCamera";
    const int None = -1;

    /// <summary>Whether each position is free.</summary>
    readonly bool[] m_viewList = [.. Enumerable.Repeat(true, MAX_VIEW_NUM)];

    /// <summary>Preloads the camera, because the first figure in a window would appear late otherwise.</summary>
    public void start() => new PreloadedTemplate(PathManager.Instance.getUITemplatePath(CameraPath)).Load();

    /// <returns>The first free index, which is then reserved. -1 if no index is free.</returns>
    public int requireViewIndex()
    {
        var index = Array.IndexOf(m_viewList, true);
        if (index != None) m_viewList[index] = false;
        return index;
    }

    public void turnbackViewIndex(int i) => m_viewList[i] = true;
}
