/*
 * Advances a clock in Update and blends the mesh between the two key frames around the current
 * time. Init must come before Play, because it supplies the mesh and the starting shape.
 */
namespace Client;

/// <summary>Plays an animation of a mesh's vertices, in game time. The owner calls <see cref="Update"/> in every frame.</summary>
public sealed class MeshAnimationPlayCom
{
    MeshAnimationAsset? _MeshAnimationAsset;
    Mesh? _Mesh;
    Vector3[] _StartVertice = [];
    Action? _FinCall;
    float _runTime;
    bool _IsLoop;
    bool _IsPlaying;

    /// <summary>Saves the current shape of the mesh, from which every animation starts.</summary>
    public void Init(Mesh mesh)
    {
        _Mesh = mesh;
        _StartVertice = MeshPose.Read(mesh);
    }

    /// <summary>
    /// Replaces a running animation and its callback without calling the old callback.
    /// </summary>
    public void Play(MeshAnimationAsset animData, bool isLoop, Action? fincall)
    {
        _MeshAnimationAsset = animData;
        _IsLoop = isLoop;
        _FinCall = fincall;
        resetPlay();
    }

    public void resetPlay()
    {
        _runTime = 0;
        _IsPlaying = true;
    }

    public void Stop(bool isFin = false)
    {
        _IsPlaying = false;
        CallOnce(ref _FinCall);
    }

    public void Update()
    {
        if (!_IsPlaying || _MeshAnimationAsset is null) return;
        _runTime += World.Current.Clock.Delta;
        // A frame that reaches _FullTime blends nothing: a loop restarts from 0, otherwise Stop
        // ends playback.
        if (_runTime < _MeshAnimationAsset._FullTime) Show(_MeshAnimationAsset._VerticesAnimationArray);
        else if (_IsLoop) _runTime = 0;
        else Stop();
    }

    void Show(MeshAnimKeyFrame[] moments)
    {
        if (_Mesh is null || moments.Length == 0) return;
        var next = Array.FindIndex(moments, moment => moment.time > _runTime);
        if (next < 0) next = moments.Length - 1;
        // Before the first key frame, the blend starts from the saved shape at time 0. With key
        // frames at 0.5 and 1, a time of 0.25 is halfway to the first.
        var from = next == 0 ? new MeshAnimKeyFrame(0, _StartVertice) : moments[next - 1];
        var to = moments[next];
        MeshPose.Blend(_Mesh, from.vertArray, to.vertArray, to.time > from.time ? (_runTime - from.time) / (to.time - from.time) : 1);
    }
}
