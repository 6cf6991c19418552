namespace Client;

/// <summary>Moves the camera gradually from its current pose to another one.</summary>
sealed class CameraBlend
{
    readonly CameraData from = new();
    readonly CameraData to = new();
    readonly float duration;
    float time;

    /// <param name="duration">The length of the blend, in seconds.</param>
    public CameraBlend(Vector3 position, Vector3 angles, float duration)
    {
        this.duration = duration;
        from.setData(CameraManager.Instance.getCurCameraData());
        to.setData(from);
        to.setData(position, angles, float.NaN, float.NaN, float.NaN);
    }

    public bool IsOver { get; private set; }

    /// <param name="deltaTime">The time since the last call, in milliseconds.</param>
    /// <returns>Whether the blend is over.</returns>
    public bool Advance(int deltaTime, CameraData pose)
    {
        time += deltaTime / 1000f;
        IsOver = time >= duration;
        pose.Lerp(from, to, IsOver ? 1 : time / duration);
        return IsOver;
    }
}
