namespace Client;

/// <summary>Gives each view of a model a place of its own, so that none sees the others' models.</summary>
public sealed class ModelViewManager : BaseManager<ModelViewManager>
{
    public static readonly int MAX_VIEW_NUM = 100;

    internal const string CameraPath = "3DModelCamera/3DModelCamera";
    const int None = -1;

    /// <summary>The places that are free.</summary>
    readonly bool[] m_viewList = [.. Enumerable.Repeat(true, MAX_VIEW_NUM)];

    /// <summary>The camera is at hand before the first window with a figure, which would come late otherwise.</summary>
    public void start() => new PreloadedTemplate(PathManager.Instance.getUITemplatePath(CameraPath)).Load();

    /// <returns>The first free place, taken from now on, or -1.</returns>
    public int requireViewIndex()
    {
        var index = Array.IndexOf(m_viewList, true);
        if (index != None) m_viewList[index] = false;
        return index;
    }

    public void turnbackViewIndex(int i) => m_viewList[i] = true;
}
