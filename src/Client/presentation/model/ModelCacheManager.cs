using System.Numerics;

namespace Client;

/// <summary>Keeps models for their next use, far outside the scene. It lives as long as the program.</summary>
public sealed class ModelCacheManager
{
    const string NodeName = "CacheModels";

    static readonly Vector3 away = new(50000, 50000, 50000);
    static ModelCacheManager? m_instance;

    public static ModelCacheManager Instance => m_instance ??= new ModelCacheManager();

    /// <summary>Under which the models wait; none before the start.</summary>
    public Node? Cache { get; private set; }

    public void start() => Cache = new Node(NodeName, GameStart.Instance.Node) { LocalPosition = away };

    public void onQuit() => Cache = null;
}
