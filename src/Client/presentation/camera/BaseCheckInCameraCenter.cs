namespace Client;

/// <summary>Hides an object, such as a roof, while a close-up camera has one of this node's children near the centre of its view.</summary>
public sealed class BaseCheckInCameraCenter : WoxComponent
{
    /// <summary>The field of view below which the view counts as a close-up, in degrees.</summary>
    const float CloseView = 50;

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
        if (CameraManager.Instance.GetWorldCamera() is not { FieldOfView: < CloseView } camera) return false;
        var view = camera.View;
        foreach (var point in m_checkforms ?? [])
        {
            if (!point.Exists()) continue;
            var seen = view.ToScreen(point.Position);
            var place = new Vector3(seen.X / view.Size.X, seen.Y / view.Size.Y, 0);
            if (!ViewParts.IsOffCentre(place, out _)) return true;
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
