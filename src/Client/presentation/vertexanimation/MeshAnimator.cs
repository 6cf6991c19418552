namespace Client;

/// <summary>
/// Plays the mesh animations of a controller on its node. When an animation ends, the first possible transition leads to the next one. If no
/// transition is possible, the animation repeats.
/// </summary>
public sealed class MeshAnimator : Component
{
    [Authored] public MeshAnimatorController? _MeshAnimatorController;
    /// <summary>The number of frames between two key frames. Despite the name, a higher value makes the animation slower.</summary>
    [Authored] public int _AnimationPlaySpeed = 30;

    Mesh? _Mesh;
    int _PlayingIndex;
    int _AnimationIndex;
    int _AnimationPlayControl;
    bool _IsPlaying;

    bool IsCanPlay => _Mesh is not null;
    MeshAnimKeyFrame[] KeyFrames => _MeshAnimatorController!._MeshAnimationAssets[_PlayingIndex]._VerticesAnimationArray;

    public void Play()
    {
        if (!IsCanPlay) return;
        SelectFrame(0);
        _IsPlaying = true;
    }

    public void Stop()
    {
        if (!IsCanPlay) return;
        SelectFrame(0);
        _IsPlaying = false;
    }

    /// <summary>Sets the condition of a transition for all animators that share the controller.</summary>
    public void SetBool(string boolName, bool value)
    {
        var index = _MeshAnimatorController?._MeshAnimationTransitionName.IndexOf(boolName) ?? -1;
        if (index >= 0) _MeshAnimatorController!._MeshAnimationTransitionType[index] = value;
    }

    public string GetCurrentState() => IsCanPlay ? _MeshAnimatorController!._MeshAnimationAssets[_PlayingIndex].name : "";

    [ForScripts] public void SetCurrentState(string AnimationName)
    {
        if (!IsCanPlay) return;
        var index = _MeshAnimatorController!._MeshAnimationAssets.FindIndex(asset => asset.name == AnimationName);
        if (index < 0)
        {
            LoggerHelper.Warning("Warning:状态机中不存在此动画片段！");
            return;
        }
        _PlayingIndex = index;
        Play();
    }

    /// <summary>Jumps to a key frame of the current animation. If the animation is playing, it continues from there.</summary>
    public void SelectFrame(int number)
    {
        if (!IsCanPlay || number < 0 || number >= KeyFrames.Length) return;
        (_AnimationIndex, _AnimationPlayControl) = (number, 0);
        MeshPose.Blend(_Mesh!, KeyFrames[number].vertArray, KeyFrames[number].vertArray, 0);
    }

    protected override void OnStart()
    {
        var mesh = MeshPose.GetOwnMesh(Node);
        if (_MeshAnimatorController is not { } controller) LoggerHelper.Warning("Warning:缺少动画数据文件！");
        else if (mesh is null) LoggerHelper.Warning("Warning:目标物体缺少组件 MeshFilter！");
        else if (controller.MismatchReason(mesh.Vertices.Length, "Error:动画数据文件与目标网格不匹配！") is { } fault) LoggerHelper.Error(fault);
        else
        {
            _Mesh = mesh;
            _PlayingIndex = Math.Max(0, controller._MeshAnimationAssets.IndexOf(controller._DefaultAnimation!));
            Play();
        }
    }

    protected override void OnUpdate()
    {
        if (!_IsPlaying) return;
        if (_AnimationIndex + 1 >= KeyFrames.Length)
        {
            var controller = _MeshAnimatorController!;
            _PlayingIndex = controller.Next(_PlayingIndex, i => controller._HasExitTimes[i] || controller._MeshAnimationTransitionType[i]) ?? _PlayingIndex;
            Play();
            return;
        }
        _AnimationPlayControl++;
        var fraction = _AnimationPlayControl / (float)_AnimationPlaySpeed;
        MeshPose.Blend(_Mesh!, KeyFrames[_AnimationIndex].vertArray, KeyFrames[_AnimationIndex + 1].vertArray, fraction);
        if (_AnimationPlayControl < _AnimationPlaySpeed) return;
        _AnimationPlayControl = 0;
        _AnimationIndex++;
    }
}
