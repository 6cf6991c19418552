namespace Client;

/// <summary>The positions of all vertices at one moment, in the mesh's own space.</summary>
public readonly record struct MeshAnimKeyFrame(float time, Vector3[] vertArray);

/// <summary>An animation of all vertices of a mesh. Its moments are sorted by time.</summary>
public sealed class MeshAnimationAsset
{
    public string name = "";
    public string _TargetName = "";
    public string _ActionName = "";
    public int _VertexNumber;
    /// <summary>In seconds.</summary>
    public float _FullTime;
    public MeshAnimKeyFrame[] _VerticesAnimationArray = [];

    public int _FrameNumber => _VerticesAnimationArray.Length;

    public static MeshAnimationAsset Parse(string text) => MeshAnimationText.Read(text);
    public override string ToString() => MeshAnimationText.Write(this);
}

/// <summary>The animations of a mesh, and the transitions between them.</summary>
public sealed class MeshAnimatorController
{
    public int _MeshAnimationVertexNumber;
    public List<MeshAnimationAsset> _MeshAnimationAssets = [];
    /// <summary>Whether each animation repeats.</summary>
    public List<bool> _MeshAnimationLoops = [];
    public MeshAnimationAsset? _DefaultAnimation;

    /// <summary>The indexes of the two animations that each transition connects. The next three lists have one element per transition.</summary>
    public List<Vector2> _MeshAnimationTransitions = [];
    /// <summary>Whether each transition's condition is met.</summary>
    public List<bool> _MeshAnimationTransitionType = [];
    public List<string> _MeshAnimationTransitionName = [];
    /// <summary>Whether each transition needs no condition.</summary>
    public List<bool> _HasExitTimes = [];

    public static MeshAnimatorController Parse(string text) => MeshAnimationText.ReadController(text);

    /// <summary>Returns the index of the animation to which the first open transition leads. Null if no transition is open.</summary>
    /// <param name="isOpen">Whether the transition with this index may be taken.</param>
    public int? Next(int from, Func<int, bool> isOpen)
    {
        for (var i = 0; i < _MeshAnimationTransitions.Count; i++)
        {
            if ((int)_MeshAnimationTransitions[i].X == from && isOpen(i)) return (int)_MeshAnimationTransitions[i].Y;
        }
        return null;
    }

    /// <summary>Returns the reason why the animations cannot be used for a mesh. Null if they can.</summary>
    public string? MismatchReason(int vertices, string mismatch) =>
        _MeshAnimationVertexNumber != vertices ? mismatch : _MeshAnimationAssets.Count == 0 ? "Error:没有动画数据！" : null;
}
