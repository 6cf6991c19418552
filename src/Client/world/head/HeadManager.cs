namespace Client;

/// <summary>Manages the markers above objects in a scene, such as names, health bars and speech bubbles.</summary>
public sealed partial class HeadManager : BaseManager<HeadManager>
{
    readonly List<BaseHead> m_showheadList = [];

    public List<BaseHead> getAllhead() => m_showheadList;

    public BaseCreatureHead createCreatureHead(GOBaseCreature creature) => Show(new BaseCreatureHead(), head => head.AddToParent(creature));

    public CreatureHead createCreatureHead(Node owner, Node parent, string name, float offsetY, bool isMainPlayer) =>
        Show(new CreatureHead(name), head => head.AddToParent(owner, parent, offsetY, isMainPlayer));

    /// <summary>Prevents markers in the town from overlapping.</summary>
    public SignLayout Layout { get; } = new();

    /// <summary>Moves all markers to their objects. Called when the camera has moved.</summary>
    public void update()
    {
        Layout.Clear();
        foreach (var head in m_showheadList) head.updatePos();
        Layout.Arrange();
    }

    [ForScripts] public void updateHeadpos(BaseHead head)
    {
        if (m_showheadList.Contains(head)) head.updatePos();
    }

    public void dispose(BaseHead head)
    {
        m_showheadList.Remove(head);
        head.dispose();
    }

    public static void Remove<T>(ref T? head) where T : BaseHead
    {
        if (head is not null) Instance.dispose(head);
        head = null;
    }

    public void disposeAll()
    {
        foreach (var head in m_showheadList) head.dispose();
        m_showheadList.Clear();
    }

    /// <summary>Adds a marker. It becomes visible when it has loaded.</summary>
    /// <param name="attach">Attaches the marker to its object.</param>
    T Show<T>(T head, Action<T> attach) where T : BaseHead
    {
        attach(head);
        m_showheadList.Add(head);
        return head;
    }
}
