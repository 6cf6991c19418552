using System.Numerics;

namespace Client;

/// <summary>The way from the camera's main pose to another place, at an even pace.</summary>
sealed class CameraBlend
{
    readonly CameraData from = new();
    readonly CameraData to = new();
    readonly float duration;
    float time;

    /// <param name="duration">Seconds.</param>
    public CameraBlend(Vector3 position, Vector3 angles, float duration)
    {
        this.duration = duration;
        from.setData(CameraManager.Instance.getCurCameraData());
        to.setData(from);
        to.setData(position, angles, float.NaN, float.NaN, float.NaN);
    }

    public bool IsOver { get; private set; }

    /// <param name="deltaTime">Milliseconds.</param>
    /// <returns>Whether the end is reached.</returns>
    public bool Advance(int deltaTime, CameraData pose)
    {
        time += deltaTime / 1000f;
        IsOver = time >= duration;
        if (IsOver) pose.setData(to);
        else pose.Lerp(from, to, time / duration);
        return IsOver;
    }
}
