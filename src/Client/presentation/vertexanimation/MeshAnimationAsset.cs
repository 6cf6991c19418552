namespace Client;

/// <summary>A key frame of a mesh animation: the positions of all vertices, in the mesh's own space.</summary>
public readonly record struct MeshAnimKeyFrame(float time, Vector3[] vertArray);

/// <summary>An animation of all vertices of a mesh. Its key frames are sorted by time.</summary>
public sealed class MeshAnimationAsset
{
    public string name = "";
    public string _TargetName = "";
    public string _ActionName = "";
    public int _VertexNumber;
    /// <summary>The length of the animation in seconds.</summary>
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
    /// <summary>For each animation: whether it repeats.</summary>
    public List<bool> _MeshAnimationLoops = [];
    public MeshAnimationAsset? _DefaultAnimation;

    /// <summary>
    /// For each transition: the index of the animation before it (X) and after it (Y). The three lists after this one also have one element per
    /// transition.
    /// </summary>
    public List<Vector2> _MeshAnimationTransitions = [];
    /// <summary>
    /// For each transition: the current value of its condition. <see cref="MeshAnimator.SetBool"/> changes this value while the game runs.
    /// </summary>
    public List<bool> _MeshAnimationTransitionType = [];
    public List<string> _MeshAnimationTransitionName = [];
    /// <summary>For each transition: whether it is always possible, without a condition.</summary>
    public List<bool> _HasExitTimes = [];

    public static MeshAnimatorController Parse(string text) => MeshAnimationText.ReadController(text);

    /// <summary>
    /// Returns the index of the animation to which the first possible transition leads. Null if no transition is possible at the moment.
    /// </summary>
    /// <param name="isOpen">Returns whether the transition with this index is possible.</param>
    public int? Next(int from, Func<int, bool> isOpen)
    {
        for (var i = 0; i < _MeshAnimationTransitions.Count; i++)
        {
            if ((int)_MeshAnimationTransitions[i].X == from && isOpen(i)) return (int)_MeshAnimationTransitions[i].Y;
        }
        return null;
    }

    /// <summary>Returns an error message if the animations do not fit a mesh with this number of vertices. Null if they fit.</summary>
    public string? MismatchReason(int vertices, string mismatch) =>
        _MeshAnimationVertexNumber != vertices ? mismatch : _MeshAnimationAssets.Count == 0 ? "Error:没有动画数据！" : null;
}
