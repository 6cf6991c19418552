/*
 * Plays one animation on the mesh of its own node by driving a MeshAnimationPlayCom every frame.
 * OnStart creates that object only if the animation and mesh exist and their vertex counts match;
 * without it, Play, Stop and OnUpdate do nothing.
 */
namespace Client;

public sealed class MeshAnimationPlayer : Component
{
    [Authored] public MeshAnimationAsset? _MeshAnimationAsset;
    [Authored] public bool _IsLoop = true;
    [Authored] public bool _IsPlayOnAwake = true;

    MeshAnimationPlayCom? _PlayActor;

    public void Play()
    {
        // Reads _IsLoop at each call, so a later change waits for the next Play.
        if (_PlayActor is not null) _PlayActor.Play(_MeshAnimationAsset!, _IsLoop, null);
    }

    public void Stop() => _PlayActor?.Stop();

    protected override void OnStart()
    {
        var mesh = MeshPose.GetOwnMesh(Node);
        if (_MeshAnimationAsset is null) LoggerHelper.Warning("Warning:缺少动画数据文件！");
        else if (mesh is null) LoggerHelper.Warning("Warning:目标物体缺少组件 MeshFilter！");
        else if (mesh.Vertices.Length != _MeshAnimationAsset._VertexNumber) LoggerHelper.Error("Error:动画数据文件与目标网格不匹配！");
        else
        {
            _PlayActor = new MeshAnimationPlayCom();
            _PlayActor.Init(mesh);
            if (_IsPlayOnAwake) Play();
        }
    }

    protected override void OnUpdate() => _PlayActor?.Update();
}
