/*
 * Owns the list of lines from createMapLine until dispose or disposeAll, which also free what the
 * lines loaded.
 */
namespace Client;

/// <summary>Draws lines on the ground that show where creatures are going.</summary>
public sealed class MapLineManager : BaseManager<MapLineManager>
{
    readonly List<MapLineMesh> m_showmaplineList = [];

    public List<MapLineMesh> getAllMapLine() => m_showmaplineList;

    public MapLineMesh createMapLine(int instuctId, Vector3 origionpos, Vector3 targetpos)
    {
        var line = new MapLineMesh();
        line.SetData(instuctId, origionpos, targetpos);
        m_showmaplineList.Add(line);
        return line;
    }

    public void dispose(MapLineMesh line)
    {
        m_showmaplineList.Remove(line);
        line.dispose();
    }

    public void disposeAll()
    {
        // Clears the list only after the loop, since removing a line during the enumeration would
        // throw an exception.
        foreach (var line in m_showmaplineList) line.dispose();
        m_showmaplineList.Clear();
    }
}
