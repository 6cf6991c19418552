namespace Client;

/// <summary>Moves a camera to a pose. Run it with <see cref="WoxComponent.StartTween"/>.</summary>
/// <param name="time">In seconds.</param>
public sealed class CameraTargetMoveTween(Camera camera, Vector3 pos, Vector3 eulerAngle, float time, Action? finCall, Action? updateCall) : BaseTween
{
    readonly Vector3 m_startPos = camera.Node.Position;
    readonly Vector3 m_startEulerAngle = camera.Node.LocalAngles;
    float m_time;

    public override bool isEnd() => time <= m_time;

    public override void onUpdate()
    {
        if (!camera.Exists()) return;
        m_time += World.Current.Clock.Delta;
        var progress = time > 0 ? MathF.Min(1, m_time / time) : 1;
        camera.Node.Position = Vector3.Lerp(m_startPos, pos, progress);
        camera.Node.LocalAngles = Vector3.Lerp(m_startEulerAngle, eulerAngle, progress);
        updateCall?.Invoke();
    }

    public override void onFininsh() => finCall?.Invoke();
}
