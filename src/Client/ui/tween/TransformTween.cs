namespace Client;

/// <summary>
/// Moves, rotates or scales a node at a constant speed. Uses game time. If the node is destroyed before the end, finCall is never called.
/// </summary>
public sealed class TransformTween(Node trans, TransformTween.TransfromType type, Vector3 startValue, Vector3 wantValue,
    float time, Action<Node>? finCall = null, Action? updateCall = null) : BaseTween
{
    public enum TransfromType { WORLD_POSITION = 0, LOCAL_POSITION = 1, LOCAL_EULER_ANGLES = 2, LOCAL_SCALE = 3 }

    float elapsed;

    public override bool isEnd() => time <= elapsed;

    public override void onUpdate()
    {
        if (!trans.Exists()) return;
        elapsed += trans.World.Clock.Delta;
        Write(Vector3.Lerp(startValue, wantValue, isEnd() ? 1 : elapsed / time));
        updateCall?.Invoke();
    }

    public override void onFininsh()
    {
        LoggerHelper.Debug("--onFininshonFininsh------", true);
        finCall?.Invoke(trans);
    }

    void Write(Vector3 value)
    {
        switch (type)
        {
            case TransfromType.WORLD_POSITION: trans.Position = value; break;
            case TransfromType.LOCAL_POSITION: trans.LocalPosition = value; break;
            case TransfromType.LOCAL_EULER_ANGLES: trans.LocalAngles = value; break;
            case TransfromType.LOCAL_SCALE: trans.LocalScale = value; break;
        }
    }
}
