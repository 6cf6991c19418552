/*
 * Connects a mesh sprite with a player that moves its mesh. OnStart creates the player only if the
 * controller and the mesh exist and fit together; until then Play and Stop do nothing. Begin
 * starts an animation by index, OnUpdate advances it and repaints the sprite, and OnFinished asks
 * the controller for the next index or ends the updates.
 */
namespace Client;

/// <summary>Plays the mesh animations of a <see cref="UIMeshSprite"/>. The controller decides which animation follows.</summary>
public sealed class UIMeshAnimator : Component
{
    [Authored] public MeshAnimatorController? _MeshControllerAsset;
    [Authored] public bool _IsPlayOnAwake = true;

    MeshAnimationPlayCom? _PlayActor;
    UIMeshSprite? _Sprite;
    int _PlayingIndex;
    bool m_isPlaying;

    public void Play(string name)
    {
        if (_PlayActor is null) return;
        var index = _MeshControllerAsset!._MeshAnimationAssets.FindIndex(asset => asset._ActionName == name);
        if (index < 0) LoggerHelper.Warning("Warning:状态机中不存在此动画片段！");
        else Begin(index);
    }

    public void Stop() => _PlayActor?.Stop();

    protected override void OnStart()
    {
        _Sprite = Node.Get<UIMeshSprite>();
        if (_MeshControllerAsset is not { } controller) LoggerHelper.Warning("Warning:缺少动画数据文件！");
        else if (_Sprite?.Mesh is not { } mesh) LoggerHelper.Warning("非模型UI");
        else if (controller.MismatchReason(mesh.Vertices.Length, "模型与动作不匹配") is { } fault) LoggerHelper.Warning(fault);
        else
        {
            _PlayActor = new MeshAnimationPlayCom();
            _PlayActor.Init(mesh);
            // IndexOf returns -1 if the default animation is not in the list; Max turns that into
            // the first animation.
            _PlayingIndex = Math.Max(0, controller._MeshAnimationAssets.IndexOf(controller._DefaultAnimation!));
            if (_IsPlayOnAwake) Begin(_PlayingIndex);
        }
    }

    protected override void OnUpdate()
    {
        if (!m_isPlaying) return;
        _PlayActor!.Update();
        _Sprite!.Repaint();
    }

    void Begin(int index)
    {
        _PlayingIndex = index;
        // Set before the call, so that an OnFinished raised during Play could still clear it.
        m_isPlaying = true;
        // The asset and its loop setting share one index, so both lists must keep the same order.
        _PlayActor!.Play(_MeshControllerAsset!._MeshAnimationAssets[index], _MeshControllerAsset._MeshAnimationLoops[index], OnFinished);
    }

    void OnFinished()
    {
        if (_MeshControllerAsset!.Next(_PlayingIndex, static _ => true) is { } next) Begin(next);
        else m_isPlaying = false;
    }
}
