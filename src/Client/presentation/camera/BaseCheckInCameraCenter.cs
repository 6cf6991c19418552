namespace Client;

/// <summary>Hides an object, such as a roof, while the camera shows a close-up of one of this node's children.</summary>
public sealed class BaseCheckInCameraCenter : WoxComponent
{
    /// <summary>The view counts as a close-up if the camera's field of view is below this value, in degrees.</summary>
    const float CloseUpFieldOfView = 50;

    List<MeshView> m_meshrenders = [];
    Node? m_targetGo;
    Node[]? m_checkforms;

    public void SetTargetGo(Node? targetGo)
    {
        m_checkforms ??= [.. Node.Children];
        m_targetGo = targetGo;
        m_meshrenders = targetGo?.GetAll<MeshView>() ?? [];
    }

    public bool GetIsInView()
    {
        if (CameraManager.Instance.GetWorldCamera() is not { FieldOfView: < CloseUpFieldOfView } camera) return false;
        var view = camera.View;
        foreach (var point in m_checkforms ?? [])
        {
            if (!point.Exists()) continue;
            var seen = view.ToScreen(point.Position);
            var viewPoint = new Vector3(seen.X / view.Size.X, seen.Y / view.Size.Y, 0);
            if (!ViewAreas.IsOffCentre(viewPoint, out _)) return true;
        }
        return false;
    }

    protected override void OnUpdate()
    {
        if (!m_targetGo.Exists()) return;
        var isHidden = GetIsInView();
        foreach (var view in m_meshrenders) view.Enabled = !isHidden;
    }
}
