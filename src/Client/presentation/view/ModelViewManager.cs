namespace Client;

/// <summary>Assigns each 3D model view its own position in the scene, so that its camera does not see the models of other views.</summary>
public sealed class ModelViewManager : BaseManager<ModelViewManager>
{
    public static readonly int MAX_VIEW_NUM = 100;

    internal const string CameraPath = "3DModelCamera/3DModelCamera";
    const int None = -1;

    /// <summary>For each position in the scene, whether it is free for a new model view.</summary>
    readonly bool[] m_viewList = [.. Enumerable.Repeat(true, MAX_VIEW_NUM)];

    /// <summary>Preloads the template of the camera for model views, so that the first model in a window appears without a delay.</summary>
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
