using System.Numerics;

namespace Client;

/// <summary>Where every vertex of a mesh is at a time, in the mesh's own space.</summary>
public readonly record struct MeshAnimKeyFrame(float time, Vector3[] vertArray);

/// <summary>A movement of all vertices of a mesh, its moments in the order of their times.</summary>
public sealed class MeshAnimationAsset
{
    public string name = "";
    public string _TargetName = "";
    public string _ActionName = "";
    public int _VertexNumber;
    /// <summary>Seconds.</summary>
    public float _FullTime;
    public MeshAnimKeyFrame[] _VerticesAnimationArray = [];

    public int _FrameNumber => _VerticesAnimationArray.Length;

    public static MeshAnimationAsset Parse(string text) => MeshAnimationText.Read(text);
    public override string ToString() => MeshAnimationText.Write(this);
}

/// <summary>The movements of one mesh and what follows what.</summary>
public sealed class MeshAnimatorController
{
    public int _MeshAnimationVertexNumber;
    public List<MeshAnimationAsset> _MeshAnimationAssets = [];
    /// <summary>By movement: it repeats.</summary>
    public List<bool> _MeshAnimationLoops = [];
    public MeshAnimationAsset? _DefaultAnimation;

    /// <summary>Each from one movement to another, by their places in the list. What follows is by transition.</summary>
    public List<Vector2> _MeshAnimationTransitions = [];
    /// <summary>Its condition holds.</summary>
    public List<bool> _MeshAnimationTransitionType = [];
    public List<string> _MeshAnimationTransitionName = [];
    /// <summary>It needs no condition.</summary>
    public List<bool> _HasExitTimes = [];

    public static MeshAnimatorController Parse(string text) => MeshAnimationText.ReadController(text);

    /// <summary>The movement that a transition from another one leads to, or none.</summary>
    /// <param name="isOpen">Tells by its place whether a transition may be taken.</param>
    public int? Next(int from, Func<int, bool> isOpen)
    {
        for (var i = 0; i < _MeshAnimationTransitions.Count; i++)
        {
            if ((int)_MeshAnimationTransitions[i].X == from && isOpen(i)) return (int)_MeshAnimationTransitions[i].Y;
        }
        return null;
    }

    /// <summary>What keeps a mesh from being moved by these movements, or none.</summary>
    public string? Fault(int vertices, string mismatch) =>
        _MeshAnimationVertexNumber != vertices ? mismatch : _MeshAnimationAssets.Count == 0 ? "Error:没有动画数据！" : null;
}
