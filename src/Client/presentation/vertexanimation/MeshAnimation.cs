namespace Client;

/// <summary>
/// A bone for editing a mesh. When its node moves, its child bones and all <see cref="VertexHandle"/>s that are bound to it move, too.
/// </summary>
public sealed class Bone(string name, Node node, Bone? parent = null)
{
    public string _BoneName = name;
    public Node _BoneObj = node;
    public Bone? _LastBone = parent;
    public List<Bone> _NextBone = [];
    /// <summary>The IDs of the handles that move along with this bone. Each handle moves one corner of the mesh.</summary>
    public List<int> _Vertex = [];

    public bool _IsRoot => _LastBone is null;
}

public sealed class Skeleton
{
    public List<Bone> _Bones = [];

    /// <param name="parent">The parent of the new bone. Null adds a root bone.</param>
    public Bone Add(string name, Node node, Bone? parent = null)
    {
        var bone = new Bone(name, node, parent);
        parent?._NextBone.Add(bone);
        _Bones.Add(bone);
        return bone;
    }
}

/// <summary>A node at a corner of a mesh. Moving the node moves the corner.</summary>
public sealed class VertexHandle : Component
{
    public const string Unbound = "None";

    public MeshAnimation _MeshAnimation = null!;
    public int _Identity = -1;
    public string _TheBoneName = Unbound;

    /// <summary>Binds this vertex of the mesh to a bone, so that the vertex moves along with the bone.</summary>
    public void SetBone(int number)
    {
        var bone = _MeshAnimation._Skeleton._Bones[number];
        foreach (var other in _MeshAnimation._Skeleton._Bones) other._Vertex.Remove(_Identity);
        bone._Vertex.Add(_Identity);
        _TheBoneName = bone._BoneName;
        Node.SetParent(bone._BoneObj);
    }
}

/// <summary>
/// Records an animation of the mesh on its node. First, call <see cref="MakeHandles"/>, which adds a node to each corner of the mesh. For each key
/// frame, move these nodes, or the bones to which they are bound, and call <see cref="Record"/>. Finally, <see cref="Finish"/> returns the animation,
/// which can be written into a template as text.
/// </summary>
public sealed class MeshAnimation : Component
{
    public Skeleton _Skeleton = new();
    [Authored] public float _VertexSize = 0.05f;
    [Authored] public string _Name = "Play";
    /// <summary>The length of the animation in seconds.</summary>
    [Authored] public float FullTime = 1;
    /// <summary>The maximum number of different vertex positions in the mesh.</summary>
    [Authored] public int _VertexNum = 5000;

    readonly SortedDictionary<float, Vector3[]> keyFrames = [];
    /// <summary>The indexes of the mesh vertices that each handle moves.</summary>
    int[][] _AllVerticesGroupList = [];
    Mesh? _Mesh;
    float _LastVertexSize;

    public VertexHandle[] _Vertices { get; private set; } = [];

    public void MakeHandles()
    {
        _Mesh = MeshPose.GetOwnMesh(Node) ?? throw new InvalidOperationException($"{Node.Path} has no mesh to animate");
        var groups = MeshPose.Read(_Mesh).Index().GroupBy(vertex => vertex.Item).ToArray();
        if (groups.Length > _VertexNum) throw new InvalidOperationException($"The mesh of {Node.Path} has {groups.Length} vertices, more than {_VertexNum}");
        foreach (var handle in _Vertices) handle.Node.Destroy();
        keyFrames.Clear();
        _AllVerticesGroupList = [.. groups.Select(group => group.Select(vertex => vertex.Index).ToArray())];
        _Vertices = [.. groups.Select((group, identity) => MakeHandle(group.Key, identity))];
        _LastVertexSize = 0;
        RefishVertexSize();
    }

    /// <summary>Moves each vertex of the mesh to the position of the node that controls this vertex.</summary>
    public void RefishMesh()
    {
        if (_Mesh is null) return;
        var positions = MeshPose.Read(_Mesh);
        for (var i = 0; i < _Vertices.Length; i++)
        {
            var position = Node.ToLocal(_Vertices[i].Node.Position);
            foreach (var vertex in _AllVerticesGroupList[i]) positions[vertex] = position;
        }
        MeshPose.Blend(_Mesh, positions, positions, 0);
    }

    public void RefishVertexSize()
    {
        if (_VertexSize == _LastVertexSize) return;
        foreach (var handle in _Vertices) handle.Node.LocalScale = new Vector3(_VertexSize);
        _LastVertexSize = _VertexSize;
    }

    /// <summary>
    /// Removes a bone and its child bones. Each <see cref="VertexHandle"/> that was bound to one of these bones keeps its position.
    /// </summary>
    public void VertexHoming(Bone bone)
    {
        _Skeleton._Bones.Remove(bone);
        bone._LastBone?._NextBone.Remove(bone);
        foreach (var identity in bone._Vertex)
        {
            _Vertices[identity].Node.SetParent(Node);
            _Vertices[identity]._TheBoneName = VertexHandle.Unbound;
        }
        foreach (var next in bone._NextBone.ToArray()) VertexHoming(next);
    }

    /// <summary>Records the current positions of the handles as a key frame.</summary>
    /// <param name="time">In seconds from the start of the animation.</param>
    public void Record(float time)
    {
        RefishMesh();
        keyFrames[time] = MeshPose.Read(_Mesh ?? throw new InvalidOperationException($"{Node.Path} has no vertex handles: call MakeHandles first"));
    }

    public MeshAnimationAsset Finish() => new()
    {
        name = _Name,
        _ActionName = _Name,
        _TargetName = Node.Name,
        _VertexNumber = _Mesh?.Vertices.Length ?? 0,
        _FullTime = FullTime,
        _VerticesAnimationArray = [.. keyFrames.Select(moment => new MeshAnimKeyFrame(moment.Key, moment.Value))],
    };

    VertexHandle MakeHandle(Vector3 position, int identity)
    {
        var handle = new Node($"{identity}", Node) { LocalPosition = position }.Add<VertexHandle>();
        (handle._MeshAnimation, handle._Identity) = (this, identity);
        return handle;
    }
}
